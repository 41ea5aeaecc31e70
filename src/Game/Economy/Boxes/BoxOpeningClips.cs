/*
 * Defines two state machines for the box opening, one for the box and one for a reward card,
 * together with the clips they play. Triggers choose the next state, while timed events inside the
 * clips call the box, effect and item components, so the timing of the sequence lives here. In a
 * clip, an At row gives the times for the rows beneath it until the next At row, and a blank (__)
 * gives no value for that time. Most clips begin with the values at which the one before them
 * ends, so changing a first or last key means changing its neighbour too.
 */
using Climbrace.Game.Lobby;
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Economy;

/// <summary>The animations of the box opening. Their events drive the sequence.</summary>
internal static class BoxOpeningClips
{
    /// <summary>Seconds from the start of a hero's or a legend's build-up to the reveal.</summary>
    public const float cHeroReveal = .5f;

    /// <inheritdoc cref="cHeroReveal"/>
    public const float cLegendReveal = .8f;

    /// <summary>
    /// Close ends at this height and Out stays at it, so the box does not come back into view
    /// between the two.
    /// </summary>
    private const double cOffScreen = -900;

    /// <summary>The template shows the open box in its resting position.</summary>
    public static Controller Box()
    {
        // Land, Spring and Open follow one another without a trigger. Open then waits: Action
        // tosses the box and returns to Open, so it can be repeated for each reward, and Close
        // sends the box away. Close has no successor of its own; only Out leads on from it.
        Parameter action = new("Action", isTrigger: true);
        Parameter close = new("Close", isTrigger: true);
        Parameter leave = new("Out", isTrigger: true);
        return new(action, close, leave)
        {
            { "Land", _Land(), To("Spring") },
            { "Spring", _Spring(), To("Open") },
            { "Open", _Open(), To("Action", action), To("Close", close) },
            { "Action", _Toss(), To("Open") },
            { "Close", _Close() },
            { "Out", _Out() },
            // From any state: a tap during the closing move skips the summary.
            { To("Out", leave) },
        };
    }

    /// <summary>The template shows the card at rest, as the summary needs it.</summary>
    public static Controller Item()
    {
        // A card stays hidden until ItemAction, which works from any state and so can also bring
        // up a card that has already been revealed. It then hovers until one of the three info
        // triggers picks the reveal, and each reveal returns to Hover.
        Parameter rise = new("ItemAction", isTrigger: true);
        Parameter info = new("ItemInfo", isTrigger: true);
        Parameter hero = new("ItemInfo_Hero", isTrigger: true);
        Parameter legend = new("ItemInfo_Legend", isTrigger: true);
        return new(rise, info, hero, legend)
        {
            { "Hidden", new Clip("Hidden") { { At, 0 }, { Show("Card"), 0 } } },
            { "Rise", _Rise(), To("Hover") },
            { "Hover", _Hover(), To("Info", info), To("Hero", hero), To("Legend", legend) },
            { "Info", _Reveal(), To("Hover") },
            { "Hero", _BuildUp("Hero", cHeroReveal, pPeakScale: 1.25), To("Hover") },
            { "Legend", _BuildUp("Legend", cLegendReveal, pPeakScale: 1.45), To("Hover") },
            { To("Rise", rise) },
        };
    }

