using Climbrace.Game.App;

namespace Climbrace.Game.Tutorial;

/// <summary>Plays the phases of one tutorial. The sheet has a row for each: when its parts appear, and what a touch does.</summary>
public sealed class TutorialUIControl : Component
{
    /// <summary>The rows in the sheet.</summary>
    public int vTutorialID;

    public TutorialPhase[] phaseList = [];

    /// <summary>
    /// Holds what the phases say. The battle scene raises what they speak of above its interface, and the words must lie above that
    /// again: so this becomes a screen of its own.
    /// </summary>
    public Canvas? vWords;

    public int aNowIdx { get; private set; }

    private Routine? mShowRoutine;

    protected override void OnCreate()
    {
        vWords?.Match = Transform.Parent?.Object.InParents<Canvas>()?.Match ?? 0;
        vWords?.Transform.SetParent(null, keepWorld: false);
    }

    protected override void OnDestroy()
    {
        if (vWords.Alive() is { } words)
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

    /// <summary>After the last phase the tutorial is over.</summary>
    public void PlayPhase(int pIndex)
    {
        aNowIdx = pIndex;
        if (pIndex >= phaseList.Length)
        {
            GameManager.main.vTutorialMgr.EndTutorial();
            return;
        }
        mShowRoutine?.Stop();
        mShowRoutine = Run(phaseList[pIndex].Show());
    }

    public void PlayNextPhase() => PlayPhase(aNowIdx + 1);
}
