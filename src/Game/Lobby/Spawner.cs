namespace Climbrace.Game.Lobby;

/// <summary>Pictures of characters, skills and countries for every screen.</summary>
public static class Spawner
{
    private const string cUnknownCountryIcon = "0";

    /// <summary>The flag; none for somebody without a country.</summary>
    public static Sprite? sGetCountryIcon(string? pCountryCode)
    {
        if (string.IsNullOrEmpty(pCountryCode))
            return null;
        string name = CountrySpecTable.get.FindSpec(pCountryCode) is { } country ? $"{country.aIngameCode}" : cUnknownCountryIcon;
        return UIAtlasLoader.Instance.GetAtlasSprite(UIAtlasLoader.AtlasType.CountryIcons, name);
    }

    public static Sprite? sGetSkillIcon(string pIconName) => UIAtlasLoader.Instance.GetAtlasSprite(UIAtlasLoader.AtlasType.SkillIcons, pIconName);
}
