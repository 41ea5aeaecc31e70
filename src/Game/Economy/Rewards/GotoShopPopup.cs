using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>Tells the player that gold or diamonds are short and offers to open the shop.</summary>
public sealed class GotoShopPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_GoToShop";

    private const float cSoundDelay = .25f;

    public AudioClip vOpenSound = null!;

    /// <summary>Called once, after the player chose the shop.</summary>
    public Action? vAddActionDelegate;

    protected override void OnCreate() => this.CheckLinks([vOpenSound]);

    protected override void OnStart() => RunLater(_PlayOpenSound, cSoundDelay);

    public static GotoShopPopup Create() => ObjectUtil.InstantiateComponentObject<GotoShopPopup>(cPath)!;

    public void SetAddActionDelegate(Action pAction) => vAddActionDelegate = pAction;

    public void OnClickGoToShop()
    {
        Logger.Log($"OnClickGoToShop() - {this}");
        OnClickDestroy();
        PVPLobbyMgr.GoToShop();
        var action = vAddActionDelegate;
        vAddActionDelegate = null;
        action?.Invoke();
    }

    private void _PlayOpenSound() => SoundManager.main?.PlayFx(vOpenSound);
}
