/*
 * Registers a factory for each item type and builds the item from its art folder. Item hangs the
 * pictures on an inner object, Hovering, which the looping clip moves, so the root keeps the
 * position it is given. The clip finds Hovering and Glow by name.
 */
using Climbrace.Rules.Sim;
using static Climbrace.Game.Battle.WorldArt;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

/// <summary>Item templates: a glowing sprite that hovers above its platform.</summary>
internal static class ItemTemplates
{
    private const float cHoverHeight = 50;
    private const double cUnit = 1 / Sprite.PixelsPerUnit;
    private const int cDigitCount = 9;

    private static readonly Clip cHover = new("Hover", loop: true)
    {
        { At,                0,         .8,  1.6 },
        { MoveY("Hovering"), 0,  5 * cUnit,    0 },
        { Width("Glow"),    .9,       1.06,   .9 },
        { Height("Glow"),   .9,       1.06,   .9 },
    };

    public static void Register()
    {
        // The factory looks up the art only when it runs, so a new enum value also needs a folder
        // such as Item/Item_ComboUp.
        foreach (var type in Enum.GetValues<VuzaMapItemType>())
            Templates.Add($"Prefabs0/Item/Item_{type}", () => Item(type));
    }

    public static StageMapItem Item(VuzaMapItemType pType)
    {
        string artPath = $"Item/Item_{pType}";
        var item = new StageMapItem();
        var hovering = new SceneObject("Hovering",
            SpriteObject("Glow", artPath + "/glow", Order.cItemGlow),
            SpriteObject("Sprite", artPath + "/item", Order.cItem));
        // Parented to Hovering without keeping its world position, the digit takes its place
        // relative to the sprite and bobs with it.
        if (pType == VuzaMapItemType.ComboUp)
            (item.vDigitParticleSystem = _Digit(artPath)).Transform.SetParent(hovering.Transform, keepWorld: false);

        var root = new SceneObject(pType.ToString(), hovering.AtArtUnits(0, cHoverHeight));
        root.Add(new ClipPlayer(cHover));
        return root.With(item);
    }

    /// <summary>
    /// One particle that neither ages out nor fades acts as a lasting picture. Tiles count from 0
    /// but files from 1, so tile 0 is digit1 and tile 8 is digit9.
    /// </summary>
    private static Particles _Digit(string pArtPath) =>
        new SceneObject("Digit").With(new Particles
        {
            Tiles = Ui.Repeat(cDigitCount, i => Ui.SpriteAt($"{pArtPath}/digit{i + 1}")),
            Order = Order.cItemTop,
            Burst = 1,
            Lifetime = float.PositiveInfinity,
            Variance = 0,
            Fade = 0,
        });
}
