/*
 * Gives screens their characters, sprites, colours and portraits through static methods. Icon
 * getters work out a sprite name, often through GameConfig, and pass it with an atlas type to
 * _GetSprite, which asks the atlas loader. The two carousel lists start from the same choice of
 * one spec per character type and differ in whether the player's own characters are used. The
 * portrait cache is the only state kept here: sAddProfileImage fills it and sGetProfileImage reads
 * it.
 */
using Climbrace.Game.App;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Presentation.UIAtlasLoader;

namespace Climbrace.Game.Presentation;

/// <summary>Character lists, models, atlas sprites, text colours and cached profile pictures for every screen.</summary>
public static class Spawner
{
    /// <summary>An entry of a character carousel.</summary>
    /// <param name="vLock">True if the player does not own the character.</param>
    public sealed record VuzaCharacterInfo(VuzaCharacter vVuzaCharacter, bool vLock);

    public enum ESideType { HEAD, TAIL }

    /// <summary>
    /// The seven competition grades must stay consecutive and in ascending order, because
    /// sSetRankingLeagueText reaches them by adding to E_COMPETITION_GRADE_0.
    /// </summary>
    public enum E_FONT_COLOR
    {
        E_CHALLENGE_YELLOW, E_CHALLENGE_BROWN, E_COIN_YELLOW, E_COIN_RED, E_COIN_BLUE, E_WHITE, E_BLACK,
        E_FONT_COLOR_03_BROWN, E_FONT_COLOR_08, E_OUTLINE_GRAY, E_OUTLINE_BLUE, E_BTN_OUTLINE_BLUE,
        E_COMPETITION_GRADE_0, E_COMPETITION_GRADE_1, E_COMPETITION_GRADE_2, E_COMPETITION_GRADE_3,
        E_COMPETITION_GRADE_4, E_COMPETITION_GRADE_5, E_COMPETITION_GRADE_6,
    }

    /// <summary>
    /// The sprite name used for a country code that the country table does not contain.
    /// </summary>
    private const string cUnknownCountryIcon = "0";

    private static readonly Global<Dictionary<string, Texture>> mProfileTexture = new(() => []);

    /// <summary>One character of each type. Owned ones are the player model's live objects.</summary>
    public static List<VuzaCharacterInfo> sGetLobbyCharacters() =>
        [.. _GetLobbySpecs().Select(_GetLobbyCharacter)];

    /// <summary>One character of each type, unlocked and without upgrades, regardless of what the player owns.</summary>
    public static List<VuzaCharacterInfo> sGetLobbyCharactersBase() =>
        [.. _GetLobbySpecs().Select(spec => new VuzaCharacterInfo(VuzaCharacter.NewIntance(spec), vLock: false))];

    /// <summary>
    /// Tells whether a carousel position is at the given end. With a last index of 4, position 0 is
    /// the head and 4 the tail; with a single entry, position 0 is both. Positions beyond an end
    /// count as that end.
    /// </summary>
    public static bool sIsSide(ESideType pSide, int pCurrent, int pLastIndex) =>
        pSide == ESideType.HEAD ? pCurrent <= 0 : pCurrent >= pLastIndex;

    /// <summary>Instantiates a template at the parent's origin. A missing one is logged and gives null.</summary>
    public static SceneObject? sSpawnObject(AssetKey? pKey, Transform pParent)
    {
        if (AssetManager.get.InstantiateChildObject(pKey, pParent) is not { } instance)
            return null;
        // Replaces whatever position, rotation and scale the instance came with.
        instance.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return instance.Object;
    }

    public static Sprite? sGetCharacterIcon(string? pIconName) => _GetSprite(AtlasType.CharacterIcons, pIconName);

    /// <summary>
    /// The name of the enum member goes into the sprite name, so renaming a rank changes which
    /// sprite is looked up.
    /// </summary>
    public static Sprite? sGetCharacterRankIcon(VuzaUpgradeUISpec.StatRank pRank) =>
        _GetSprite(AtlasType.CharacterRankIcons, GameConfig.get.GetCharacterRankIconName($"{pRank}"));

    /// <summary>Returns the flag, or null for a player without a country.</summary>
    public static Sprite? sGetCountryIcon(string? pCountryCode)
    {
        if (string.IsNullOrEmpty(pCountryCode))
            return null;
        // A code that is given but unknown still yields an icon name, unlike an empty code, so the
        // two cases stay distinct on screen.
        var country = CountrySpecTable.get.FindSpec(pCountryCode);
        return _GetSprite(AtlasType.CountryIcons, country is null ? cUnknownCountryIcon : $"{country.aIngameCode}");
    }

    public static Sprite? sGetSkillIcon(string? pIconName) => _GetSprite(AtlasType.SkillIcons, pIconName);

    /// <summary>
    /// GameConfig builds the sprite name from both numbers, which are passed on unchanged, unlike
    /// the box indices below.
    /// </summary>
    public static Sprite? sGetCharUpgradeCutScene(int pCharacterNo, int pCutNo) =>
        _GetSprite(AtlasType.CharacterUpgrade, GameConfig.get.GetCharacterUpgradeSpriteName(pCharacterNo, pCutNo));

    public static Sprite? sGetShopCharCutScene(int pCharacterNo, int pCutNo) =>
        _GetSprite(AtlasType.CharacterShop, GameConfig.get.GetShopCharacterSpriteName(pCharacterNo, pCutNo));

