/*
 * Animates short texts over the world and recycles their labels. A caller takes a label from
 * GenerateSplashLabel, which activates it and sets its scale, and then runs ShowWorldDrop on it.
 * The flight moves, scales and fades the label frame by frame and at its end hands it to
 * StoreSplashLabel, which hides it until the next request. The pool creates a label only when its
 * stack is empty.
 */
namespace Climbrace.Toolkit;

/// <summary>A short text with an optional icon that flies out of a world position, slows down and fades.</summary>
public sealed class SplashLabel : Component
{
    private const float cStartTimeScale = 1;
    private const float cEndTimeScale = .2f;

    /// <summary>Set by the pool. A label without a pool destroys itself after its flight.</summary>
    public SplashLabelPool? vSplashLabelPool;

    public Text vDisplayLabel = null!;
    public Image[] vMarkSprites = [];

    /// <summary>The index of the visible icon, or -1.</summary>
    public int aMarkIdx
    {
        get;
        set
        {
            field = value;
            for (int i = 0; i < vMarkSprites.Length; i++)
                vMarkSprites[i].Object.Active = i == value;
        }
    }

    protected override void OnCreate()
    {
        this.CheckLinks([vDisplayLabel]);
        if (vMarkSprites.Length == 0)
            Logger.LogError($"vMarkSprite is empty - {this}");
        aMarkIdx = -1;
    }

    protected override void OnStart() => this.CheckLinks([vSplashLabelPool]);

    /// <summary>The flight, for the caller to run. Offset, velocity and acceleration are in canvas units.</summary>
    public IEnumerator ShowWorldDrop(
        string pText, Color pColor, int pMarkIdx, Vector3 pWorldPosition, WorldToScreen pWorldToScreen,
        Vector3 pScreenOffset, Vector3 pVelocity, float pEndSpeedFactor, Vector3 pAcceleration,
        float pStartScale, float pEndScale, float pShowTime, float pFadingStartTime)
    {
        vDisplayLabel.Write(pText);
        // The icon is chosen before the colour is set, because _SetColor tints only the icon at
        // aMarkIdx.
        aMarkIdx = pMarkIdx;
        _SetColor(pColor);

        var offset = pScreenOffset;
        var velocity = pVelocity;
        // The start and end scales are factors of the scale found here, so the label's scale must
        // be set before the flight runs.
        var baseScale = Transform.LocalScale;
        // The timer advances by the slowed delta, not by real frame time. As the rate falls from 1
        // to .2, a flight takes about twice pShowTime in game time.
        for (float timer = HostTime.Delta; timer < pShowTime;)
        {
            float progress = timer / pShowTime;
            float delta = HostTime.Delta * float.Lerp(cStartTimeScale, cEndTimeScale, progress);
            // The world position is projected anew each frame, so the label follows its point when
            // the view moves, while the offset adds up separately in canvas units.
            Transform.LocalPosition = pWorldToScreen.GetUIPosition(pWorldPosition) + offset;
            Transform.LocalScale = baseScale * float.Lerp(pStartScale, pEndScale, progress);
            // With a show time of 1 and a fading start of .6, a timer of .8 gives Fade .5. If
            // fading starts at or after the show time, this branch is not reached, so the divisor
            // is never 0.
            if (timer > pFadingStartTime)
                _SetColor(pColor.Fade(1 - (timer - pFadingStartTime) / (pShowTime - pFadingStartTime)));

            offset += velocity * delta * float.Lerp(1, pEndSpeedFactor, progress);
            velocity += pAcceleration * delta;
            timer += delta;
            yield return null;
        }

        if (vSplashLabelPool.Alive() is { } pool)
            pool.StoreSplashLabel(this);
        else
            Scenes.Destroy(Object);
    }

    private void _SetColor(Color pColor)
    {
        vDisplayLabel.Color = pColor;
        if (aMarkIdx >= 0)
            vMarkSprites[aMarkIdx].Color = pColor;
    }
}

/// <summary>Lends out <see cref="SplashLabel"/>s, which return by themselves after their flight.</summary>
public sealed class SplashLabelPool : Component
{
    public SplashLabel vSplashLabelPrefab = null!;
    public Transform? vSplashLabelRoot;
    public Vector3 vLabelScale = new(20, 20, 1);

    private readonly Stack<SplashLabel> mPoolingStack = [];

    protected override void OnStart() => this.CheckLinks([vSplashLabelPrefab]);

    public SplashLabel GenerateSplashLabel()
    {
        if (!mPoolingStack.TryPop(out var label))
        {
            label = Scenes.Instantiate(vSplashLabelPrefab, vSplashLabelRoot);
            label.vSplashLabelPool = this;
        }
        // The last flight left its end scale on a reused label. Without this reset the next flight
        // would multiply it again, and labels would shrink or grow with each use.
        label.Transform.LocalScale = vLabelScale;
        label.Object.Active = true;
        return label;
    }

    public void StoreSplashLabel(SplashLabel pLabel)
    {
        pLabel.Object.Active = false;
        mPoolingStack.Push(pLabel);
    }
}
