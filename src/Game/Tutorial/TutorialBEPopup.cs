using Climbrace.Game.Battle;

namespace Climbrace.Game.Tutorial;

/// <summary>The pages to read before the first training match, which waits until the player closes them.</summary>
public sealed class TutorialBEPopup : Component
{
    private const float cFadeTime = 1;
    private const double cMissionDelay = .5;

    public CanvasGroup vObject = null!;

    /// <summary>Moves so that one page is seen. The first page lies at its origin.</summary>
    public Transform vPageRoot = null!;

    /// <summary>Behind the last page that can be read lies an empty one.</summary>
    public Transform[] vPageObjects = [];
    public SceneObject[] vPageMarkObjects = [];

    /// <summary>Comes with the last page.</summary>
    public SceneObject vStartButton = null!;

    /// <summary>Seconds from one page to the next.</summary>
    public float vScrollDelay = .25f;

    public bool aIsScrolling { get; private set; }

    public bool aIsFirstPage => mPageIdx == 0;

    private int mPageIdx;
    private bool mIsPlayClicked;

    protected override void OnCreate()
    {
        this.CheckLinks([vObject, vPageRoot, vStartButton]);
        vStartButton.Active = false;
    }

    protected override void OnEnable()
    {
        aIsScrolling = false;
        vPageRoot.LocalPosition = Vector3.Zero;
        for (int i = 0; i < vPageMarkObjects.Length; i++)
            vPageMarkObjects[i].Active = i == 0;
    }

    public void ShowNextPage() => _ShowPage(mPageIdx + 1);

    public void ShowPrevPage() => _ShowPage(mPageIdx - 1);

    private void _ShowPage(int pPageIdx)
    {
        if (!aIsScrolling && pPageIdx >= 0 && pPageIdx < vPageObjects.Length - 1)
            Run(_ScrollTo(pPageIdx));
    }

    /// <summary>In real time, as the match stands still.</summary>
    private IEnumerator _ScrollTo(int pPageIdx)
    {
        SoundManager.main?.PlayUi(new AssetInfo("CLICK_NORM", "Sounds0"));
        aIsScrolling = true;
        vPageMarkObjects[mPageIdx].Active = false;
        var (from, to) = (vPageObjects[mPageIdx].LocalPosition, vPageObjects[pPageIdx].LocalPosition);
        for (float time = 0; time < vScrollDelay;)
        {
            yield return null;
            time = Math.Min(time + HostTime.UnscaledDelta, vScrollDelay);
            vPageRoot.LocalPosition = -Vector3.Lerp(from, to, time / vScrollDelay);
        }

        vPageMarkObjects[pPageIdx].Active = true;
        mPageIdx = pPageIdx;
        aIsScrolling = false;
        vStartButton.Active = pPageIdx == vPageObjects.Length - 2;
    }

    /// <summary>Lets the match begin.</summary>
    public void OnClickCloseTutorialPopup()
    {
        if (mIsPlayClicked || Scenes.FindOfType<Stage>() is not { } stage)
            return;
        mIsPlayClicked = true;
        stage.aTutorialPopup = false;
        stage.aTutorialPause = false;
        Run(_Close(stage));
    }

    private IEnumerator _Close(Stage pStage)
    {
        for (float time = 0; time < cFadeTime; time += HostTime.UnscaledDelta)
        {
            vObject.Alpha = 1 - time / cFadeTime;
            yield return null;
        }
        vObject.Alpha = 0;
        yield return new WaitReal(cMissionDelay);

        pStage.aTutorialMission = TutorialManager.AddHint("v3_Mission").Get<TutorialMission>();
        Object.Active = false;
    }
}
