/*
 * Lists the player's pending gifts and takes them through HTTP requests, singly or together. Init
 * builds a row for each gift in the user data, and a row's button comes back through
 * OnClickRequestUseGift. A successful single reply goes to _OnGiftTaken, which removes the gift
 * and then opens a box or grants the reward; taking all credits the sums from the reply and
 * removes each listed gift. The user data and vDictChild must stay in step, and _RemoveGift
 * updates both.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.Social;

/// <summary>The mailbox: lists the pending gifts, which the player takes one by one or all at once.</summary>
public sealed class GiftPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Gift";

    private const string cBoxesKey = "Gift_Popup_Boxes";

    public GiftItem vGiftItemPrefab = null!;
    public Transform vItemParent = null!;

    /// <summary>Shown while the list is empty.</summary>
    public SceneObject vEmpty = null!;

    /// <summary>The rows, by the serial of their gift.</summary>
    public readonly Dictionary<int, GiftItem> vDictChild = [];

    private static GameUserData aUser => GameManager.main.vUserData;

    // The lobby's bottom bar, which is hidden while the popup is open.
    private SceneObject? mLobbyMenu;

    protected override void OnCreate()
    {
        this.CheckLinks([vGiftItemPrefab, vItemParent, vEmpty]);
        mLobbyMenu = Scenes.Find("BottomSection");
        // Stays hidden until OnClickDestroy turns it on again.
        mLobbyMenu?.Active = false;
        Init();
    }

    /// <summary>
    /// Credits gold or diamonds to the local user data. Accessories, packages and characters are
    /// accepted but change nothing here, while BOX and Cash are logged as errors; _OnGiftTaken
    /// sends boxes to _OpenBox instead.
    /// </summary>
    public static void UpdateGiftType(GIFT_TYPE pType, int pCount)
    {
        if (pType == GIFT_TYPE.GOLD)
            aUser.ChangeGold(GoldChangeType.PlayReward, pCount);
        else if (pType == GIFT_TYPE.DIAMOND)
            aUser.ChangeCash(pCount);
        else if (pType is not (GIFT_TYPE.ACCESSARY or GIFT_TYPE.PACKAGE or GIFT_TYPE.CHARACTER))
            Logger.LogError("GiftItem Invalid Type!");
    }

    /// <summary>The lobby shows its mailbox button only while gifts remain.</summary>
    public static void UpdateGiftStatus() => PVPLobbyMgr.sMain?.vContents.SetActiveGift(true);

    /// <summary>
    /// Adds rows without clearing old ones, so it expects an empty vDictChild and runs once, from
    /// OnCreate.
    /// </summary>
    public void Init()
    {
        foreach (var gift in aUser.GetDictGiftData().Values)
        {
            vDictChild[gift.gsn] = Scenes.Instantiate(vGiftItemPrefab, vItemParent);
            vDictChild[gift.gsn].Init(this, gift);
        }
        vEmpty.Active = vDictChild.Count == 0;
    }

    public void OnClickRequestUseGift(int pGsn) => GameManager.main.vHttpNetwork.Request_GetGift(pGsn, (error, reply) =>
    {
        if (error == cERROR_SUCCESS)
            _OnGiftTaken(reply);
        else // the Korean text is never seen, because the next call replaces it
            CommonPopup.MessageBox($"에러 : {(int)error}", pKey: null, UIPopupState.OK)
                ?.vMessageLabel.Localize("Gift_Popup_Error", (int)error);
    });

    public void OnClickRequestGetAllGift()
    {
        if (vDictChild.Count == 0)
        {
            CommonPopup.MessageBox("선물이 없습니다", "Gift_Popup_Empty_Gift_Msg", UIPopupState.OK);
            return;
        }
        // Taking all would bring nothing here, because the remaining boxes have to be opened one
        // by one.
        if (_HasOnlyBoxes())
        {
            CommonPopup.MessageBox("", cBoxesKey, UIPopupState.OK);
            return;
        }

        GameManager.main.vHttpNetwork.Request_GetAllGift((error, reply) =>
        {
            if (error != cERROR_SUCCESS)
                return;
            // The server's sums are credited in one step, so the loop below only removes gifts and
            // grants nothing.
            aUser.ChangeGold(reply.GetInt("sumgold"));
            aUser.ChangeCash(reply.GetInt("sumdiamond"));
            // Each entry passes through its text, so a serial is read alike whether the JSON holds
            // 12 or "12".
            foreach (var gsn in reply.GetArray("list"))
                _RemoveGift(int.Parse($"{gsn}"));
            TopUserInfo.UpdateUserInfo();
            // Asked after the loop, when the user data holds only what was left behind. If those
            // are all boxes, the message says so instead of reporting that everything was
            // received.
            CommonPopup.MessageBox("모든 우편물을 받았습니다.",
                _HasOnlyBoxes() ? cBoxesKey : "Gift_Popup_AllGift_RecvMsg", UIPopupState.OK);
        });
    }

    public override void OnClickDestroy()
    {
        mLobbyMenu?.Active = true;
        aUser.SaveOldGiftGSN();
        UpdateGiftStatus();
        base.OnClickDestroy();
    }

    /// <summary>The server leaves boxes in the mailbox when all gifts are taken, since each has its own opening.</summary>
    private static bool _HasOnlyBoxes() =>
        aUser.GetDictGiftCount() > 0 && aUser.GetDictGiftData().Values.All(gift => gift.type == GIFT_TYPE.BOX);

    /// <summary>
    /// The box's rewards are entered in the user data first, and the amounts read there feed the
    /// opening effect. Without a spec for the box id there is no effect, only a log entry.
    /// </summary>
    private static void _OpenBox(int pBoxId, JsonObject pReply)
    {
        aUser.OnRecvBoxRewardUserInfo(pReply, out int gold, out int diamonds);
        if (VuzaBoxRewardSpecTable.get.GetSpec(pBoxId) is { } spec)
            Scenes.FindOfType<BoxRewardOpenMgr>()?.StartBoxEffect(spec.aBoxPrefabId, gold, diamonds, pReply);
        else
            Logger.LogError("Request_GetGift::VuzaBoxRewardSpec is NULL!");
    }

    private static void _Grant(GIFT_TYPE pType, int pCount)
    {
        // Must be read before the balance changes, because the effect counts up from it. With 500
        // gold and a gift of 100, it starts at 500 and receives 100 as the amount. Every type but
        // gold starts from the diamond total.
        int startCount = pType == GIFT_TYPE.GOLD ? aUser.aGold : aUser.aTotalCash;
        UpdateGiftType(pType, pCount);
        // The cast keeps the number, so both enums need the same number for the same reward.
        // Closing by either answer plays the count-up.
        RewardPopup.ShowRewardPopup(pCount, RewardPopup.REWARD_SIZE.SMALL, UIPopupState.OK, (UIPopupRewardImageList)pType,
            pOKCallback: CountUp, pCancelCallback: CountUp);

        void CountUp(UIPopupState answer) => RewardEffect.ShowRewardffect(startCount, pCount, pType);
    }

    private void _OnGiftTaken(JsonObject pReply)
    {
        var gift = pReply.GetObject("usegiftinfo");
        Logger.Log($"OnClickRequestUseGift - sendernick - {gift.GetText(GiftInfo.cSENDER_NICKNAME)}"
            + $", msg - {gift.GetText(GiftInfo.cGIFT_MSG)}");
        // Done before the reward is shown, so the row is already leaving the list when the reward
        // popup or box effect appears.
        _RemoveGift(gift.GetInt(GiftInfo.cGSN));

        var type = (GIFT_TYPE)gift.GetInt(GiftInfo.cGIFT_TYPE);
        // A box is identified by its cGIFT_VAR, which holds the box id; the other types use only
        // the count.
        if (type == GIFT_TYPE.BOX)
            _OpenBox(gift.GetInt(GiftInfo.cGIFT_VAR), pReply);
        else
            _Grant(type, gift.GetInt(GiftInfo.cGIFT_COUNT));
    }

    private void _RemoveGift(int pGsn)
    {
        // Comes before the check below, since the gift is gone from the mailbox even when no popup
        // is left to show it.
        aUser.OnRemoveUseGift(pGsn);
        if (!IsActiveAndEnabled)
        {
            // The back key closed the popup while the request was running.
            UpdateGiftStatus();
            return;
        }

        // The row leaves the dictionary at once, though it stays visible while it collapses. The
        // count below is therefore already right, and a serial without a row is skipped.
        if (vDictChild.Remove(pGsn, out var row))
            row.Collapse();
        vEmpty.Active = vDictChild.Count == 0;
    }
}
