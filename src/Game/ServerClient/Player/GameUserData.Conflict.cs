/*
 * Reduces an account to a few figures, so that both sides of the player's choice have the same
 * shape. The other account is built from a JSON object handed to the constructor. The logged-in
 * account is first written out as a JSON object with the same keys and then goes through that
 * constructor too, afresh at each read. A key that the constructor newly reads must therefore also
 * be written in aGameUserOriginInfo.
 */
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>The summary of one of two accounts between which the player must choose.</summary>
    public sealed class GameUserConflictInfo
    {
        public readonly string vId;
        public readonly string vNickname;
        public readonly long vGold;

        /// <summary>Free and paid diamonds together.</summary>
        public readonly long vDiamond;

        public readonly int vCharCount;
        public readonly int vAccCount;
        public readonly JsonObject vInfo;

        public GameUserConflictInfo(JsonObject pInfo)
        {
            vInfo = pInfo;
            vId = pInfo.GetText(UserInfo.cID);
            vNickname = pInfo.GetNode(UserInfo.cNICNAME)?.ToString() ?? "";
            vGold = pInfo.GetInt(UserInfo.cGOLD);
            // The cast widens the sum before it is made: 2,000,000,000 free and 500,000,000 paid
            // diamonds give 2,500,000,000, which an int could not hold.
            vDiamond = (long)pInfo.GetInt(UserInfo.cDIAMOND) + pInfo.GetInt(UserInfo.cPAY_DIAMOND);
            vCharCount = pInfo.GetArray("characters").Count;
            vAccCount = pInfo.GetArray("accessories").Count;
            Logger.Log($"GameUserConflictInfo - nick -{vNickname} - gold - {vGold} - dia - {vDiamond}"
                + $" - char cnt - {vCharCount} - acc cnt - {vAccCount}");
        }
    }

    /// <summary>The other account; null when there is no conflict.</summary>
    public GameUserConflictInfo? aGameUserConflictInfo { get; set; }

    /// <summary>The logged-in account, in the same form.</summary>
    public GameUserConflictInfo aGameUserOriginInfo => new(new()
    {
        [UserInfo.cID] = vManager.aAccountGuid,
        [UserInfo.cNICNAME] = aDisplayName,
        [UserInfo.cGOLD] = aGold,
        [UserInfo.cDIAMOND] = aCash,
        [UserInfo.cPAY_DIAMOND] = aPayCash,
        ["characters"] = _ListIndexes(aPlayerCharacterDict.Count),
        ["accessories"] = _ListIndexes(aAccDic.Count),
    });

    /// <summary>
    /// The constructor takes only the Count of these arrays, so placeholder entries are enough: a
    /// count of 3 gives "0", "1", "2".
    /// </summary>
    private static JsonArray _ListIndexes(int pCount) => [.. Enumerable.Range(0, pCount).Select(i => (JsonNode)$"{i}")];
}
