namespace Climbrace.Game.App;

/// <summary>The only scene of a second game with the same profile.</summary>
public sealed class ProfileInUseControl : Component
{
    public const string cSceneName = "ProfileInUse";

    protected override void OnStart() => CommonPopup.Alert("Ui_Profile_InUse", Device.Quit, UIPopupImageList.NONE);
}
