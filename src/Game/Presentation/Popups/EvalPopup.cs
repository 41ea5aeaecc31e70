using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Presentation;

/// <summary>Asks the player to rate the game.</summary>
public sealed class EvalPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_Eval";

    /// <summary>The game's page in each app store.</summary>
    public string vIOSStoreURL = "";
    public string vAOSStoreURL = "";

    protected override void OnCreate() { }

    public void OnClickGoToAppStore()
    {
        Logger.Log($"OnClickGoToAppStore - {Object.Name}");
        GameManager.main.vAnalytics.LogEvalPopupClick();
        ServerAddress.OpenInBrowser(vAOSStoreURL);
        OnClickDestroy();
    }
}
