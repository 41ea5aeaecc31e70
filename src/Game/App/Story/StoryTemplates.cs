/*
 * Builds the object tree of the story scene and the clips that animate its five boards. Each clip
 * is a table: the At row gives the times, each row below gives one layer's values at those times,
 * and __ leaves a cell without a value of its own. At 3 s a clip calls PlayNext on its board,
 * StoryMgr then triggers the following board, and after the fifth it activates the bridge, whose
 * veil hides the change to the loading scene. Clips find layers by name, so the names given to
 * _Board must match those in its clip.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.App;

/// <summary>The first-run story: a star falls onto the tower, a flame wakes, and two friends race to the top.</summary>
public static class StoryTemplates
{
    // The length of each board, in seconds.
    private const double cEnd = 3;

    /// <summary>
    /// The name must equal the trigger that StoryBoard.PlayStoryBoard sets, or the boards stay in
    /// their waiting state.
    /// </summary>
    private static readonly Parameter cPlay = new("Play", isTrigger: true);
    /// <summary>
    /// Works because _Board puts the StoryBoard on the same object as the Animator. No board sets
    /// trasitionTime here, so the next one follows without a wait.
    /// </summary>
    private static readonly Action<StoryBoard> cNext = board => board.PlayNext();

    // Layers are scaled about the centre of the screen. Those that reach its edges only ever grow or move outwards.
    private static readonly Clip cShootingStar = new("ShootingStar")
    {
        { At,                          0,  .5, 1.7, 2.0, 2.2, 2.4, 2.6, cEnd },
        { MoveX("star", Ease.Out),   420, 420,   0,  __,  __,  __,  __,  __ },
        { MoveY("star", Ease.Out),   340, 340,   0,  __,  __,  __,  __,  __ },
        { MoveY("tower"),            -24,  __,  __,  __,  __,  __,  __,   0 },
        { MoveY("village"),            0,  __,  __,  __,  __,  __,  __, -16 },
        { MoveY("friends"),            0,  __, -14,  24, -18,  20, -22, -26 },
        { cEnd, cNext },
    };

    /// <summary>
    /// Rays and clouds have values only in the first and last columns and so grow over the whole 3
    /// s, while the star drops from 60 to -16 within .4 s and then swings until it rests at 0.
    /// </summary>
    private static readonly Clip cTowerTop = new("TowerTop")
    {
        { At,                 0,  .4,  .8, 1.5, 2.2, cEnd },
        { Width("rays"),      1,  __,  __,  __,  __, 1.25 },
        { Height("rays"),     1,  __,  __,  __,  __, 1.25 },
        { MoveY("star"),     60, -16,  18,   0,  18,    0 },
        { Rotate("star"),   -10,   4,  -3,   3,  -3,    0 },
        { Width("clouds"),    1,  __,  __,  __,  __, 1.12 },
        { Alpha("sparks"),    0,  __,   1,  .4,   1,   .5 },
        { Rotate("sparks"),  -4,  __,  __,  __,  __,    4 },
        { cEnd, cNext },
    };

    /// <summary>
    /// The two friends jump one after the other: the fox peaks at 70 at 1.0 s, the hare at 80 at
    /// 1.2 s. Both move towards 0 sideways while they jump.
    /// </summary>
    private static readonly Clip cFlame = new("Flame")
    {
        { At,                             0,  .3,  .8, 1.0, 1.2, 1.4, 1.8, 2.4, cEnd },
        { MoveY("fire"),               -420,  __,  20,   0,  __,  14,   0,  14,  0 },
        { Width("fire"),                 .8,  __,   1, 1.05, __, .98, 1.04, .98, 1.04 },
        { MoveY("fox"),                   0,  __,   0,  70,   0,  __,  __,  __, __ },
        { MoveX("fox"),                  50,  __,  50,  __,   0,   5,  -3,   4,  0 },
        { MoveY("hare"),                  0,  __,  __,   0,  80,   0,  __,  __, __ },
        { MoveX("hare"),                -50,  __,  __, -50,  __,   0,  -5,   3,  0 },
        { MoveY("sparks", Ease.Linear), -160, __,  __,  __,  __,  __,  __,  __, 120 },
        { Alpha("sparks"),                0,   0,   1,  __,  __,  __,  __,  __, __ },
        { cEnd, cNext },
    };

    /// <summary>
    /// Fox and hare bob in opposite phase, for example 50 against -40 at .5 s, so that the lead
    /// keeps changing while the fire climbs from -260 to 0.
    /// </summary>
    private static readonly Clip cRace = new("Race")
    {
        { At,                0,  .5,   1, 1.5,   2, 2.5, cEnd },
        { MoveY("steps"),   30,  __,  __,  __,  __,  __, -30 },
        { MoveY("fox"),    -30,  50, -40,  40, -50,  30,  10 },
        { MoveY("hare"),    40, -40,  40, -50,  30, -60,  30 },
        { MoveY("fire"),  -260,  __, -110, __, -50,  __,   0 },
        { Width("fire"),     1, 1.05,  1, 1.05,  1, 1.05,  1 },
        { cEnd, cNext },
    };

    /// <summary>
    /// The fox arrives first, at 1.2 s, and the hare at 1.9 s, from further below.
    /// </summary>
    private static readonly Clip cSummit = new("Summit")
    {
        { At,                          0, 1.2, 1.9, cEnd },
        { MoveY("star"),             -20,  10,  -6,  14 },
        { MoveY("fox", Ease.Out),   -520,   0,  __,  50 },
        { MoveY("hare", Ease.Out),  -620,  __,  10,  44 },
        { Width("clouds"),             1,  __,  __, 1.12 },
        { cEnd, cNext },
    };

    // The scene changes at 1 s, behind the opaque veil.
    private static readonly Clip cBridge = new("Bridge")
    {
        { At,            0, .9, 1.1, 1.6 },
        { Alpha("Veil"), 0,  1,   1,   0 },
        { Show("Veil"),  1, __,  __,   0 },
    };

    /// <summary>
    /// The order of the boards is the order of play, since StoryMgr numbers them as it finds them
    /// under storyRoot.
    /// </summary>
    public static INode[] Story()
    {
        // Created before the tree because the skip button needs its SkipStory and the links are
        // filled in while the tree is built. bridgeTarget comes last, so OnCreate, which checks
        // the links, must not run before the array is complete.
        var story = new StoryMgr();
        // StoryMgr starts the music only if there is a clip, so the story plays silently without
        // this resource.
        var music = new AudioSource { Clip = Resources.Load<AudioClip>("Sounds0/BGM_STORY") };
        story.audioSource = music;
        // The white fade takes .1 s, as long as StoryMgr waits before it loads the next scene on a
        // skip; change both together. The bridge stands beside the canvas as a root, which
        // DontDestroy needs to carry it over.
        return
        [
            PresentationTemplates.SoundManager(),
            new SceneObject("Music").With(music).With(new BgmSound()),
            Ui.Canvas(Theme.MainCanvas,
                    story.storyRoot = Ui.Group("Boards",
                        _Board(1, cShootingStar, "back", "tower", "star", "village", "friends"),
                        _Board(2, cTowerTop, "back", "rays", "tower", "star", "clouds", "sparks"),
                        _Board(3, cFlame, "back", "fire", "ground", "fox", "hare", "sparks"),
                        _Board(4, cRace, "back", "steps", "fox", "hare", "fire"),
                        _Last(_Board(5, cSummit, "back", "star", "fox", "hare", "clouds"))),
                    story.skipInput = _SkipButton(story.SkipStory).Object,
                    story.startScreen = Ui.Solid("Start", Theme.Shade).Stretch().Object,
                    story.fadeScreen = Ui.Solid("Fade", Theme.White)
                        .Stretch().Animated(UiMovement.FadeIn(.1f)).Inactive().Object)
                .With(story),
            story.bridgeTarget = _Bridge().Inactive().Object,
        ];
    }

    /// <summary>
    /// The number only selects the pictures and the object's name; the index that StoryMgr uses is
    /// assigned later.
    /// </summary>
    private static StoryBoard _Board(int pNumber, Clip pClip, params string[] pLayers)
    {
        // An empty first state holds the board still until the trigger arrives.
        var controller = new Controller(cPlay)
        {
            { "Wait", new Clip("Wait"), Controller.To("Play", cPlay) },
            { "Play", pClip },
        };
        INode[] layers = [.. pLayers.Select(layer => Ui.Image(layer, $"Story/story_{pNumber}/{layer}"))];
        var board = Ui.Group($"Board{pNumber}", layers).Sized(728, 1288);
        board.With(new CoverCanvas());
        return board.With(new StoryBoard { anim = board.With(new Animator(controller)) });
    }

    /// <summary>
    /// Makes PlayNext return before it hides the board, so that the picture remains under the
    /// bridge's veil.
    /// </summary>
    private static StoryBoard _Last(StoryBoard pBoard)
    {
        pBoard.isLast = true;
        return pBoard;
    }

    private static Button _SkipButton(Action pClick)
    {
        var icon = Ui.Image("Icon", "Common/icon-fast", width: 48, height: 48);
        var caption = Ui.IconLabel(Theme.ButtonWidth, icon, Ui.Label("Label", "Ui_Skip"));
        caption.WithChildren(icon); // re-adding it places it after the label
        return Ui.ColorButton("Skip", ButtonColor.Purple, Theme.ButtonWidth, Theme.ButtonHeight, pClick, caption)
            .Anchor(1, 0).Pivot(1, 0).At(-Theme.Margin, Theme.Margin).Animated(UiMovement.SlideIn(320, 0, pSeconds: .4f));
    }

    /// <summary>
    /// StoryMgr loads the scene 1 s after activating this, between .9 and 1.1 s of the clip, when
    /// the veil is opaque.
    /// </summary>
    private static Canvas _Bridge()
    {
        var bridge = Ui.Canvas("StoryBridge", Ui.Solid("Veil", Theme.White).Stretch());
        bridge.Order = 1;
        bridge.With(new ClipPlayer(cBridge));
        bridge.With(new DontDestroy());
        return bridge;
    }
}
