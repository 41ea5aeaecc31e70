/*
 * Defines the animators of the matching scene as data: clips with key times, tracks and events,
 * and controllers whose parameters lead from one clip to the next. Director only keeps time: its
 * events call QB3DUI_MatchBoxControl, which in turn sets the parameters of Chest, Coins and
 * CoinBurst. PanelResult calls MatchingUserInfo in the same way, and that starts GoldFlicker.
 * Tracks find objects by name and callers set parameters by name, so renaming one here means
 * renaming it in the templates or in the callers too.
 */
using static Climbrace.Host.Clip;
using static Climbrace.Host.Controller;
using Box = Climbrace.Game.Matching.QB3DUI_MatchBoxControl;

namespace Climbrace.Game.Matching;

/// <summary>The animations of the matching scene.</summary>
internal static class MatchingClips
{
    /// <summary>Coins in each player's stream. They are named after the stream and their index, such as "Own3".</summary>
    public const int cCoinCount = 14;

    // A player's gold counter, from the mouth of the pot. The opponent's stream is mirrored.
    private const float cCounterX = -186;
    private const float cCounterY = 250;

    private static readonly Parameter cMatchingStart = _Trigger("MatchingStart");
    private static readonly Parameter cWin = _Trigger("Win");
    private static readonly Parameter cDraw = _Trigger("Draw");
    private static readonly Parameter cLose = _Trigger("Lose");
    /// <summary>
    /// Director and Chest both use this parameter, but on separate animators: PlayBravoCharacter
    /// sets it on the first, BoxWinBravo on the second.
    /// </summary>
    private static readonly Parameter cWinBravo = _Trigger("WinBravo");
    private static readonly Parameter cLoseMotion = _Trigger("LoseMotion");
    private static readonly Parameter cRestoreIdle = _Trigger("RestoreIdle");
    /// <summary>
    /// Not a trigger: it keeps its value, so the chest stays open until BoxClose sets it to false.
    /// </summary>
    private static readonly Parameter cOpen = new("Open");
    private static readonly Parameter cCoinFall = _Trigger("CoinFall");
    /// <summary>
    /// Also keeps its value, which lets a timeline set it well before the trigger of the flight.
    /// </summary>
    private static readonly Parameter cMatch = new("Match");
    private static readonly Parameter cMatchingAction = _Trigger("MatchingAction");
    private static readonly Parameter cResultAction = _Trigger("ResultAction");
    private static readonly Parameter cCoinBravo = _Trigger("CoinBravo");
    private static readonly Parameter cFadeIn = _Trigger("FadeIn");
    private static readonly Parameter cReset = _Trigger("Matching_Reset");
    private static readonly Parameter cWinGold = _Trigger("WinGold");
    private static readonly Parameter cLoseGold = _Trigger("LoseGold");
    private static readonly Parameter cGoldFlicker = _Trigger("GoldFlicker");
    private static readonly Parameter cAction = _Trigger("Action");
    private static readonly Parameter cExit = _Trigger("Exit");

    /// <summary>
    /// Has no tracks or events, so a state can wait in it for its next parameter.
    /// </summary>
    private static readonly Clip cRest = new("Rest");

    /// <summary>The timelines of the stakes, the verdict and the payout. They have only a length and events.</summary>
    public static readonly Controller Director = new(cMatchingStart, cWin, cLose, cWinBravo, cLoseMotion, cRestoreIdle)
    {
        { "Idle", cRest },
        {
            "Stakes", new("Stakes")
            {
                { At, 0, 2 },
                { .01, (Box box) => box.CoinMatchingSet() },
                { .15, (Box box) => box.BoxOpen() },
                { .2, (Box box) => box.MatchingCoinAction() },
                { .7, (Box box) => box.BoxCoinFall() },
                { 1.85, (Box box) => box.BoxClose() },
            }
        },
        { "Won", _Payout("Won", box => box.BoxWinBravo()) },
        { "Lost", _Payout("Lost", box => box.BoxCoinFall()) },
        {
            "Bravo", new("Bravo")
            {
                { At, 0, 1 },
                { .3, (Box box) => box.ChWinBravo() },
                { .85, (Box box) => box.CoinWinBravo() },
            }
        },
        { "Beaten", new("Beaten") { { 0, (Box box) => box.PlayLoseCharacter() } } },
        {
            To("Stakes", cMatchingStart), To("Won", cWin), To("Lost", cLose), To("Bravo", cWinBravo),
            To("Beaten", cLoseMotion), To("Idle", cRestoreIdle)
        },
    };

