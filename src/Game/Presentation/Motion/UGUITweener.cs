namespace Climbrace.Game.Presentation;

/// <summary>Turns time into a way from 0 to 1 and back. The kinds move a colour or an opacity along it.</summary>
public abstract class UGUITweener : Component
{
    public enum Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut }

    public enum Style { Once, Loop, PingPong }

    // The way in a second when there is no duration: more than all of it.
    private const float cAtOnce = 1000;

    public Method method;
    public Style style;

    /// <summary>Bends the way once more, after the method.</summary>
    public Func<float, float>? animationCurve;

    /// <summary>Goes on while the game stands still.</summary>
    public bool ignoreTimeScale = true;

    /// <summary>In seconds.</summary>
    public float delay, duration = 1;

    public bool steeperCurves;
    public int tweenGroup;

    private static readonly Global<UGUITweener?> sCurrent = new();

    /// <summary>The one whose finished handlers are running.</summary>
    public static UGUITweener? current => sCurrent.Value;

    /// <summary>The way in a second; negative on the way back.</summary>
    public float amountPerDelta
    {
        get
        {
            if (duration == 0)
                return cAtOnce;
            if (duration != mDuration)
            {
                mDuration = duration;
                mAmountPerDelta = MathF.CopySign(1 / duration, mAmountPerDelta);
            }
            return mAmountPerDelta;
        }
    }

    public float tweenFactor { get => mFactor; set => mFactor = Math.Clamp(value, 0, 1); }

    private readonly List<(Action Handler, bool IsOneShot)> mOnFinished = [], mTemp = [];
    private bool mStarted;
    private double mStartTime;
    private float mDuration, mAmountPerDelta = cAtOnce, mFactor;

    protected override void OnUpdate() => _DoUpdate();

    protected override void OnDisable() => mStarted = false;

    public void Play() => Play(true);

    public void PlayForward() => Play(true);

    public void PlayReverse() => Play(false);

    public void Play(bool pIsForward)
    {
        mAmountPerDelta = MathF.CopySign(amountPerDelta, pIsForward ? 1 : -1);
        if (!Enabled)
        {
            Enabled = true;
            mStarted = false;
        }
        _DoUpdate();
    }

    /// <summary>Back to where it began, which is the end after a way back.</summary>
    public void ResetToBeginning()
    {
        mStarted = false;
        mFactor = amountPerDelta < 0 ? 1 : 0;
        Sample(mFactor, pIsFinished: false);
    }

    /// <summary>Turns round.</summary>
    public void Toggle()
    {
        mAmountPerDelta = mFactor > 0 ? -amountPerDelta : Math.Abs(amountPerDelta);
        Enabled = true;
    }

    public void SetOnFinished(Action pHandler)
    {
        mOnFinished.Clear();
        AddOnFinished(pHandler);
    }

    /// <summary>Called each time that it ends, or only the next time.</summary>
    public void AddOnFinished(Action pHandler, bool pIsOneShot = false) => mOnFinished.Add((pHandler, pIsOneShot));

    public void RemoveOnFinished(Action pHandler)
    {
        mOnFinished.RemoveAll(one => one.Handler == pHandler);
        mTemp.RemoveAll(one => one.Handler == pHandler);
    }

    /// <summary>The object's tween of a kind, new or used before, set to run once.</summary>
    public static T Begin<T>(SceneObject pObject, float pDuration, float pDelay = 0) where T : UGUITweener, new()
    {
        var tween = pObject.AllInChildren<T>(includeInactive: true).Find(one => one.Object == pObject && one.tweenGroup == 0) ?? pObject.Add<T>();
        (tween.mStarted, tween.mFactor, tween.style, tween.animationCurve) = (false, 0, Style.Once, null);
        (tween.duration, tween.mDuration, tween.delay) = (pDuration, pDuration, pDelay);
        tween.mAmountPerDelta = pDuration > 0 ? 1 / pDuration : cAtOnce;
        tween.mOnFinished.Clear();
        tween.mTemp.Clear();
        tween.Enabled = true;
        return tween;
    }

    /// <summary>Shows one point of the way.</summary>
    public void Sample(float pFactor, bool pIsFinished)
    {
        float value = Math.Clamp(pFactor, 0, 1);
        value = method switch
        {
            Method.EaseIn => _Steeper(1 - MathF.Sin(MathF.PI / 2 * (1 - value)), static v => v * v),
            Method.EaseOut => _Steeper(MathF.Sin(MathF.PI / 2 * value), static v => 1 - (1 - v) * (1 - v)),
            Method.EaseInOut => _Steeper(value - MathF.Sin(MathF.Tau * value) / MathF.Tau, static v =>
            {
                float side = 2 * v - 1, left = 1 - Math.Abs(side);
                return (side < 0 ? -1 : 1) * (1 - left * left) * .5f + .5f;
            }),
            Method.BounceIn => _Bounce(value),
            Method.BounceOut => 1 - _Bounce(1 - value),
            _ => value,
        };
        OnUpdate(animationCurve?.Invoke(value) ?? value, pIsFinished);
    }

    /// <summary>Applies the value that belongs to a point of the way.</summary>
    protected abstract void OnUpdate(float pFactor, bool pIsFinished);

    private void _DoUpdate()
    {
        float delta = ignoreTimeScale ? HostTime.UnscaledDelta : HostTime.Delta;
        double now = ignoreTimeScale ? HostTime.RealSinceStart : HostTime.Now;
        if (!mStarted)
        {
            (mStarted, mStartTime) = (true, now + delay);
            delta = 0;
        }
        if (now < mStartTime)
            return;

        mFactor += duration == 0 ? 1 : amountPerDelta * delta;
        if (style == Style.Once && (duration == 0 || mFactor is > 1 or < 0))
        {
            _Finish();
            return;
        }

        if (style == Style.Loop && mFactor > 1)
            mFactor -= MathF.Floor(mFactor);
        else if (style == Style.PingPong && mFactor is > 1 or < 0)
        {
            float beyond = Math.Abs(mFactor) - MathF.Floor(Math.Abs(mFactor));
            mFactor = mFactor > 1 ? 1 - beyond : beyond;
            mAmountPerDelta = -mAmountPerDelta;
        }
        Sample(mFactor, pIsFinished: false);
    }

    private void _Finish()
    {
        mFactor = Math.Clamp(mFactor, 0, 1);
        Sample(mFactor, pIsFinished: true);
        Enabled = false;
        if (current == this)
            return;

        // Handlers may add others and play it again.
        var before = current;
        sCurrent.Value = this;
        mTemp.AddRange(mOnFinished);
        mOnFinished.Clear();
        for (int i = 0; i < mTemp.Count; i++)
            mTemp[i].Handler();
        mOnFinished.AddRange(mTemp.FindAll(static one => !one.IsOneShot));
        mTemp.Clear();
        sCurrent.Value = before;
    }

    private float _Steeper(float pValue, Func<float, float> pBend) => steeperCurves ? pBend(pValue) : pValue;

    private static float _Bounce(float pValue) => pValue switch
    {
        < .363636f => 7.5685f * pValue * pValue,
        < .727272f => 7.5625f * (pValue - .545454f) * (pValue - .545454f) + .75f,
        < .90909f => 7.5625f * (pValue - .818181f) * (pValue - .818181f) + .9375f,
        _ => 7.5625f * (pValue - .9545454f) * (pValue - .9545454f) + .984375f,
    };
}

