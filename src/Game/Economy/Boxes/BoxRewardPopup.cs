using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Economy;

/// <summary>The treasure-box screen: three lines, each with its current box and the six that follow.</summary>
public sealed class BoxRewardPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_BoxReward";

    public const int cBoxRewardColumnCount = 3;
    public const int cBoxRewardRowCount = 6;

    /// <summary>The box that the tutorial shows in place of the last line's.</summary>
    public const int cTutorialBoxId = 0;

    public const int cTutorialLine = 2;

    /// <summary>Seconds from the sound of a line's move to its start.</summary>
    public const float cMoveDelay = .1f;

    public BoxRewardItem vRewardItemPrefab = null!;
    public PopupOpenTreasureBox vOpenTreasurePopupPrefab = null!;

    // The cards and the button of each line, indexed by line.
    public GridLayout[] arrLineParents = [];
    public BoxRewardButton[] arrButtons = [];

    public AssetInfo vAudioMoveFx = null!;

    /// <summary>The light below the current boxes, shown once all upcoming boxes have landed.</summary>
    public SceneObject lightScreen = null!;

    /// <summary>The duration of a line's move, in seconds.</summary>
    public float fTestAnimTime = .583f;

    private static GameManager aManager => GameManager.main;
    private static GameUserData aUser => aManager.vUserData;

    private PopupOpenTreasureBox? mPopupOpenTreasureBox;

    protected override void OnCreate()
    {
        this.CheckLinks([vRewardItemPrefab, vOpenTreasurePopupPrefab, vAudioMoveFx, lightScreen]);
        lightScreen.Active = false;
        Init();
    }

    /// <summary>Builds the whole screen. The tutorial calls it again after its box.</summary>
    public void Init()
    {
        const float lightDelay = .3f;
        bool isTutorial = !aUser.GetTutorialClearInfo(TUTORIAL_ID.TREASURE_BOX_TUTORIAL)
            || !aUser.GetTutorialClearInfo(TUTORIAL_ID.TREASURE_BOX_OPEN);
        float totalDelay = 0;
        for (int line = 0; line < cBoxRewardColumnCount; line++)
        {
            int boxIdx = isTutorial && line == cTutorialLine ? -1 : _GetLine(line).vLineIdx;
            totalDelay = Math.Max(totalDelay, _RefreshLine(line, boxIdx, pAnimate: true));
        }

        UpdateButtonState();
        if (!aUser.GetTutorialClearInfo(TUTORIAL_ID.TREASURE_BOX_TUTORIAL))
            arrButtons[cTutorialLine].InitTutorial();
        else if (isTutorial)
            arrButtons[cTutorialLine].InitTutorialComplete();
        RunLater(() => lightScreen.Active = true, totalDelay + lightDelay);
    }

    public void UpdateButtonState()
    {
        for (byte line = 0; line < cBoxRewardColumnCount; line++)
            arrButtons[line].Init(line);
    }

    /// <summary>Slides a line down by one box, after its current box was received.</summary>
    public void MoveTreasureBox(int pLineIdx) => Run(_MoveLine(pLineIdx));

    public void OnRequestStartBoxReward(int pLineIdx) =>
        _Request(aManager.vHttpNetwork.Request_ReqStartBoxReward, pLineIdx, _OnBoxStarted);

    /// <summary>Starts a box for diamonds while another one is cooling.</summary>
    public void OnRequestOneMoreOpenBox(int pLineIdx)
    {
        if (!_CheckDiamonds(GameConfig.get.aTreasureBoxOneMoreCost))
            return;
        _Request(aManager.vHttpNetwork.Request_ReqOneMoreBoxReward, pLineIdx, reply =>
        {
            aUser.OnRecvBoxRewardUserInfo(reply, out _, out _);
            _OnBoxStarted(reply);
        });
    }

    public void OnRequestSkipOpenBox(int pLineIdx)
    {
        // The wait may have ended while the player was confirming; then there is nothing to pay for.
        var line = _GetLine(pLineIdx);
        if (line.aCanReceiveReward)
            _Receive(line, pIsSkip: false);
        else if (_CheckDiamonds(line.aSkipCost))
            _Receive(line, pIsSkip: true);
    }

    public void OnTutorialOpenTreasureBox() => _OpenBoxPopup()?.InitTutorialInfo(Spawner.sGetTreasureBoxSprite(0));

    public void OnClickRequestBoxReward(int pLineIdx)
    {
        if (!aUser.GetTutorialClearInfo(TUTORIAL_ID.TREASURE_BOX_OPEN))
        {
            // The tutorial operates the screen by itself. Before that, tell the player how to get there.
            if (aManager.vTutorialMgr.aActiveTutorial is null)
                PVPLobbyMgr.RequireClearTutorial();
            return;
        }

        var line = _GetLine(pLineIdx);
        if (line.aCanReceiveReward)
            _Receive(line, pIsSkip: false);
        else
            _OpenBoxPopup()?.Init(pLineIdx, Spawner.sGetTreasureBoxSprite(line.aImgPrefabID));
    }

    public void OnClickBoxListInfo(VuzaBoxRewardSpec pSpec) =>
        Scenes.Instantiate(vOpenTreasurePopupPrefab).InitInfo(pSpec, Spawner.sGetTreasureBoxSprite(pSpec.aBoxPrefabId));

    public override void OnClickDestroy()
    {
        if (!aManager.vTutorialMgr.aIsClearRecvFreeCharacter)
            PVPLobbyMgr.sMain?.StartPopupFlow();
        base.OnClickDestroy();
    }

    private static GameUserData.GameBoxRewardData _GetLine(int pLineIdx) => aUser.GetBoxRewardById((byte)pLineIdx)!;

    private static bool _CheckDiamonds(int pCost)
    {
        if (aUser.aTotalCash >= pCost)
            return true;
        CommonPopup.MessageBox("", "Diamond_NotEnough", UIPopupState.OK);
        return false;
    }

    /// <summary>
    /// Rebuilds the boxes that follow the given position. Returns the seconds until the last one appears.
    /// </summary>
    private float _RefreshLine(int pLineIdx, int pBoxIdx, bool pAnimate)
    {
        var parent = arrLineParents[pLineIdx].Transform;
        foreach (var old in parent.Object.AllInChildren<BoxRewardItem>())
            Scenes.Destroy(old.Inactive().Object);

        var pattern = VuzaBoxRewardPatternSpecTable.get.GetSpec(pLineIdx)!;
        float sectionDelay = 0;
        for (int row = 0; row < cBoxRewardRowCount; row++)
        {
            int patternIdx = (pBoxIdx + 1 + row) % pattern.Count;
            var item = Scenes.Instantiate(vRewardItemPrefab, parent);
            item.Transform.SiblingIndex = 0;
            item.Object.Name = $"Line:{pLineIdx}, boxIdx{patternIdx}";
            if (VuzaBoxRewardSpecTable.get.GetSpec(pattern[patternIdx]) is { } spec)
                item.Init(Spawner.sGetTreasureBoxSprite(spec.aBoxPrefabId), spec, pNextPlatform: row == 0);
            if (pAnimate)
                item.AnimPlay(sectionDelay += float.Lerp(.01f, .2f, HostRandom.Source.NextSingle()));
        }
        return sectionDelay;
    }

    private IEnumerator _MoveLine(int pLineIdx)
    {
        var grid = arrLineParents[pLineIdx];
        SoundManager.main?.PlayFx(vAudioMoveFx);
        arrButtons[pLineIdx].MoveTreasureBox();
        yield return new Wait(cMoveDelay);

        grid.Enabled = false;
        foreach (var item in grid.Object.AllInChildren<BoxRewardItem>())
            item.SetAnimEnable(true);
        yield return new Wait(fTestAnimTime);

        _RefreshLine(pLineIdx, _GetLine(pLineIdx).vLineIdx, pAnimate: false);
        grid.Enabled = true;
        grid.Transform.Child(0).PlayMovement(UiMovement.SlideIn(0, 40));
    }

    /// <summary>Returns null while a box popup is open.</summary>
    private PopupOpenTreasureBox? _OpenBoxPopup() => Scenes.FindOfType<PopupOpenTreasureBox>() is null
        ? mPopupOpenTreasureBox = Scenes.Instantiate(vOpenTreasurePopupPrefab)
        : null;

    /// <summary>The reply is applied even if the screen was closed meanwhile.</summary>
    private static void _Request(Action<int, OnResponseDelegate?> pSend, int pLineIdx, Action<JsonObject> pOnSuccess) =>
        pSend(pLineIdx, (error, reply) =>
        {
            if (error == cERROR_SUCCESS)
                pOnSuccess(reply);
            else
                Logger.Log($"A request for box line {pLineIdx} was refused: {error}");
        });

    private void _OnBoxStarted(JsonObject pReply)
    {
        aUser.OnRecvStartBoxReward(pReply);
        this.Alive()?.UpdateButtonState();
        mPopupOpenTreasureBox.Alive()?.OnClickDestroy();
    }

    private void _Receive(GameUserData.GameBoxRewardData pLine, bool pIsSkip)
    {
        int boxId = pLine.aBoxRewardID;
        var network = aManager.vHttpNetwork;
        _Request(pIsSkip ? network.Request_GetImmediatelyBoxReward : network.Request_GetBoxReward, pLine.vLineID, reply =>
        {
            aManager.vAnalytics.LogFreeGoldPathTreasureBox(boxId, pIsSkip ? "_Skip" : "");
            aUser.OnRecvGetReward(reply);
            aUser.OnRecvBoxRewardUserInfo(reply, out int gold, out int diamonds);
            var quests = reply["updateQuests"] as JsonArray;
            if (VuzaBoxRewardSpecTable.get.GetSpec(boxId) is { } spec
                && Scenes.FindOfType<BoxRewardOpenMgr>() is { } opening)
            {
                opening.aOnResultDelegate = () => _OnBoxOpened(pLine.vLineID, quests);
                opening.StartBoxEffect(spec.aBoxPrefabId, gold, diamonds, reply);
            }
            else
                _OnBoxOpened(pLine.vLineID, quests);
            mPopupOpenTreasureBox.Alive()?.OnClickDestroy();
        });
    }

    // Quests are updated only now, so that their notices do not interrupt the opening.
    private void _OnBoxOpened(int pLineIdx, JsonArray? pQuests)
    {
        if (IsActiveAndEnabled)
        {
            UpdateButtonState();
            MoveTreasureBox(pLineIdx);
        }
        aUser.UpdateQuest(pQuests);
    }
}
