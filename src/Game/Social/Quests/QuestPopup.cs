using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Social.QuestChallengeRound;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Game.Social;

/// <summary>
/// The daily quests: three challenges in a fixed order, then a completion reward. A scene keeps one instance, which
/// hides when it is closed.
/// </summary>
public sealed class QuestPopup : PopUpManagerObject
{
    public enum QUEST_TYPE_IMAGE { WIN, WINING_STREAK, ACCUM_HEIGHT }

    public const string cPath = "Prefabs0/Quest/Quest_Popup";
    public const int cChallengeCount = 3;

    public Text vDailyTagText = null!;
    public Text vRemainText = null!;
    public Text vResetTimer = null!;

    /// <summary>The numbers of the rounds.</summary>
    public Sprite?[] vRoundSprites = [];

    /// <summary>The icons of the quests, indexed by <see cref="QUEST_TYPE_IMAGE"/>.</summary>
    public Sprite?[] vArrIcon = [];

    /// <summary>One marker for each challenge, then the completion round's.</summary>
    public QuestChallengeRound[] vRoundItems = [];

    /// <summary>The completion reward, below its marker.</summary>
    public Text vLastRewardValue = null!;

    public QuestMainDailyItem vDailyQuest = null!;
    public AssetInfo vAudioEnableFx = null!;
    public QuestToolTip questTooltip = null!;

    private static GameUserData aUser => GameManager.main.vUserData;

    // The quest of the current round; null once every round has been rewarded.
    private GameUserData.GameUserQuest? mNowQuest;

    protected override void OnCreate() => this.CheckLinks(
        [vDailyTagText, vRemainText, vResetTimer, vLastRewardValue, vDailyQuest, vAudioEnableFx, questTooltip]);

    protected override void OnEnable()
    {
        base.OnEnable();
        Init();
        questTooltip.CloseTooltip();
    }

    protected override void OnUpdate() => _UpdateTimer();

    // The bus is resumed here so that every way of closing does it, including a scene change.
    protected override void OnDisable()
    {
        base.OnDisable();
        GameManager.main?.vGameAlarm.ExecutePause(false);
    }

    /// <summary>A daily quest's position in the chain, counted from 0.</summary>
    public static int GetRound(int pQuestId) => pQuestId % 10;

    public void Init()
    {
        SoundManager.main?.PlayExclusiveFx(vAudioEnableFx, pIsLoop: false);
        var chain = aUser.GetQuests(QuestCategory.Daily);
        vLastRewardValue.Write(chain is [.., var last] ? $"{last.aSpec.aRewardValue:N0}" : "");
        RefreshDailyQuest();
        _UpdateTimer();
    }

    public void RefreshDailyQuest()
    {
        mNowQuest = aUser.GetCurrentDailyQuest();
        _SetRoundData();
        vDailyQuest.Init(this, mNowQuest?.aSpec);

        bool isAllClear = mNowQuest is null;
        vResetTimer.Tinted(isAllClear ? Theme.Prize : Theme.White);
        vDailyTagText.Localize(isAllClear ? "Daily_Quest_Popup_Title_Next" : "Daily_Quest_Popup_Title");
        vRemainText.Localize(isAllClear ? "Daily_Quest_Popup_RemainTime_Next" : "Daily_Quest_Popup_RemainTime");
    }

    public void StartRoundEffect(int pIdx) => vRoundItems[pIdx].StartCompleteEffect();

    public Sprite? GetRoundImage(int pIdx) => vRoundSprites[pIdx];

    /// <summary>Null for a type without an icon.</summary>
    public Sprite? GetQuestTypeImage(QuestType pType) => pType switch
    {
        QuestType.Win => vArrIcon[(int)QUEST_TYPE_IMAGE.WIN],
        QuestType.WinningStreak => vArrIcon[(int)QUEST_TYPE_IMAGE.WINING_STREAK],
        QuestType.AccumHeight => vArrIcon[(int)QUEST_TYPE_IMAGE.ACCUM_HEIGHT],
        _ => null,
    };

    public override void OnClickDestroy()
    {
        aUser.SetReset(false);
        SoundManager.main?.StopExclusiveFx();
        ClosePopUp();
        Scenes.FindOfType<MatchingMgr>()?.CloseQuestPopup();
        if (aUser.IsClearTutorial())
            Scenes.FindOfType<LobbyMenuStage>()?.RefreshStageInfo();
    }

    private void _SetRoundData()
    {
        var specs = VuzaQuestSpecTable.get.GetQuestCategory(QuestCategory.Daily)!;
        int current = mNowQuest is null ? vRoundItems.Length : GetRound(mNowQuest.aId);
        foreach (var (round, marker) in vRoundItems.Index())
        {
            bool isChallenge = round < cChallengeCount;
            if (isChallenge)
                marker.Init(GetQuestTypeImage(specs[round].aType), GetRoundImage(round));
            marker.SetNowRoundActive(
                round == current ? CHALLENGE_ROUND_STATUS.NOW
                : round < current && isChallenge ? CHALLENGE_ROUND_STATUS.CLEAR
                : CHALLENGE_ROUND_STATUS.NOT_CLEAR);
            if (round < current)
                marker.StartCompleteEffectNoAnim();
        }
    }

    private void _UpdateTimer() => vResetTimer.WriteTime(aUser.aDailyServerTime - aUser.aServerZoneTime);
}
