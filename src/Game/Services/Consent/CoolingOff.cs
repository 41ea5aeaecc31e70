using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>The link to the refund policy that purchase screens show while the game's language is Korean.</summary>
public sealed class CoolingOff : Component
{
    /// <summary>Shows or hides the link and returns whether it is shown.</summary>
    public bool UpdateCoolingOff() =>
        Object.Active = LocalizingTable.GetLocalizingLanguage() == nameof(LocalizingLanguage.Korean);

    public void UpdateShopCoolingOff() => UpdateCoolingOff();

    public void OnClickCoolingOffUrl() => ServerAddress.OpenInBrowser(GameConfig.get.aOrvexCoolingOffUrl);
}
