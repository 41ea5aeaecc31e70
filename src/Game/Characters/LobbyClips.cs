/*
 * Holds the keyframe tables that move a CharacterRig while it faces the viewer, from idling and
 * greeting to the reactions to a result. In each table the At row gives the key times in seconds,
 * and the rows below it drive a joint, by the name it has in CharacterRig.Build, or a flag that
 * picks a face or the drawing order. Idle and Ready loop and end on the values they start with, so
 * the seam does not show. Greeting ends on Idle's first pose, arms at 6 and hands at 14. The clips
 * are static, so a change to one reaches each animator that plays it.
 */
using Climbrace.Game.Lobby;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Characters;

/// <summary>Clips for the lobby and the matching scene, where characters face the viewer.</summary>
internal static class LobbyClips
{
    /// <summary>Breathes and looks around; an event at the end requests the next motion.</summary>
    public static readonly Clip Idle = new("LobbyIdle", loop: true)
    {
        { At,                       0,    .6,   1.2,   1.6,   1.8,   2.4,   2.5,   2.6,   3.0,   3.6 },
        { Height("Body"),           1,  1.04,     1,    __,  1.04,     1,    __,    __,  1.04,     1 },
        { Rotate("Whole"),            0,    -2,    -3,    -3,    -2,     2,    __,    __,     3,     0 },
        { Rotate("Head"),             0,     4,    12,    14,     8,    -8,    __,    __,   -12,     0 },
        { Rotate("Tail"),             0,   -16,     4,    -8,   -16,     4,    __,    __,   -16,     0 },
        { Rotate("ArmR"),             6,    12,     6,    __,    12,     6,    __,    __,    12,     6 },
        { Rotate("HandR"),           14,    22,    14,    __,    22,    14,    __,    __,    22,    14 },
        { Rotate("ArmL"),             6,    12,     6,    __,    12,     6,    __,    __,    12,     6 },
        { Rotate("HandL"),           14,    22,    14,    __,    22,    14,    __,    __,    22,    14 },
        { RigFlag.Happy,               0,    __,    __,    __,    __,     1,     0,    __,    __,    __ }, // a blink
        { 3.6, (LobbyPlayerAnimEvent one) => one.AnimPlay() },
    };

    /// <summary>A little hop and a wave.</summary>
    public static readonly Clip Greeting = new("LobbyGreeting")
    {
        { At,                       0,   .10,   .24,   .36,   .46,   .62,   .78,   .94,  1.10,  1.26,  1.45 },
        { MoveY("Whole"),           0,     0,    24,     0,     0,     0,     0,     0,     0,     0,     0 },
        { Height("Whole"),          1,   .86,  1.08,  1.02,   .90,  1.02,     1,  1.02,     1,  1.02,     1 },
        { Width("Whole"),           1,  1.09,   .95,   .99,  1.07,   .99,     1,   .99,     1,   .99,     1 },
        { Rotate("Whole"),            0,     2,    -2,     3,     4,     5,     3,     5,     3,     4,     0 },
        { Rotate("Head"),             0,    -6,     6,    14,    18,    20,    14,    20,    14,    12,     0 },
        { Rotate("Tail"),             0,    10,   -30,   -50,   -20,   -46,   -14,   -46,   -14,   -30,     0 },
        { Rotate("ArmR"),             6,    -6,    60,   104,   108,   104,   110,   104,   110,   100,     6 },
        { Rotate("HandR"),           14,    30,    40,    30,   -30,    50,   -30,    50,   -30,    30,    14 },
        { Rotate("ArmL"),             6,    -6,    24,    10,     0,    -4,    -2,    -4,    -2,     0,     6 },
        { Rotate("HandL"),           14,    20,    30,    30,    40,    44,    40,    44,    40,    30,    14 },
        { Rotate("LegR"),             0,    40,    30,     0,    24,     0,    __,    __,    __,     0,     0 },
        { Rotate("FootR"),            0,   -70,   -50,     0,   -40,     0,    __,    __,    __,     0,     0 },
        { Rotate("LegL"),             0,    40,    10,     0,    24,     0,    __,    __,    __,     0,     0 },
        { Rotate("FootL"),            0,   -70,   -30,     0,   -40,     0,    __,    __,    __,     0,     0 },
        { RigFlag.Happy,               0,     1,    __,    __,    __,    __,    __,    __,    __,    __,     0 },
        { RigFlag.ArmsOver,            0,     1,    __,    __,    __,    __,    __,    __,    __,    __,     0 },
    };