    /// <summary>
    /// The box falls from 1400 to 105 in .22 seconds and stomps at that moment. It is squashed flat
    /// at .28 (1.5 wide, .86 high), rocks from side to side between .46 and .78, and crouches to
    /// 1.42 by .96 at .9. Spring starts from that same pose, and the event at .9 reports that the
    /// landing is over.
    /// </summary>
    private static Clip _Land() => new("Land")
    {
        { At, 0, .22 },
        { MoveY("Box", Ease.In), 1400, 105 },
        { Show("Lid"), 1, 1 },
        { Show("OpenLid"), 0, 0 },
        { Show("Light"), 0, 0 },
        { At,              0,    .21,  .28,  .38,  .46,  .51,  .56,  .62,  .68,  .73,  .78,  .9 },
        { Width("Box"),    1.05, 1.05, 1.5,  1.14, 1.21, __,   __,   __,   __,   __,   1.21, 1.42 },
        { Height("Box"),   1.4,  1.4,  .86,  1.3,  1.21, __,   __,   __,   __,   __,   1.21, .96 },
        { Rotate("Box"),   0,    __,   __,   __,   0,    7,    -7,   0,    10,   -10,  0,    0 },
        { MoveY("Halo"),   130,  __,   __,   __,   __,   __,   __,   __,   __,   __,   __,   130 },
        { Width("Halo"),   0,    0,    .7,   __,   __,   __,   __,   __,   __,   __,   __,   1.25 },
        { Height("Halo"),  0,    0,    .7,   __,   __,   __,   __,   __,   __,   __,   __,   1.25 },
        { .22, (QB3DUI_TreasureBoxControl effects) => effects.FXStomp() },
        { .9, (TreasureBoxAnimController box) => box.OnFirstAutoAction() },
    };

    /// <summary>
    /// Starts from the crouch that ends Land, 105 up and 1.42 by .96, stretches to 1.35 high at
    /// .12, and settles at height 0 and scale 1. The opening effect fires almost at once, the idle
    /// effect at the top of the jump.
    /// </summary>
    private static Clip _Spring() => new("Spring")
    {
        { At,              0,    .12,  .3,   .42 },
        { MoveY("Box"),    105,  150,  0,    0 },
        { Width("Box"),    1.42, 1,    1.08, 1 },
        { Height("Box"),   .96,  1.35, .92,  1 },
        { Width("Light"),  .2,   .7,   1.1,  1 },
        { Height("Light"), 0,    .7,   1,    1 },
        { .01, (QB3DUI_TreasureBoxControl effects) => effects.FXOpen() },
        { .12, (QB3DUI_TreasureBoxControl effects) => effects.FXIdle() },
    };

    /// <summary>
    /// The first and last keys are equal, so the loop of 2 seconds has no visible seam. It assumes
    /// the resting pose that Spring and Action leave behind.
    /// </summary>
    private static Clip _Open() => new("Open", loop: true)
    {
        { At,              0, 1,    2 },
        { Height("Box"),   1, 1.02, 1 },
        { Alpha("Light"),  1, .8,   1 },
    };

    /// <summary>
    /// Begins and ends at rest because it comes from Open and goes back to it. The click effect
    /// fires at .07, when the box is pressed down to .82, just before it hops.
    /// </summary>
    private static Clip _Toss() => new("Action")
    {
        { At,              0, .07,  .18,  .3,   .4 },
        { MoveY("Box"),    0, 0,    36,   0,    0 },
        { Width("Box"),    1, 1.16, .9,   1.05, 1 },
        { Height("Box"),   1, .82,  1.16, .95,  1 },
        { Width("Light"),  1, .7,   1.15, __,   1 },
        { .07, (QB3DUI_TreasureBoxControl effects) => effects.FXClick() },
    };

    /// <summary>
    /// At .1 the open lid and the light give way to the closed lid, and the idle effects are reset.
    /// The closing effect follows at .18, on the squash of 1.2 by .8. The box then lifts by 50 and
    /// drops out of view, and the event at .6 must stay at the end of that fall, since it reports
    /// that the move is done.
    /// </summary>
    private static Clip _Close() => new("Close")
    {
        { At,                    0, .1,  .18, .3,   .6 },
        { Show("Lid"),           0, 1,   __,  __,   1 },
        { Show("OpenLid"),       1, 0,   __,  __,   0 },
        { Show("Light"),         1, 0,   __,  __,   0 },
        { Width("Box"),          1, 1,   1.2, .95,  .9 },
        { Height("Box"),         1, 1.1, .8,  1.08, 1.15 },
        { MoveY("Box", Ease.In), 0, __,  0,   50,   cOffScreen },
        { Width("Halo"),         1, __,  __,  0,    0 },
        { Height("Halo"),        1, __,  __,  0,    0 },
        { .1, (QB3DUI_TreasureBoxControl effects) => effects.FXReset() },
        { .18, (QB3DUI_TreasureBoxControl effects) => effects.FXClose() },
        { .6, (TreasureBoxAnimController box) => box.OnMoveDownEnd() },
    };