    /// <summary>
    /// "Rattle" and "Joy" can be reached only from "Open", so a timeline must open the chest before
    /// it asks for a reaction: "Stakes" opens it at .15 and lets the coins fall at .7. Each of the
    /// three open states leaves only when "Open" turns false. "Close" then plays to its end and
    /// moves on to "Closed" without a condition.
    /// </summary>
    public static readonly Controller Chest = new(cOpen, cCoinFall, cWinBravo)
    {
        { "Closed", cRest, To("Open", cOpen) },
        {
            "Open", _Opened(new("Open") { { At, 0, .1, .25 }, { Height("Chest"), .8, 1.15, 1 } }),
            To("Rattle", cCoinFall), To("Joy", cWinBravo), To("Close", !cOpen)
        },
        {
            "Rattle", _Opened(new("Rattle")
            {
                { At,               0,  .12,  .24,  .36,  .48,  .6,  .72,  .84 },
                { Width("Chest"),   1, 1.08,    1, 1.08,    1, 1.1,    1,    1 },
                { Height("Chest"),  1,  .92,    1,  .92,    1,  .9, 1.03,    1 },
            }),
            To("Close", !cOpen)
        },
        {
            "Joy", _Opened(new("Joy")
            {
                { At,               0, .15,  .3, .45,  .6, .75,  .9 },
                { MoveY("Chest"),   0,  34,   0,  24,   0,  12,   0 },
                { Rotate("Chest"),  0,   8,   0,  -6,   0,   3,   0 },
            }),
            To("Close", !cOpen)
        },
        {
            "Close", new("Close")
            {
                { At,               0,  .1, .22, .35 },
                { Width("Chest"),   1, 1.2, .95,   1 },
                { Height("Chest"),  1,  .8, 1.1,   1 },
            },
            To("Closed")
        },
    };

    /// <summary>
    /// A flight needs its trigger and a fitting "Match": 2 is above 1 and allows "In", 1 is below 2
    /// and allows "Out". The last entry names no state, so its transitions are not tied to a single
    /// one.
    /// </summary>
    public static readonly Controller Coins = new(cMatch, cMatchingAction, cResultAction)
    {
        { "Rest", cRest },
        { "In", _CoinFlight("In", pIsIntoPot: true), To("Rest") },
        { "Out", _CoinFlight("Out", pIsIntoPot: false), To("Rest") },
        {
            To("In", cMatchingAction, cMatch > Box.cResultCoins),
            To("Out", cResultAction, cMatch < Box.cMatchingCoins)
        },
    };

    /// <summary>
    /// "Burst" switches on the group "Coins" that _GameEndView builds inactive. It has no
    /// transition out, so a further "CoinBravo" changes nothing.
    /// </summary>
    public static readonly Controller CoinBurst = new(cCoinBravo)
    {
        { "Rest", cRest, To("Burst", cCoinBravo) },
        { "Burst", _Showing("Burst", "Coins") },
    };

    /// <summary>Dims when it is activated; "FadeIn" brings the scene back.</summary>
    public static readonly Controller Dimmer = new(cFadeIn)
    {
        { "Dim", new("Dim") { { At, 0, .3 }, { Alpha(""), 0, 1 } }, To("Undim", cFadeIn) },
        { "Undim", new("Undim") { { At, 0, .2 }, { Alpha(""), 1, 0 } } },
    };

    /// <summary>
    /// Each state switches on the parts it names, and movements attached to them in the template
    /// then play. The crown belongs to the first result row and not to the local player, so a win
    /// and a loss both show it.
    /// </summary>
    public static readonly Controller Verdict = new(cWin, cDraw, cLose)
    {
        { "Rest", cRest },
        { "Win", _Showing("Win", "Win", "Rays", "Confetti", "Crown") },
        { "Draw", _Showing("Draw", "Draw", "Rays", "Confetti") },
        { "Lose", _Showing("Lose", "Lose", "DarkRays", "RainCloud", "Crown") },
        { To("Win", cWin), To("Draw", cDraw), To("Lose", cLose) },
    };

    /// <summary>
    /// "WinGold" and "LoseGold" leave only through "Matching_Reset", so a panel must be reset
    /// before it can show another result. "Rest" accepts the reset as well, which uses the trigger
    /// up there instead of leaving it set to cut the next result short.
    /// </summary>
    public static readonly Controller PanelResult = new(cReset, cWinGold, cLoseGold)
    {
        { "Rest", cRest, To("Rest", cReset), To("WinGold", cWinGold), To("LoseGold", cLoseGold) },
        {
            "WinGold", new("WinGold")
            {
                { At,                  0,  .15, .3, 1.6, 1.9 },
                { Show("Winnings"),    1,   __, __,  __,   0 },
                { Width("Winnings"),  .3, 1.35,  1,   1,   1 },
                { Height("Winnings"), .3, 1.35,  1,   1,   1 },
                { MoveY("Winnings"),   0,   __,  0,  10,  60 },
                { Alpha("Winnings"),   1,   __, __,   1,   0 },
                { .01, (MatchingUserInfo panel) => panel.OnPlayResultGoldSound() },
                { .15, (MatchingUserInfo panel) => panel.StartEffectCash() },
                { .15, (MatchingUserInfo panel) => panel.StartGoldFlicker() },
            },
            To("Rest", cReset)
        },
        {
            "LoseGold", new("LoseGold") { { At, 0, .1, .2, .3, .4, .5 }, { MoveX("Counter"), 0, -8, 7, -5, 3, 0 } },
            To("Rest", cReset)
        },
    };