    /// <summary>Rocks on its heels and punches its palm while waiting for an opponent.</summary>
    public static readonly Clip Ready = new("MatchingReady", loop: true)
    {
        { At,                       0,   .12,   .24,   .36,   .48,   .60,   .72,   .84,   .96,  1.08,  1.20 },
        { MoveY("Whole"),           0,    10,     0,     0,    10,     0,     0,    10,     0,     0,     0 },
        { Height("Whole"),        .93,  1.04,     1,   .93,  1.04,     1,   .93,  1.04,     1,   .95,   .93 },
        { Width("Whole"),        1.04,   .98,     1,  1.04,   .98,     1,  1.04,   .98,     1,  1.03,  1.04 },
        { Rotate("Whole"),            0,     3,     4,     0,    -3,    -4,     0,     3,     4,     0,     0 },
        { Rotate("Head"),            -4,     4,    10,     4,    -4,   -10,    -4,     4,    10,     4,    -4 },
        { Rotate("Tail"),             0,   -30,   -10,     0,   -30,   -10,     0,   -30,   -10,    -4,     0 },
        { Rotate("ArmR"),            50,    70,    96,    60,    50,    44,    50,    70,    96,    70,    50 },
        { Rotate("HandR"),           90,    70,    10,    70,    96,   100,    90,    70,    10,    70,    90 },
        { Rotate("ArmL"),            50,    44,    40,    50,    70,    96,    60,    44,    40,    46,    50 },
        { Rotate("HandL"),           90,   100,   100,    90,    70,    10,    70,   100,   100,    96,    90 },
        { Rotate("LegR"),            26,    10,     0,    26,    30,    10,    26,    10,     0,    20,    26 },
        { Rotate("FootR"),          -44,   -20,     0,   -44,   -50,   -16,   -44,   -20,     0,   -34,   -44 },
        { Rotate("LegL"),            26,    30,    10,    26,    10,     0,    26,    30,    10,    20,    26 },
        { Rotate("FootL"),          -44,   -50,   -16,   -44,   -20,     0,   -44,   -50,   -16,   -34,   -44 },
        { RigFlag.ArmsOver,            1,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __ },
    };

    /// <summary>
    /// Cheer builds a new clip on each call, so this one shares its motion with RaceClips.Win but
    /// not the StagePlayerEventHandler events that _FacingFront adds there. An edit to Cheer's
    /// table changes both. Angles are written for the side view and projected by
    /// CharacterRig._Project: from the front, ArmR at 110 becomes -(26 + .74 * 110), about -107
    /// degrees, which points the arm outward and a little above the shoulder. The ArmsOver flag
    /// then matters, because the normal front order draws the head last and would cover a raised
    /// arm.
    /// </summary>
    public static readonly Clip Bravo = RaceClips.Cheer("MatchingBravo");
    /// <summary>
    /// Like Bravo, a separate clip with no race events, here with the motion of Sob, and it loops
    /// instead of ending by itself. The hands reach the face through two projected angles that add
    /// up: in the front view ArmR at 108 gives about -106 degrees and HandR at 112 gives -(8 + .8 *
    /// 112), about -98, so the lower arm ends near -204 and points up and back in. Change an arm
    /// row and its hand row together, or the hands miss the face. The Sad flag draws the face
    /// sprite over the head, and ArmsOver draws the arms over both.
    /// </summary>
    public static readonly Clip Beaten = RaceClips.Sob("MatchingBeaten");

