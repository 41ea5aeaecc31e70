/*
 * Runs an upgrade from the tap to the refreshed menu. A tap passes through _RequestUpgrade, which
 * checks the tab, the running work and the balance, and then sends the request. _OnUpgradeReply
 * stores the new balances and factors at once, and _UpgradeResult then plays the cut scene and
 * redraws both tabs from that stored data. aIsRequest and aIsCheckSpecialOffer are the shared
 * locks: while either is set, further upgrade taps are dropped. At the end the tab closes if the
 * character is fully upgraded; otherwise the special offer is checked.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Protocol;
using Climbrace.Rules.Sim;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Lobby;

// The upgrade tab, the request and its result.
public sealed partial class LobbyMenuCharacter
{
    public sealed class MenuCharacterDetailUpgrade
    {
        public CharacterFactor[] vGauge = [];

        /// <summary>The caption and both price buttons.</summary>
        public SceneObject vPrices = null!;

        public Text vTextGoldPrice = null!;
        public Text vTextDiamondPrice = null!;

        // The chances that an upgrade for gold or for diamonds succeeds.
        public Text vTextPercentGold = null!;
        public Text vTextPercentDiamond = null!;

        /// <summary>Says that the gold is lost if the upgrade fails.</summary>
        public Text vRisk = null!;

        /// <summary>
        /// Takes the place of the prices once the character is fully upgraded.
        /// </summary>
        public SceneObject vGoToAccessary = null!;
    }

    private const double cCutSceneTime = 3;
    private const double cFailEndTime = .3;
    private const double cSuccessEndTime = .7;
    private const double cCostumeDelay = .5;
    private const double cSpecialOfferDelay = .8;
    /// <summary>
    /// The offer starts at this count, so a character with 5 upgrades does not get it and one with
    /// 6 can.
    /// </summary>
    private const int cSpecialOfferMinUpgrades = 6;

    public readonly MenuCharacterDetailUpgrade vDetailUpgrade = new();
    public AssetInfo vAudioUpgradeSuccess = new("FX_UPGRADE_OK", "Sounds0");
    public AssetInfo vAudioUpgradeFail = new("FX_UPGRADE_FAIL", "Sounds0");
    public AssetInfo vAudioUpgradeMax = new("FX_UPGRADE_MAX", "Sounds0");

    /// <summary>True from an upgrade request until its result has been shown.</summary>
    public bool aIsRequest { get; private set; }

    /// <summary>
    /// Set while _CheckSpecialOffer waits to open the offer. _RequestUpgrade refuses taps
    /// meanwhile.
    /// </summary>
    public bool aIsCheckSpecialOffer { get; private set; }

    /// <summary>Whether the last attempt was with diamonds.</summary>
    public bool aIsReqUpgradeDiamond { get; private set; }

    /// <summary>
    /// Both cut scenes are created on first use, then hidden and reused.
    /// </summary>
    private UpgradeCharacter? mUpgradeSuccess;
    private UpgradeCharacter? mUpgradeFail;

    public void OnViewDetailUpgrade()
    {
        // The lobby may ask for this tab while the chosen character is one that the player only looked at.
        if (mTabType != TabType.Info || aCurrentEntry.vLock)
            return;
        // The inventory sits in the popup layer, so it would not go away with the profile tab by
        // itself.
        vAccessory.OnCloseAccInventory();
        _SetDetailViewPanel(pIsUpgrade: false);
        _OnSwitchPanel(TabType.Performance);
        // The player may already be short of gold on opening the tab, so the check does not wait
        // for an upgrade.
        _StartSpecialOfferCheck();
    }

    /// <summary>Ignored during an upgrade, whose result belongs to this tab and this character.</summary>
    public void OnCloseDetailView()
    {
        Logger.Log($"OnDetailViewClose{this}");
        if (!aIsRequest)
            _OnSwitchPanel(TabType.Info);
    }

    public void OnUpgradeGold() => _RequestUpgrade(CharactetUpgradeType.Gold);

    public void OnUpgradeDiamond() => _RequestUpgrade(CharactetUpgradeType.Diamond);

    public void OnGoToAccessary()
    {
        if (mTabType == TabType.Performance)
            PVPLobbyMgr.sMain!.ShowLobbyAccessory(LobbyMenuAccGachaCraft.Tab.Gacha);
    }

    /// <summary>
    /// The current upgrade count selects the attempt, so price and chance belong to the next
    /// upgrade.
    /// </summary>
    private static UpgradeAttempt _GetGoldUpgrade(VuzaCharacter pCharacter) =>
        pCharacter.aVuzaCharacterSpec.GetGoldUpgrade(pCharacter.aAllFactor);

    private static UpgradeAttempt _GetDiamondUpgrade(VuzaCharacter pCharacter) =>
        pCharacter.aVuzaCharacterSpec.GetDiamondUpgrade(pCharacter.aAllFactor);

    /// <summary>
    /// A balance equal to the price is enough. _ShowPrice uses the same limit for the red colour.
    /// </summary>
    private bool _CheckPrice(CharactetUpgradeType pType) => pType == CharactetUpgradeType.Gold
        ? aUser.aGold >= _GetGoldUpgrade(aVuzaCharacter).aPrice
        : aUser.aTotalCash >= _GetDiamondUpgrade(aVuzaCharacter).aPrice;

    private void _OnSwitchPanel(TabType pTab)
    {
        // Keeps the quit handler subscribed at most once. A repeated switch to the upgrade tab
        // would add it twice, and leaving would remove just one of the two.
        if (pTab == mTabType)
            return;
        mTabType = pTab;
        Logger.Log($"OnSwitchPanel - {pTab} - {this}");
        if (pTab == TabType.Performance)
            PopUpManager.main?.aOnQuitDelegate += OnCloseDetailView;
        else
            PopUpManager.main?.aOnQuitDelegate -= OnCloseDetailView;
        vAnimator.SetTrigger(pTab == TabType.Info ? "info" : "performance");
    }

    /// <param name="pIsUpgrade">Animates the gauges from the values that they show.</param>
    private void _SetDetailViewPanel(bool pIsUpgrade)
    {
        _ShowPrices();
        foreach (var gauge in vDetailUpgrade.vGauge)
        {
            gauge.Clear();
            // The old values are pushed before Initialize so that the animation has a starting
            // point. After a failure or on opening the tab there is no change to animate.
            if (pIsUpgrade)
                gauge.PushPrevData();
            gauge.Initialize();
            gauge.SetGaugeAnim();
        }
    }

    private void _ShowPrices()
    {
        bool isMax = aVuzaCharacter.aIsMaxLv;
        vDetailUpgrade.vPrices.Active = !isMax;
        vDetailUpgrade.vGoToAccessary.Active = isMax;
        // A fully upgraded character has no next upgrade, so no attempt is looked up.
        if (isMax)
            return;
        var (gold, diamonds) = (_GetGoldUpgrade(aVuzaCharacter), _GetDiamondUpgrade(aVuzaCharacter));
        _ShowPrice(vDetailUpgrade.vTextGoldPrice, vDetailUpgrade.vTextPercentGold, gold, aUser.aGold);
        _ShowPrice(vDetailUpgrade.vTextDiamondPrice, vDetailUpgrade.vTextPercentDiamond, diamonds, aUser.aTotalCash);
        // Depends on the gold chance alone; the diamond chance does not matter here.
        vDetailUpgrade.vRisk.Object.Active = gold.aChance < 1;
    }

    private static void _ShowPrice(Text pPrice, Text pPercent, UpgradeAttempt pUpgrade, int pBalance)
    {
        PriceTag.WriteAmount(pPrice, pUpgrade.aPrice);
        pPrice.Color = Spawner.sGetFontColor(
            pBalance < pUpgrade.aPrice ? Spawner.E_FONT_COLOR.E_COIN_RED : Spawner.E_FONT_COLOR.E_WHITE);
        // A chance of .654 is written as 65. A chance of 1 or more gets the safe text instead of a
        // number.
        if (pUpgrade.aChance < 1)
            pPercent.Localize("Ui_Upgrade_Chance", (int)MathF.Round(pUpgrade.aChance * 100));
        else
            pPercent.Localize("Ui_Upgrade_Safe");
    }

    private void _RequestUpgrade(CharactetUpgradeType pType)
    {
        if (mTabType != TabType.Performance || aIsRequest || aIsCheckSpecialOffer)
            return;
        Logger.Log($"OnUpgrade{pType}{this}");
        // Remembered for _WantsSpecialOffer, which treats a player who pays with diamonds
        // differently.
        aIsReqUpgradeDiamond = pType == CharactetUpgradeType.Diamond;
        // Set before the request is sent, so a second tap is refused and the reply can clear it.
        // With 499 gold and a price of 500 it stays false and the shop popup opens instead.
        aIsRequest = _CheckPrice(pType);
        if (aIsRequest)
            GameManager.main.vHttpNetwork.Request_CharacterUpgrade(aVuzaCharacter.aCharNumber, pType, _OnUpgradeReply);
        else
            GotoShopPopup.Create();
    }

    private void _OnUpgradeReply(ERRCODE pError, JsonObject pReply)
    {
        Logger.Log($"{Object.Name} : Request_CharacterUpgrade Response Delegate : {pError}");
        if (pError != cERROR_SUCCESS)
        {
            // An error leaves balances and factors as they were. The lock must be released here
            // because _UpgradeResult does not run.
            aIsRequest = false;
            CommonPopup.MessageBox(
                GameHttpNetwork.GetERRMessage(pError, "character Upgrade"), pKey: null, UIPopupState.OK);
            return;
        }

        var balances = pReply.GetObject("user");
        var character = pReply.GetObject("character");
        // The player's data is updated before anything is animated, so the result counts even if
        // the menu is closed by now.
        aUser.UpdateQuest(pReply.GetArrayOrNull("quests"));
        GameManager.main.vGameShopData.RecvGoldDiaReward(
            balances.GetLong("gold"), balances.GetLong("diamond"), balances.GetLong("pay_diamond"));
        aUser.UpateCharFactorData(character);

        // The player may have left the menu while the request was under way.
        if (IsActiveAndEnabled)
            Run(_UpgradeResult(character.GetObject("log").GetText("factor_name")));
        else
            _EndUpgrade();
    }

    /// <summary>
    /// The name "fail" means that the upgrade failed; any other name is passed to the cut scene as
    /// the upgraded factor.
    /// </summary>
    private IEnumerator _UpgradeResult(string pFactorName)
    {
        var game = GameManager.main;
        bool isSuccess = pFactorName != "fail";
        // The finally block releases the alarm pause, the click lock and aIsRequest even if a step
        // throws. Otherwise the menu would stay blocked.
        try
        {
            game.vGameAlarm.ExecutePause(true);
            game.vTutorialMgr.CreateClickLockObject();
            yield return _PlayCutScene(isSuccess, pFactorName);

            vCharacterPos.aAnimator?.Play(isSuccess ? "UpgradeJoy" : "UpgradeSorrow");
            // The new data was stored before the cut scene, but it is drawn after it so that the
            // panels do not give away the result.
            _SetInfoPanel();
            _SetDetailViewPanel(pIsUpgrade: isSuccess);
            if (aVuzaCharacter.aIsMaxLv)
                yield return _ChangeCostume();

            TopUserInfo.UpdateUserInfo();
            _RefreshAttentionMarks();
            // Alarms resume before the closing wait. The call in the finally block covers an
            // earlier exit.
            game.vGameAlarm.ExecutePause(false);
            Logger.Log("_UpgradeResult");
            yield return new Wait(isSuccess ? cSuccessEndTime : cFailEndTime);
        }
        finally
        {
            game.vGameAlarm.ExecutePause(false);
            game.vTutorialMgr.DestroyClickLockObject();
            _EndUpgrade();
        }

        // Must come after _EndUpgrade, because OnCloseDetailView does nothing while aIsRequest is
        // set.
        if (aVuzaCharacter.aIsMaxLv)
            OnCloseDetailView();
        else
            _StartSpecialOfferCheck();
    }

    /// <summary>
    /// Shared by the animated path and the one where the menu was left, so the top bar shows the
    /// new balances in both.
    /// </summary>
    private void _EndUpgrade()
    {
        aIsRequest = false;
        TopUserInfo.UpdateUserInfo();
    }

    private IEnumerator _PlayCutScene(bool pIsSuccess, string pFactorName)
    {
        var cutScene = pIsSuccess
            ? mUpgradeSuccess ??= _CreateCutScene("Prefabs0/Popup/upgradeSuccess")
            : mUpgradeFail ??= _CreateCutScene("Prefabs0/Popup/upgradeFail");
        try
        {
            SoundManager.main?.PlayFx(pIsSuccess ? vAudioUpgradeSuccess : vAudioUpgradeFail);
            cutScene.Init(aVuzaCharacter, pIsSuccess, pFactorName);
            cutScene.Transform.SiblingIndex = cutScene.Transform.Parent!.ChildCount - 1; // above newer objects
            cutScene.Object.Active = true;
            yield return new Wait(cCutSceneTime);
        }
        finally
        {
            // Hidden rather than destroyed, because the field keeps it for the next upgrade.
            cutScene.Object.Active = false;
        }
    }

    private static UpgradeCharacter _CreateCutScene(string pPath) =>
        Scenes.Instantiate(Resources.Load<UpgradeCharacter>(pPath)!, Scenes.Find(Theme.PopupLayer)!.Transform);

    /// <summary>
    /// Shows the model again after the last upgrade. The joy animation is started a second time
    /// because the newly shown model does not continue the one begun in _UpgradeResult.
    /// </summary>
    private IEnumerator _ChangeCostume()
    {
        yield return new Wait(cCostumeDelay);
        SoundManager.main?.PlayFx(vAudioUpgradeMax);
        _SpawnModel();
        vCharacterPos.aAnimator?.Play("UpgradeJoy");
        vCharacterPos.PlayMovement(UiMovement.PopIn(.4f));
        // The tutorial is created until the player's data marks it as cleared.
        if (!aUser.GetTutorialClearInfo(TUTORIAL_ID.FIRST_MAX_LEVEL_CHARACTER))
            GameManager.main.vTutorialMgr.CreateTutorialPrefab("FirstMaxLevel", pIsMatch: false);
    }

    private void _StartSpecialOfferCheck()
    {
        // Stopping the earlier check first leaves one running and restarts its delay, for instance
        // when the tab is reopened quickly.
        Stop(_CheckSpecialOffer);
        Run(_CheckSpecialOffer);
    }

    /// <summary>
    /// Offers gold to a player who is close to the special costume but cannot pay to go on. The prices ignore taps until
    /// the offer opens.
    /// </summary>
    private IEnumerator _CheckSpecialOffer()
    {
        try
        {
            aIsCheckSpecialOffer = _WantsSpecialOffer();
            if (!aIsCheckSpecialOffer)
                yield break;
            yield return new Wait(cSpecialOfferDelay);
            // Tested again because the balance or the character may have changed during the delay.
            if (_WantsSpecialOffer())
                PVPLobbyMgr.sMain!.OnClickSpecialOffer(E_SPECIAL_OFFER_TYPE.Gold);
        }
        finally
        {
            aIsCheckSpecialOffer = false;
            // Forgets the diamond attempt once it has been judged, so it does not influence a
            // later check.
            aIsReqUpgradeDiamond = false;
        }
    }

    /// <summary>
    /// The pattern rules out fully upgraded characters before any price is looked up. The last
    /// condition spares a player who pays with diamonds: with 6 upgrades, too little gold and
    /// enough diamonds, the offer can follow a gold attempt but not a diamond one.
    /// </summary>
    private bool _WantsSpecialOffer() =>
        aVuzaCharacter is { aAllFactor: >= cSpecialOfferMinUpgrades, aIsMaxLv: false }
        && aUser.IsClearTutorial()
        && GameManager.main is { aIsReviewServer: false } game
        && game.vGameShopData.GetSpecialOfferView(E_SPECIAL_OFFER_TYPE.Gold) is { aCanView: true }
        && !_CheckPrice(CharactetUpgradeType.Gold)
        && !(aIsReqUpgradeDiamond && _CheckPrice(CharactetUpgradeType.Diamond));
}
