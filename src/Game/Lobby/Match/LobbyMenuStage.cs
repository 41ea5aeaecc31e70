using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Lobby;

/// <summary>The stage carousel. Until the tutorial is over, it shows only the tutorial's stage.</summary>
public sealed class LobbyMenuStage : GameAlarmExecutor
{
    public sealed class LobbyMenuStageContents
    {
        public PvpLobbyStageInfo StagePrefab = null!;
        public Button buttonStageNext = null!;
        public Button buttonStagePre = null!;

        /// <summary>The parent of the tutorial's card.</summary>
        public Transform stagePortraitRoot = null!;

        /// <summary>The cards in carousel order.</summary>
        public readonly List<PvpLobbyStageInfo> stagePortraits = [];
    }

    public ButtonEnableAlarm.E_ENABLE_TYPE vEnableType;
    public readonly LobbyMenuStageContents vContents = new();
    public PageScroller horizontalScrollSnap = null!;
    public Transform modelRoot = null!;

    /// <summary>The template of a page.</summary>
    public StageModelRoot stageModelRoot = null!;

    public RowList<Image> vPageDots = null!;

    public readonly List<StageModelRoot> modelRootList = [];

    /// <summary>Page k shows map k + 1 of the map table, whose first row is the tutorial's map.</summary>
    public int aCurrentStageIndex { get; private set; }

    public int aStageCount => vContents.stagePortraits.Count;
    public VuzaMapSpec aCurrentMapSpec => vContents.stagePortraits[aCurrentStageIndex].aVuzaMapSpec;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Button_Enable;

    private static GameUserData aUser => GameManager.main.vUserData;

    // The page for which the cards' quests were last shown.
    private int mPreMapIndex = -1;

    // Unlike other executors, the carousel registers only once it has all its stages.
    protected override void OnCreate() =>
        this.CheckLinks([horizontalScrollSnap, modelRoot, stageModelRoot, vPageDots]);

    public void Init()
    {
        foreach (var card in vContents.stagePortraits)
            Scenes.Destroy(card.Object);
        vContents.stagePortraits.Clear();
        horizontalScrollSnap.RemoveAll();
        modelRootList.Clear();
        aCurrentStageIndex = 0;
        mPreMapIndex = -1;

        bool hasAllStages = aUser.IsClearTutorial() && aUser.GetTutorialClearInfo(TUTORIAL_ID.SELECT_FREE_CHARACTER);
        vPageDots.Object.Active = hasAllStages;
        if (hasAllStages)
            _CreateAllStages();
        else
            _CreateTutorialStage();
        _RefreshNavigation();
    }

    /// <summary>Selects a stage that has just opened, else the last one played, else the best affordable one.</summary>
    public void SetStartStage()
    {
        if (aUser.aPlayerVuzaMapOpenChannelSpec is { } opened)
            aUser.SetPlayerVuzaMap(opened, pIsFriendMatch: false);
        else if (aUser.aGold < aUser.aPlayerVuzaMapSpec.aMinBettingEntrance)
            aUser.SetPlayerVuzaMap(_FindHighestAffordableMap(), pIsFriendMatch: false);
        aUser.SetPlayerVuzaMapOpenChannel(null);

        _StageSwitch(aUser.aPlayerVuzaMapSpec.aIdx - 1);
        GotoScreen();
    }

    public void RefreshStageInfo()
    {
        foreach (var slot in modelRootList)
        {
            slot.pvpLobbyStageInfo.SetStageInfo(slot.pvpLobbyStageInfo.aVuzaMapSpec);
            slot.UpdateQuestInfo(aCurrentStageIndex);
        }
        _RefreshNavigation();
    }

    /// <summary>Moves by a number of pages, unless the pages are still coasting from a fling.</summary>
    public void SwitchStage(int pValue)
    {
        if (horizontalScrollSnap.IsInputDrag)
            return;
        _StageSwitch(aCurrentStageIndex + pValue);
        GotoScreen();
    }

    /// <summary>Selects the page that a drag or the mouse wheel has brought to the centre.</summary>
    public void DragSwitching(int pPage)
    {
        if (pPage == aCurrentStageIndex)
            return;
        _StageSwitch(pPage);
        SoundManager.main?.PlayUi(MatchMenuTemplates.cStageMoveSound);
    }

