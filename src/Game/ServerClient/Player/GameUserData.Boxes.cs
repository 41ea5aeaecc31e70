using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;
using Climbrace.Game.App;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>
    /// One line of timed reward boxes. Its current box is waiting, then cooling, then ready to be opened.
    /// </summary>
    public sealed class GameBoxRewardData(byte pID, short pIdx, short pRecevedIdx, DateTime pCoolTime, byte pWatchAd)
    {
        public readonly byte vLineID = pID;

        /// <summary>The position of the current box in the line's pattern.</summary>
        public short vLineIdx = pIdx;

        /// <summary>Equal to <see cref="vLineIdx"/> until the current box is started.</summary>
        public short vReceivedIdx = pRecevedIdx;

        /// <summary>The end of the wait, in UTC.</summary>
        public DateTime vCooltime = pCoolTime;

        /// <summary>Nonzero once a video has shortened the current box's wait.</summary>
        public byte vWatchAd = pWatchAd;

        public bool aIsCoolTime =>
            aRemaining > TimeSpan.Zero && (aIsStarted || !GameManager.main.vTutorialMgr.aIsClearTreasureBoxOpen);

        public bool aCanReceiveReward => aIsStarted && !aIsCoolTime;

        /// <summary>The diamonds that end the wait at once.</summary>
        public int aSkipCost => GameConfig.get.GetTreasureBoxSkipCost(aRemaining);

        public int aBoxRewardID => VuzaBoxRewardPatternSpecTable.get.GetLineRewardID(vLineID, vLineIdx);
        public int aImgPrefabID => aSpec?.aBoxPrefabId ?? 0;
        public string aBoxName => aSpec?.GetBoxNameString() ?? "";

        private bool aIsStarted => vLineIdx != vReceivedIdx;
        private TimeSpan aRemaining => vCooltime - aMain.aServerUTCTime;
        private VuzaBoxRewardSpec? aSpec => VuzaBoxRewardSpecTable.get.GetSpec(aBoxRewardID);

        /// <summary>The box was opened: the line moves on to a box that has not been started.</summary>
        public void UpdateBoxRewardDataDate(short pIdx, DateTime pCoolTime, byte pWatchAd)
        {
            vLineIdx = vReceivedIdx = pIdx;
            UpdateWatchAdFlag(pCoolTime, pWatchAd);
        }

        /// <summary>Starts the wait for the current box.</summary>
        public void UpdateBoxRewardReceiveData(short pRecevedIdx, DateTime pCoolTime)
        {
            vReceivedIdx = pRecevedIdx;
            vCooltime = pCoolTime;
        }

        public void UpdateWatchAdFlag(DateTime pCoolTime, byte pWatchAd)
        {
            vCooltime = pCoolTime;
            vWatchAd = pWatchAd;
        }
    }

    private readonly OrderedDictionary<byte, GameBoxRewardData> mBoxRewardDict = [];

    public GameBoxRewardData? GetBoxRewardById(byte pID) => mBoxRewardDict.GetValueOrDefault(pID);

    /// <summary>The first line that is cooling.</summary>
    public GameBoxRewardData? GetNowActiveBox() => _FindBoxLine(static line => line.aIsCoolTime);

    public bool GetCanRewardBox() => _FindBoxLine(static line => line.aCanReceiveReward) is not null;

    public int GetBoxDictCount() => mBoxRewardDict.Count;

    public void OnRecvBoxRewardList(JsonObject pBoxes)
    {
        mBoxRewardDict.Clear();
        foreach (var info in pBoxes.GetObjects("box_reward_list"))
        {
            var line = new GameBoxRewardData(
                info.GetNumber<byte>(BoxRewardInfo.cLINE_ID),
                info.GetNumber<short>(BoxRewardInfo.cLINE_IDX),
                info.GetNumber<short>(BoxRewardInfo.cRECEIVED_IDX),
                info.GetDate(BoxRewardInfo.cCOOLTIME),
                info.GetNumber<byte>(BoxRewardInfo.cWATCH_AD_FLAG));
            if (!mBoxRewardDict.TryAdd(line.vLineID, line))
                Logger.LogError("duplicate BoxRewardInfo!");
        }
    }

    /// <summary>Applies the reply of "reqstartboxreward" or "reqonemoreopenbox" to its line.</summary>
    public void OnRecvStartBoxReward(JsonObject pReply)
    {
        var info = pReply.GetObject("start_box_reward");
        _GetRepliedBoxLine(info)?.UpdateBoxRewardReceiveData(
            info.GetNumber<short>(BoxRewardInfo.cRECEIVED_IDX), info.GetDate(BoxRewardInfo.cCOOLTIME));
    }

    /// <summary>Applies the reply of "getboxreward" or "getimmediatelyboxreward" to its line, without the payout.</summary>
    public void OnRecvGetReward(JsonObject pReply)
    {
        var info = pReply.GetObject("updateresult");
        _GetRepliedBoxLine(info)?.UpdateBoxRewardDataDate(
            info.GetNumber<short>(BoxRewardInfo.cLINE_IDX),
            info.GetDate(BoxRewardInfo.cCOOLTIME),
            info.GetNumber<byte>(BoxRewardInfo.cWATCH_AD_FLAG));
        Logger.Log($"<color=yellow>mBoxRewardDict Count : {mBoxRewardDict.Count}</color>");
    }

    public void OnRecvWatchAdFlag(JsonObject pReply)
    {
        var info = pReply.GetObject("updateresult");
        _GetRepliedBoxLine(info)?.UpdateWatchAdFlag(
            info.GetDate(BoxRewardInfo.cCOOLTIME), info.GetNumber<byte>(BoxRewardInfo.cWATCH_AD_FLAG));
    }

    /// <summary>
    /// Applies a payout of any kind: its price in free diamonds, its gold and diamonds, and its accessories.
    /// </summary>
    public void OnRecvBoxRewardUserInfo(JsonObject pPayout, out int oGold, out int oDiamond)
    {
        oGold = pPayout.GetInt("reward_gold", 0);
        oDiamond = pPayout.GetInt("reward_diamond", 0);
        ChangeCash(-pPayout.GetInt("spendValue", 0));
        ChangeGold(oGold);
        ChangeCash(oDiamond);
        OnRecvAccBox(pPayout);
        TopUserInfo.UpdateUserInfo();
    }

    public void OnRecvAccBox(JsonObject pReply) => AddUserAccList(pReply, pIsNew: true);

    private GameBoxRewardData? _GetRepliedBoxLine(JsonObject pInfo)
    {
        var line = GetBoxRewardById(pInfo.GetNumber<byte>(BoxRewardInfo.cLINE_ID));
        if (line is null)
            Logger.LogError("not find BoxRewardInfo!");
        return line;
    }

    // Without LINQ: the lobby's timers ask every frame.
    private GameBoxRewardData? _FindBoxLine(Predicate<GameBoxRewardData> pMatch)
    {
        foreach (var line in mBoxRewardDict.Values)
            if (pMatch(line))
                return line;
        return null;
    }
}
