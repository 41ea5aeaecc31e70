/*
 * Builds one model and one icon per lobby character each time the selection is enabled, and
 * destroys them all when it is disabled. The two lists run in parallel, so one index names the
 * same character in both. Arrows and icon clicks all end in SwitchCharacter, which stores the
 * choice in the user data and then redraws names, locks and buttons. A coroutine started on
 * enabling picks the free or the timed entry button once a second. SetSelectCharacterOption has to
 * run before activation, because that coroutine reads the mode only once.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Lobby;

/// <summary>
/// The character selection before a match or a league race. It is built when it is activated, and the character that
/// it shows is the player's character.
/// </summary>
public sealed partial class LobbyMenuSelectCharacter : Component
{
    /// <summary>
    /// RANKING adds the backdrop and the purple button, and makes the coroutine watch the cooldown
    /// and the end of the ranking. MATCH has none of these.
    /// </summary>
    public enum SELECT_CHARACTER_TYPE { MATCH, RANKING }

    /// <summary>Its carousel's map decides which characters may enter, for a league race too.</summary>
    public LobbyMenuMatch aLobbyMenuMatch = null!;

    /// <summary>Covers the league menu. The match menu hides its own contents instead.</summary>
    public SceneObject vBackdrop = null!;

    public LobbyCharacterSelectItem vSelectCharacterPrefab = null!;
    public HorizontalLayout vIconParent = null!;
    public ScrollView vIconScroll = null!;
    public Transform v3DCharacterTrans = null!;
    public Image vNameTagImg = null!;
    public Text vCharacterName = null!;
    public SceneObject vLockImage = null!;
    public SceneObject vBuyButton = null!;

    /// <summary>Takes the gauge's place for a character that the player does not own.</summary>
    public SceneObject vUpgradePanel = null!;

    public SceneObject vUpgradeGauge = null!;
    public readonly MenuCharacterInfoUpgradeGauge vUpgradeGaugeInfo = new();
    public MenuCharacterAccessoryPanel vAccessory = null!;
    public Button buttonCharacterNext = null!;
    public Button buttonCharacterPre = null!;
    public EnterButton vEnterButton = null!;
    public Button vRankingTimerButton = null!;
    public Text vRankingTimerText = null!;
    public Text vRankingFeeText = null!;

    /// <summary>Starts the match. Set by the menu that opens the selection.</summary>
    public Action? vGameStartDelegate;

    /// <summary>
    /// Runs on the back button, on the way to the shop, and when the ranking ends while a RANKING
    /// selection is open.
    /// </summary>
    public Action? vGameCloseDelegate;

    /// <summary>
    /// Entry i belongs to entry i of vCharactersIconList. Add, remove and reorder both together,
    /// since SwitchCharacter walks them with one index.
    /// </summary>
    public readonly List<PvpLobbyCharacter> characters = [];
    public readonly List<LobbyCharacterSelectItem> vCharactersIconList = [];

    /// <summary>
    /// Disabling does not reset it, so the next activation can fall back on it when the player's
    /// character is not in the list.
    /// </summary>
    public int aCurrentCharacterIndex { get; private set; }

    private static GameUserData aUser => GameManager.main.vUserData;

    private SELECT_CHARACTER_TYPE mSelectCharacterType;

    protected override void OnCreate() => this.CheckLinks([
        aLobbyMenuMatch, vSelectCharacterPrefab, vIconParent, vIconScroll, v3DCharacterTrans, vNameTagImg, vCharacterName,
        vLockImage, vBuyButton, vUpgradePanel, vUpgradeGauge, vAccessory, buttonCharacterNext, buttonCharacterPre,
        vEnterButton, vRankingTimerButton, vRankingTimerText, vRankingFeeText]);

    /// <summary>
    /// The order matters: selecting a character needs filled lists, so creation comes first.
    /// </summary>
    protected override void OnEnable()
    {
        SoundManager.main?.PlayFx(new AssetInfo("BTN_VS", "Sounds0"));
        _CreateCharacters();
        _InitPlayerCharacter();
        Run(_StartButtonText());
    }

    protected override void OnDisable()
    {
        // Destroys the scene objects before the lists forget them. The next OnEnable appends, so
        // entries left here would appear twice.
        foreach (var part in characters.Concat<Component>(vCharactersIconList))
            Scenes.Destroy(part.Object);
        characters.Clear();
        vCharactersIconList.Clear();
    }

    /// <summary>Call it before activating the selection.</summary>
    /// <param name="pActive">Whether the stage's recommendation is shown.</param>
    public void SetSelectCharacterOption(bool pActive, SELECT_CHARACTER_TYPE pType)
    {
        mRecommandActive = pActive;
        mSelectCharacterType = pType;
        vBackdrop.Active = pType == SELECT_CHARACTER_TYPE.RANKING;
        vEnterButton.Object.Get<Image>()!.Sprite =
            Ui.SpriteAt(pType == SELECT_CHARACTER_TYPE.MATCH ? "Common/button-gold" : "Common/button-purple");
    }

    /// <summary>Moves the selection by a number of characters, if there is one at that position.</summary>
    public void OnClickSwitchCharacter(int pValue)
    {
        // The ends do not wrap: with 5 characters, index 4 plus 1 gives 5, which is ignored, and
        // so is 0 minus 1.
        int target = aCurrentCharacterIndex + pValue;
        if (target >= 0 && target < characters.Count)
            SwitchCharacter(target);
    }

    /// <summary>
    /// Expects an index inside the list, as it does no check of its own. OnClickSwitchCharacter
    /// tests the range first, and each icon passes on the index that it was given.
    /// </summary>
    public void SwitchCharacter(int pIndex)
    {
        aCurrentCharacterIndex = pIndex;
        for (int i = 0; i < characters.Count; i++)
        {
            characters[i].Object.Active = i == pIndex;
            vCharactersIconList[i].vSelectEffect.Object.Active = i == pIndex;
        }
        aUser.SetPlayerCharacter(characters[pIndex].aVuzaCharacter);
        v3DCharacterTrans.Parent!.PlayMovement(UiMovement.Squash());
        GotoScreen();
        _Refresh();
        _CheckStageRecommand();
    }

    public void GotoScreen() => vIconScroll.CenterOn(vCharactersIconList[aCurrentCharacterIndex].Transform);

    public void MatchStartExcute()
    {
        SoundManager.main?.PlayFx(new AssetInfo("CLICK_ENTER", "Sounds0"));
        // StartGame is handed over as a callback, so the button's click effect decides when it
        // runs.
        vEnterButton.PlayClickEffect(aLobbyMenuMatch.StartGame);
    }

    /// <summary>
    /// Both the free and the timed entry button end here. Without a delegate the click is logged
    /// and otherwise has no effect.
    /// </summary>
    public void OnClickStartButton()
    {
        if (vGameStartDelegate is null)
            Logger.LogError("OnClickStartButton delegate is null!");
        vGameStartDelegate?.Invoke();
    }

    public void OnClickCloseButton()
    {
        if (vGameCloseDelegate is null)
            Logger.LogError("vGameCloseDelegate delegate is null!");
        vGameCloseDelegate?.Invoke();
    }

    public void OnClickBuyCharacter()
    {
        // The selection is closed first, and the category is set before the shop is opened.
        OnClickCloseButton();
        GameManager.main.vGameShopData.SetFocusCategory(GameShopData.E_SHOP_CATEGORY.Character);
        PVPLobbyMgr.GoToShop();
    }

    private void _CreateCharacters()
    {
        var entries = Spawner.sGetLobbyCharacters();
        // Until the tutorial is cleared the list is cut to its first entry, which is unlocked
        // whatever its own flag says. This needs at least one entry.
        if (!aUser.IsClearTutorial())
            entries = [entries[0] with { vLock = false }];
        var limit = VuzaMapSpecCharLimitTable.get.GetMapSpecCharLimit(aLobbyMenuMatch.vStage.aCurrentMapSpec.aSpecNo);

        foreach (var (index, (character, isLocked)) in entries.Index())
        {
            // A failed spawn and a prefab without the component both end in the exception, so the
            // lists never hold a null model.
            var model = Spawner.sSpawnObject(character.aLobbyPrefabAssetKey, v3DCharacterTrans)?.Get<PvpLobbyCharacter>()
                ?? throw new InvalidDataException("PvpLobbyCharacter GetComponent Fail!");
            model.Initalize(character.aVuzaCharacterSpec.aSpecName, character, isLocked);
            characters.Add(model);

            // A map without a limit entry admits everyone. With a limit, only listed numbers pass:
            // if it holds 1 and 3, character 2 gets false.
            bool isAllowed = limit?.aDictCharacterLimit.Contains(character.aCharNumber) ?? true;
            var icon = Scenes.Instantiate(vSelectCharacterPrefab, vIconParent.Transform);
            icon.Init(index, entries.Count, Spawner.sGetCharacterIcon(character.aIconName), isLocked, isAllowed);
            icon.aOnClickDelegate = SwitchCharacter;
            vCharactersIconList.Add(icon);
        }
        // Lays the row out once all icons exist, before the first selection scrolls to one of
        // them.
        vIconParent.Arrange();
    }

    private void _InitPlayerCharacter()
    {
        Logger.Log($"InitPlayerCharacterStage : {aUser.aPlayerCharacter.aVuzaCharacterSpec.aSpecName}");
        // Matches by character number, not by object. If there is no match, the old index is
        // capped: a remembered 4 with a single entry becomes 0.
        int index = characters.FindIndex(model => model.aVuzaCharacter.aCharNumber == aUser.aPlayerCharacter.aCharNumber);
        SwitchCharacter(index >= 0 ? index : Math.Min(aCurrentCharacterIndex, characters.Count - 1));
    }

    private void _Refresh()
    {
        var character = characters[aCurrentCharacterIndex].aVuzaCharacter;
        var icon = vCharactersIconList[aCurrentCharacterIndex];
        // The icon carries two separate flags. aLock controls the padlock, buy button, gauge and
        // free entry button, while aCharLock controls the not-owned text and the timed entry
        // button.
        bool isUsable = !icon.aLock;
        vLockImage.Active = !isUsable;
        vBuyButton.Active = !isUsable;
        vUpgradePanel.Active = icon.aCharLock;
        vUpgradeGauge.Active = isUsable;
        vNameTagImg.Sprite = PvpLobbyCharacter.GetNameTag(character, isUsable);
        vCharacterName.Localize(character.aLabelKey!);
        vUpgradeGaugeInfo.SetAllFactor(character.aAllFactor);
        vAccessory.SetAccessory(character);
        buttonCharacterNext.Object.Active = aCurrentCharacterIndex < characters.Count - 1;
        buttonCharacterPre.Object.Active = aCurrentCharacterIndex > 0;
        vEnterButton.aIsAvailable = isUsable;
        vRankingTimerButton.Enabled = !icon.aCharLock;
    }

    /// <summary>
    /// In MATCH mode the condition stays true, so this loop has no end of its own. In RANKING mode
    /// it goes on while the competition time is null or the ranking has not ended, then closes the
    /// selection.
    /// </summary>
    private IEnumerator _StartButtonText()
    {
        var second = new Wait(1);
        bool isRanking = mSelectCharacterType == SELECT_CHARACTER_TYPE.RANKING;
        while (!isRanking || aUser.aCompetitionTime is not { aIsRankingEnd: true })
        {
            _ShowCoolDown(isRanking && aUser.aCompetitionInfo is { aIsRankingCoolTime: true } league ? league : null);
            yield return second;
        }

        // The league menu sets its delegates only after it has activated the selection.
        yield return null;
        OnClickCloseButton();
    }

    /// <param name="pLeague">Null if the entry is free.</param>
    private void _ShowCoolDown(GameUserData.CompetitionInfo? pLeague)
    {
        // Exactly one of the two entry buttons is visible after each call.
        vEnterButton.Object.Active = pLeague is null;
        vRankingTimerButton.Object.Active = pLeague is not null;
        if (pLeague is null)
            return;
        // A grade without a spec leaves the fee text as it was.
        if (VuzaLeagueRankSpecTable.get.GetSpec(pLeague.vCurrentGrade) is { } spec)
            vRankingFeeText.Write($"{spec.aEnterFee:N0}");
        // Worked out afresh from server time on each call, so the countdown does not add up
        // waiting errors. With the next try at 12:05:00 and a server time of 12:03:20, it shows
        // 100 seconds.
        vRankingTimerText.WriteTime(pLeague.vNextTryTime - GameManager.main.vUserData.aServerUTCTime);
    }
}
