using Climbrace.Game.App;

namespace Climbrace.Game.Tutorial;

/// <summary>Plays the phases of one tutorial. Each has a sheet row with its delays and its touch action.</summary>
public sealed class TutorialUIControl : Component
{
    /// <summary>Selects the rows of the tutorial sheet.</summary>
    public int vTutorialID;

    public TutorialPhase[] phaseList = [];

    /// <summary>
    /// Holds the phases' messages. The battle scene draws highlighted objects above its HUD, and the messages must be
    /// above those, so this is detached as a canvas of its own.
    /// </summary>
    public Canvas? vForeground;

    public int aNowIdx { get; private set; }

    private Routine? mShowRoutine;

    protected override void OnCreate()
    {
        vForeground?.Match = Transform.Parent?.Object.InParents<Canvas>()?.Match ?? 0;
        vForeground?.Transform.SetParent(null, keepWorld: false);
    }

    protected override void OnDestroy()
    {
        if (vForeground.Alive() is { } words)
            Scenes.Destroy(words.Object);
    }

    protected override void OnStart()
    {
        var specs = VuzaTutorialSpecTable.get.GetSpec(vTutorialID) ?? [];
        phaseList = phaseList[..Math.Min(phaseList.Length, specs.Count)];
        for (int i = 0; i < phaseList.Length; i++)
            phaseList[i].Init(this, specs[i]);

        if (specs is [{ aExceptFunction: not "" } first, ..])
            GameManager.main.vTutorialMgr.OnExcuteFunction(first.aExceptFunction);
        PlayPhase(0);
    }

    /// <summary>An index past the last phase ends the tutorial.</summary>
    public void PlayPhase(int pIndex)
    {
        aNowIdx = pIndex;
        if (pIndex >= phaseList.Length)
        {
            GameManager.main.vTutorialMgr.EndTutorial();
            return;
        }
        var phase = phaseList[pIndex];
        _Show(phase.camDestination is null ? phase.Show() : _ZoomAndShow(phase));
    }

    public void PlayNextPhase() => PlayPhase(aNowIdx + 1);

    /// <summary>Shows the current phase again, without its zoom.</summary>
    public void PlayPhase() => _ShowIfPresent(aNowIdx);

    public void PrevPhase() => _ShowIfPresent(aNowIdx - 1);

    public void PostPhase() => _ShowIfPresent(aNowIdx + 1);

    /// <summary>Makes the next phase zoom to the scene's "TargetCamera", unless it has a destination of its own.</summary>
    public void SetNextCameraDestination() =>
        phaseList.ElementAtOrDefault(aNowIdx + 1)?.camDestination ??= Scenes.Find("TargetCamera")?.Transform.Rect;

    private void _ShowIfPresent(int pIndex)
    {
        if (phaseList.ElementAtOrDefault(pIndex) is not { } phase)
            return;
        aNowIdx = pIndex;
        _Show(phase.Show());
    }

    private void _Show(IEnumerator pSteps)
    {
        mShowRoutine?.Stop();
        mShowRoutine = Run(pSteps);
    }

    private static IEnumerator _ZoomAndShow(TutorialPhase pPhase)
    {
        yield return TutorialZoom.Play(pPhase);
        yield return pPhase.Show();
    }
}
