/*
 * Offers a map's insurance gold and claims it from the server when the player presses the button
 * or tries to leave. Init must come first, since the claim reads the reward from the stored map
 * spec. OnClickDestroy only sends the request; _OnReply then closes the popup with an error
 * message, or adds the gold and runs the reward effect, which closes the popup at its end.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Economy;

/// <summary>
/// Gives gold to a player who can no longer pay a map's stake. Every way out continues the lobby's popup chain once.
/// </summary>
public sealed class InsurancePopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Insurance";

    public Image vGoldBanner = null!;
    public Text vReward = null!;
    public Button vClaimButton = null!;

    public VuzaMapSpec aVuzaMapSpec { get; private set; } = null!;
    public bool aIsRequesting { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vGoldBanner, vReward, vClaimButton]);

    public void Init(VuzaMapSpec pMapSpec)
    {
        aVuzaMapSpec = pMapSpec;
        vGoldBanner.Sprite = Spawner.sGetShopIcon(pMapSpec.aInsuranceIcon);
        vGoldBanner.SetNativeSize();
        vReward.Write($"{pMapSpec.aInsuranceReward:N0}");
    }

    /// <summary>The button and the back key both claim the gold; the popup closes after the reply.</summary>
    public override void OnClickDestroy()
    {
        // The flag is never cleared, so one popup sends a single request and later presses do
        // nothing.
        if (aIsRequesting)
            return;
        aIsRequesting = true;
        vClaimButton.Enabled = false;
        Logger.Log($"OnClickDestroy() - {this}");
        GameManager.main.aNetworkProtocol.Request_Insurance(aVuzaMapSpec.aInsuranceReward, _OnReply);
    }

    private static void _ContinueChain() => LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_SPECIAL_OFFER);

    private void _OnReply(ERRCODE pError, JsonObject pReply)
    {
        if (pError != GameNetworkProtocol.cERROR_SUCCESS)
        {
            // The override would return at the flag, so the base method does the closing. The
            // chain waits until the message is dismissed.
            base.OnClickDestroy();
            CommonPopup.Alert("Popup_Insurance_Fail", _ContinueChain);
            return;
        }

        var user = GameManager.main.vUserData;
        // The credited amount comes from the reply, not from the spec. The old balance is read
        // before ChangeGold, so that the effect can start from it.
        int addedGold = pReply.GetInt("addgold");
        int goldBefore = user.aGold;
        Logger.Log($"Insurance - add gold - {addedGold} - gold - {pReply.GetInt("gold")}");
        if (pReply.ContainsKey("reset_date"))
            user.SetLastInsurance(pReply.GetDate("reset_date"));
        user.ChangeGold(addedGold);
        this.Alive()?.Run(_ShowRewardEffect(addedGold, goldBefore));
    }

    private IEnumerator _ShowRewardEffect(int pAddedGold, int pGoldBefore)
    {
        vGoldBanner.PlayMovement(UiMovement.Hop());
        yield return new Wait(.5);
        RewardEffect.ShowRewardffect(pGoldBefore, pAddedGold, GIFT_TYPE.GOLD);
        yield return new Wait(1.2);
        _ContinueChain();
        base.OnClickDestroy();
    }
}
