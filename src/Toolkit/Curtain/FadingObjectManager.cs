namespace Climbrace.Toolkit;

/// <summary>A curtain: opens and closes its panels one frame apart, and blocks input unless it is fully open.</summary>
public sealed class FadingObjectManager : Component
{
    public FadingObject[] vFadingObjects = [];
    public bool vOpenAtStart;

    /// <summary>Whether to reach the start state by an animation from the opposite one.</summary>
    public bool vScrollAtStart;
    public bool vDoNotScrollAtApplicationStart;
    public bool vInactivateWhenOpen = true;
    public bool vInactivateWhenClosed;
    public AudioClip? vOpenSound;
    public AudioClip? vCloseSound;
    public AudioSource? vSoundSource;
    public Graphic? vCollider;

    public bool aIsOpen { get; private set; }
    public bool aIsScrolling { get; private set; }

    protected override void OnStart()
    {
        if (vCollider is null)
            Log.Error($"vCollider is empty - {Object.Name}");

        bool isAnimated = vScrollAtStart && !vDoNotScrollAtApplicationStart;
        aIsOpen = isAnimated ? !vOpenAtStart : vOpenAtStart;
        foreach (var panel in vFadingObjects)
            panel.UpdateScrollPosition(aIsOpen);
        if (isAnimated)
            Run(ScrollObjects(vOpenAtStart));
        else
            _Settle();
    }

    /// <summary>A routine that ends when the curtain is at rest in the requested state.</summary>
    public IEnumerator ScrollObjects(bool pWantToOpen)
    {
        // A moving panel ignores the opposite request, which would leave the curtain open while it counts as closed.
        while (aIsScrolling)
            yield return null;
        if (pWantToOpen == aIsOpen)
            yield break;

        // Run here, so that the curtain does not stop half way if the caller is deactivated.
        yield return Run(_Scroll(pWantToOpen));
    }

    public void PlaySound(bool pIsOpen)
    {
        if ((pIsOpen ? vOpenSound : vCloseSound) is { } clip)
            vSoundSource?.PlayOneShot(clip);
    }

    public void SetVoulmn(float pVolumn) => vSoundSource?.Volume = pVolumn;

    protected override void OnDisable() => aIsScrolling &= Object.ActiveInHierarchy; // deactivation ends the routine

    private IEnumerator _Scroll(bool pWantToOpen)
    {
        aIsScrolling = true;
        aIsOpen = false;
        vCollider?.Object.Active = true;
        foreach (var panel in vFadingObjects)
        {
            panel.Object.Active = true;
            yield return null;
            Run(pWantToOpen ? panel.Open() : panel.Close());
        }
        aIsOpen = pWantToOpen;

        if (vFadingObjects.Length > 0)
            yield return new WaitUntil(() => !Array.Exists(vFadingObjects, static panel => panel.aIsScrolling));
        aIsScrolling = false;
        _Settle();
    }

    private void _Settle()
    {
        if (aIsOpen ? vInactivateWhenOpen : vInactivateWhenClosed)
            foreach (var panel in vFadingObjects)
                panel.Object.Active = false;
        vCollider?.Object.Active = !aIsOpen;
    }
}
