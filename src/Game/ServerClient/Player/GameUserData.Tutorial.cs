/*
 * Tracks the player's tutorial through a win count and a table of cleared steps, both filled from
 * server replies, and through flags kept in the device's preferences. SendTutorialPacket stores a
 * continuation and reports a step; the reply records the step, takes over gifts, applies one
 * reward and then runs the continuation, directly or through the box-opening screen. Match results
 * arrive separately through UpdateTutorialMatchResult, which touches the same table and count but
 * leaves the continuation alone.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>The server's record of one tutorial step. A nonzero status means cleared.</summary>
    public sealed record GameTutorialData(int aClear_Status);

    /// <summary>Tutorial matches won so far.</summary>
    public int aTutorialWinCount { get; private set; }

    private readonly Dictionary<TUTORIAL_ID, GameTutorialData> mTutorialDict = [];

    // The continuation of the "tutorialclear" request in flight.
    private Action? mTutorialDelegate;

    public void SetTutorialWinCount(int pCount) => aTutorialWinCount = pCount;

    public bool IsFirstTutorial() => aTutorialWinCount == 0;

    /// <summary>
    /// With a configured count of 3, wins 0 to 2 leave the tutorial open and 3 or more finish it.
    /// </summary>
    public bool IsClearTutorial() => aTutorialWinCount >= GameConfig.get.aConfigTutorialWinCount;

    /// <summary>Whether the server has recorded the step.</summary>
    public bool GetTutorialClearInfo(TUTORIAL_ID pId) => mTutorialDict.GetValueOrDefault(pId) is { aClear_Status: not 0 };

    /// <summary>Whether the step was done on this device, by any account.</summary>
    public static bool TutorialClear(TUTORIAL_ID pId) => GetTempClearTutorialID(pId) != 0;

    /// <summary>
    /// The key is the enum member's name without the account prefix, so ResetPlayerPrefs leaves
    /// these flags in place, and renaming a member loses sight of its stored flag.
    /// </summary>
    public static int GetTempClearTutorialID(TUTORIAL_ID pId) => Preferences.GetInt($"{pId}");

    public static void SetTempClearTutorialID(TUTORIAL_ID pId, bool pIsClear) =>
        Preferences.SetInt($"{pId}", pIsClear ? 1 : 0);

    /// <summary>Whether the step was done on this device but the server does not know yet.</summary>
    public bool IsSendServerTutorialInfo(TUTORIAL_ID pId) => TutorialClear(pId) && !GetTutorialClearInfo(pId);

    /// <summary>
    /// Replaces the whole table, so a step missing from the list reads as not cleared. Entries that
    /// are not JSON objects are skipped, and of two entries with one id the later wins.
    /// </summary>
    public void OnRecvTutorialList(JsonObject pTutorials)
    {
        mTutorialDict.Clear();
        foreach (var step in pTutorials.GetArray("tutorial_list").OfType<JsonObject>())
            _StoreTutorialStep(step);
    }

    public void UpdateTutorialData(JsonObject pStep)
    {
        // A step already held with a nonzero status is logged and kept as it is; one held with
        // status 0 may still be overwritten.
        if (GetTutorialClearInfo((TUTORIAL_ID)pStep.GetInt("tutorial_clear_id")))
            Logger.LogError("Tutorial ID is Invalid");
        else
            _StoreTutorialStep(pStep);
    }

    /// <summary>Applies the reply of "tutorialmatchresult".</summary>
    public void UpdateTutorialMatchResult(JsonObject pReply)
    {
        if (pReply.GetObjectOrNull("tutorial") is { } step)
            UpdateTutorialData(step);
        if (pReply.GetObjectOrNull("tutorial_match_reward") is { } reward)
            _ApplyTutorialMatchReward(reward);
    }

    /// <summary>
    /// Reports a cleared step. The continuation runs once its reward has been shown, and never after an error.
    /// </summary>
    public void SendTutorialPacket(TUTORIAL_ID pId, int pSelectCharNumber, Action? pContinuation)
    {
        // There is a single slot, so another call before the reply arrives replaces the waiting
        // continuation.
        mTutorialDelegate = pContinuation;
        // The step travels as its enum number and is cast back from the reply, so the numeric
        // values must match the server's ids.
        vManager.vHttpNetwork.Request_CompleteTutorialID((int)pId, pSelectCharNumber, _OnTutorialClearReply);
    }

    /// <summary>Takes over the mailbox if the reply carries one.</summary>
    public void CheckGiftReward(JsonObject pReply)
    {
        if (pReply.GetObjectOrNull("gifts") is not { } gifts)
            return;
        OnRecvGiftData(gifts);
        PVPLobbyMgr.sMain?.vContents.SetActiveGift(true);
    }

    private void _OnTutorialClearReply(ERRCODE pError, JsonObject pReply)
    {
        if (pError != GameNetworkProtocol.cERROR_SUCCESS)
        {
            vManager.vTutorialMgr.AbortTutorial();
            return;
        }

        UpdateTutorialData(pReply);
        CheckGiftReward(pReply);
        _ApplyTutorialReward(pReply);
    }

    // Boxes and draws continue the tutorial only when the box-opening screen has finished.
    private void _ApplyTutorialReward(JsonObject pReply)
    {
        // The branches exclude each other: a reply with both a match and a box reward gets only
        // the match reward applied. A reply with none of them still continues the tutorial.
        if (pReply.GetObjectOrNull("tutorial_match_reward") is { } match)
        {
            _ApplyTutorialMatchReward(match);
            _ContinueTutorial();
        }
        else if (pReply.GetObjectOrNull("tutorial_box_reward") is { } box)
        {
            OnRecvBoxRewardUserInfo(box, out int gold, out int diamonds);
            _OpenTutorialBox(pBoxPrefab: 0, gold, diamonds, box);
        }
        else if (pReply.GetArrayOrNull("tutorial_freechar_reward") is { } characters)
            _ApplyFreeCharacters(characters);
        else if (pReply.GetObjectOrNull("tutorial_gacha_reward") is { } draw)
        {
            AddUserAccList(draw, pIsNew: true);
            _OpenTutorialBox(BoxRewardOpenMgr.cDiamondCapsule, pGold: 0, pDiamonds: 0, draw);
        }
        else if (pReply.GetObjectOrNull("tutorial_craft_reward") is { } crafted)
        {
            // An open popup is handed the crafted result; otherwise it is applied here. Either way
            // the tutorial continues at once, without waiting for an effect.
            if (Scenes.FindOfType<AccCraftDismantlePopup>() is { } popup)
                popup.TutorialCraftEffect(crafted);
            else
                OnRecvAccCraft(crafted);
            _ContinueTutorial();
        }
        else
            _ContinueTutorial();
    }

    private void _OpenTutorialBox(int pBoxPrefab, int pGold, int pDiamonds, JsonObject pPayout)
    {
        // Without the screen nothing would call back later, so the tutorial moves on at once.
        if (Scenes.FindOfType<BoxRewardOpenMgr>() is not { } opening)
        {
            _ContinueTutorial();
            return;
        }

        // Set before the effect starts, so the callback is in place however soon the screen
        // finishes.
        opening.aOnResultDelegate = _ContinueTutorial;
        opening.StartBoxEffect(pBoxPrefab, pGold, pDiamonds, pPayout);
    }

    private void _ApplyTutorialMatchReward(JsonObject pReward)
    {
        // Gold is a change, the win count a total: 100 gold and a reward of 50 give 150, while a
        // count of 2 becomes 2 whatever it was.
        ChangeGold(pReward.GetInt(UserInfo.cGOLD));
        aTutorialWinCount = pReward.GetInt(UserInfo.cTUTORIAL_WIN_COUNT);
    }

    private void _ApplyFreeCharacters(JsonArray pCharacters)
    {
        foreach (var character in pCharacters.Objects())
            AddCharacter(character);
        SortCharacter();
        // The continuation sees the new characters already sorted, but runs before the first of
        // them is made the player's character below.
        _ContinueTutorial();
        Scenes.FindOfType<LobbyMenuStage>(includeInactive: true)?.AllMapScrolling();
        if (aPlayerCharacterList is [{ vVuzaCharacter: { } first }, ..])
            SetPlayerCharacter(first);
    }

    // Cleared first, because the continuation may report the next step.
    private void _ContinueTutorial()
    {
        var continuation = mTutorialDelegate;
        mTutorialDelegate = null;
        continuation?.Invoke();
    }

    private void _StoreTutorialStep(JsonObject pStep) =>
        mTutorialDict[(TUTORIAL_ID)pStep.GetInt("tutorial_clear_id")] = new(pStep.GetInt("clear_status"));
}
