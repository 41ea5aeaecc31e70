/*
 * Describes the HUD's motion as data: keyframe tables and small state machines, built once as
 * static values for Animators and ClipPlayers to play. In a table, the At row lists times in
 * seconds and each other row gives one track's values at those times, with __ where a track has no
 * key. A track's name picks a child object, and an empty name means the object that carries the
 * animation. A controller starts in its first state; a To without a parameter follows when the
 * clip ends. Static fields initialise from top to bottom, so parameters and shared clips must stay
 * above the controllers that use them.
 */
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Battle;

/// <summary>The animations of the battle HUD.</summary>
internal static class HudClips
{
    /// <summary>
    /// The quoted name is what callers pass to the animator, so the two must match. Both combo
    /// controllers get this trigger through _Count.
    /// </summary>
    private static readonly Parameter cCount = new("Count", isTrigger: true);
    /// <summary>
    /// Starts GaugeFace and Pulse. It shares its name with cIsShown but is a trigger: one
    /// transition uses it up, so both controllers can settle in Rest after their .5 seconds.
    /// </summary>
    private static readonly Parameter cActive = new("Active", isTrigger: true);
    /// <summary>
    /// Its effect depends on the controller: it opens the shade in StartScreen, plays one number in
    /// EndCount and starts the looping beat in TimeFrame.
    /// </summary>
    private static readonly Parameter cAction = new("Action", isTrigger: true);
    private static readonly Parameter cClear = new("Clear", isTrigger: true);
    /// <summary>
    /// MyArrow has no transition back to Point, so the arrow stays still after this.
    /// </summary>
    private static readonly Parameter cTouchStart = new("TouchStart", isTrigger: true);
    private static readonly Parameter cGameOver = new("GameOver", isTrigger: true);
    /// <summary>
    /// Returns a standings row to Rest, which its GameOver state does not do by itself, and cuts an
    /// emoticon short before its 2.12 seconds are over.
    /// </summary>
    private static readonly Parameter cIdle = new("Idle", isTrigger: true);
    private static readonly Parameter cOpenEmoticon = new("OpenEmoticon", isTrigger: true);
    /// <summary>
    /// Leads to Closing rather than straight to Closed, so the list folds up for .12 seconds before
    /// Show hides it.
    /// </summary>
    private static readonly Parameter cCloseEmoticon = new("CloseEmoticon", isTrigger: true);
    private static readonly Parameter cPlayEmoticon = new("PlayEmoticon", isTrigger: true);
    /// <summary>
    /// A bool, not a trigger: CornerPopup stays in Shown while it is true and leaves on its
    /// negation. StageUi_UGUI sets a bool of this name on the skill popup.
    /// </summary>
    private static readonly Parameter cIsShown = new("Active");

    /// <summary>
    /// Sets no track, so a clip that runs out into this state must itself end at the resting
    /// values, as the combo and Pulse clips do with scale 1.
    /// </summary>
    private static readonly Clip cRest = new("Rest");
    /// <summary>
    /// Keeps the echo invisible between runs. The echo may be left at size 2, because the next run
    /// begins at alpha 0 and size 1, which hides the jump.
    /// </summary>
    private static readonly Clip cNoEcho = new("Rest") { { At, 0 }, { Alpha("Echo"), 0 } };

    /// <summary>The combo number bumps on each landing.</summary>
    public static readonly Controller ComboCount = _Count(cRest, new("Count")
    {
        { At,           0, .07, .17, .26 },
        { Width(""),    1, 1.4, .94,   1 },
        { Height(""),   1, 1.4, .94,   1 },
    });

    /// <summary>
    /// The number's own bump ends at .26 as in ComboCount, but its scale is held at 1 until .4 so
    /// that the echo can finish before Rest. With no keys at .17 and .26, the echo grows from 1.2
    /// to 2 and fades from .8 to 0 in one sweep.
    /// </summary>
    public static readonly Controller ComboCountWithEcho = _Count(cNoEcho, new("Count")
    {
        { At,              0,  .07, .17, .26, .4 },
        { Width(""),       1,  1.4, .94,   1,  1 },
        { Height(""),      1,  1.4, .94,   1,  1 },
        { Width("Echo"),   1,  1.2,  __,  __,  2 },
        { Height("Echo"),  1,  1.2,  __,  __,  2 },
        { Alpha("Echo"),   0,   .8,  __,  __,  0 },
    });

