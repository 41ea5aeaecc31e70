using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>Asks for consent to the use of the player's data, and explains what refusing means. Refusing quits.</summary>
public sealed class GDPRPopup : PopUpManagerObject
{
    public enum GDPR_AGREE_POPUP_TYPE { LOADING, OPTION, NOTICE, DROP_OUT }

    public const string cPath = "Prefabs0/Popup/Popup_GDPR";

    private const string cDropOutPhrase = "remove my account";

    public SceneObject vTypeLoadingRoot = null!;
    public SceneObject vTypeOptionRoot = null!;
    public SceneObject vTypeNoticeRoot = null!;
    public SceneObject vTypeDropOutRoot = null!;
    public InputField vDropoutEditbox = null!;

    /// <summary>What the close button does in the current layout.</summary>
    public Action? aClosePopupAction { get; private set; }

    public bool aIsAgree { get; private set; }

    public static GDPRPopup Open(GDPR_AGREE_POPUP_TYPE pType)
    {
        var popup = ObjectUtil.InstantiateComponentObject<GDPRPopup>(cPath)!;
        popup.Init(pType);
        return popup;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vTypeLoadingRoot, vTypeOptionRoot, vTypeNoticeRoot, vTypeDropOutRoot, vDropoutEditbox]);
    }

    public void Init(GDPR_AGREE_POPUP_TYPE pType)
    {
        Object.Active = true;
        vTypeLoadingRoot.Active = pType == GDPR_AGREE_POPUP_TYPE.LOADING;
        vTypeOptionRoot.Active = pType == GDPR_AGREE_POPUP_TYPE.OPTION;
        vTypeNoticeRoot.Active = pType == GDPR_AGREE_POPUP_TYPE.NOTICE;
        vTypeDropOutRoot.Active = pType == GDPR_AGREE_POPUP_TYPE.DROP_OUT;
        aClosePopupAction = pType == GDPR_AGREE_POPUP_TYPE.LOADING ? _Quit : OnCloseGDPRPopup;
    }

    public bool IsAgreeClick() => aIsAgree;

    // The back key must not destroy the popup unanswered: the loading scene would wait for ever.
    public override void OnClickDestroy() => OnClickCloseBtn();

    public void OnClickCloseBtn()
    {
        var action = aClosePopupAction;
        aClosePopupAction = null;
        action?.Invoke();
    }

    public void OnCloseGDPRPopup() => ClosePopUp();

    public void OnClickGDPRUrl() => ServerAddress.OpenInBrowser(GameConfig.get.aOrvexGDPRUrl);

    public void OnClickLoadingAgreeBtn()
    {
        GameManager.main.vDuduPlus.SetGDPRPlayerPref(GameDuduPlus.GDPR_CHECK_TYPE.YES);
        aIsAgree = true;
        ClosePopUp();
    }

    public void OnClickOptionDisAgreeBtn() => Init(GDPR_AGREE_POPUP_TYPE.NOTICE);

    public void OnClickNoticeDisAgreeBtn() => _Quit();

    /// <summary>Only checks the phrase. No request is tied to it, and no screen opens this layout.</summary>
    public void OnClickDropOutBtn()
    {
        string phrase = vDropoutEditbox.Value.ToLowerInvariant();
        Logger.Log($"editor result : {phrase}");
        if (phrase != cDropOutPhrase)
            CommonPopup.MessageBox("정확히 remove my account 를 입력하세요.", pKey: null, UIPopupState.OK);
    }

    private static void _Quit() => GameManager.main.QuitApp(0);
}
