using static Climbrace.Game.Battle.WorldArt;

namespace Climbrace.Game.Battle;

/// <summary>
/// Platform templates for every theme, kind and tile count, named like "A_Mud4" or "Move_A_Spring3". A trap replaces
/// the centre tile of a normal platform; with an even count, the suffix A or B selects the tile: "A_Normal4_TrapHoleB".
/// </summary>
internal static class PlatformTemplates
{
    public const int cMinTileCount = 3;
    public const int cMaxTileCount = 5;

    /// <summary>The width of a tile, in art units.</summary>
    public const float cTileWidth = 120;

    /// <summary>One letter for each map; it prefixes the names of the map's platforms and scenery.</summary>
    public static readonly string[] cThemes = ["A", "B", "C", "D", "E", "F", "G", "H"];

    // The ground sprite is 752 art units wide; the overlap hides its soft edges.
    private const float cGroundCopyOffset = 744;

    private static readonly string[] cKinds = ["Normal", "Spring", "Mud", "BeltL", "BeltR"];
    private static readonly string[] cTraps = ["TrapBlock", "TrapHole", "TrapSpring"];

    public static void Register()
    {
        foreach (string theme in cThemes)
        {
            _Add($"{theme}_Ground", () => Ground(theme));
            for (int count = cMinTileCount; count <= cMaxTileCount; count++)
            {
                int tileCount = count;
                foreach (string kind in cKinds)
                {
                    _Add($"{theme}_{kind}{count}", () => Platform(theme, kind, tileCount));
                    _Add($"Move_{theme}_{kind}{count}", () => Moving(theme, kind, tileCount));
                }
                foreach (string trap in cTraps)
                    _AddTrap(theme, trap, tileCount);
            }
        }
    }

    private static void _AddTrap(string pTheme, string pTrap, int pTileCount)
    {
        string name = $"{pTheme}_Normal{pTileCount}_{pTrap}";
        int middle = pTileCount / 2;
        if (pTileCount % 2 == 1)
        {
            _Add(name, () => Trap(pTheme, pTrap, pTileCount, middle));
            return;
        }
        _Add(name + "A", () => Trap(pTheme, pTrap, pTileCount, middle - 1));
        _Add(name + "B", () => Trap(pTheme, pTrap, pTileCount, middle));
    }

    /// <summary>Registers a template, scaled by the platform scale correction from the sheets.</summary>
    private static void _Add(string pName, Func<StageMapPlatform> pBuild) =>
        Templates.Add($"Prefabs0/Platform/{pName}", () =>
    {
        var platform = pBuild();
        platform.Object.Name = pName;
        platform.Transform.LocalScale = GameConfig.get.aPlatformScaleCorrection;
        return platform;
    });

    /// <summary>Mirrored copies continue the ground on both sides, where a close-up at a wall would show its end.</summary>
    public static StageMapPlatform Ground(string pTheme)
    {
        return new SceneObject("Ground",
                Part("Left").Flipped().AtArtUnits(-cGroundCopyOffset, 0),
                Part("Right").Flipped().AtArtUnits(cGroundCopyOffset, 0),
                Part("Sprite"))
            .With(new StageMapGroundPlatform());

        SpriteRenderer Part(string pName) => SpriteObject(pName, $"Platform/{pTheme}_Ground", Order.cTile);
    }

    public static StageMapPlatform Platform(string pTheme, string pKind, int pTileCount) => pKind switch
    {
        "BeltL" or "BeltR" => _Conveyer(pTheme, pKind, pTileCount),
        "Spring" => _Spring(pTheme, pTileCount),
        _ => _StaticPlatform(PlatformClips.Tiles(pTileCount), _Tiles($"{pTheme}_{pKind}", pTileCount)),
    };

    /// <summary>A platform with a winged carrier below each end.</summary>
    public static StageMapPlatform Moving(string pTheme, string pKind, int pTileCount)
    {
        var platform = Platform(pTheme, pKind, pTileCount);
        var carriers = new SceneObject(
            "Carriers", _Carrier(pTheme, pTileCount, 0), _Carrier(pTheme, pTileCount, pTileCount - 1));
        carriers.Transform.SetParent(platform.Transform, keepWorld: false);
        return platform;
    }

    private static SceneObject _Carrier(string pTheme, int pTileCount, int pTileIdx)
    {
        var carrier = new SceneObject("Carrier",
            _Wing(pTheme),
            new SceneObject("Mirrored", _Wing(pTheme)).Flipped(),
            SpriteObject("Body", $"Platform/Move_{pTheme}/carrier", Order.cCarrier));
        return carrier.AtArtUnits(_TileX(pTileCount, pTileIdx), -38);
    }

    private static ClipPlayer _Wing(string pTheme) =>
        SpriteObject("Wing", $"Platform/Move_{pTheme}/wing", Order.cWing).AtArtUnits(-20, -12)
            .With(new ClipPlayer(PlatformClips.cWingBeat));