    /// <param name="pBoxIndex">Zero-based.</param>
    public static Sprite? sGetTreasureBoxSprite(int pBoxIndex) =>
        _GetSprite(AtlasType.TreasureBoxIcons, GameConfig.get.GetTreasureBoxSpriteName(pBoxIndex + 1));

    /// <param name="pBoxIndex">Zero-based.</param>
    public static Sprite? sGetTreasureBoxSpriteFront(int pBoxIndex) =>
        _GetSprite(AtlasType.TreasureBoxIcons, GameConfig.get.GetTreasureBoxFrontSpriteName(pBoxIndex + 1));

    public static Sprite? sGetShopIcon(string? pIconName) => _GetSprite(AtlasType.ShopIcons, pIconName);

    public static Sprite? sGetBannerIcon(string? pIconName) => _GetSprite(AtlasType.Banner, pIconName);

    public static Sprite? sGetAccIcon(string? pIconName) => _GetSprite(AtlasType.AccessoryItem, pIconName);

    public static Sprite? sGetRankingLeagueIcon(string? pIconName) => _GetSprite(AtlasType.RankingIcons, pIconName);

    /// <summary>Shows the league's name in the league's colour.</summary>
    public static void sSetRankingLeagueText(Text pText, VuzaLeagueSpec pLeagueSpec)
    {
        pText.Localize(pLeagueSpec.aLocalizingKey);
        // Leagues count from 1 and grades from 0, hence the -1: league 1 gets grade 0 and league 7
        // gets grade 6. League 8 would lie past the enum and get the fallback colour with a
        // warning, whereas league 0 would silently take the outline colour declared before the
        // grades.
        pText.Color = sGetFontColor(E_FONT_COLOR.E_COMPETITION_GRADE_0 + pLeagueSpec.aLeague - 1);
    }

    public static Color sGetFontColor(E_FONT_COLOR pColor)
    {
        // Only logs; an undefined value continues to the fallback below. E_WHITE is defined and
        // reaches the same fallback without a warning.
        if (!Enum.IsDefined(pColor))
            Logger.LogWarning($"sGetFontColor - not found font color - {pColor}");
        // Grades 0 and 1 share a colour, so the two lowest leagues look alike.
        return Color.Parse(pColor switch
        {
            E_FONT_COLOR.E_CHALLENGE_YELLOW => "#FFCE71",
            E_FONT_COLOR.E_CHALLENGE_BROWN => "#3B291D",
            E_FONT_COLOR.E_COIN_YELLOW => "#FFC600",
            E_FONT_COLOR.E_COIN_RED => "#FF5151",
            E_FONT_COLOR.E_COIN_BLUE or E_FONT_COLOR.E_COMPETITION_GRADE_5 => "#4FE0FF",
            E_FONT_COLOR.E_BLACK => "#362D2D",
            E_FONT_COLOR.E_FONT_COLOR_03_BROWN => "#9D7868",
            E_FONT_COLOR.E_FONT_COLOR_08 => "#D19F89",
            E_FONT_COLOR.E_OUTLINE_GRAY => "#363636",
            E_FONT_COLOR.E_OUTLINE_BLUE => "#113673",
            E_FONT_COLOR.E_BTN_OUTLINE_BLUE => "#1F5076",
            E_FONT_COLOR.E_COMPETITION_GRADE_0 or E_FONT_COLOR.E_COMPETITION_GRADE_1 => "#EEBF9F",
            E_FONT_COLOR.E_COMPETITION_GRADE_2 => "#DEF4FF",
            E_FONT_COLOR.E_COMPETITION_GRADE_3 => "#FFC845",
            E_FONT_COLOR.E_COMPETITION_GRADE_4 => "#A3E965",
            E_FONT_COLOR.E_COMPETITION_GRADE_6 => "#FF6F72",
            _ => "#FFF8F1", // E_WHITE, also the fallback
        });
    }

    /// <summary>Returns null unless the portrait has been downloaded before.</summary>
    public static Texture? sGetProfileImage(string? pUrl) =>
        string.IsNullOrEmpty(pUrl) ? null : mProfileTexture.Value.GetValueOrDefault(pUrl);

    /// <summary>Caches a portrait for the rest of the process. The first texture of a URL stays.</summary>
    public static void sAddProfileImage(string pUrl, Texture pTexture) => mProfileTexture.Value.TryAdd(pUrl, pTexture);

    /// <summary>
    /// DistinctBy keeps the first spec of each type, so the order of the table decides which spec
    /// stands for a type in both lists.
    /// </summary>
    private static IEnumerable<VuzaCharacterSpec> _GetLobbySpecs() =>
        VuzaCharacterSpecTable.get.aSpecs.DistinctBy(spec => spec.aCharacterType);

    /// <summary>
    /// Ownership is looked up by the number of that one spec, not by character type. A character
    /// that is not owned gets a new object, which is not added to the user data here, so that the
    /// carousel can still show it.
    /// </summary>
    private static VuzaCharacterInfo _GetLobbyCharacter(VuzaCharacterSpec pSpec) =>
        GameManager.main.vUserData.GetUnlockedCharacter(pSpec.aSpecNo) is { } owned
            ? new(owned, vLock: false)
            : new(VuzaCharacter.NewIntance(pSpec), vLock: true);

    /// <summary>
    /// Only a null name is answered here without a lookup; an empty one is passed on to the atlas
    /// loader. Instance comes from UIAtlasLoader through the static using.
    /// </summary>
    private static Sprite? _GetSprite(AtlasType pAtlas, string? pName) =>
        pName is null ? null : Instance.GetAtlasSprite(pAtlas, pName);
}
