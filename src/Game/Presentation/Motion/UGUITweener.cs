namespace Climbrace.Game.Presentation;

/// <summary>Converts time into an eased factor from 0 to 1, which subclasses apply to a value.</summary>
public abstract class UGUITweener : Component
{
    public enum Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut }

    public enum Style { Once, Loop, PingPong }

    public enum Direction { Reverse = -1, Forward = 1 }

    // The rate for a duration of 0: high enough to finish in one frame.
    private const float cInstantRate = 1000;

    private const float cFixedStepSeconds = .02f;

    public Method method;
    public Style style;

    /// <summary>An optional curve that is applied after the easing method.</summary>
    public Func<float, float>? animationCurve;

    /// <summary>Keeps running while the game is paused.</summary>
    public bool ignoreTimeScale = true;

    /// <summary>The wait before the animation, in seconds.</summary>
    public float delay;

    /// <summary>The length of the animation, in seconds.</summary>
    public float duration = 1;

    public bool steeperCurves;
    public int tweenGroup;

    /// <summary>Advances in fixed steps of game time instead of once per frame.</summary>
    public bool useFixedUpdate;

    /// <summary>Receives the message <see cref="callWhenFinished"/>, with the tween as its argument.</summary>
    public SceneObject? eventReceiver;

    public string callWhenFinished = "";

    private static readonly Global<UGUITweener?> sCurrent = new();

    /// <summary>The tween whose finished handlers are running.</summary>
    public static UGUITweener? current => sCurrent.Value;

    /// <summary>The change of the factor per second; negative when playing in reverse.</summary>
    public float amountPerDelta
    {
        get
        {
            if (duration == 0)
                return cInstantRate;
            if (duration != mDuration)
            {
                mDuration = duration;
                mAmountPerDelta = MathF.CopySign(1 / duration, mAmountPerDelta);
            }
            return mAmountPerDelta;
        }
    }

    public Direction direction => amountPerDelta < 0 ? Direction.Reverse : Direction.Forward;

    public float tweenFactor { get => mFactor; set => mFactor = Math.Clamp(value, 0, 1); }

    private readonly List<(Action Handler, bool IsOneShot)> mOnFinished = [];
    private readonly List<(Action Handler, bool IsOneShot)> mTemp = [];
    private bool mStarted;
    private double mStartTime;
    private float mDuration;
    private float mAmountPerDelta = cInstantRate;
    private float mFactor;
    private float mFixedTimer;

    protected override void OnUpdate()
    {
        if (!useFixedUpdate)
        {
            _DoUpdate();
            return;
        }
        for (mFixedTimer += HostTime.Delta; Enabled && mFixedTimer >= cFixedStepSeconds; mFixedTimer -= cFixedStepSeconds)
            _DoUpdate();
    }

    protected override void OnDisable()
    {
        mStarted = false;
        mFixedTimer = 0;
    }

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

    /// <summary>Rewinds to factor 0, or to 1 if the tween last played in reverse.</summary>
    public void ResetToBeginning()
    {
        mStarted = false;
        mFactor = amountPerDelta < 0 ? 1 : 0;
        Sample(mFactor, pIsFinished: false);
    }

    /// <summary>Reverses the direction.</summary>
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

    /// <summary>The handler is called each time the tween finishes or, if one-shot, only the next time.</summary>
    public void AddOnFinished(Action pHandler, bool pIsOneShot = false) => mOnFinished.Add((pHandler, pIsOneShot));

    public void RemoveOnFinished(Action pHandler)
    {
        mOnFinished.RemoveAll(entry => entry.Handler == pHandler);
        mTemp.RemoveAll(entry => entry.Handler == pHandler);
    }

    /// <summary>Finds or adds the object's tween of this type and restarts it to play once.</summary>
    public static T Begin<T>(SceneObject pObject, float pDuration, float pDelay = 0) where T : UGUITweener, new()
    {
        var tween = pObject.AllInChildren<T>(includeInactive: true)
            .Find(entry => entry.Object == pObject && entry.tweenGroup == 0)
            ?? pObject.Add<T>();
        tween.mStarted = false;
        tween.mFactor = 0;
        tween.style = Style.Once;
        tween.animationCurve = null;
        tween.duration = pDuration;
        tween.mDuration = pDuration;
        tween.delay = pDelay;
        tween.mAmountPerDelta = pDuration > 0 ? 1 / pDuration : cInstantRate;
        tween.eventReceiver = null;
        tween.callWhenFinished = "";
        tween.mOnFinished.Clear();
        tween.mTemp.Clear();
        tween.Enabled = true;
        return tween;
    }

    /// <summary>Applies the eased value for a factor from 0 to 1.</summary>
    public void Sample(float pFactor, bool pIsFinished)
    {
        float value = Math.Clamp(pFactor, 0, 1);
        value = method switch
        {
            Method.EaseIn => _Steeper(1 - MathF.Sin(MathF.PI / 2 * (1 - value)), static v => v * v),
            Method.EaseOut => _Steeper(MathF.Sin(MathF.PI / 2 * value), static v => 1 - (1 - v) * (1 - v)),
            Method.EaseInOut => _Steeper(value - MathF.Sin(MathF.Tau * value) / MathF.Tau, static v =>
            {
                float side = 2 * v - 1;
                float left = 1 - Math.Abs(side);
                return (side < 0 ? -1 : 1) * (1 - left * left) * .5f + .5f;
            }),
            Method.BounceIn => _Bounce(value),
            Method.BounceOut => 1 - _Bounce(1 - value),
            _ => value,
        };
        OnUpdate(animationCurve?.Invoke(value) ?? value, pIsFinished);
    }

    /// <summary>With a duration of 0, applies the end value now instead of in the next frame.</summary>
    protected void SkipIfInstant()
    {
        if (duration > 0)
            return;
        Sample(1, pIsFinished: true);
        Enabled = false;
    }

    /// <summary>Applies the eased factor to the animated value.</summary>
    protected abstract void OnUpdate(float pFactor, bool pIsFinished);

    private void _DoUpdate()
    {
        float delta = useFixedUpdate ? cFixedStepSeconds : ignoreTimeScale ? HostTime.UnscaledDelta : HostTime.Delta;
        double now = ignoreTimeScale && !useFixedUpdate ? HostTime.RealSinceStart : HostTime.Now;
        if (!mStarted)
        {
            mStarted = true;
            mStartTime = now + delay;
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
            float overshoot = Math.Abs(mFactor) - MathF.Floor(Math.Abs(mFactor));
            mFactor = mFactor > 1 ? 1 - overshoot : overshoot;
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

        // Handlers may add or remove handlers and replay the tween.
        var previous = current;
        sCurrent.Value = this;
        mTemp.AddRange(mOnFinished);
        mOnFinished.Clear();
        foreach (var entry in mTemp.ToArray())
            if (mTemp.Contains(entry))
                entry.Handler();
        mOnFinished.AddRange(mTemp.FindAll(static entry => !entry.IsOneShot));
        mTemp.Clear();
        if (callWhenFinished != "")
            eventReceiver?.SendMessage(callWhenFinished, this, required: false);
        sCurrent.Value = previous;
    }

    private float _Steeper(float pValue, Func<float, float> pCurve) => steeperCurves ? pCurve(pValue) : pValue;

    private static float _Bounce(float pValue) => pValue switch
    {
        < .363636f => 7.5685f * pValue * pValue,
        < .727272f => 7.5625f * (pValue - .545454f) * (pValue - .545454f) + .75f,
        < .90909f => 7.5625f * (pValue - .818181f) * (pValue - .818181f) + .9375f,
        _ => 7.5625f * (pValue - .9545454f) * (pValue - .9545454f) + .984375f,
    };
}