    public void StopMove() => horizontalScrollSnap.IsInputDrag = false;

    public void GotoScreen() => horizontalScrollSnap.GoTo(aCurrentStageIndex);

    /// <summary>Replaces the tutorial's card with all stages and shows the tutorial's last page.</summary>
    public void AllMapScrolling()
    {
        Init();
        // The tutorial manager runs this: the carousel may be hidden behind another menu.
        var tutorial = GameManager.main.vTutorialMgr;
        tutorial.RunLater(() => tutorial.CreateTutorialPrefab("TutorialEnd", pIsMatch: false), 0);
    }

    public override void ExecuteAlarm(IGameAlarmData pAlarmData)
    {
        var alarm = (ButtonEnableAlarm)pAlarmData;
        Logger.Log($"ExecuteAlarm button enable alarm - {alarm.aEnableType} -  - enable - {alarm.aEnabled} - {Object}");
        if (alarm.aEnableType != vEnableType)
            return;
        foreach (var card in vContents.stagePortraits)
            card.SetAlarmEnabled(alarm.aEnabled);
    }

    private void _CreateTutorialStage()
    {
        if (VuzaMapSpecTable.get.GetSpecByIdx(0) is { } map)
            _CreateCard(map, vContents.stagePortraitRoot);
        else
            Logger.LogError("_CreateStage VuzaMapSpec is Null!");
    }

    private void _CreateAllStages()
    {
        foreach (var map in VuzaMapSpecTable.get.aSpecs.Skip(1))
        {
            var slot = Scenes.Instantiate(stageModelRoot, modelRoot);
            slot.index = modelRootList.Count;
            slot.pvpLobbyStageInfo = _CreateCard(map, slot.transformRoot);
            modelRootList.Add(slot);
        }
        SetStartStage();
        horizontalScrollSnap.StartingPage = aCurrentStageIndex;
        horizontalScrollSnap.UpdateLayout();

        // The cards stay locked until the lobby has shown its automatic popups.
        ExecuteAlarm(ButtonEnableAlarm.NewInstance(ButtonEnableAlarm.E_ENABLE_TYPE.E_POPUP_FLOW, false));
        RegistAlarm();
    }

    private PvpLobbyStageInfo _CreateCard(VuzaMapSpec pMap, Transform pParent)
    {
        var card = Scenes.Instantiate(vContents.StagePrefab, pParent);
        card.SetStageInfo(pMap);
        Spawner.sSpawnObject(pMap.aLobbyStageKey, card.vModelRoot.Transform);
        vContents.stagePortraits.Add(card);
        return card;
    }

    private VuzaMapSpec? _FindHighestAffordableMap() =>
        modelRootList.Select(slot => slot.pvpLobbyStageInfo.aVuzaMapSpec)
            .LastOrDefault(map => aUser.aGold >= map.aMinBettingEntrance)
        ?? VuzaMapSpecTable.get.GetSpecByIdx(1);

    private void _StageSwitch(int pPage)
    {
        // The tutorial's card is not a page, and its map is never the player's choice.
        if (modelRootList.Count == 0)
            return;

        aCurrentStageIndex = Math.Clamp(pPage, 0, aStageCount - 1);
        if (aCurrentStageIndex == 1 || aCurrentStageIndex == aStageCount - 1)
            StopMove();
        aUser.SetPlayerVuzaMap(aCurrentMapSpec, pIsFriendMatch: false);
        if (mPreMapIndex != aCurrentStageIndex)
            foreach (var slot in modelRootList)
                slot.UpdateQuestInfo(aCurrentStageIndex);
        mPreMapIndex = aCurrentStageIndex;
        _RefreshNavigation();
    }

    private void _RefreshNavigation()
    {
        vContents.buttonStagePre.Object.Active = aCurrentStageIndex > 0;
        vContents.buttonStageNext.Object.Active = aCurrentStageIndex < aStageCount - 1;
        vPageDots.Show(modelRootList,
            (dot, slot) => dot.Sprite = Ui.SpriteAt(slot.index == aCurrentStageIndex ? "Common/dot-on" : "Common/dot"));
    }
}
