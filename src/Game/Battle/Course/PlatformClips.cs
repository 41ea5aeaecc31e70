/*
 * Builds the animation controllers for platforms once, when the class is initialised, and hands
 * them out by tile count or by theme and trap. Tile and spring controllers come from _ForTiles,
 * which gives each tile a walk and a jump state chosen by Index and a trigger; traps get a simpler
 * one from _ForTrap. PlatformTemplates puts the results on animators, and its part names, such as
 * Tile0, Spring0 or FlapLeft, must match the tracks here.
 */
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Battle;

/// <summary>Animations of tiles that sink under a player, and of traps.</summary>
internal static class PlatformClips
{
    private const double cUnit = 1 / Sprite.PixelsPerUnit;

    /// <summary>
    /// Static fields are initialised from top to bottom, and the controllers below read these
    /// parameters while they are built, so the parameters must stay above them.
    /// </summary>
    private static readonly Parameter cIndex = new("Index");
    private static readonly Parameter cWalk = new("Walk", isTrigger: true);
    private static readonly Parameter cJump = new("Jump", isTrigger: true);
    private static readonly Parameter cAction = new("Action", isTrigger: true);

    /// <summary>
    /// The empty path means the object that carries the player. The opposite wing sits under a
    /// flipped parent, so this clip serves both.
    /// </summary>
    public static readonly Clip cWingBeat = new("WingBeat", loop: true)
    {
        { At,        0, .13, .30 },
        { Rotate(""), 24, -22,  24 },
    };

    /// <summary>
    /// Entry 0 is for three tiles and entry 2 for five.
    /// </summary>
    private static readonly Controller[] cTiles = _ForEachCount(count =>
        _ForTiles(count, tile => _TileClips(count, tile)));

    /// <summary>
    /// A spring moves no neighbours, so its clips do not need the tile count.
    /// </summary>
    private static readonly Controller[] cSprings = _ForEachCount(count => _ForTiles(count, _SpringClips));

    /// <summary>
    /// The flaps swing past 90 degrees to 100 and back to 84 before they settle, and close with an
    /// overshoot of 8. No track names a themed picture, so one controller serves all themes.
    /// </summary>
    private static readonly Controller cHole = _ForTrap(new("ActionHole")
    {
        { At,                   0,  .10, .18, .50, .72, .82 },
        { Rotate("FlapLeft"),     0, -100, -84, -90,   8,   0 },
        { Rotate("FlapRight"),    0,  100,  84,  90,  -8,   0 },
    });

    /// <summary>
    /// One controller per theme, in the order of cThemes, because the hit picture differs. Sprite
    /// value 1 is that picture and 0 the block's own, which returns at .80; __ leaves a time
    /// without a key.
    /// </summary>
    private static readonly Controller[] cBlocks = Array.ConvertAll(
        PlatformTemplates.cThemes, theme => _ForTrap(new("ActionBlock")
    {
        { At,                                                       0,  .07,  .18,  .30, .42, .80 },
        { SwapSprite("Block", $"Platform/{theme}_TrapBlock/block-hit"), 1,   __,   __,   __,  __,   0 },
        { Width("Block"),                                           1, 1.16,  .92, 1.04,   1,   1 },
        { Height("Block"),                                          1,  .80, 1.12,  .96,   1,   1 },
    }));

    private static readonly Controller[] cTrapSprings = Array.ConvertAll(
        PlatformTemplates.cThemes, theme => _ForTrap(new("ActionSpring")
    {
        { At,                                                                     0, .06, .34, .44, .54 },
        { SwapSprite("Spring", _SpringSprites($"{theme}_TrapSpring")),              1,   2,   0,  __,  __ },
        { Height("Spring"),                                                       1,   1,   1, .90,   1 },
    }));

    /// <summary>
    /// Counts outside 3 to 5 fall outside the array and throw.
    /// </summary>
    public static Controller Tiles(int pTileCount) => cTiles[pTileCount - PlatformTemplates.cMinTileCount];

    public static Controller Springs(int pTileCount) => cSprings[pTileCount - PlatformTemplates.cMinTileCount];

    /// <summary>
    /// Any name other than the first two gets the spring.
    /// </summary>
    public static Controller Trap(string pTheme, string pTrap) => pTrap switch
    {
        "TrapHole" => cHole,
        "TrapBlock" => cBlocks[_IndexOf(pTheme)],
        _ => cTrapSprings[_IndexOf(pTheme)],
    };

