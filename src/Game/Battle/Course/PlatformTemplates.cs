using static Climbrace.Game.Battle.WorldArt;

namespace Climbrace.Game.Battle;

/// <summary>
/// Platforms of every theme, kind and number of tiles. A template's path is the theme's and kind's, then the number:
/// "A_Mud4", "Move_A_Spring3"; traps take a tile in the middle of firm ground, or beside it: "A_Normal4_TrapHoleB".
/// </summary>
internal static class PlatformTemplates
{
    public const int cMinTileCount = 3, cMaxTileCount = 5;

    /// <summary>In units of the drawings.</summary>
    public const float cTileWidth = 120;

    /// <summary>One for each map. The letter begins the names of its platforms and of its scenery.</summary>
    public static readonly string[] cThemes = ["A", "B", "C", "D", "E", "F", "G", "H"];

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

    /// <summary>The sheets may stretch all platforms, and then tiles are as much wider for those who walk on them.</summary>
    private static void _Add(string pName, Func<StageMapPlatform> pBuild) => Templates.Add($"Prefabs0/Platform/{pName}", () =>
    {
        var platform = pBuild();
        platform.Object.Name = pName;
        platform.Transform.LocalScale = GameConfig.get.aPlatformScaleCorrection;
        return platform;
    });

    public static StageMapPlatform Ground(string pTheme) =>
        new SceneObject("Ground", SpriteObject("Picture", $"Platform/{pTheme}_Ground", Order.cTile)).With(new StageMapGroundPlatform());

    public static StageMapPlatform Platform(string pTheme, string pKind, int pTileCount) => pKind switch
    {
        "BeltL" or "BeltR" => _Conveyer(pTheme, pKind, pTileCount),
        "Spring" => _Spring(pTheme, pTileCount),
        _ => _StaticPlatform(pTileCount, PlatformClips.Tiles(pTileCount), _Tiles($"{pTheme}_{pKind}", pTileCount)),
    };

    /// <summary>Carried by two helpers, one below each end.</summary>
    public static StageMapPlatform Moving(string pTheme, string pKind, int pTileCount)
    {
        var platform = Platform(pTheme, pKind, pTileCount);
        var carriers = new SceneObject("Carriers", _Carrier(pTheme, pTileCount, 0), _Carrier(pTheme, pTileCount, pTileCount - 1));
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
        SpriteObject("Wing", $"Platform/Move_{pTheme}/wing", Order.cWing).AtArtUnits(-20, -12).With(new ClipPlayer(PlatformClips.cWingBeat));

    /// <summary>Firm ground with a trap in place of one of its tiles.</summary>
    public static StageMapPlatform Trap(string pTheme, string pTrap, int pTileCount, int pTrapTileIdx)
    {
        string drawing = $"Platform/{pTheme}_{pTrap}";
        var tiles = _Tiles($"{pTheme}_Normal", pTileCount);
        tiles[pTrapTileIdx].Sprite = Ui.SpriteAt($"{drawing}/tile");

        var (parts, sound) = pTrap switch
        {
            "TrapBlock" => ((SpriteRenderer[])[SpriteObject("Block", drawing + "/block", Order.cTrap)], "SE_OBJECT_JUMP_STONE"),
            "TrapHole" => (
            [
                SpriteObject("FlapLeft", drawing + "/flap-left", Order.cTrap).AtArtUnits(-46, -7),
                SpriteObject("FlapRight", drawing + "/flap-right", Order.cTrap).AtArtUnits(46, -7),
            ], "SE_OBJECT_WOOD"),
            _ => ([SpriteObject("Spring", drawing + "/spring", Order.cTrap)], "SE_OBJECT_METAL"),
        };
        var trap = new SceneObject("Trap", parts).AtArtUnits(_TileX(pTileCount, pTrapTileIdx), 0);
        var platform = _StaticPlatform(pTileCount, PlatformClips.Tiles(pTileCount), [.. tiles, trap]);
        platform.EventAnim = trap.With(new Animator(PlatformClips.Trap(pTheme, pTrap)));
        platform.vTrapEventSoundAssetInfo = new(sound, "Sounds0");
        return platform;
    }

    private static StageMapPlatform _StaticPlatform(int pTileCount, Controller pController, ReadOnlySpan<INode> pParts)
    {
        var platform = new SceneObject("Platform", pParts).With(new StageMapNormalPlatform());
        platform.blockAnim = platform.With(new Animator(pController));
        return platform;
    }

    /// <summary>A tray with a spring on each tile. All themes have the same springs.</summary>
    private static StageMapPlatform _Spring(string pTheme, int pTileCount)
    {
        var springs = Ui.Repeat(pTileCount, i => SpriteObject($"Spring{i}", "Platform/A_Spring/spring", Order.cTileTop).AtArtUnits(_TileX(pTileCount, i), 0));
        return _StaticPlatform(pTileCount, PlatformClips.Springs(pTileCount), [.. _Tiles($"{pTheme}_Spring", pTileCount), .. springs]);
    }

    private static StageMapPlatform _Conveyer(string pTheme, string pKind, int pTileCount)
    {
        // The belt turns back half a tile inside each end.
        var belt = TexturedMaterial($"Platform/{pTheme}_{pKind}/belt");
        var size = new Vector2((pTileCount - .5f) * cTileWidth, belt.GetTexture("_MainTex")?.Size.Y ?? 0);
        var platform = new StageMapConveyerPlatform();
        platform.vRailRenderers = [TiledQuad("Belt", belt, size, Order.cBelt).AtArtUnits(0, 4 - size.Y / 2)];
        platform.vRollerTransforms = Ui.Repeat(pTileCount * 2, i => _Roller(pTheme, pKind).AtArtUnits(_TileX(pTileCount, i / 2) + (i % 2 * 60 - 30), -25.5f));
        INode[] layers = [.. platform.vRailRenderers, .. _Tiles($"{pTheme}_{pKind}", pTileCount), .. platform.vRollerTransforms];
        return new SceneObject("Conveyer", layers).With(platform);
    }

    /// <summary>A roller's axis lies across the platform; the picture shows its end.</summary>
    private static Transform _Roller(string pTheme, string pKind)
    {
        var end = SpriteObject("End", $"Platform/{pTheme}_{pKind}/roller", Order.cTileTop);
        end.Transform.LocalEuler = new(-90, 0, 0);
        return new SceneObject("Roller", end).Transform;
    }

    private static SpriteRenderer[] _Tiles(string pDrawing, int pTileCount) =>
        Ui.Repeat(pTileCount, i => SpriteObject($"Tile{i}", $"Platform/{pDrawing}/{_TileSpriteName(pTileCount, i)}", Order.cTile).AtArtUnits(_TileX(pTileCount, i), 0));

    private static string _TileSpriteName(int pTileCount, int pTileIdx) =>
        pTileIdx == 0 ? "left" : pTileIdx == pTileCount - 1 ? "right" : $"middle{(pTileIdx + 1) % 2}";

    private static float _TileX(int pTileCount, int pTileIdx) => (pTileIdx - (pTileCount - 1) / 2f) * cTileWidth;
}