    /// <summary>A normal platform with a trap in place of one tile.</summary>
    public static StageMapPlatform Trap(string pTheme, string pTrap, int pTileCount, int pTrapTileIdx)
    {
        string artPath = $"Platform/{pTheme}_{pTrap}";
        var tiles = _Tiles($"{pTheme}_Normal", pTileCount);
        tiles[pTrapTileIdx].Sprite = Ui.SpriteAt($"{artPath}/tile");

        var (parts, sound) = pTrap switch
        {
            "TrapBlock" =>
                ((SpriteRenderer[])[SpriteObject("Block", artPath + "/block", Order.cTrap)], "SE_OBJECT_JUMP_STONE"),
            "TrapHole" => (
            [
                SpriteObject("FlapLeft", artPath + "/flap-left", Order.cTrap).AtArtUnits(-46, -7),
                SpriteObject("FlapRight", artPath + "/flap-right", Order.cTrap).AtArtUnits(46, -7),
            ], "SE_OBJECT_WOOD"),
            _ => ([SpriteObject("Spring", artPath + "/spring", Order.cTrap)], "SE_OBJECT_METAL"),
        };
        var trap = new SceneObject("Trap", parts).AtArtUnits(_TileX(pTileCount, pTrapTileIdx), 0);
        // The trap is flat: at full depth, the perspective would shift an attached effect sideways.
        trap.Transform.LocalScale = new(1, 1, .02f);
        var platform = _StaticPlatform(PlatformClips.Tiles(pTileCount), [.. tiles, trap]);
        platform.EventAnim = trap.With(new Animator(PlatformClips.Trap(pTheme, pTrap)));
        platform.vTrapEventSoundAssetInfo = new(sound, "Sounds0");
        return platform;
    }

    private static StageMapPlatform _StaticPlatform(Controller pController, ReadOnlySpan<INode> pParts)
    {
        var platform = new SceneObject("Platform", pParts).With(new StageMapNormalPlatform());
        platform.blockAnim = platform.With(new Animator(pController));
        return platform;
    }

    /// <summary>A tray with a spring on each tile. All themes have the same springs.</summary>
    private static StageMapPlatform _Spring(string pTheme, int pTileCount)
    {
        var springs = Ui.Repeat(
            pTileCount,
            i => SpriteObject($"Spring{i}", "Platform/A_Spring/spring", Order.cTileTop)
                .AtArtUnits(_TileX(pTileCount, i), 0));
        return _StaticPlatform(
            PlatformClips.Springs(pTileCount), [.. _Tiles($"{pTheme}_Spring", pTileCount), .. springs]);
    }

    private static StageMapPlatform _Conveyer(string pTheme, string pKind, int pTileCount)
    {
        // The belt turns back half a tile inside each end.
        var belt = TexturedMaterial($"Platform/{pTheme}_{pKind}/belt");
        var size = new Vector2((pTileCount - .5f) * cTileWidth, belt.GetTexture("_MainTex")?.Size.Y ?? 0);
        var platform = new StageMapConveyerPlatform();
        platform.vRailRenderers = [TiledQuad("Belt", belt, size, Order.cBelt).AtArtUnits(0, 4 - size.Y / 2)];
        platform.vRollerTransforms = Ui.Repeat(
            pTileCount * 2, i =>
                _Roller(pTheme, pKind).AtArtUnits(_TileX(pTileCount, i / 2) + (i % 2 * 60 - 30), -25.5f));
        INode[] layers = [.. platform.vRailRenderers, .. _Tiles($"{pTheme}_{pKind}", pTileCount),
            .. platform.vRollerTransforms];
        return new SceneObject("Conveyer", layers).With(platform);
    }

    /// <summary>A roller rotates about its local y axis; the sprite shows its end face.</summary>
    private static Transform _Roller(string pTheme, string pKind)
    {
        var end = SpriteObject("End", $"Platform/{pTheme}_{pKind}/roller", Order.cTileTop);
        end.Transform.LocalEuler = new(-90, 0, 0);
        return new SceneObject("Roller", end).Transform;
    }

    private static SpriteRenderer[] _Tiles(string pArtPath, int pTileCount) =>
        Ui.Repeat(pTileCount,
            i => SpriteObject($"Tile{i}", $"Platform/{pArtPath}/{_TileSpriteName(pTileCount, i)}", Order.cTile)
                .AtArtUnits(_TileX(pTileCount, i), 0));

    private static string _TileSpriteName(int pTileCount, int pTileIdx) =>
        pTileIdx == 0 ? "left" : pTileIdx == pTileCount - 1 ? "right" : $"middle{(pTileIdx + 1) % 2}";

    private static float _TileX(int pTileCount, int pTileIdx) => (pTileIdx - (pTileCount - 1) / 2f) * cTileWidth;
}