    /// <summary>The face swells before the gauge flips.</summary>
    public static readonly Controller GaugeFace = new(cActive)
    {
        { "Rest", cNoEcho },
        {
            "Active", new("Active")
            {
                { At,              0,  .1,  .3,  .5 },
                { Width(""),       1, 1.1,  __,   1 },
                { Height(""),      1, 1.1,  __,   1 },
                { Width("Echo"),   1,  __,   2,   2 },
                { Height("Echo"),  1,  __,   2,   2 },
                { Alpha("Echo"),   0,  .8,   0,   0 },
            },
            To("Rest")
        },
        { To("Active", cActive) },
    };

    /// <summary>
    /// Peaks at 1.1 after .1 seconds and takes the other .4 to settle. Both tracks act on the
    /// carrying object, so unlike GaugeFace it needs no Echo child.
    /// </summary>
    public static readonly Controller Pulse = new(cActive)
    {
        { "Rest", cRest },
        {
            "Active",
            new("Active") { { At, 0, .1, .5 }, { Width(""), 1, 1.1, 1 }, { Height(""), 1, 1.1, 1 } },
            To("Rest")
        },
        { To("Active", cActive) },
    };

    /// <summary>Marks the local character. It bobs until the first touch and then holds still.</summary>
    public static readonly Controller MyArrow = new(cTouchStart)
    {
        { "Point", new("Point", loop: true) { { At, 0, .3, .6 }, { MoveY("Arrow"), 0, 14, 0 } } },
        { "Still", new("Still") { { At, 0 }, { MoveY("Arrow"), 0 } } },
        { To("Still", cTouchStart) },
    };

    // Arrows nudge in the direction they point.
    public static readonly Clip NudgeUp = _Nudge(MoveY("Arrow"), 12);
    /// <summary>
    /// The sign sets the direction: y goes from 0 to -12 in .2 seconds and is back at 0 by .6.
    /// </summary>
    public static readonly Clip NudgeDown = _Nudge(MoveY("Arrow"), -12);
    /// <summary>
    /// Moves along x instead of y, out to 16 and back.
    /// </summary>
    public static readonly Clip DirectionArrow = _Nudge(MoveX("Arrow"), 16);

    /// <summary>Shakes the standings row of a player who is out.</summary>
    public static readonly Controller StandingsRow = new(cGameOver, cIdle)
    {
        { "Rest", cRest },
        {
            "GameOver", new("GameOver")
            {
                { At,                0, .08, .16, .24, .32 },
                { MoveX("Content"),  0,  -8,   8,  -5,   0 },
            }
        },
        { To("GameOver", cGameOver), To("Rest", cIdle) },
    };

    /// <summary>Each countdown number drops in and squashes.</summary>
    public static readonly Clip ReadyCount = new("Fall")
    {
        { At,                 0, .14,  .2, .28, .52, .66 },
        { Width("Number"),  1.6,   1, 1.16,  1,   1,  .9 },
        { Height("Number"), 1.6,   1,  .86,  1,   1,  .9 },
        { Alpha("Number"),    0,   1,  __,  __,   1,   0 },
        { Rotate("Rays"),       0,  __,  __,  __,  __,  30 },
        { Alpha("Rays"),      0,   0,  .8,  __,  .6,   0 },
    };

    /// <summary>The countdown's shade opens upwards.</summary>
    public static readonly Controller StartScreen = new(cAction)
    {
        { "Closed", new("Closed") },
        {
            "Open", new("Open")
            {
                { At,                        0,   .35 },
                { MoveY("Shade", Ease.In),   0,  1800 },
                { Show("Shade"),             1,     0 },
            }
        },
        { To("Open", cAction) },
    };

    /// <summary>Each of the last ten numbers drops in while its glow expands.</summary>
    public static readonly Controller EndCount = new(cAction)
    {
        { "Rest", new("Rest") { { At, 0 }, { Alpha("Number"), 0 }, { Alpha("Glow"), 0 } } },
        {
            "Number", new("Number")
            {
                { At,                 0,  .12,  .2,  .3,  .7,  .9 },
                { Width("Number"),  1.6,    1, 1.12,  1,   1,  .8 },
                { Height("Number"), 1.6,    1,  .9,   1,   1,  .8 },
                { Alpha("Number"),    0,    1,  __,  __,   1,   0 },
                { Width("Glow"),      1,    1,  __,  __, 1.2, 1.2 },
                { Height("Glow"),     1,    1,  __,  __, 1.2, 1.2 },
                { Alpha("Glow"),      0,    0,   1,  __,   0,   0 },
            },
            To("Number", cAction)
        },
        { To("Number", cAction) },
    };

