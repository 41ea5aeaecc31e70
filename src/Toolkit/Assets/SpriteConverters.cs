using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;

namespace Climbrace.Toolkit;

/// <summary>An authoring tool that replaces the sprites under its object with others of the same name.</summary>
public abstract class SpriteConverter : Component
{
    /// <summary>Covers inactive objects too. A sprite without a replacement stays.</summary>
    public virtual void DoChaingeSprite()
    {
        foreach (var component in Object.AllInChildren<Component>(includeInactive: true))
        {
            switch (component)
            {
                case ShopItem { vItemBg: { } background }:
                    background.vBG_01 = _Replace(background.vBG_01)!;
                    background.vBG_02 = _Replace(background.vBG_02)!;
                    background.vBG_03 = _Replace(background.vBG_03)!;
                    break;
                case PvpButtonUnder tab:
                    tab.activeSrc = _Replace(tab.activeSrc)!;
                    tab.deactiveSrc = _Replace(tab.deactiveSrc)!;
                    break;
                case ButtonMain button:
                    button.vDisableImg = _Replace(button.vDisableImg);
                    button.vHoverImg = _Replace(button.vHoverImg);
                    button.vNormalImg = _Replace(button.vNormalImg);
                    button.vPressImg = _Replace(button.vPressImg);
                    break;
                case Image image:
                    image.Sprite = _Replace(image.Sprite);
                    break;
            }
        }
    }

    protected abstract Sprite? FindReplacement(Sprite pSprite);

    private Sprite? _Replace(Sprite? pSprite) => pSprite is null ? null : FindReplacement(pSprite) ?? pSprite;
}

/// <summary>
/// Takes the replacements from all of the game's content. Of sprites with one name, the last by path wins.
/// </summary>
public sealed class AtlasConverter : SpriteConverter
{
    private readonly Dictionary<string, Sprite> mSpritesByName = [];

    /// <summary>Indexes every sprite by its name. Call it before converting.</summary>
    public void GetSpritePath()
    {
        mSpritesByName.Clear();
        foreach (var sprite in SpriteAtlas.LoadAllSprites())
            mSpritesByName[sprite.Name] = sprite;
    }

    protected override Sprite? FindReplacement(Sprite pSprite) => mSpritesByName.GetValueOrDefault(pSprite.Name);
}

/// <summary>Takes the replacements from a list of atlases; the first match wins.</summary>
public sealed class AtlasSpriteConverter : SpriteConverter
{
    public SpriteAtlas[] srcAtlas = [];

    /// <summary>The sprites for which the last conversion found no replacement.</summary>
    public readonly HashSet<Sprite> missingSprites = [];

    public override void DoChaingeSprite()
    {
        missingSprites.Clear();
        base.DoChaingeSprite();
    }

    protected override Sprite? FindReplacement(Sprite pSprite)
    {
        foreach (var atlas in srcAtlas)
            if (atlas[pSprite.Name] is { } replacement)
                return replacement;
        missingSprites.Add(pSprite);
        return null;
    }
}
