/*
 * Follows the local player's best height during a race and shows the next competitor's record to
 * beat. Init wraps the competitors in RankHeightData, and from then on _CompareHeight runs each
 * late update until isFirst is set. Each newly passed record puts its index into mEventStash,
 * which a single _SetPanelAction routine empties one announcement at a time. Index 0 is the top
 * record, so passing it leads to the first-place panel and ends the comparison.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>Shows the next record to beat in a league race, and announces each one that the player passes.</summary>
public sealed class UIStageRankingPanel : Component
{
    private sealed class RankHeightData(CompetitionUser pUser)
    {
        public CompetitionUser user { get; } = pUser;

        /// <summary>The record has been passed, or the competitor has none.</summary>
        public bool isClear { get; set; } = pUser.vHeight == 0;
    }

    // Times in seconds.
    private const float cExitDuration = .75f;
    /// <summary>
    /// The fold begins 0.55 seconds into the exit (0.75 - 0.2) and is flat at 0.75, when
    /// _CloseTargetInfo hides the panel.
    /// </summary>
    private const float cFoldTime = .2f;
    private const float cFirstVfxDelay = .167f;
    private const float cAnnouncementHold = 1;

    // It stays folded for the last third, so that the panel cannot reappear before the routine hides it.
    private static readonly UiMovement cFold =
        new UiMovement(cFoldTime * 1.5f, static (pose, t) => pose.Scaled(1, Math.Max(0, 1 - t * 1.5f)))
            .After(cExitDuration - cFoldTime);

    public SceneObject rankPanelTargetInfo = null!;
    public SceneObject rankFirstPanel = null!;
    public SceneObject rankFirstPanelVfx = null!;
    public SceneObject rankFirstFlowerVfx = null!;
    public SceneObject infoPanelVfx = null!;
    public Image targetInfoRankImg = null!;
    public Text targetInfoRankHeight = null!;
    public DownloadProfileImage vPortrait = null!;
    public PortraitFrame vPortraitFrame = null!;
    public Image vFlag = null!;

    /// <summary>The rank badges, from rank 1.</summary>
    public Sprite?[] rankText = [];

    public StagePlayer? stagePlayer { get; private set; }

    /// <summary>No record is left to beat.</summary>
    public bool isFirst { get; private set; }

    /// <summary>The indexes of passed competitors that wait for their announcement.</summary>
    private readonly List<int> mEventStash = [];

    /// <summary>The records, with the highest first.</summary>
    private List<RankHeightData> mRankHeightDatas = [];

    protected override void OnCreate() => this.CheckLinks([
        rankPanelTargetInfo, rankFirstPanel, rankFirstPanelVfx, rankFirstFlowerVfx, infoPanelVfx, targetInfoRankImg,
        targetInfoRankHeight, vPortrait, vPortraitFrame, vFlag]);

    protected override void OnLateUpdate()
    {
        if (stagePlayer is not null && !isFirst)
            _CompareHeight(pIsInit: false);
    }

    /// <summary>Called at the end of the countdown, with the local player.</summary>
    public void Init(StagePlayer pStagePlayer)
    {
        stagePlayer = pStagePlayer;
        // A missing list counts as an empty one, which leads straight to first place below.
        var competitors = GameManager.main.vUserData.aCompetitionList?.vCompetitionUsers ?? [];
        mRankHeightDatas = competitors.ConvertAll(user => new RankHeightData(user));
        // With the highest record first, the last one above 0 is the lowest real record and so the
        // first target. If there is none, index 0 is queued to announce first place.
        if (competitors.FindLast(user => user.vHeight > 0) is not { } lowest)
        {
            isFirst = true;
            _RankPanelActive(0);
            return;
        }

        rankPanelTargetInfo.Active = true;
        _RankInfoUpdate(lowest);
        _CompareHeight(pIsInit: true);
    }

    /// <summary>Records that are passed at once are released over several frames, from the lowest upwards.</summary>
    private void _CompareHeight(bool pIsInit)
    {
        int myHeight = GameConfig.get.GetRecordHeight(stagePlayer!.aVuzaPlayer.aMaxJumpHeight);
        int last = mRankHeightDatas.Count - 1;
        for (int i = 0; i <= last; i++)
        {
            var record = mRankHeightDatas[i];
            // A record is released only once its lower neighbour is clear. The loop runs from the
            // top down, so it sees the neighbour's state from before this pass. Example with five
            // records, 3 and 4 already clear: if the player passes 2 and 1 at once, this pass
            // clears 2 and the next one clears 1.
            bool isNext = i + 1 >= last || mRankHeightDatas[i + 1].isClear;
            // Equalling a record is not enough; the player must be higher.
            if (record.isClear || record.user.vHeight >= myHeight || !isNext)
                continue;
            record.isClear = true;
            if (!pIsInit)
                _RankPanelActive(i);
        }
    }

    private void _RankPanelActive(int pIndex)
    {
        mEventStash.Add(pIndex);
        // A count of 1 means that no routine is running. Otherwise the running one picks the new
        // index up, because an index stays in the stash until its announcement is over.
        if (mEventStash.Count == 1)
            Run(_SetPanelAction());
    }

    private IEnumerator _SetPanelAction()
    {
        do
        {
            // The largest index is the lowest record, so announcements climb the board: with 2 and
            // 3 waiting, 3 comes first and shows record 2 as the next target.
            int target = mEventStash.Max();
            yield return _CloseTargetInfo();
            yield return target > 0 ? _AnnounceNextRecord(target) : _AnnounceFirstPlace();
            yield return new Wait(cAnnouncementHold);
            mEventStash.Remove(target);
        }
        while (!isFirst && mEventStash.Count > 0);
    }

    private IEnumerator _CloseTargetInfo()
    {
        if (rankPanelTargetInfo.Active)
        {
            rankPanelTargetInfo.PlayMovement(UiMovement.Bump(1.08f));
            rankPanelTargetInfo.PlayMovement(cFold);
        }
        // The wait also runs when the panel was hidden to begin with, so an announcement starts at
        // the same delay either way.
        yield return new WaitReal(cExitDuration);
        rankPanelTargetInfo.Active = false;
        infoPanelVfx.Active = false;
    }

    private IEnumerator _AnnounceNextRecord(int pPassed)
    {
        rankPanelTargetInfo.Active = true;
        _RankInfoUpdate(mRankHeightDatas[pPassed - 1].user);
        // Passing index 1 leaves just the top record ahead, which makes the player second; larger
        // indexes share the other sound.
        SoundManager.main?.PlayUi(new AssetInfo(pPassed == 1 ? "RANKING_BE_2nd" : "RANKING_BE_4th", "Sounds0"));
        yield return null;
        infoPanelVfx.Active = true;
    }

    private IEnumerator _AnnounceFirstPlace()
    {
        rankFirstPanel.Active = true;
        yield return new Wait(cFirstVfxDelay);
        rankFirstPanelVfx.Active = true;
        rankFirstFlowerVfx.Active = true;
        SoundManager.main?.PlayUi(new AssetInfo("RANKING_BE_1st", "Sounds0"));
        // Stops the comparison in OnLateUpdate and ends the loop in _SetPanelAction.
        isFirst = true;
    }

    private void _RankInfoUpdate(CompetitionUser pUser)
    {
        var player = PlayerIdentity.OfCompetitor(pUser);
        player.ShowFace(vFlag, vPortrait);
        vPortraitFrame.aIsLocalPlayer = player.aIsMine;
        // Ranks count from 1, so vRank must lie between 1 and the number of badges.
        targetInfoRankImg.Sprite = rankText[pUser.vRank - 1];
        targetInfoRankHeight.Write($"{pUser.vHeight}m");
    }
}