    /// <summary>The clock pulses during the last seconds and stays enlarged when the time is up.</summary>
    public static readonly Controller TimeFrame = new(cAction, cClear)
    {
        { "Rest", cRest },
        {
            "Beat", new("Beat", loop: true)
            {
                { At,         0,  .12, .4, 1 },
                { Width(""),  1, 1.08,  1, 1 },
                { Height(""), 1, 1.08,  1, 1 },
            }
        },
        {
            "Over", new("Over")
            {
                { At,         0,  .1,  .3 },
                { Width(""),  1, 1.3, 1.1 },
                { Height(""), 1, 1.3, 1.1 },
            }
        },
        { To("Over", cClear), To("Beat", cAction) },
    };

    /// <summary>Seconds in which a corner window opens or closes.</summary>
    public const double cCornerTime = .18;

    /// <summary>A corner window grows out of its corner. It does not overshoot, which would cover the course.</summary>
    public static readonly Clip CornerOpen = new("Open")
    {
        { At,                    0, cCornerTime },
        { Width("", Ease.Out),   0,   1 },
        { Height("", Ease.Out),  0,   1 },
    };

    /// <summary>
    /// Both transitions belong to a state and test the same bool, so the popup follows its latest
    /// value. Scaling works from the pivot, which must lie in the window's corner;
    /// OppPlayerSkillPopupOpen sets it there for the skill popup.
    /// </summary>
    public static readonly Controller CornerPopup = new(cIsShown)
    {
        { "Hidden", new("Hidden") { { At, 0 }, { Width(""), 0 }, { Height(""), 0 } }, To("Shown", cIsShown) },
        { "Shown", CornerOpen, To("Hidden", !cIsShown) },
    };

    /// <summary>
    /// Plays once, so the shade keeps the alpha of 1 that it reaches after .25 seconds.
    /// </summary>
    public static readonly Clip ResultShade = new("Darken") { { At, 0, .25 }, { Alpha("Shade"), 0, 1 } };

    /// <summary>
    /// One turn in 18 seconds is 20 degrees a second. Linear easing keeps that speed across the
    /// loop's seam, where 360 degrees meets 0; any other easing would make the rays falter once a
    /// turn.
    /// </summary>
    public static readonly Clip ResultRays = new("Spin", loop: true)
    {
        { At,                             0,  18 },
        { Rotate("Sprite", Ease.Linear),  0, 360 },
    };

    /// <summary>A popper is squeezed and then recoils as it fires.</summary>
    public static readonly Clip Popper = new("Pop")
    {
        { At,          0,  .1, .15, .22, .4 },
        { Width(""),   0,   1,  .8, 1.3,  1 },
        { Height(""),  0,   1,  .8, 1.3,  1 },
    };

    /// <summary>
    /// Height peaks twice for each sideways cycle: the cloud is at (8, 5) after .6 seconds, at the
    /// origin after 1.2 and at (-8, 5) after 1.8. First and last keys are equal, so the loop has no
    /// jump.
    /// </summary>
    public static readonly Clip RainCloud = new("Drift", loop: true)
    {
        { At,         0, .6, 1.2, 1.8, 2.4 },
        { MoveX(""),  0,  8,   0,  -8,   0 },
        { MoveY(""),  0,  5,   0,   5,   0 },
    };

    /// <summary>The message bar grows from the bottom edge.</summary>
    public static readonly Clip BottomMessage = new("Rise") { { At, 0, .2 }, { Height("", Ease.Out), 0, 1 } };

    /// <summary>The list unrolls from its button.</summary>
    public static readonly Controller EmoticonList = new(cOpenEmoticon, cCloseEmoticon)
    {
        { "Closed", new("Closed") { { At, 0 }, { Show("List"), 0 }, { Show("Lit"), 0 } } },
        {
            "Open", new("Open")
            {
                { At,             0,  .16, .24 },
                { Show("List"),   1,   __,  __ },
                { Show("Lit"),    1,   __,  __ },
                { Width("List"),  0, 1.04,   1 },
            }
        },
        {
            "Closing", new("Closing")
            {
                { At,             0, .12 },
                { Show("List"),   1,   0 },
                { Show("Lit"),    0,  __ },
                { Width("List"),  1,   0 },
            },
            To("Closed")
        },
        { To("Open", cOpenEmoticon), To("Closing", cCloseEmoticon) },
    };

