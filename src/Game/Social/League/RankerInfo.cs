/*
 * Fills one competitor's row from a CompetitionUser. Init picks the player's own panel or the
 * opponent's, writes the shared parts and ends with the reward for E_LAST or the character and its
 * accessories for E_CURRENT. It must run before UpdateRankUpDown, which reads from vMyPanel whose
 * row this is, and before the menu compares ranks through aCompetitionUser. The links of the other
 * kind of row may stay null, as only the shared ones are checked.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Rules.Sim;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>One competitor's row, on the league board or in the results of the last period.</summary>
public sealed class RankerInfo : Component
{
    public enum ERANKER_TYPE { E_CURRENT, E_LAST }

    // Five stats at this level make a character fully upgraded, which unlocks its accessory slots.
    private const int cWearerLevel = 2;

    public Image vRank = null!;
    public DownloadProfileImage vPortrait = null!;
    public PortraitFrame vPortraitFrame = null!;
    public Image vFlag = null!;
    public SceneObject vMyPanel = null!;
    public SceneObject vOppPanel = null!;
    public Text vMyNickname = null!;
    public Text vMyHeight = null!;
    public Text vOppNickname = null!;
    public Text vOppHeight = null!;

    // Links that only the entries of the board have.
    public Image? vCharIcon;
    public MenuCharacterAccessoryPanel? vAccSlots;
    public Text? rankUpDownCount;
    public Image? rankUpArrow;
    public Image? rankDownArrow;

    // Links that only the entries of the results have.
    public SceneObject? vEffect;
    public Image? vCrystalIcon;
    public Text? vRewardAmount;

    public CompetitionUser? aCompetitionUser { get; private set; }

    protected override void OnCreate() => this.CheckLinks([
        vRank, vPortrait, vPortraitFrame, vFlag, vMyPanel, vOppPanel, vMyNickname, vMyHeight, vOppNickname, vOppHeight]);

    public void Init(ERANKER_TYPE pType, CompetitionUser pUser)
    {
        aCompetitionUser = pUser;
        var player = PlayerIdentity.OfCompetitor(pUser);
        vMyPanel.Active = player.aIsMine;
        vOppPanel.Active = !player.aIsMine;
        vEffect?.Active = player.aIsMine;
        vPortraitFrame.aIsLocalPlayer = player.aIsMine;
        player.Show(player.aIsMine ? vMyNickname : vOppNickname, vFlag, vPortrait);
        (player.aIsMine ? vMyHeight : vOppHeight).Write($"{pUser.vHeight:N0}m");
        vRank.Show($"RankingIcons/rank_{pUser.vRank}");
        // Clears the arrows left by an earlier competitor in this row; on the board, the menu sets
        // the real change afterwards for users who were in the previous standings.
        UpdateRankUpDown(0);

        if (pType == ERANKER_TYPE.E_LAST)
            _ShowReward(pUser);
        else
            _ShowCharacter(pUser);
    }

    /// <param name="pChange">The previous rank minus the current one.</param>
    public void UpdateRankUpDown(int pChange)
    {
        // A smaller rank is better: going from 5 to 2 gives 3 and the up arrow, going from 2 to 5
        // gives -3, the down arrow and the text "3".
        rankUpArrow?.Object.Active = pChange > 0;
        rankDownArrow?.Object.Active = pChange < 0;
        if (rankUpDownCount is null)
            return;

        bool isMine = vMyPanel.Active;
        rankUpDownCount.Object.Active = pChange != 0;
        rankUpDownCount.Write($"{Math.Abs(pChange)}");
        rankUpDownCount.OnLightSurface(isMine)
            .Tinted(pChange < 0 ? Theme.Danger : isMine ? Theme.SuccessOnLight : Theme.Success);
    }

    /// <summary>The slots are too small to tap one by one, so each tap explains the next worn accessory.</summary>
    public void OnClickAccessories()
    {
        var panel = vAccSlots!;
        // Takes the first worn slot beyond the selected part, so the buttons must stand in rising
        // order of vParts, or a tap would pass some over.
        var next = Array.Find(panel.vCharAccButtons,
            slot => slot.vParts > panel.aSelectedParts && slot.aAccSpec is not null);
        // Nothing is worn beyond the selected part, so this tap ends the round and clears the
        // selection.
        if (next is null)
        {
            panel.CancelSelected();
            return;
        }
        panel.OnClickAccParts(next);
        panel.vTooltips!.OnClickAccParts(next);
    }

    private void _ShowReward(CompetitionUser pUser)
    {
        // A height below 1 earns nothing whatever the rank, and a rank missing from the table
        // gives null too; both hide the icon and the amount.
        var reward = pUser.vHeight < 1
            ? null
            : VuzaLeagueRankRewardSpecTable.get.aLeagueRewardSpecDic.GetValueOrDefault(pUser.vRank);
        vCrystalIcon!.Object.Active = reward is not null;
        vRewardAmount!.Object.Active = reward is not null;
        if (reward is null)
            return;

        // The row shows the last period, so the amount follows the grade held then, not the
        // current one.
        vRewardAmount.Write($"{reward.GetReward(GameManager.main.vUserData.aCompetitionInfo!.vLastGrade):N0}");
        vRewardAmount.OnLightSurface(vMyPanel.Active).Tinted(vMyPanel.Active ? Theme.Ink : Theme.Diamond);
    }

    private void _ShowCharacter(CompetitionUser pUser)
    {
        // The levels are not the competitor's own: one worn ring is enough to set all five to 2,
        // and with no accessory they are all 0.
        int level = pUser is { vAccNecklace: 0, vAccLeftRing: 0, vAccRightRing: 0 } ? 0 : cWearerLevel;
        var character = VuzaCharacter.NewIntance(pUser.vCharNumber);
        character.Bind(level, level, level, level, level, pUser.vAccNecklace, pUser.vAccLeftRing, pUser.vAccRightRing);
        vCharIcon!.Sprite = Spawner.sGetCharacterIcon(character.aIconName);
        vAccSlots!.SetUsingAccSerials(false);
        vAccSlots.SetAccessory(character);
        vAccSlots.PlayStaggered(UiMovement.Bump());
    }
}
