/*
 * Settles a finished match in the local player model. OnResultEvent has the tutorial or online
 * method set the outcome and both heights and change the gold, then passes the outcome to the
 * friend's record or the player's own counts. Gold and counts change by increments, so one match
 * must be settled once.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Matching;

// Applies a finished match to the player model, as the server has already applied it to the account.
public sealed partial class MatchingControl
{
    /// <summary>
    /// MatchResult compares the server's "endtype" with the number of Draw, here 1, so the order of
    /// these members is part of the protocol.
    /// </summary>
    public enum GameEndType { Normal, Draw, Etc }

    // The "lose_state" of a play that the server rejected.
    private const int cInvalidPlayState = 5;

    public ResultType aGameResultType { get; private set; }

    private int mMyHeight;
    private int mOtherHeight;

    public int GetMyGold() => aUser.aGold;
    public int GetMyHeight() => mMyHeight;
    public int GetOtherHeight() => mOtherHeight;

    /// <summary>Settles the last match. Logs an error and returns false if its result cannot be read.</summary>
    public bool OnResultEvent()
    {
        if (vIsTest)
            return true;
        bool isCounted = true;
        try
        {
            // A missing result becomes an empty object, whose absent keys raise the JsonException
            // caught below.
            if (GameManager.main.aGameMode == GameMode.Tutorial)
                _SettleTutorialMatch();
            else
                isCounted = _SettleOnlineMatch(Json.ParseObject(GameSocketNetwork.main?.vResultInfo ?? "") ?? []);
        }
        catch (JsonException ex)
        {
            Logger.LogError($"the result cannot be read: {ex.Message}");
            return false;
        }

        // Set for a voided match too, since its result has also been handled. OnMatchingExit
        // passes this on to QuitToLobby.
        aIsCompletedStage = true;
        if (!isCounted)
            return true;
        if (GameManager.main.aFriendMatch)
            _CountFriendMatch();
        else
            _CountResult();
        return true;
    }

    private void _SettleTutorialMatch()
    {
        var result = TutorialResult.Load();
        aGameResultType = result.aIsWin ? ResultType.Win : ResultType.Lose;
        mMyHeight = result.aOwnHeight;
        mOtherHeight = result.aOpponentHeight;
        CreateTutorialBotInfo(result.aIsWin ? -1 : 0); // a win has already been counted
        // Only the net gain is added: with a stake of 100 the pot is 200 and the player gains 100.
        // A loss costs nothing here.
        if (result.aIsWin)
            aUser.ChangeGold(GoldChangeType.PVPReward, GetBetGoldResult() - GetBetGold());
    }

    /// <summary>Returns false if the server has voided the match: a draw whose losing side it rejected.</summary>
    private bool _SettleOnlineMatch(JsonObject pResultInfo)
    {
        var result = MatchResult.From(pResultInfo);
        // The draw is tested first because a draw also names a winning side and would otherwise
        // count as a win or a loss.
        aGameResultType = result.aIsDraw ? ResultType.Draw : result.aIsWinningSide ? ResultType.Win : ResultType.Lose;
        mMyHeight = result.aOwn.aHeight;
        mOtherHeight = result.aOther.aHeight;
        if (!GameManager.main.aFriendMatch)
        {
            // The stake is deducted here together with the reward. With a stake of 100 and a
            // reward of 180, the winning side gains 80 and the losing side loses 100.
            int reward = result.aIsWinningSide ? pResultInfo.GetInt("rewardgold") : 0;
            aUser.ChangeGold(GoldChangeType.PVPReward, reward - pResultInfo.GetInt("betgold"));
            _ReportResult();
        }

        // The first race after midnight has started the new day's quests.
        if (aUser.aServerZoneTime >= aUser.aDailyServerTime)
            aUser.aDailyServerTime = aUser.aServerZoneTime.Date.AddDays(1);
        // The side also picks this player's quests and statistics after a draw.
        string side = result.aIsWinningSide ? "win" : "lose";
        aUser.UpdateQuest(pResultInfo.GetObject("quests").GetObject(side).GetArray("quests"));
        var channels = pResultInfo.GetObject("stats").GetObject(side).GetArray("channel");
        // A JSON node can have only one parent, so adding the array to a new object without
        // cloning it would throw.
        aUser.OnRecvChannelData(new() { ["list"] = channels.DeepClone() });

        // Without a "lose_state" the play counts as accepted. The winner of a decided match gets
        // no message about a rejected loser, and that match still counts.
        bool isRejected = pResultInfo.GetObject("lose").GetInt("lose_state", 0) == cInvalidPlayState;
        if (isRejected && (result.aIsDraw || !result.aIsWinningSide))
            CommonPopup.MessageBox("", "INVALID_PLAY_RESULT", UIPopupState.OK);
        return !(isRejected && result.aIsDraw);
    }

    /// <summary>
    /// Reads the outcome and the height from the fields, so it must run after they are set.
    /// </summary>
    private void _ReportResult()
    {
        var analytics = GameManager.main.vAnalytics;
        var character = aUser.aPlayerCharacter;
        string name = character.aVuzaCharacterSpec.aSpecName;
        if (IsOtherPlayerBot())
            analytics.LogResultBotWinLose(name, aGameResultType);
        else
            analytics.LogResultUserWinLose(name, aGameResultType);
        analytics.LogCharacterHeight(name, mMyHeight);
        analytics.LogCharacterStrengthHeight(name, character.aAllFactor, mMyHeight);
        if (character.aIsMaxLv)
        {
            analytics.LogCharacterAccEquipGradeHeight(name, character, mMyHeight);
            analytics.LogCharacterAccEquipIDHeight(name, character, mMyHeight);
        }
        analytics.LogHeightByPlayCount(mMyHeight);
    }

    /// <summary>The friend list is not fetched again after a match.</summary>
    private void _CountFriendMatch()
    {
        // An opponent who is not in the friend list has no record to update.
        if (aUser.GetFriendInfo(GameManager.main.aFriendMatchTargetDuduId) is not { } friend)
            return;
        if (aGameResultType == ResultType.Win)
            friend.vWin++;
        else if (aGameResultType == ResultType.Lose)
            friend.vLose++;
        else
            friend.vDraw++;
    }

    private void _CountResult()
    {
        // Losses and draws count at once, but a win counts only when the tutorial is cleared.
        if (aGameResultType == ResultType.Lose)
            aUser.AddLoseCount();
        else if (aGameResultType == ResultType.Draw)
            aUser.AddDrawCount();
        else if (aUser.IsClearTutorial())
            aUser.AddWinCount();
        // Runs after the win is added, so that the achievement receives the new total.
        if (aGameResultType == ResultType.Win)
            GameManager.main.vGameCenter.UpdateAchievementWinCount(aUser.aWinCount);
    }
}