    /// <summary>
    /// Pulses three times to 1.35 and ends at normal size before it returns to "Rest".
    /// </summary>
    public static readonly Controller GoldFlicker = new(cGoldFlicker)
    {
        { "Rest", cRest },
        {
            "Flicker", new("Flicker")
            {
                { At,          0,  .12,  .24,  .36,  .48,  .6, .75 },
                { Width(""),   1, 1.35,    1, 1.35,    1, 1.35,  1 },
                { Height(""),  1, 1.35,    1, 1.35,    1, 1.35,  1 },
            },
            To("Rest")
        },
        { To("Flicker", cGoldFlicker) },
    };

    /// <summary>
    /// The entrance stays at size 0 until .25, overshoots to 1.12 at .42 and settles at 1. Either
    /// state accepts "Action", so RefreshUserAccessory can bring the slots back in the middle of an
    /// exit.
    /// </summary>
    public static readonly Controller Accessories = new(cAction, cExit)
    {
        {
            "Action", new("Action")
            {
                { At,          0, .25,  .42, .52 },
                { Width(""),   0,   0, 1.12,   1 },
                { Height(""),  0,   0, 1.12,   1 },
            },
            To("Action", cAction), To("Exit", cExit)
        },
        { "Exit", new("Exit") { { At, 0, .2 }, { Width(""), 1, 0 }, { Height(""), 1, 0 } }, To("Action", cAction) },
    };

    private static Parameter _Trigger(string pName) => new(pName, isTrigger: true);

    /// <summary>
    /// A win and a loss differ only in the reaction at .7, which needs the chest that was opened at
    /// .4. "Match" is set at .01 so that the coin animator accepts the trigger at .5. ResetIdle
    /// comes last and takes Director back to "Idle", ready for the next timeline.
    /// </summary>
    private static Clip _Payout(string pName, Action<Box> pReaction) => new(pName)
    {
        { At, 0, 2.7 },
        { .01, (Box box) => box.CoinResultSet() },
        { .4, (Box box) => box.BoxOpen() },
        { .5, (Box box) => box.ResultAction() },
        { .7, pReaction },
        { 2.2, (Box box) => box.BoxClose() },
        { 2.6, (Box box) => box.ResetIdle() },
    };

    /// <summary>
    /// Changes the given clip and returns it. The new At row gives times to the rows after it only,
    /// so the lids get a single key at 0 and the earlier tracks keep their own times.
    /// </summary>
    private static Clip _Opened(Clip pClip)
    {
        pClip.Add(At, 0);
        pClip.Add(Show("Lid"), 0);
        pClip.Add(Show("OpenLid"), 1);
        return pClip;
    }

    /// <summary>
    /// The first argument only names the clip. In _Showing("Win", "Win", "Rays") the second "Win"
    /// is the ribbon to switch on.
    /// </summary>
    private static Clip _Showing(string pName, params string[] pParts)
    {
        var clip = new Clip(pName) { { At, 0 } };
        foreach (string part in pParts)
            clip.Add(Show(part), 1);
        return clip;
    }

    /// <summary>Both streams of coins fly in an arc, one coin after another.</summary>
    private static Clip _CoinFlight(string pName, bool pIsIntoPot)
    {
        // Coin 0 leaves at .05 and coin 13 at .05 + 13 * .07 = .96, landing at 1.66. The payout
        // starts the flight at .5, so the last coin lands at 2.16, just before the chest closes at
        // 2.2. Longer flights or more coins need later times in Director.
        const double interval = .07;
        const double flightTime = .7;
        var clip = new Clip(pName);
        // Factors for the counter's position: 1 is at the counter, 0 at the pot. An own coin
        // flying in goes from x -186 to 0.
        var (from, to) = pIsIntoPot ? (1, 0) : (0, 1);
        foreach (string stream in (string[])["Own", "Opponent"])
            for (int i = 0; i < cCoinCount; i++)
            {
                string coin = $"{stream}{i}";
                double start = .05 + i * interval;
                // The remainder is taken first, so the peaks repeat as 260, 276 and 292; coin 4
                // gets 276.
                double peak = cCounterY + 10 + i % 3 * 16;
                // The top of the arc lies near the counter, the higher end: .14 after the start on
                // the way in, .56 on the way out.
                double peakTime = flightTime * (pIsIntoPot ? .2 : .8);
                // Coin 2 flying in gets the times 0, .19, .33 and .89. A row with __ has no key at
                // that time: the coin simply stays visible at the peak and its x runs on evenly.
                clip.Add(At, 0, start, start + peakTime, start + flightTime);
                clip.Add(Show(coin), 0, 1, __, 0);
                clip.Add(MoveX(coin, Ease.Linear), from * cCounterX, from * cCounterX, __, to * cCounterX);
                clip.Add(MoveY(coin), from * cCounterY, from * cCounterY, peak, to * cCounterY);
                clip.Add(Width(coin), 1, 1, .7, 1);
            }
        return clip;
    }
}
