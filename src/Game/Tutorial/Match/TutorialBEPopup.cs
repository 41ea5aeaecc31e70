using Climbrace.Game.Battle;

namespace Climbrace.Game.Tutorial;

/// <summary>The pages shown before the first tutorial match, which waits until the player closes them.</summary>
public sealed class TutorialBEPopup : Component
{
    private const float cFadeTime = .3f;
    private const double cMissionDelay = .5;

    public CanvasGroup vObject = null!;

    /// <summary>Scrolls to show one page. The first page is at its origin.</summary>
    public Transform vPageRoot = null!;

    /// <summary>The pages, followed by an empty one that is never shown.</summary>
    public Transform[] vPageObjects = [];
    public SceneObject[] vPageMarkObjects = [];

    /// <summary>Appears on the last page.</summary>
    public SceneObject vStartButton = null!;

    /// <summary>Duration of a page change in seconds.</summary>
    public float vScrollDelay = .25f;

    public bool aIsScrolling { get; private set; }

    public bool aIsFirstPage => mPageIdx == 0;

    private int aLastPageIdx => vPageObjects.Length - 2;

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

    /// <summary>Moves the pages with the pointer, up to the first and the last page.</summary>
    /// <param name="pDistance">From the current page's resting position, in canvas units.</param>
    public void DragPage(float pDistance)
    {
        if (aIsScrolling)
            return;
        float x = vPageObjects[mPageIdx].LocalPosition.X - pDistance;
        vPageRoot.At(-Math.Clamp(x, 0, vPageObjects[aLastPageIdx].LocalPosition.X), 0);
    }

    private void _ShowPage(int pPageIdx)
    {
        if (!aIsScrolling)
            Run(_ScrollTo(Math.Clamp(pPageIdx, 0, aLastPageIdx)));
    }

    /// <summary>Runs in real time, because the match is paused.</summary>
    private IEnumerator _ScrollTo(int pPageIdx)
    {
        if (pPageIdx != mPageIdx)
        {
            SoundManager.main?.PlayUi(new AssetInfo("CLICK_NORM", "Sounds0"));
            vPageMarkObjects[mPageIdx].Active = false;
        }
        aIsScrolling = true;
        var from = -vPageRoot.LocalPosition;
        var to = vPageObjects[pPageIdx].LocalPosition;
        for (float time = 0; time < vScrollDelay;)
        {
            yield return null;
            time = Math.Min(time + HostTime.UnscaledDelta, vScrollDelay);
            vPageRoot.LocalPosition = -Vector3.Lerp(from, to, time / vScrollDelay);
        }

        vPageMarkObjects[pPageIdx].Active = true;
        mPageIdx = pPageIdx;
        aIsScrolling = false;
        vStartButton.Active = pPageIdx == aLastPageIdx;
    }

    /// <summary>Closes the pages and starts the match.</summary>
    public void OnClickCloseTutorialPopup()
    {
        if (mIsPlayClicked || Scenes.FindOfType<Stage>() is not { } stage)
            return;
        mIsPlayClicked = true;
        Run(_Close(stage));
    }

    private IEnumerator _Close(Stage pStage)
    {
        yield return Sequence.Animate(cFadeTime, t => vObject.Alpha = 1 - t, pIsRealTime: true);

        // Not before the fade, which would cover the start of the countdown.
        pStage.aTutorialPopup = false;
        pStage.aTutorialPause = false;
        yield return new WaitReal(cMissionDelay);

        pStage.aTutorialMission = TutorialManager.AddHint("v3_Mission").Get<TutorialMission>();
        Object.Active = false;
    }
}
