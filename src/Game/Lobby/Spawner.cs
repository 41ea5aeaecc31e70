namespace Climbrace.Game.Lobby;

/// <summary>Pictures of characters, skills and countries for every screen.</summary>
public static class Spawner
{
    private const string cUnknownCountryIcon = "0";

    private static readonly Global<Dictionary<string, Texture>> sProfileImages = new(() => []);

    /// <summary>The downloaded portrait of this URL, or null.</summary>
    public static Texture? sGetProfileImage(string pURL) => sProfileImages.Value.GetValueOrDefault(pURL);

    /// <summary>The first texture of a URL stays for the whole run.</summary>
    public static void sAddProfileImage(string pURL, Texture pTexture) => sProfileImages.Value.TryAdd(pURL, pTexture);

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
