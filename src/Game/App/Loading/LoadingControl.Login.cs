using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.App;

// Chooses the login platform and starts the login, which the SDK and the root object then complete.
public sealed partial class LoadingControl
{
    public SceneObject vLoginPopUpObject = null!;

    /// <summary>Replaces the panel's buttons after a choice.</summary>
    public SceneObject vLoginSpinner = null!;

    public float vLoginPopUpDelay = 1;

    private PLATFORM_TYPE mChoosenPlatform;

    public void OnLoginGuest() => OnClickLogin(PLATFORM_TYPE.GUEST);

    public void OnLoginFaceBook() => OnClickLogin(PLATFORM_TYPE.FACEBOOK);

    public void OnClickLogin(PLATFORM_TYPE pPlatform)
    {
        _SetLoginPanel(pIsWaiting: true);
        mChoosenPlatform = pPlatform;
        StartLogin();
    }

    public void OnClickOffLine_SingleVersion() => ServerAddress.OpenInBrowser(GameConfig.get.aSingleVersionUrlAndroid);

    public void StartLogin() => aManager.vHttpNetwork.Request_Check_Alive((error, _) =>
    {
        if (error != GameNetworkProtocol.cERROR_SUCCESS)
        {
            ShowAlert();
            return;
        }

        aManager.vHttpNetwork._EnableLoadingCircle();
        if (aManager.GetPlatformProtocol(mChoosenPlatform) is { } platform)
            platform.OnLogin(OnCompletePlatformLogin);
        else
            OnCompletePlatformLogin(new(vSuccess: false, vData: null));
    });

    public void OnCompletePlatformLogin(ResponseData pResponse)
    {
        if (!pResponse.vSuccess)
        {
            // The platform may never work with this backend, so the player must be able to choose another.
            aManager.vHttpNetwork._DisableLoadingCircle();
            CommonPopup.Alert("PopUp_Social_Login_Fail", _ShowLoginChoice);
            return;
        }

        aManager.vDuduPlus.aLoginFailuerAction = ShowAlert;
        aManager.vDuduPlus.LoginByProviderSNS(aManager.GetPlatformProtocol(mChoosenPlatform)!);
    }

    public void ShowAlert() => aManager.ShowLoginFailed();

    /// <summary>Only a player who has logged out is asked for a platform; a first start logs in as a guest.</summary>
    private IEnumerator _LogIn()
    {
        if (aManager.aIsNewAccount && aManager.aAccountType != PPFAccount.ACCOUNT_TYPE.LOCAL)
        {
            yield return new Wait(vLoginPopUpDelay);
            _ShowLoginChoice();
        }
        else
        {
            mChoosenPlatform = aManager.aPlatformType;
            StartLogin();
            yield return null;
            Scenes.Build(aManager.vBattleLobbySceneName); // loads the lobby's art while the server answers
        }

        yield return new WaitUntil(() => aManager.aIsAuthenticated);
        vLoginPopUpObject.Active = false;
    }

    private void _ShowLoginChoice()
    {
        vLoadingSlider.Object.Active = false;
        _SetLoginPanel(pIsWaiting: false);
        vLoginPopUpObject.Active = true;
    }

    private void _SetLoginPanel(bool pIsWaiting)
    {
        var panel = vLoginPopUpObject.Transform;
        for (int i = 0; i < panel.ChildCount; i++)
            panel.Child(i).Object.Active = panel.Child(i).Object == vLoginSpinner == pIsWaiting;
    }
}