    private static int _IndexOf(string pTheme) => Array.IndexOf(PlatformTemplates.cThemes, pTheme);

    private static Controller[] _ForEachCount(Func<int, Controller> pMake) =>
        Ui.Repeat(PlatformTemplates.cMaxTileCount - PlatformTemplates.cMinTileCount + 1, i =>
            pMake(PlatformTemplates.cMinTileCount + i));

    /// <summary>
    /// The trigger rule also stands on Action, ahead of the unconditional rule to Rest, so a new
    /// hit can restart the clip; without one, the trap returns to rest by itself.
    /// </summary>
    private static Controller _ForTrap(Clip pAction) => new(cAction)
    {
        { "Rest", new("Rest") },
        { "Action", pAction, To("Action", cAction), To("Rest") },
        To("Action", cAction),
    };

    /// <summary>A controller with a walk state and a jump state for each tile.</summary>
    private static Controller _ForTiles(int pTileCount, Func<int, (Clip Walk, Clip Jump)> pMove)
    {
        var controller = new Controller(cIndex, cWalk, cJump) { { "Rest", new("Rest") } };
        var fromAny = new List<Rule>();
        for (int tile = 0; tile < pTileCount; tile++)
        {
            // These operators build conditions for the animator. Tile 2 matches an Index between
            // 1.5 and 2.5, so a whole number selects just one tile.
            Condition[] isHere = [cIndex > tile - .5, cIndex < tile + .5];
            Rule[] transitions = [To($"Walk{tile}", [cWalk, .. isHere]), To($"Jump{tile}", [cJump, .. isHere])];
            var (walk, jump) = pMove(tile);
            controller.Add($"Walk{tile}", walk, [.. transitions, To("Rest")]);
            controller.Add($"Jump{tile}", jump, [.. transitions, To("Rest")]);
            fromAny.AddRange(transitions);
        }
        // The rules of all tiles apply from any state, so a player can step from one tile to the
        // next before the first clip ends. Five tiles give ten rules.
        controller.Add([.. fromAny]);
        return controller;
    }

    /// <summary>
    /// Depths count downwards and need one value per time: a jump sinks 8 units, rebounds to 3
    /// above and returns to 0.
    /// </summary>
    private static (Clip Walk, Clip Jump) _TileClips(int pTileCount, int pTile) => (
        _Sink(new("Walk") { { At, 0, .06, .2 } }, pTileCount, pTile, 0, 4, 0),
        _Sink(new("Jump") { { At, 0, .05, .14, .24 } }, pTileCount, pTile, 0, 8, -3, 0));

    /// <summary>Sinks one tile and tilts its neighbours, so that no step shows between them.</summary>
    private static Clip _Sink(Clip pClip, int pTileCount, int pTile, params double[] pDepths)
    {
        pClip.Add(MoveY($"Tile{pTile}"), Array.ConvertAll(pDepths, depth => -depth * cUnit));
        // An end tile has only one neighbour. At depth 8, a neighbour sinks 4 and tilts 8/120
        // radians, about 3.8 degrees: its near edge drops to -8, level with the sunk tile, and its
        // far edge stays at 0.
        for (int side = -1; side <= 1; side += 2)
            if (pTile + side is var neighbour && neighbour >= 0 && neighbour < pTileCount)
            {
                pClip.Add(MoveY($"Tile{neighbour}"), Array.ConvertAll(pDepths, depth => -depth / 2 * cUnit));
                pClip.Add(Rotate($"Tile{neighbour}"),
                    Array.ConvertAll(
                        pDepths, depth => side * double.RadiansToDegrees(depth / PlatformTemplates.cTileWidth)));
            }
        return pClip;
    }

    private static (Clip Walk, Clip Jump) _SpringClips(int pTile)
    {
        var spriteTrack = SwapSprite($"Spring{pTile}", _SpringSprites("A_Spring"));
        return (
            new("Walk") { { At, 0, .12 }, { spriteTrack, 1, 0 } },
            new("Jump") { { At, 0, .04, .24 }, { spriteTrack, 1, 2, 0 } });
    }

    /// <summary>
    /// The order matters: the tracks use 1 for pressed and 2 for stretched, while 0 is the spring's
    /// own sprite.
    /// </summary>
    private static string[] _SpringSprites(string pArtPath) =>
        [$"Platform/{pArtPath}/spring-pressed", $"Platform/{pArtPath}/spring-stretched"];
}
