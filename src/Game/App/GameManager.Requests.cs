using System.Text.Json;
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.App;

// Requests that reload one part of the models. The login runs the friend list; its own reply has everything else.
public sealed partial class GameManager
{
    /// <summary>Sends one request, applies its reply and reports whether both succeeded.</summary>
    public delegate void RequestStep(Action<bool> pOnDone);

    /// <summary>A routine that starts all steps at once and reports when all have succeeded or one has failed.</summary>
    public static IEnumerator RequestServerDatas(Queue<RequestStep> pSteps, Action<bool> pOnDone)
    {
        int pending = pSteps.Count;
        bool isOk = true;
        while (pSteps.TryDequeue(out var step))
        {
            step(result =>
            {
                isOk &= result;
                pending--;
            });
        }
        while (isOk && pending > 0)
            yield return null;
        pOnDone(isOk);
    }

    public void _Request_FriendList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_FriendList(
            GetMyPlatformProtocol()?.aFriends ?? [], _Apply(vUserData.SetFriendData, pOnDone));

    public void _Request_AccessoryList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_AccessoryList(_Apply(vUserData.OnRecvAccListData, pOnDone));

    public void _Request_CharacterList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_CharacterList(_Apply(_SetCharacters, pOnDone));

    public void _Request_QuestList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_QuestList(_Apply(vUserData.OnRecvQuestListData, pOnDone));

    public void _Request_FreeChargeRewardList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_FreeChargeRewardList(_Apply(vUserData.OnRecvFreeRewardData, pOnDone));

    public void _Request_GiftList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_GiftList(_Apply(vUserData.OnRecvGiftData, pOnDone));

    public void _Request_GetBoxRewardList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_GetBoxRewardList(_Apply(vUserData.OnRecvBoxRewardList, pOnDone));

    public void _Request_ShopItemList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_ShopItemList(_Apply(vGameShopData.RecvShopItemInfo, pOnDone));

    public void _Request_TutorialList(Action<bool> pOnDone) =>
        aNetworkProtocol.Request_TutorialList(_Apply(vUserData.OnRecvTutorialList, pOnDone));

    private void _SetCharacters(JsonObject pReply)
    {
        vUserData.SetServerCharData(pReply);
        vUserData.LoadAccEquipped();
    }

    private static OnResponseDelegate _Apply(Action<JsonObject> pApply, Action<bool> pOnDone) =>
        (error, reply) => pOnDone(error == cERROR_SUCCESS && TryApply(pApply, reply));

    /// <summary>Returns false, and logs the reason, if the reply is malformed.</summary>
    public static bool TryApply(Action<JsonObject> pApply, JsonObject pReply)
    {
        try
        {
            pApply(pReply);
            return true;
        }
        catch (JsonException ex)
        {
            Logger.LogError($"malformed reply: {ex.Message}");
            return false;
        }
    }
}
