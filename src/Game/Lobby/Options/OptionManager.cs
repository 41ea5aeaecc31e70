/*
 * Loads the current settings into the options popup and writes the player's changes back. OnCreate
 * fills the controls once. The toggles for effects, light and notifications go through
 * _SaveOption, which applies the value, saves and calls _RefreshToggles so that the display
 * follows the stored state. While that refresh runs, mIsLoading makes the toggle handlers ignore
 * the notifications it causes. Choosing another language saves and restarts loading, and the
 * remaining buttons open other popups or pages.
 */
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;

namespace Climbrace.Game.Lobby;

/// <summary>The options popup: sound, graphics, notifications, language and the account.</summary>
public sealed partial class OptionManager : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Option";

    /// <summary>
    /// The tint of a volume icon while its volume is 0.
    /// </summary>
    private static readonly Color cOffColor = Color.Parse("#867171");

    public Image vVol = null!;
    public Image vMusic = null!;
    public Slider vMasterSlider = null!;
    public Slider vMusicSlider = null!;

    public Toggle vEffectToggleOn = null!;
    public Toggle vEffectToggleOff = null!;
    public Toggle vLightToggleOn = null!;
    public Toggle vLightToggleOff = null!;

    public Button vLanguageButton = null!;

    /// <summary>The open language list, over an area that closes it when tapped.</summary>
    public SceneObject vLanguageActiveObj = null!;

    public Image vLanguagePanel = null!;
    public ScrollView vLanguageView = null!;
    public RowList<OptionLanguageItem> vLanguageItemParent = null!;

    public Text vID = null!;
    public SceneObject vGuestToggle = null!;
    public SceneObject vPlatformToggle = null!;
    public Text vVersionText = null!;
    public SceneObject vButtonVersionUpdate = null!;
    public SceneObject vButtonVersionLatest = null!;
    public SceneObject vGDPRObj = null!;

    private static GameManager aManager => GameManager.main;

    // Toggles also notify when code sets them. Their handlers must not take that for the player's choice.
    private bool mIsLoading;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vVol, vMusic, vMasterSlider, vMusicSlider, vEffectToggleOn, vEffectToggleOff, vLightToggleOn,
            vLightToggleOff, vPushToogleOn, vPushToogleOff, vNightPushToggleOn, vNightPushToggleOff, vLanguageButton,
            vLanguageActiveObj, vLanguagePanel, vLanguageView, vLanguageItemParent, vID, vGuestToggle, vPlatformToggle,
            vVersionText, vButtonVersionUpdate, vButtonVersionLatest, vGDPRObj]);

        var sound = SoundManager.main!;
        vMasterSlider.Value = sound.aMasterVolume;
        vMusicSlider.Value = sound.aMusicVolume;
        _Tint(vVol, pIsOn: sound.aMasterVolume > 0);
        _Tint(vMusic, pIsOn: sound.aMusicVolume > 0);
        _RefreshToggles();

        vID.Write($"ID {aManager.aAccountGuid}");
        // The two account marks are checked separately, so a platform type other than these two
        // shows neither.
        vGuestToggle.Active = aManager.aPlatformType == GamePlatformProtocol.PLATFORM_TYPE.GUEST;
        vPlatformToggle.Active = aManager.aPlatformType == GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK;
        vVersionText.Write(Device.AppVersion);
        vButtonVersionLatest.Active = aManager.vPatchMgr.IsLatestApp();
        // Derived from the other button, so that exactly one of the two is visible.
        vButtonVersionUpdate.Active = !vButtonVersionLatest.Active;
        vGDPRObj.Active = aManager.vDuduPlus.aGDPRState == GameDuduPlus.GDPR_CHECK_STATE.EU_YES;
    }

    /// <summary>The back key closes an open language list first.</summary>
    public override bool TryClosePopUp()
    {
        // Returning true after closing only the list reports the key as handled, and the popup
        // itself stays open.
        if (!vLanguageActiveObj.Active)
            return base.TryClosePopUp();
        vLanguageActiveObj.Active = false;
        return true;
    }

    public void SetVolume(float pVolume)
    {
        SoundManager.main!.SetMasterVolume(pVolume);
        _Tint(vVol, pIsOn: pVolume > 0);
    }

    public void SetMusicVolume(float pVolume)
    {
        SoundManager.main!.SetMusicVolume(pVolume);
        _Tint(vMusic, pIsOn: pVolume > 0);
    }

    /// <summary>
    /// Passes the manager's setter on, so that saving and redrawing stay in one place for these
    /// options.
    /// </summary>
    public void OnClickCheckBoxEffect(bool pIsOn) => _SaveOption(aManager.SetEffectOption, pIsOn);

    public void OnClickCheckBoxLight(bool pIsOn) => _SaveOption(aManager.SetLightOption, pIsOn);

    public void OnClickChangeLaungageList()
    {
        // The same button opens and closes the list. Everything below runs only on opening, so the
        // rows and the highlight match the current language each time.
        vLanguageActiveObj.Active = !vLanguageActiveObj.Active;
        if (!vLanguageActiveObj.Active)
            return;

        var languages = Enum.GetValues<LocalizingLanguage>();
        vLanguageItemParent.Show(languages, (row, language) => row.Initialize(OnClickLaungageItem, (int)language));
        // The button lies under a different parent than the panel. Its area is converted to the
        // list's coordinates first, so that the panel can be placed at the button's lower edge.
        var button = vLanguageButton.Transform.Rect!.AreaIn(vLanguageActiveObj.Transform);
        vLanguagePanel.At(button.Center.X, button.Bottom);
        // The new rows must be laid out before the scroll position is set, since that position
        // relates to the height of the content.
        Layout.ArrangeAll();
        // Scrolls towards the current language: the first gives 1 and the last gives 0. With five
        // languages, number 1 gives 1 - 1 / 4 = .75. This expects at least two languages, numbered
        // from 0 without gaps.
        vLanguageView.VerticalPosition = 1 - (int)LocalizingTable.get.aLanguage / (languages.Length - 1f);
    }

    /// <summary>Another language restarts the client, so that every text is loaded again.</summary>
    public void OnClickLaungageItem(int pLanguageNo)
    {
        vLanguageActiveObj.Active = false;
        // Tapping the current language only closes the list, without a restart.
        if (pLanguageNo == (int)LocalizingTable.get.aLanguage)
            return;
        aManager.SetLocalizingLanguage((LocalizingLanguage)pLanguageNo);
        // Saved before the restart, so that the new choice is stored by the time loading begins
        // again.
        aManager.SavePlay();
        aManager.RestartLoading();
    }

    public void OnClickUpdateVersion() => ServerAddress.OpenInBrowser(GameConfig.get.aUpdateUrlAndroid);

    public void OnClickFacebookFanPage() => ServerAddress.OpenInBrowser(GameConfig.get.aFacebookFanPageURL);

    public void OnClickDodoRuva() => ObjectUtil.InstantiateComponentObject<DodoRuvaMgr>(DodoRuvaMgr.cPath);

    public void OnClickCoupon() => ObjectUtil.InstantiateComponentObject<CouponPopup>(CouponPopup.cPath);

    public void OnClickSupport() => aManager.vDuduPlus.OpenCustomerCenter();

    public void OnClickGDPR() => GDPRPopup.Open(GDPRPopup.GDPR_AGREE_POPUP_TYPE.OPTION);

    /// <summary>
    /// The common path of the toggle options. The setter runs before the save, which would
    /// otherwise store the old value, and the refresh comes last to show what is now stored.
    /// </summary>
    private void _SaveOption(Action<bool> pSet, bool pIsOn)
    {
        if (mIsLoading)
            return;
        pSet(pIsOn);
        aManager.SavePlay();
        _RefreshToggles();
    }

    private void _RefreshToggles()
    {
        // Setting a toggle below calls its handler, which would save and refresh again. The flag
        // has to be cleared at the end, or later taps would be ignored.
        mIsLoading = true;
        _ShowPair(vEffectToggleOn, vEffectToggleOff, aManager.aIsEffectOn);
        _ShowPair(vLightToggleOn, vLightToggleOff, aManager.aIsLightOn);
        _ShowPair(vPushToogleOn, vPushToogleOff, aNotifications.aIsPushAllow);
        _ShowPair(vNightPushToggleOn, vNightPushToggleOff, aNotifications.aIsNightPush);
        mIsLoading = false;
    }

    private static void _ShowPair(Toggle pOn, Toggle pOff, bool pIsOn)
    {
        (pIsOn ? pOn : pOff).IsChecked = true;
        // Read after the check above, because the text colour depends on the toggle's state. Only
        // the chosen toggle is set here, so the pair is expected to uncheck the other one itself.
        _UpdateToggleTextColor(pOn);
        _UpdateToggleTextColor(pOff);
    }

    /// <summary>
    /// The unchecked toggle gets the text colour for a light surface. Inactive children are
    /// searched too, and a toggle without a text is left alone.
    /// </summary>
    private static void _UpdateToggleTextColor(Toggle pToggle) =>
        pToggle.Object.InChildren<Text>(includeInactive: true)?.OnLightSurface(isLight: !pToggle.IsChecked);

    private static void _Tint(Image pIcon, bool pIsOn) => pIcon.Color = pIsOn ? Color.White : cOffColor;
}
