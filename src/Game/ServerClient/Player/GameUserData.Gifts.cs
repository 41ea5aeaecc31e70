using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>One gift in the mailbox.</summary>
    /// <param name="gsn">The gift's serial.</param>
    /// <param name="type_var">Which item of that type, such as the id of a box.</param>
    public sealed record GiftData(int gsn, string senderNickname, string gift_msg, GIFT_TYPE type, int type_var, int count);

    private readonly OrderedDictionary<int, GiftData> mDictGiftData = [];

    // Cached, because the lobby asks twice a second and the answer requires parsing a preference.
    private bool? mHasNewGift;

    public IReadOnlyDictionary<int, GiftData> GetDictGiftData() => mDictGiftData;

    public int GetDictGiftCount() => mDictGiftData.Count;

    /// <summary>Replaces the mailbox.</summary>
    public void OnRecvGiftData(JsonObject pGifts)
    {
        mDictGiftData.Clear();
        mHasNewGift = null;
        foreach (var info in pGifts.GetObjects("list"))
        {
            var gift = new GiftData(
                info.GetInt(GiftInfo.cGSN),
                info.GetText(GiftInfo.cSENDER_NICKNAME),
                info.GetText(GiftInfo.cGIFT_MSG),
                (GIFT_TYPE)info.GetInt(GiftInfo.cGIFT_TYPE),
                info.GetInt(GiftInfo.cGIFT_VAR),
                info.GetInt(GiftInfo.cGIFT_COUNT));
            if (!mDictGiftData.TryAdd(gift.gsn, gift))
                Logger.LogError("duplicate giftinfo!");
        }
    }

    public void OnRemoveUseGift(int pGSN)
    {
        mHasNewGift = null;
        if (!mDictGiftData.Remove(pGSN))
            Logger.LogError("remove fail?");
    }

    public void OnRemoveUseGift(List<int> pGsnList) => pGsnList.ForEach(OnRemoveUseGift);

    /// <summary>Whether a gift has arrived since the mailbox was last closed.</summary>
    public bool CheckIsNewGift() => mHasNewGift ??= _HasUnseenGift();

    /// <summary>Marks exactly the gifts now in the mailbox as seen.</summary>
    public void SaveOldGiftGSN()
    {
        mHasNewGift = false;
        var seen = new JsonObject();
        foreach (int gsn in mDictGiftData.Keys)
            seen[$"{gsn}"] = true;

        if (seen.Count > 0)
            SetPrefObject(cOldGiftGSNPrefKey, seen);
        else
            DeletePrefObject(cOldGiftGSNPrefKey);
    }

    private bool _HasUnseenGift()
    {
        if (GetPrefObject(cOldGiftGSNPrefKey, pDefault: null) is not { } seen)
            SetPrefObject(cOldGiftGSNPrefKey, seen = []);
        return mDictGiftData.Keys.Any(gsn => !seen.ContainsKey($"{gsn}"));
    }
}
