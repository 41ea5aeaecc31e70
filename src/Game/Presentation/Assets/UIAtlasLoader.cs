/*
 * Loads a sprite atlas from the resources on its first request and keeps it in an array slot for
 * later lookups through the shared Instance.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Looks up icons, portraits and banners by atlas and sprite name.</summary>
public sealed class UIAtlasLoader : Component
{
    /// <summary>
    /// Num must stay last because it sizes the array. The other names are part of resource paths.
    /// </summary>
    public enum AtlasType
    {
        AccessoryItem, Banner, CharacterIcons, CharacterRankIcons, CharacterShop, CharacterUpgrade, CountryIcons,
        RankingIcons, ShopIcons, SkillIcons, TreasureBoxIcons, Num,
    }

    private static readonly Global<UIAtlasLoader?> sInstance = new();

    /// <summary>The loader that was created last.</summary>
    public static UIAtlasLoader Instance => sInstance.Value!;

    private readonly SpriteAtlas?[] mSpriteAtlasList = new SpriteAtlas?[(int)AtlasType.Num];

    protected override void OnCreate() => sInstance.Value = this;

    public Sprite? GetAtlasSprite(AtlasType pAtlasType, string pSpriteName)
    {
        // Banner loads Images0/ScriptAccess/Atlas_Banner. A failed load leaves the slot null, so
        // the next call tries again.
        var atlas = mSpriteAtlasList[(int)pAtlasType] ??=
            Resources.Load<SpriteAtlas>($"Images0/ScriptAccess/Atlas_{pAtlasType}");
        if (atlas is null)
            Logger.Log($"cannot find atlas = {pAtlasType}");
        return atlas?[pSpriteName];
    }
}