    /// <summary>The bubble pops up, the emoticon plays its animation, and the bubble shrinks away.</summary>
    public static readonly Controller Emoticon = new(cPlayEmoticon, cIdle)
    {
        { "Idle", new("Idle") { { At, 0 }, { Width("Bubble"), 0 }, { Height("Bubble"), 0 } } },
        {
            "Play", new("Play")
            {
                { At,                0,  .14,  .24, .34,  .5,  .7,  .9, 1.1, 1.3, 1.5,  2, 2.12 },
                { Width("Bubble"),   0, 1.15,    1,  __,  __,  __,  __,  __,  __,  __,  1,    0 },
                { Height("Bubble"),  0, 1.15,    1,  __,  __,  __,  __,  __,  __,  __,  1,    0 },
                { Show("Rest"),      1,   __,   __,   0,  __,  __,  __,  __,  __,  __, __,   __ },
                { Show("Act"),       0,   __,   __,   1,  __,  __,  __,  __,  __,  __, __,   __ },
                { MoveY("Fx"),       0,   __,   __,   0,   6,  -4,   6,  -4,   6,   0, __,   __ },
            },
            To("Play", cPlayEmoticon), To("Idle")
        },
        { To("Play", cPlayEmoticon), To("Idle", cIdle) },
    };

    /// <summary>
    /// A loop of .2 seconds gives five taps a second. The hand moves 8 left and 18 up, then returns
    /// to its start, where the next round begins.
    /// </summary>
    public static readonly Clip TappingHand = new("TappingHand", loop: true)
    {
        { At,             0,  .08,  .2 },
        { MoveX(""),      0,   -8,   0 },
        { MoveY(""),      0,   18,   0 },
    };

    /// <summary>A ring expands from the tapped point.</summary>
    public static readonly Clip Tap = new("Tap")
    {
        { At,               0,  .08,  .16 },
        { Width("Ring"),   .4, 1.25,    1 },
        { Height("Ring"),  .4, 1.25,    1 },
        { Width("Dot"),   1.6,   .9,    1 },
        { Height("Dot"),  1.6,   .9,    1 },
    };

    /// <summary>The red ring closes in on the character.</summary>
    public static readonly Clip FullTaps = new("FullTaps")
    {
        { At,               0,  .14,  .22 },
        { Width("Ring"),    5,  2.2,  2.4 },
        { Height("Ring"),   5,  2.2,  2.4 },
        { Alpha("Ring"),    0,    1,    1 },
    };

    /// <summary>Darkens the course or uncovers it.</summary>
    public static readonly Controller Fading = _Fading();

    /// <summary>
    /// Builds the controller that both combo counters share. Count names itself as a target, so a
    /// landing during a bump starts the bump again; without a new landing it runs out into Rest.
    /// </summary>
    private static Controller _Count(Clip pRest, Clip pClip)
    {
        // Rings at time 0 of each bump, so sound and motion start together. This changes the clip
        // passed in, so each caller must hand over a new one: a clip used twice would ring twice.
        pClip.Add(0, (ComboChime chime) => chime.Ring());
        return new(cCount)
        {
            { "Rest", pRest },
            { "Count", pClip, To("Count", cCount), To("Rest") },
            { To("Count", cCount) },
        };
    }

    /// <summary>
    /// Goes out in .2 seconds and comes back in .4, for a quick push and a softer return. Starting
    /// and ending at 0 keeps the loop smooth, and a negative distance reverses the push.
    /// </summary>
    private static Clip _Nudge(Track pTrack, double pDistance) =>
        new("Nudge", loop: true) { { At, 0, .2, .6 }, { pTrack, 0, pDistance, 0 } };

    /// <summary>
    /// Covering takes .3 seconds and uncovering .5. Each state ends at the alpha from which the
    /// other starts, so a finished fade can be reversed without a jump.
    /// </summary>
    private static Controller _Fading()
    {
        // A bool that is true to uncover the course: alpha then falls from 1 to 0. While it is
        // false the controller stays in Covering or returns to it.
        var isIn = new Parameter("FadeIn");
        return new(isIn)
        {
            { "Covering", new("Covering") { { At, 0, .3 }, { Alpha(""), 0, 1 } }, To("Clear", isIn) },
            { "Clear", new("Clear") { { At, 0, .5 }, { Alpha(""), 1, 0 } }, To("Covering", !isIn) },
        };
    }
}