    /// <summary>Crouches in suspense, then jumps for joy with a full turn.</summary>
    public static readonly Clip Joy = new("UpgradeJoy")
    {
        { At,                       0,   .14,   .24,   .24,   .42,   .60,   .68,   .80,   .94,  1.08,  1.16,  1.30,  1.50 },
        { MoveY("Whole"),           0,     0,    40,    __,    96,     0,     0,     0,    36,     0,     0,     0,     0 },
        { Rotate("Spin"),             0,     0,   -20,   340,   160,     0,     0,     0,    -4,     0,     0,     0,     0 },
        { Height("Whole"),          1,   .72,  1.20,    __,     1,  1.10,   .74,  1.02,  1.08,  1.03,   .86,  1.03,     1 },
        { Width("Whole"),           1,  1.18,   .88,    __,     1,   .94,  1.18,   .99,   .95,   .98,  1.08,   .99,     1 },
        { Rotate("Head"),             0,   -10,    10,    __,     0,     0,   -10,    10,    14,     8,     0,     6,     0 },
        { Rotate("Tail"),             0,   -40,    50,    __,    20,   -60,    20,   -20,    30,   -40,    10,   -20,     0 },
        { Rotate("ArmR"),             6,   -30,   106,    __,    80,   110,    20,    96,   110,   106,    60,   100,     6 },
        { Rotate("HandR"),           14,    20,     0,    __,    60,     0,    30,    30,     0,    10,    40,    30,    14 },
        { Rotate("ArmL"),             6,   -30,   106,    __,    80,   110,    20,    96,   110,   106,    60,   100,     6 },
        { Rotate("HandL"),           14,    20,     0,    __,    60,     0,    30,    30,     0,    10,    40,    30,    14 },
        { Rotate("LegR"),             0,    54,     0,    __,    70,    14,    56,     0,    50,     8,    30,     0,     0 },
        { Rotate("FootR"),            0,   -88,   -10,    __,  -100,    -8,   -90,     0,   -80,    -8,   -50,     0,     0 },
        { Rotate("LegL"),             0,    54,   -14,    __,    70,    14,    56,     0,   -10,     8,    30,     0,     0 },
        { Rotate("FootL"),            0,   -88,   -10,    __,  -100,    -8,   -90,     0,   -30,    -8,   -50,     0,     0 },
        { RigFlag.Happy,               0,    __,     1,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __ },
        { RigFlag.ArmsOver,            0,     1,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __,     0 },
    };

    /// <summary>Starts, then slumps and sniffs.</summary>
    public static readonly Clip Sorrow = new("UpgradeSorrow")
    {
        { At,                       0,   .10,   .30,   .50,   .70,   .95,  1.15,  1.35,  1.60 },
        { Height("Whole"),          1,  1.12,  1.06,   .94,   .90,   .93,   .98,   .90,   .91 },
        { Width("Whole"),           1,   .94,   .97,  1.03,  1.05,  1.04,  1.01,  1.05,  1.05 },
        { Rotate("Body"),             0,     6,     4,    -8,   -12,   -10,    -6,   -12,   -12 },
        { Rotate("Head"),             0,    10,     6,   -14,   -26,   -22,   -16,   -28,   -26 },
        { Rotate("Tail"),             0,   -60,   -40,    20,    44,    40,    34,    46,    44 },
        { Rotate("ArmR"),             6,    60,    50,    10,   -10,   -14,   -10,   -16,   -14 },
        { Rotate("HandR"),           14,    70,    80,    20,     0,    -4,     6,    -4,    -4 },
        { Rotate("ArmL"),             6,    60,    50,    10,   -10,   -14,   -10,   -16,   -14 },
        { Rotate("HandL"),           14,    70,    80,    20,     0,    -4,     6,    -4,    -4 },
        { Rotate("LegR"),             0,     4,     0,    10,    20,    16,     6,    20,    18 },
        { Rotate("FootR"),            0,   -10,     0,   -16,   -34,   -28,   -10,   -34,   -30 },
        { Rotate("LegL"),             0,     4,     0,    10,    20,    16,     6,    20,    18 },
        { Rotate("FootL"),            0,   -10,     0,   -16,   -34,   -28,   -10,   -34,   -30 },
        { RigFlag.Surprised,           0,     1,    __,     0,    __,    __,    __,    __,    __ },
        { RigFlag.Sad,                 0,    __,    __,     1,    __,    __,    __,    __,    __ },
    };
}