/// <summary>Animates the colour of an image or a text.</summary>
public sealed class UGUITweenColor : UGUITweener
{
    public Color from = Color.White;
    public Color to = Color.White;

    public Color value { get => mGraphic?.Color ?? Color.Black; set => mGraphic?.Color = value; }

    private Graphic? mGraphic => field ??= Object.Get<Graphic>();

    /// <summary>Blends from the current colour. A duration of 0 applies the target immediately.</summary>
    public static UGUITweenColor Begin(SceneObject pObject, float pDuration, Color pColor)
    {
        var tween = Begin<UGUITweenColor>(pObject, pDuration);
        tween.from = tween.value;
        tween.to = pColor;
        tween.SkipIfInstant();
        return tween;
    }

    public void SetStartToCurrentValue() => from = value;

    public void SetEndToCurrentValue() => to = value;

    public void SetCurrentValueToStart() => value = from;

    public void SetCurrentValueToEnd() => value = to;

    protected override void OnUpdate(float pFactor, bool pIsFinished) =>
        value = Color.Lerp(from, to, Math.Clamp(pFactor, 0, 1));
}

/// <summary>Animates the opacity of an object and its descendants.</summary>
public sealed class UGUITweenAlpha : UGUITweener
{
    public float from = 1;
    public float to = 1;

    public float value { get => mCanvasGroup.Alpha; set => mCanvasGroup.Alpha = value; }

    private CanvasGroup mCanvasGroup => field ??= Object.Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();

    /// <summary>Fades from the current opacity. A duration of 0 applies the target immediately.</summary>
    public static UGUITweenAlpha Begin(SceneObject pObject, float pDuration, float pAlpha, float pDelay = 0)
    {
        var tween = Begin<UGUITweenAlpha>(pObject, pDuration, pDelay);
        tween.from = tween.value;
        tween.to = pAlpha;
        tween.SkipIfInstant();
        return tween;
    }

    public void SetStartToCurrentValue() => from = value;

    public void SetEndToCurrentValue() => to = value;

    protected override void OnUpdate(float pFactor, bool pIsFinished) =>
        value = float.Lerp(from, to, Math.Clamp(pFactor, 0, 1));
}
