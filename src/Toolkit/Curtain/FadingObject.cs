namespace Climbrace.Toolkit;

/// <summary>
/// One panel of a curtain. It slides between two local positions with a bounce at the closed one, and fades its linked
/// graphics. It runs on real time, so it also moves while the game is paused. All delays are in seconds.
/// </summary>
public sealed class FadingObject : Component
{
    public bool vIsOpen;
    public Vector3 vOpenPosition;
    public Vector3 vClosedPosition;
    public float vOpenDelay = 1;
    public float vCloseDelay;
    public float vScrollOpenDelay = 1;
    public float vScrollCloseDelay = .25f;
    public float vCushionOpenDelay = .1f;
    public Vector3 vCushionOpenVector = new(0, 2, 0);
    public float vCushionCloseDelay = .1f;
    public Vector3 vCushionCloseVector = new(0, 1, 0);

    /// <summary>Active only while the panel is fully open.</summary>
    public SceneObject[] vOpenLinkObjects = [];

    /// <summary>Active only while the panel is fully closed.</summary>
    public SceneObject[] vCloseLinkObjects = [];
    public Graphic?[] vLinkSprites = [];
    public Graphic?[] vLinkTextures = [];
    public Color vLinkImageOpenColor = new(1, 1, 1, 0);
    public Color vLinkObjectCloseColor = Color.White;

    public bool aIsScrolling { get; private set; }

    private static float aDeltaTime => HostTime.UnscaledDelta * TimeUtil.get.aAccelTimeScale;

    protected override void OnStart() => UpdateScrollPosition(vIsOpen);

    /// <summary>Takes the open or closed state at once.</summary>
    public void UpdateScrollPosition(bool pIsOpen)
    {
        Transform.LocalPosition = pIsOpen ? vOpenPosition : vClosedPosition;
        _UpdateLinks(pIsOpen ? 1 : 0);
        vIsOpen = pIsOpen;
    }

    public IEnumerator Open()
    {
        if (!vIsOpen)
            yield return Run(_ScrollObject(pIsOpening: true));
    }

    public IEnumerator Close()
    {
        if (vIsOpen)
            yield return Run(_ScrollObject(pIsOpening: false));
    }

    private IEnumerator _ScrollObject(bool pIsOpening)
    {
        aIsScrolling = true;
        try
        {
            yield return _Animate(pIsOpening ? vOpenDelay : vCloseDelay);
            if (pIsOpening)
                yield return _CushionObject(vCushionOpenDelay, vCushionOpenVector);
            yield return _Slide(pIsOpening);
            if (!pIsOpening)
                yield return _CushionObject(vCushionCloseDelay, vCushionCloseVector);
            vIsOpen = pIsOpening;
        }
        finally
        {
            aIsScrolling = false;
        }
    }

    private IEnumerator _Slide(bool pIsOpening)
    {
        var sound = Object.Get<FadingObjectSound>();
        if (pIsOpening)
            sound?.PlayOpenSound();
        else
            sound?.PlayCloseSound();

        var start = Transform.LocalPosition;
        return _Animate(pIsOpening ? vScrollOpenDelay : vScrollCloseDelay, progress =>
        {
            Transform.LocalPosition = Vector3.Lerp(start, pIsOpening ? vOpenPosition : vClosedPosition, progress);
            _UpdateLinks(pIsOpening ? progress : 1 - progress);
        });
    }

    private IEnumerator _CushionObject(float pSeconds, Vector3 pVector)
    {
        var start = Transform.LocalPosition;
        return _Animate(pSeconds, progress => Transform.LocalPosition = start + pVector * 4 * progress * (1 - progress));
    }

    /// <summary>Reports the progress in each frame, from 0 to exactly 1.</summary>
    private static IEnumerator _Animate(float pSeconds, Action<float>? pStep = null)
    {
        for (float timer = 0; timer < pSeconds; timer += aDeltaTime)
        {
            pStep?.Invoke(timer / pSeconds);
            yield return null;
        }
        pStep?.Invoke(1);
    }

    private void _UpdateLinks(float pOpenFactor)
    {
        foreach (var item in vOpenLinkObjects)
            item.Active = pOpenFactor >= 1;
        foreach (var item in vCloseLinkObjects)
            item.Active = pOpenFactor <= 0;

        var color = Color.Lerp(vLinkObjectCloseColor, vLinkImageOpenColor, pOpenFactor);
        _Tint(vLinkSprites, color);
        _Tint(vLinkTextures, color);
    }

    private static void _Tint(Graphic?[] pGraphics, Color pColor)
    {
        foreach (var graphic in pGraphics)
        {
            graphic.Alive()?.Object.Active = pColor.A > 0;
            graphic?.Color = pColor;
        }
    }
}

/// <summary>Lets the panel on the same object play its curtain's sounds when its slide starts.</summary>
public sealed class FadingObjectSound : Component
{
    public FadingObjectManager vFadingObjectManager = null!;

    public void PlayOpenSound() => vFadingObjectManager.PlaySound(pIsOpen: true);
    public void PlayCloseSound() => vFadingObjectManager.PlaySound(pIsOpen: false);
}