/// <summary>Moves the colour of a picture or a text.</summary>
public sealed class UGUITweenColor : UGUITweener
{
    public Color from = Color.White, to = Color.White;

    public Color value { get => mGraphic?.Color ?? Color.Black; set => mGraphic?.Color = value; }

    private Graphic? mGraphic => field ??= Object.Get<Graphic>();

    public void SetStartToCurrentValue() => from = value;

    public void SetEndToCurrentValue() => to = value;

    public void SetCurrentValueToStart() => value = from;

    public void SetCurrentValueToEnd() => value = to;

    protected override void OnUpdate(float pFactor, bool pIsFinished) => value = Color.Lerp(from, to, Math.Clamp(pFactor, 0, 1));
}

/// <summary>Moves the opacity of an object with all that it holds.</summary>
public sealed class UGUITweenAlpha : UGUITweener
{
    public float from = 1, to = 1;

    public float value { get => mCanvasGroup.Alpha; set => mCanvasGroup.Alpha = value; }

    private CanvasGroup mCanvasGroup => field ??= Object.Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();

    /// <summary>Fades from the present opacity. Without a duration it is there at once.</summary>
    public static UGUITweenAlpha Begin(SceneObject pObject, float pDuration, float pAlpha, float pDelay = 0)
    {
        var tween = Begin<UGUITweenAlpha>(pObject, pDuration, pDelay);
        (tween.from, tween.to) = (tween.value, pAlpha);
        if (pDuration > 0)
            return tween;
        tween.Sample(1, pIsFinished: true);
        tween.Enabled = false;
        return tween;
    }

    public void SetStartToCurrentValue() => from = value;

    public void SetEndToCurrentValue() => to = value;

    protected override void OnUpdate(float pFactor, bool pIsFinished) => value = float.Lerp(from, to, Math.Clamp(pFactor, 0, 1));
}
