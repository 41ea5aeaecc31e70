using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Tutorial;

/// <summary>The missions of the first tutorial match: combos of 10 and 20. Progress is stored on the device.</summary>
public sealed class TutorialMission : Component
{
    // The ribbon with the skill's name is shown at the same position for a second.
    private const double cDoneDelay = 1;
    private const double cDoneTime = .8;

    private static readonly (int Combo, TUTORIAL_ID Flag)[] cTasks =
    [
        (10, TUTORIAL_ID.TUTORIAL_V3_BE_MISSION_CLEAR_10),
        (20, TUTORIAL_ID.TUTORIAL_V3_BE_MISSION_CLEAR_20),
    ];

    // Each has one child per mission: its instruction and its completion message.
    public CanvasGroup vMissionGaugeRoot = null!;
    public CanvasGroup vMissionCenterRoot = null!;

    /// <summary>Alpha change per second.</summary>
    public float vfadeSpeed = 1.5f;

    // The current mission; equals the mission count once all are done.
    private int mTaskIdx;
    private bool mIsChanging;
    private int mMaxCombo;
    private Routine? mPraiseRoutine;

    protected override void OnCreate()
    {
        this.CheckLinks([vMissionGaugeRoot, vMissionCenterRoot]);
        vMissionGaugeRoot.Alpha = vMissionCenterRoot.Alpha = 0;
        _ShowMessage(vMissionGaugeRoot, -1);
        _ShowMessage(vMissionCenterRoot, -1);
        mTaskIdx = Array.FindLastIndex(cTasks, static task => GameUserData.TutorialClear(task.Flag)) + 1;
    }

    protected override void OnStart() => Run(_ShowTask());

    public void CheckCombo(int pCombo)
    {
        mMaxCombo = Math.Max(mMaxCombo, pCombo);
        if (mIsChanging || mTaskIdx == cTasks.Length || mMaxCombo < cTasks[mTaskIdx].Combo)
            return;
        GameUserData.SetTempClearTutorialID(cTasks[mTaskIdx].Flag, true);
        mPraiseRoutine?.Stop();
        mPraiseRoutine = Run(_Praise(mTaskIdx));
        Run(_ChangeTask());
    }

    private IEnumerator _ChangeTask()
    {
        mIsChanging = true;
        yield return _Fade(vMissionGaugeRoot, pIsIn: false);
        mTaskIdx++;
        mIsChanging = false;
        yield return _ShowTask();
    }

    private IEnumerator _ShowTask()
    {
        if (mTaskIdx == cTasks.Length)
            yield break;
        _ShowMessage(vMissionGaugeRoot, mTaskIdx);
        yield return _Fade(vMissionGaugeRoot, pIsIn: true);
    }

    private IEnumerator _Praise(int pTaskIdx)
    {
        yield return new Wait(cDoneDelay);
        _ShowMessage(vMissionCenterRoot, pTaskIdx);
        yield return _Fade(vMissionCenterRoot, pIsIn: true);
        yield return new Wait(cDoneTime);
        yield return _Fade(vMissionCenterRoot, pIsIn: false);
    }

    private static void _ShowMessage(CanvasGroup pRoot, int pIdx)
    {
        for (int i = 0; i < pRoot.Transform.ChildCount; i++)
            pRoot.Transform.Child(i).Object.Active = i == pIdx;
    }

    private IEnumerator _Fade(CanvasGroup pRoot, bool pIsIn) =>
        Sequence.Animate(pSeconds: 1 / vfadeSpeed, t => pRoot.Alpha = pIsIn ? t : 1 - t);
}
