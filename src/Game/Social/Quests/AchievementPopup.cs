using Climbrace.Game.App;
using Climbrace.Game.Economy;

namespace Climbrace.Game.Social;

/// <summary>Lists the current step of each achievement: claimable ones first, finished ones last.</summary>
public sealed class AchievementPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Achievement";
    private const float cRefreshDelay = 1.5f;

    public RowList<QuestAchivementItem> vAchievementParent = null!;
    public Button vPopupCloseButton = null!;

    /// <summary>The background of the button that opens the achievements service.</summary>
    public Image vImageStoreAchievementBg = null!;

    public Sprite vLoginedBg = null!;
    public Sprite vNotLoginedBg = null!;

    /// <summary>The rows, in display order.</summary>
    public List<QuestAchivementItem> aAchievmentLists { get; } = [];

    protected override void OnCreate()
    {
        this.CheckLinks([vAchievementParent, vPopupCloseButton, vImageStoreAchievementBg, vLoginedBg, vNotLoginedBg]);
        Init();
    }

    protected override void OnUpdate() => SetLoginedIcon();

    public void Init()
    {
        RefreshAchievement();
        SetLoginedIcon();
    }

    public void RefreshAchievement()
    {
        var quests = GameManager.main.vUserData.GetQuests(VuzaQuestSpec.QuestCategory.Achievement);
        aAchievmentLists.Clear();
        vAchievementParent.Show([.. quests.OrderBy(quest => quest.aSortOrder).ThenBy(quest => quest.aId)], (row, quest) =>
        {
            row.Object.Name = $"{quest.aId}";
            row.SetAchievementPopup(this);
            row.Init(quest.aSpec);
            aAchievmentLists.Add(row);
        });
        vAchievementParent.PlayStaggered(UiMovement.SlideIn(0, -30));
    }

    /// <summary>Disables every claim button, and keeps the popup open until <see cref="PayOut"/>.</summary>
    public void SetLockButton()
    {
        aAchievmentLists.ForEach(row => row.SetLockRewardButton());
        _SetClosable(false);
    }

    /// <summary>Lets a claimed reward fly to the top bar, then sorts the list again.</summary>
    public void PayOut(QuestBaseUI.Payout pPayout)
    {
        RewardEffect.ShowRewardffect(pPayout.aStartCount, pPayout.aAmount, pPayout.aType);
        _SetClosable(true);
        RunLater(RefreshAchievement, cRefreshDelay);
    }

    public void SetLoginedIcon() =>
        vImageStoreAchievementBg.Sprite = GameManager.main.vGameCenter.aInterface.aIsLogined ? vLoginedBg : vNotLoginedBg;

    /// <summary>Opens the achievements service's own screen, signing in first if necessary.</summary>
    public void OnClickAchievementPlatform()
    {
        var service = GameManager.main.vGameCenter;
        if (service.aInterface.aIsLogined)
        {
            _ShowPlatformAchievements();
            return;
        }

        service.aOnAuthenticateAction = isSignedIn =>
        {
            service.aOnAuthenticateAction = null;
            if (!isSignedIn)
                Logger.Log("The sign-in to the achievements service failed");
            else if (IsActiveAndEnabled)
                _ShowPlatformAchievements();
        };
        service.aInterface.Login();
    }

    private void _ShowPlatformAchievements()
    {
        var service = GameManager.main.vGameCenter;
        service.ResetAchievementUpdate();
        RunLater(service.aInterface.ShowAchievementsUi, seconds: .5);
    }

    private void _SetClosable(bool pIsClosable)
    {
        vPopupCloseButton.Enabled = pIsClosable;
        vIgnoreBackBtn = !pIsClosable;
    }
}