    /// <summary>
    /// Can cut in at any point of Close, so it sets the height and every visibility itself instead
    /// of relying on how far Close got. Nothing moves here; the clip only holds the box out of view
    /// for .4 seconds before it reports the end.
    /// </summary>
    private static Clip _Out() => new("Out")
    {
        { At,              0,          .4 },
        { MoveY("Box"),    cOffScreen, cOffScreen },
        { Show("Lid"),     1,          1 },
        { Show("OpenLid"), 0,          0 },
        { Show("Light"),   0,          0 },
        { Show("Halo"),    0,          0 },
        { .4, (TreasureBoxAnimController box) => box.OnOutEnd() },
    };

    // The negative width mirrors the card, so it seems to turn once.
    private static Clip _Rise() => new("Rise")
    {
        { At,                      0,    .08,  .2,  .32, .46,  .6 },
        { Show("Card"),            0,    1,    __,  __,  __,   1 },
        { MoveY("Card", Ease.Out), -370, -370, __,  __,  22,   0 },
        { Width("Card"),           .25,  .25,  -.6, .9,  1.12, 1 },
        { Height("Card"),          .25,  .25,  .6,  .9,  1.12, 1 },
        { .01, (BoxRewardOpenItem item) => item.BlindSwitch() },
        { .6, (BoxRewardOpenItem item) => item.StopItemAnimation() },
    };

    /// <summary>
    /// Drifts up by 5 and back in 2.2 seconds. It starts at height 0, where Rise puts the card
    /// down.
    /// </summary>
    private static Clip _Hover() => new("Hover", loop: true)
    {
        { At,            0, 1.1, 2.2 },
        { MoveY("Card"), 0, 5,   0 },
    };

    /// <summary>
    /// The item's information appears at .05, while the card is still growing towards 1.14, so the
    /// change is hidden in the movement.
    /// </summary>
    private static Clip _Reveal() => new("Info")
    {
        { At,             0, .1,   .2 },
        { Width("Card"),  1, 1.14, 1 },
        { Height("Card"), 1, 1.14, 1 },
        { .05, (BoxRewardOpenItem item) => item.ItemInfoAnimation() },
    };

    /// <summary>The card shrinks and trembles harder and harder, then bursts into view.</summary>
    private static Clip _BuildUp(string pName, double pReveal, double pPeakScale)
    {
        // Splits the time before the reveal into eight equal parts, one for each swing. For a
        // hero, .5 / 8 = .0625, so the widest turn of 10 degrees comes at .4375 and the card is
        // straight again at .5. For a legend the step is .1. The second time row takes over the
        // scale: down to .78 at the reveal, up to the peak .08 later, and at rest .4 after the
        // reveal, which makes .9 seconds in all for a hero and 1.2 for a legend.
        double step = pReveal / 8;
        return new(pName)
        {
            { At,             0, step, 2 * step, 3 * step, 4 * step, 5 * step, 6 * step, 7 * step, pReveal },
            { Rotate("Card"), 0, 2,    -3,       4,        -5,       7,        -8,       10,       0 },
            { At,             0, pReveal, pReveal + .08, pReveal + .26, pReveal + .4 },
            { Width("Card"),  1, .78,     pPeakScale,    .95,           1 },
            { Height("Card"), 1, .78,     pPeakScale,    .95,           1 },
            { pReveal, (BoxRewardOpenItem item) => item.ItemInfoAnimation() },
        };
    }
}
