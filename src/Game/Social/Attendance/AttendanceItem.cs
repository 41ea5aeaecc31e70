using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;

namespace Climbrace.Game.Social;

/// <summary>One day of the attendance calendar.</summary>
public class AttendanceItem : Component
{
    private const int cFirstLastLookDay = 7;

    public Image vBG = null!;
    public Text vDay = null!;
    public Text vRewardValue = null!;

    /// <summary>The frame around the day that can be claimed.</summary>
    public SceneObject vSelectImg = null!;

    // Dim and stamp a received day.
    public SceneObject vShadow = null!;
    public SceneObject vComplete = null!;

    // A template can set these two to replace the frame from the seventh day on. The current one does not.
    public Image? vLastUnSelect;
    public Image? vLastSelect;

    /// <summary>The day that is shown, counted from 1.</summary>
    public int aIdx { get; private set; }

    public GameUserData.GameUserDailyReward? aCurDailyRewardData { get; private set; }

    private static GameUserData aUser => GameManager.main.vUserData;
    private bool aIsClaimable => aIdx == aUser.GetRecentDailyRewardDay() && aUser.CanReceiveDailyReward();

    protected override void OnCreate() => this.CheckLinks([vBG, vDay, vRewardValue, vSelectImg, vShadow, vComplete]);

    public virtual void Init(int pDay)
    {
        aIdx = pDay;
        aCurDailyRewardData = aUser.GetDailyRewardData(pDay);
        if (aCurDailyRewardData is null)
        {
            Logger.LogError("AttendanceItem Init() aDailyRewardData is NULL!");
            return;
        }

        SetCompleteEffect();
        SetDayColor();
        _ShowSelection(aIsClaimable);
        vRewardValue.Write($"{aCurDailyRewardData.vReward:N0}");
    }

    /// <summary>Shows the stamp, without its animation, if the day has been received.</summary>
    public void SetCompleteEffect()
    {
        vComplete.Active = aIdx < aUser.GetRecentDailyRewardDay();
        vShadow.Active = vComplete.Active;
    }

    public void SetDayColor() => vDay.Color = Spawner.sGetFontColor(aIsClaimable ? E_WHITE : E_FONT_COLOR_03_BROWN);

    /// <summary>Stamps the day, lets its reward fly to the top bar and then refreshes the popup.</summary>
    /// <param name="pPrevious">The balance of the day's currency before the claim.</param>
    public void StartCompleteEffect(AttendancePopup pPopup, int pPrevious, int pAdded) =>
        Run(_PlayCompleteEffect(pPopup, pPrevious, pAdded));

    private IEnumerator _PlayCompleteEffect(AttendancePopup pPopup, int pPrevious, int pAdded)
    {
        vShadow.Active = true;
        vComplete.Active = true;
        vComplete.PlayMovement(UiMovement.DropIn(pSeconds: .15f));
        vDay.Color = Spawner.sGetFontColor(E_FONT_COLOR_03_BROWN);
        yield return new Wait(.1);

        SoundManager.main?.PlayFxResource("Sounds0/QUEST_NEXT_EFX02");
        this.PlayMovement(UiMovement.Squash(.12f));
        _ShowSelection(false);
        yield return new Wait(.7);

        RewardEffect.ShowRewardffect(pPrevious, pAdded, aCurDailyRewardData!.aCurrency);
        yield return new Wait(.3);
        pPopup.Init();
    }

    private void _ShowSelection(bool pIsSelected)
    {
        bool hasLastLook = aIdx >= cFirstLastLookDay && vLastSelect is not null;
        vSelectImg.Active = pIsSelected && !hasLastLook;
        vLastSelect?.Object.Active = hasLastLook && pIsSelected;
        vLastUnSelect?.Object.Active = hasLastLook && !pIsSelected;
    }
}

/// <summary>A day whose card, icon and colours follow the size and the currency of its reward.</summary>
public sealed class AttendanceItemExtend : AttendanceItem
{
    public enum ATTENDANCE_REWARD_TYPE { NORMAL, MIDDLE, LAST }

    private const float cReceivedIconAlpha = .3f;

    // The cards and icons, indexed by ATTENDANCE_REWARD_TYPE.
    public Sprite?[] vArrBGImages = [];
    public Image[] vRewardIconDiamondObj = [];
    public Image[] vRewardIconGoldObj = [];

    public override void Init(int pDay)
    {
        base.Init(pDay);
        if (aCurDailyRewardData is not { } day)
            return;

        bool isDiamond = day.aCurrency == GIFT_TYPE.DIAMOND;
        vBG.Sprite = vArrBGImages[day.vHighlightType];
        foreach (var icon in vRewardIconDiamondObj.Concat(vRewardIconGoldObj))
            icon.Object.Active = false;
        var shownIcon = (isDiamond ? vRewardIconDiamondObj : vRewardIconGoldObj)[day.vHighlightType];
        shownIcon.Object.Active = true;
        shownIcon.Alpha = vComplete.Active ? cReceivedIconAlpha : 1;

        vRewardValue.OnLightSurface().Tinted(isDiamond ? Theme.DiamondOnLight : Theme.GoldOnLight);
        vDay.Localize("AttendanceDay_Prefix", pDay)
            .OnLightSurface(isLight: day.vHighlightType != (int)ATTENDANCE_REWARD_TYPE.LAST);
    }
}
