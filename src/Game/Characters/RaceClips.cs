/*
 * Holds the keyframe tables of a racer, from the entry through running, jumps, skills, gates and
 * death to the result. Beside the joint rows, timed events call StagePlayerEventHandler for
 * effects, facing, fades and the camera. What a cast clip opens, a later clip closes: SkillA fades
 * out and SkillAFly fades in, SkillB pairs with SkillBFly, WarpCast with WarpEnd, and GateCast
 * with GateWay. Die closes both fade and camera itself, as it can cut into a skill. Neighbouring
 * clips often share their end and start poses, so edit those columns together. Methods that take a
 * name build a new clip per call; the _With helpers append events to it.
 */
using Climbrace.Game.Battle;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Characters;

/// <summary>
/// Clips for the race. Angles are for a character facing right. Positive swings arms and legs forward; negative bends
/// the knees, nods, leans forward and raises the tail.
/// </summary>
internal static class RaceClips
{
    // Indices into <see cref="StagePlayer.vEventFxAssetInfos"/>.
    public const int cDieFx = 0;
    /// <summary>
    /// Land plays this entry at time 0 through _WithLandFx, while Die plays cDieFx at .75 s,
    /// shortly before it hides the mesh. The numbers are positions in the list, so reordering the
    /// list without changing them would swap or misplace the effects.
    /// </summary>
    public const int cLandFx = 1;

    // Seconds in which the camera zooms in for a cast, and back out.
    private const float cZoomTime = .2f;

    /// <summary>The state before the entry, while the character is invisible.</summary>
    public static readonly Clip Hidden = new("Hidden");

    /// <summary>
    /// Drops the character in from 130 art units up. MoveY holds 130 until .12 s and reaches 0 at
    /// .30; the squash follows at .36 with Height .70 and Width 1.22, then a hop of 26 at .84. The
    /// character faces front for the landing and the cheer, and turns to its running direction at
    /// 1.15, before the last key at 1.40. ArmsOver is on from .72 to 1.20, while ArmR is raised to
    /// about 106 and the head would otherwise cover it. The limbs and the tail end on Idle's first
    /// keys, such as ArmR 24 and LegL -14, so Idle takes over without a jump.
    /// </summary>
    public static readonly Clip Entry = new("Entry")
    {
        { At,                       0,   .12,   .30,   .36,   .46,   .60,   .72,   .84,   .96,  1.08,  1.20,  1.40 },
        { MoveY("Whole", Ease.In), 130,  130,     0,     0,     0,     0,     0,    26,     0,     0,     0,     0 },
        { Height("Whole"),       1.12,  1.12,  1.16,   .70,  1.10,   .98,   .86,  1.08,   .90,  1.04,     1,     1 },
        { Width("Whole"),         .92,   .92,   .90,  1.22,   .95,  1.01,  1.09,   .95,  1.07,   .98,     1,     1 },
        { Rotate("Head"),            10,    10,    14,   -14,    12,     0,   -10,    14,    16,    10,     0,     0 },
        { Rotate("Tail"),           -60,   -50,   -66,    30,   -40,     0,    20,    40,   -46,     0,   -20,    -8 },
        { Rotate("ArmR"),            95,   110,   104,    10,    50,    20,    10,   106,   110,   106,    60,    24 },
        { Rotate("HandR"),           10,   -10,     0,    20,    30,    40,    80,    10,    30,     0,    50,    62 },
        { Rotate("ArmL"),            95,   104,   110,    10,    50,    20,    10,     0,    10,     0,    -6,   -24 },
        { Rotate("HandL"),           10,     0,   -10,    20,    30,    40,    70,    80,    70,    70,    50,    46 },
        { Rotate("LegR"),            30,    50,    12,    50,     0,     0,    36,    50,    24,     0,     0,    14 },
        { Rotate("FootR"),          -50,   -60,    -8,   -84,     0,     0,   -60,   -70,   -42,     0,     0,   -16 },
        { Rotate("LegL"),            10,    20,    12,    50,     0,     0,    36,     0,    24,     0,     0,   -14 },
        { Rotate("FootL"),          -40,   -50,    -8,   -84,     0,     0,   -60,   -30,   -42,     0,     0,   -12 },
        { RigFlag.Happy,               0,    __,    __,    __,    __,    __,     1,    __,    __,    __,     0,    __ },
        { RigFlag.ArmsOver,            0,    __,    __,    __,    __,    __,     1,    __,    __,    __,     0,    __ },
        { 0,    (StagePlayerEventHandler one) => one.DissolveColor() },
        { 0,    (StagePlayerEventHandler one) => one.DoPlayStartVFX(0) },
        { 0,    (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { 1.15, (StagePlayerEventHandler one) => one.RotatePC("PrePos") },
    };

    /// <summary>Bounces on its toes until the start.</summary>
    public static readonly Clip Idle = new("Idle", loop: true)
    {
        { At,                       0,    .2,    .4,    .6,    .8,   1.0,   1.1,   1.2 },
        { Height("Body"),           1,   .96,     1,   .96,     1,   .96,    __,     1 },
        { Rotate("Body"),            -6,    -8,    -6,    -8,    -6,    -8,    __,    -6 },
        { Rotate("Head"),             4,     1,     5,     2,     6,     2,    __,     4 },
        { Rotate("Tail"),            -8,     4,    -4,     8,    -2,     6,    __,    -8 },
        { Rotate("ArmR"),            24,    32,    24,    32,    24,    32,    __,    24 },
        { Rotate("HandR"),           62,    70,    62,    70,    62,    70,    __,    62 },
        { Rotate("ArmL"),           -24,   -16,   -24,   -16,   -24,   -16,    __,   -24 },
        { Rotate("HandL"),           46,    54,    46,    54,    46,    54,    __,    46 },
        { Rotate("LegR"),            14,    24,    14,    24,    14,    24,    __,    14 },
        { Rotate("FootR"),          -16,   -36,   -16,   -36,   -16,   -36,    __,   -16 },
        { Rotate("LegL"),           -14,    -4,   -14,    -4,   -14,    -4,    __,   -14 },
        { Rotate("FootL"),          -12,   -32,   -12,   -32,   -12,   -32,    __,   -12 },
        { RigFlag.Happy,               0,    __,    __,    __,    __,     1,     0,    __ }, // a blink
    };

    /// <summary>Two steps. At animator speed 1 the feet match the character's base walking speed.</summary>
    public static readonly Clip Walk = new("Walk", loop: true)
    {
        { At,                       0,   .06,   .12,   .18,   .24,   .30,   .36,   .42,   .48 },
        { MoveY("Whole"),           0,     0,     2,     9,     0,     0,     2,     9,     0 },
        { Height("Whole"),          1,   .94,     1,  1.03,     1,   .94,     1,  1.03,     1 },
        { Rotate("Body"),           -10,   -12,   -10,    -8,   -10,   -12,   -10,    -8,   -10 },
        { Rotate("Head"),             8,     3,     5,    10,     8,     3,     5,    10,     8 },
        { Rotate("Tail"),           -14,     2,    12,     0,   -14,     2,    12,     0,   -14 },
        { Stride("Leg"),           44,    26,     2,   -26,   -44,   -16,    26,    50,    44 },
        { Stride("Foot"),          -8,   -22,   -12,   -14,   -40,   -88,   -92,   -44,    -8 },
        { Stride("Arm"),          -50,   -36,     0,    34,    50,    36,     0,   -34,   -50 },
        { Stride("Hand"),          30,    40,    54,    66,    74,    66,    54,    40,    30 },
        { 0,   (StagePlayerEventHandler one) => one.PlayStepVfx() },
        { .24, (StagePlayerEventHandler one) => one.PlayStepVfx() },
    };

    /// <summary>Heavy: each foot is pulled out of the mud.</summary>
    public static readonly Clip WalkMud = new("WalkMud", loop: true)
    {
        { At,                       0,   .06,   .12,   .18,   .24,   .30,   .36,   .42,   .48 },
        { MoveY("Whole"),         -10,   -12,    -9,    -5,   -10,   -12,    -9,    -5,   -10 },
        { Height("Whole"),        .96,   .92,   .98,  1.05,   .96,   .92,   .98,  1.05,   .96 },
        { Rotate("Body"),           -16,   -20,   -14,   -10,   -16,   -20,   -14,   -10,   -16 },
        { Rotate("Head"),             4,    -8,     0,    10,     4,    -8,     0,    10,     4 },
        { Rotate("Tail"),            16,    26,    22,    14,    16,    26,    22,    14,    16 },
        { Stride("Leg"),           34,    24,    10,    -6,   -22,    10,    62,    66,    34 },
        { Stride("Foot"),         -16,   -26,   -20,   -16,   -20,   -70,  -104,   -66,   -16 },
        { Stride("Arm"),          -30,   -20,    16,    62,    80,    66,    24,   -10,   -30 },
        { Stride("Hand"),          10,    14,    18,    14,    10,    20,    26,    18,    10 },
        { RigFlag.Sad,                 1,    __,    __,    __,    __,    __,    __,    __,    __ },
        { 0,   (StagePlayerEventHandler one) => one.PlayStepVfx() },
        { .24, (StagePlayerEventHandler one) => one.PlayStepVfx() },
    };

    /// <summary>Quick small steps and arms out for balance.</summary>
    public static readonly Clip WalkBelt = new("WalkBelt", loop: true)
    {
        { At,                       0,   .04,   .08,   .12,   .16,   .20,   .24,   .28,   .32 },
        { MoveY("Whole"),           0,     0,     3,     6,     0,     0,     3,     6,     0 },
        { Rotate("Body"),             4,     6,     4,     2,     4,     6,     4,     2,     4 },
        { Rotate("Head"),            -4,    -8,    -5,    -2,    -4,    -8,    -5,    -2,    -4 },
        { Rotate("Tail"),           -30,   -22,   -16,   -22,   -30,   -22,   -16,   -22,   -30 },
        { Stride("Leg"),           36,    22,     2,   -20,   -34,   -10,    24,    42,    36 },
        { Stride("Foot"),          -8,   -18,   -10,   -12,   -34,   -76,   -82,   -40,    -8 },
        { Rotate("ArmR"),            78,    88,    96,    90,    78,    70,    64,    70,    78 },
        { Rotate("HandR"),           10,     0,   -12,    -4,    10,    20,    26,    20,    10 },
        { Rotate("ArmL"),           -84,   -76,   -70,   -76,   -84,   -92,   -98,   -92,   -84 },
        { Rotate("HandL"),          -10,     0,     8,     0,   -10,   -20,   -26,   -20,   -10 },
        { RigFlag.Surprised,           1,    __,    __,    __,    __,    __,    __,    __,    __ },
        { 0,   (StagePlayerEventHandler one) => one.PlayStepVfx() },
        { .16, (StagePlayerEventHandler one) => one.PlayStepVfx() },
    };

    /// <summary>The body leaves the ground in the first frame, so the squash plays on the way up.</summary>
    public static readonly Clip JumpUp = new("JumpUp")
    {
        { At,                       0,   .04,   .10,   .18,   .28,   .40,   .55 },
        { Height("Whole"),        .62,   .68,  1.20,  1.12,  1.04,     1,     1 },
        { Width("Whole"),        1.26,  1.22,   .86,   .92,   .98,     1,     1 },
        { Rotate("Spin"),             0,     0,    -8,   -12,   -10,    -6,    -4 },
        { Rotate("Body"),           -16,   -14,     4,     4,     0,    -2,    -2 },
        { Rotate("Head"),           -18,   -14,    14,    14,     8,     4,     4 },
        { Rotate("Tail"),           -40,   -30,    40,    52,    36,    16,    10 },
        { Rotate("ArmR"),           -70,   -40,    76,    84,    78,    74,    72 },
        { Rotate("HandR"),           20,    20,    10,     0,     4,    10,    14 },
        { Rotate("ArmL"),           -70,   -40,    70,    60,   -40,   -74,   -78 },
        { Rotate("HandL"),           20,    20,    10,     0,     0,    -6,    -6 },
        { Rotate("LegR"),            50,    44,   -10,    30,    64,    68,    66 },
        { Rotate("FootR"),          -80,   -70,    -8,   -36,   -60,   -58,   -54 },
        { Rotate("LegL"),            50,    40,   -36,   -50,   -48,   -44,   -42 },
        { Rotate("FootL"),          -80,   -70,    -6,   -14,   -24,   -30,   -32 },
    };

    /// <summary>A jump out of the air: a somersault that opens into a star.</summary>
    public static readonly Clip JumpUpPassive = new("JumpUpPassive")
    {
        { At,                       0,   .10,   .10,   .20,   .32,   .44,   .54,   .65 },
        // A full rotation must end at 0, or the next clip would unwind it.
        { Rotate("Spin", Ease.Linear), 0,  -20,   340,   210,    90,     0,     0,     0 },
        { Height("Whole"),        .80,   .84,    __,   .90,   .94,  1.14,  1.06,     1 },
        { Width("Whole"),        1.14,  1.10,    __,  1.04,  1.02,   .92,   .97,     1 },
        { Rotate("Head"),           -16,   -18,    __,   -18,   -14,    12,    10,     6 },
        { Rotate("Tail"),           -30,   -40,    __,   -50,   -30,    44,    30,    14 },
        { Rotate("ArmR"),            30,    50,    __,    54,    60,    82,    84,    76 },
        { Rotate("HandR"),           60,    80,    __,    84,    60,     0,     0,    10 },
        { Rotate("ArmL"),            30,    50,    __,    54,    20,   -84,   -92,   -84 },
        { Rotate("HandL"),           60,    80,    __,    84,    50,     0,   -10,     0 },
        { Rotate("LegR"),            40,    76,    __,    80,    60,    50,    54,    58 },
        { Rotate("FootR"),          -70,  -104,    __,  -108,   -80,   -20,   -30,   -42 },
        { Rotate("LegL"),            40,    70,    __,    76,    40,   -44,   -46,   -42 },
        { Rotate("FootL"),          -70,  -100,    __,  -104,   -70,   -12,   -20,   -32 },
        { RigFlag.Happy,               1,    __,    __,    __,    __,    __,    __,    __ },
    };

    /// <summary>Shot up by a spring: long, straight and delighted.</summary>
    public static readonly Clip SpringJump = new("SpringJump")
    {
        { At,                       0,   .04,   .10,   .18,   .28,   .40,   .55 },
        { Height("Whole"),        .48,   .58,  1.36,  1.26,  1.14,  1.08,  1.04 },
        { Width("Whole"),        1.40,  1.32,   .76,   .84,   .92,   .95,   .97 },
        { Rotate("Spin"),             0,     0,    -4,    -8,    -4,    -8,    -4 },
        { Rotate("Head"),           -20,   -16,    18,    18,    14,    16,    12 },
        { Rotate("Tail"),           -40,   -30,    50,    62,    50,    60,    48 },
        { Rotate("ArmR"),           -40,   -20,    84,    90,    84,    90,    84 },
        { Rotate("HandR"),           20,    20,     0,    -6,     4,    -6,     4 },
        { Rotate("ArmL"),           -40,   -20,   100,   104,   110,   104,   110 },
        { Rotate("HandL"),           20,    20,     0,     4,    -6,     4,    -6 },
        { Rotate("LegR"),            54,    46,   -14,   -20,    -8,   -20,    -8 },
        { Rotate("FootR"),          -88,   -76,    -8,   -10,   -24,   -10,   -24 },
        { Rotate("LegL"),            54,    46,   -26,   -14,   -26,   -14,   -26 },
        { Rotate("FootL"),          -88,   -76,   -10,   -24,   -10,   -24,   -10 },
        { RigFlag.Surprised,           1,    __,    __,     0,    __,    __,    __ },
        { RigFlag.Happy,               0,    __,    __,     1,    __,    __,    __ },
    };

    /// <summary>Loops for the rest of a long rise.</summary>
    public static readonly Clip Rise = new("Rise", loop: true)
    {
        { At,                       0,   .10,   .20,   .30 },
        { Rotate("Spin"),            -4,    -6,    -5,    -4 },
        { Rotate("Head"),             6,     8,     6,     6 },
        { Rotate("Tail"),            14,    26,    20,    14 },
        { Rotate("ArmR"),            72,    78,    74,    72 },
        { Rotate("HandR"),           14,     4,    10,    14 },
        { Rotate("ArmL"),           -78,   -70,   -74,   -78 },
        { Rotate("HandL"),           -6,     4,    -2,    -6 },
        { Rotate("LegR"),            66,    60,    64,    66 },
        { Rotate("FootR"),          -54,   -46,   -50,   -54 },
        { Rotate("LegL"),           -42,   -48,   -44,   -42 },
        { Rotate("FootL"),          -32,   -24,   -28,   -32 },
    };

    /// <summary>The apex of a jump: limbs and tail float upwards.</summary>
    public static readonly Clip Top = new("Top")
    {
        { At,                       0,   .10,   .20 },
        { Rotate("Spin"),            -4,     2,     8 },
        { Rotate("Head"),             4,    -4,    -8 },
        { Rotate("Tail"),             8,   -14,   -34 },
        { Rotate("ArmR"),            72,    72,    76 },
        { Rotate("HandR"),           16,     8,     0 },
        { Rotate("ArmL"),           -78,   -80,   -82 },
        { Rotate("HandL"),           -6,    -8,   -10 },
        { Rotate("LegR"),            66,    58,    48 },
        { Rotate("FootR"),          -54,   -42,   -30 },
        { Rotate("LegL"),           -42,   -34,   -28 },
        { Rotate("FootL"),          -32,   -40,   -48 },
    };

    /// <summary>
    /// Bridges the apex and the long fall. The first column repeats SkillEnd's last keys in all the
    /// rows they share, and most of Top's, such as ArmR 76 and LegR 48. The limbs then sway about
    /// that pose, ArmR through 86, 76 and 66. The last column leaves the sway for FallFar's first
    /// pose: Height 1.06, Tail -60, ArmL -98 and FootL -40 are equal there, and LegR 56 is close to
    /// its 60. Retune these columns together with the clips they meet. The lean uses Spin, which
    /// turns the legs too; Body would tilt only the trunk, head, tail and arms.
    /// </summary>
    public static readonly Clip Fall = new("Fall")
    {
        { At,                       0,   .09,   .18,   .27,   .36,   .45,   .54 },
        { Height("Whole"),       1.03,  1.05,  1.03,  1.05,  1.03,  1.05,  1.06 },
        { Rotate("Spin"),             8,     9,     8,     7,     8,     9,    10 },
        { Rotate("Head"),           -10,    -8,   -10,   -12,   -10,    -8,    -8 },
        { Rotate("Tail"),           -44,   -58,   -44,   -58,   -44,   -58,   -60 },
        { Rotate("ArmR"),            76,    86,    76,    66,    76,    86,    80 },
        { Rotate("HandR"),            0,    12,     0,   -12,     0,    12,   -16 },
        { Rotate("ArmL"),           -84,   -94,   -84,   -76,   -84,   -94,   -98 },
        { Rotate("HandL"),          -10,   -24,   -10,     4,   -10,   -24,    20 },
        { Rotate("LegR"),            48,    40,    30,    40,    48,    40,    56 },
        { Rotate("FootR"),          -30,   -26,   -22,   -26,   -30,   -26,   -50 },
        { Rotate("LegL"),           -28,   -18,    -6,   -18,   -28,   -18,   -24 },
        { Rotate("FootL"),          -48,   -50,   -52,   -50,   -48,   -50,   -40 },
    };

    /// <summary>Flails during a long fall.</summary>
    public static readonly Clip FallFar = new("FallFar", loop: true)
    {
        { At,                       0,   .06,   .12,   .18,   .24 },
        { Height("Whole"),       1.06,  1.09,  1.06,  1.09,  1.06 },
        { Rotate("Spin"),            12,     8,     4,     8,    12 },
        { Rotate("Head"),            -8,   -12,    -8,    -4,    -8 },
        { Rotate("Tail"),           -60,   -74,   -60,   -74,   -60 },
        { Rotate("ArmR"),            80,    60,    80,    92,    80 },
        { Rotate("HandR"),          -20,     0,    24,     0,   -20 },
        { Rotate("ArmL"),           -98,   -78,   -98,  -108,   -98 },
        { Rotate("HandL"),           20,     0,   -24,     0,    20 },
        { Rotate("LegR"),            60,    20,   -24,    20,    60 },
        { Rotate("FootR"),          -50,   -50,   -40,   -50,   -50 },
        { Rotate("LegL"),           -24,    20,    60,    20,   -24 },
        { Rotate("FootL"),          -40,   -50,   -50,   -50,   -40 },
        { RigFlag.Surprised,           1,    __,    __,    __,    __ },
    };

    /// <summary>The feet reach for the ground.</summary>
    public static readonly Clip PreLand = new("PreLand")
    {
        { At,                       0,   .06,   .12 },
        { Height("Whole"),       1.10,  1.12,  1.10 },
        { Width("Whole"),         .94,   .93,   .94 },
        { Rotate("Spin"),             8,     5,     3 },
        { Rotate("Head"),           -14,   -14,   -12 },
        { Rotate("Tail"),           -58,   -62,   -60 },
        { Rotate("ArmR"),            80,    86,    84 },
        { Rotate("ArmL"),           -70,   -60,   -58 },
        { Rotate("LegR"),            36,    28,    26 },
        { Rotate("FootR"),          -16,    -6,    -4 },
        { Rotate("LegL"),           -16,   -14,   -12 },
        { Rotate("FootL"),          -24,    -8,    -4 },
    };

    /// <summary>
    /// Landing supplies only the motion; the effect is added here, to a clip that nothing else
    /// holds yet. Another clip built with Landing therefore plays the same squash without the
    /// effect and makes no call to StagePlayerEventHandler. Change the motion in Landing to affect
    /// both, and change _WithLandFx to affect this clip alone.
    /// </summary>
    public static readonly Clip Land = _WithLandFx(Landing("Land"));

    /// <summary>
    /// Appends an event to the clip it is given and returns that same object, so a field
    /// initialiser can wrap a factory call in one expression. Pass a clip fresh from a factory: an
    /// existing field would gain the effect wherever it is played, and a second pass over the same
    /// clip would add a second event.
    /// </summary>
    private static Clip _WithLandFx(Clip pClip)
    {
        // Time 0 is the moment of contact, where Landing has its deepest squash, Height .50 and
        // Width 1.34. A later time would put the effect into the rebound, which peaks at .12 s
        // with Height 1.09.
        pClip.Add(0, (StagePlayerEventHandler one) => one.PlayEventFx(cLandFx));
        return pClip;
    }

    /// <summary>
    /// Squashes on contact, overshoots and settles near Walk's first pose, with Body -10 and Head 8
    /// equal to it. Each call returns a new clip. The rig finds the lower sole and puts it on the
    /// ground before Whole is scaled, so Height squashes the figure towards its feet. In the side
    /// view the hips stand 57 units up on straight legs; the bent legs of the first key lower them
    /// only to about 54, and Height .50 then brings them to about 27. So tune the depth of the
    /// crouch with Height, and the legs for their shape.
    /// </summary>
    public static Clip Landing(string pName) => new(pName)
    {
        { At,                       0,   .05,   .12,   .18,   .26 },
        { Height("Whole"),        .50,   .66,  1.09,   .97,     1 },
        { Width("Whole"),        1.34,  1.24,   .94,  1.02,     1 },
        { Rotate("Body"),           -14,   -16,    -8,   -10,   -10 },
        { Rotate("Head"),           -22,   -16,    12,     4,     8 },
        { Rotate("Tail"),           -60,    10,    34,   -16,   -10 },
        { Rotate("ArmR"),            40,   -20,   -50,   -30,   -40 },
        { Rotate("HandR"),            0,    10,    20,    30,    30 },
        { Rotate("ArmL"),           -20,    20,    50,    46,    44 },
        { Rotate("HandL"),            0,    20,    40,    60,    70 },
        { Rotate("LegR"),            60,    56,    20,    36,    40 },
        { Rotate("FootR"),          -90,   -84,   -24,   -20,   -10 },
        { Rotate("LegL"),            40,    36,    -6,   -24,   -36 },
        { Rotate("FootL"),          -84,   -76,   -24,   -24,   -36 },
    };

    // The rig flips instantly; the clip disguises that by narrowing it and swinging it over.
    public static readonly Clip TurnRight = _Skid("TurnRight", "R", "L");
    /// <summary>
    /// Only the two sides swap: here ArmL goes from 70 to -50 and ArmR from -60 to 50, the reverse
    /// of TurnRight. No sign changes, although the character now faces left, because
    /// CharacterRig._FindView mirrors the whole pose by a negative X scale when it is turned that
    /// way. Positive still swings a limb forward. Negating angles for this clip would therefore
    /// make it run backwards on screen.
    /// </summary>
    public static readonly Clip TurnLeft = _Skid("TurnLeft", "L", "R");

    /// <summary>
    /// Builds a turn that leans back, with Body at 16, and ends leaning into the run at -10. pAhead
    /// and pBehind are appended to the joint names, so "Arm" + "R" must give a name that
    /// CharacterRig.Build uses. They must be "R" and "L" in either order; the same letter twice
    /// would put two rows on one joint and leave the other side without any. The last column is a
    /// pose from Walk: the side ahead has its Stride values at 0, Arm -50 and Leg 44, and the side
    /// behind those at .24, Arm 50 and Leg -44. Change both clips together.
    /// </summary>
    private static Clip _Skid(string pName, string pAhead, string pBehind) => new(pName)
    {
        { At,                       0,   .05,   .10,   .16,   .24 },
        { Width("Whole"),         .05,   .30,  1.10,  1.02,     1 }, // the 0.1 s blend halves this squash
        { Height("Whole"),        .90,   .90,   .94,  1.03,     1 },
        { Rotate("Body"),            16,    14,     4,   -10,   -10 },
        { Rotate("Head"),           -10,    -6,     6,    10,     8 },
        { Rotate("Tail"),            30,    40,    20,   -24,   -14 },
        { Rotate("Arm" + pAhead),     70,    80,    50,   -30,   -50 },
        { Rotate("Hand" + pAhead),    20,    10,    20,    30,    30 },
        { Rotate("Arm" + pBehind),   -60,   -70,   -30,    40,    50 },
        { Rotate("Hand" + pBehind),    0,     0,    20,    60,    74 },
        { Rotate("Leg" + pAhead),     40,    46,    44,    44,    44 },
        { Rotate("Foot" + pAhead),   -10,   -14,   -20,   -14,    -8 },
        { Rotate("Leg" + pBehind),    10,     4,   -10,   -36,   -44 },
        { Rotate("Foot" + pBehind),  -50,   -48,   -40,   -40,   -40 },
    };

    /// <summary>The animation for skill A's cast, which has the same length.</summary>
    public static readonly Clip SkillA = new("SkillA")
    {
        { At,                       0,   .08,   .18,   .26,   .34,   .40 },
        { Height("Whole"),        .86,   .80,   .78,  1.12,   .84,   .76 },
        { Width("Whole"),        1.08,  1.12,  1.12,   .94,  1.08,  1.14 },
        { MoveY("Whole"),           0,     0,     0,    16,     0,     0 },
        { Rotate("Head"),           -10,   -14,   -12,    14,   -10,   -14 },
        { Rotate("Tail"),             0,   -30,   -50,    20,   -40,   -50 },
        { Rotate("ArmR"),            20,    40,    50,   106,    40,   -20 },
        { Rotate("HandR"),           60,    90,    96,    10,    40,    20 },
        { Rotate("ArmL"),            20,    40,    50,   106,    40,   -20 },
        { Rotate("HandL"),           60,    90,    96,    10,    40,    20 },
        { Rotate("LegR"),            40,    46,    50,    20,    44,    54 },
        { Rotate("FootR"),          -66,   -76,   -82,   -20,   -74,   -88 },
        { Rotate("LegL"),            40,    46,    50,    20,    44,    54 },
        { Rotate("FootL"),          -66,   -76,   -82,   -20,   -74,   -88 },
        { RigFlag.Happy,               0,    __,    __,     1,    __,    __ },
        { 0, (StagePlayerEventHandler one) => one.ScreenAction("FadeOut") },
        { 0, (StagePlayerEventHandler one) => one.FollowCam(cZoomTime) },
        { 0, (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { .3, (StagePlayerEventHandler one) => one.RotatePC("Back") },
    };

    /// <summary>The animation for skill A's rise, which has the same length.</summary>
    public static readonly Clip SkillAFly = new("SkillAFly")
    {
        { At,                       0,   .08,   .20,   .34,   .48,   .60,   .70 },
        { Height("Whole"),        .70,  1.34,  1.20,  1.12,  1.14,  1.08,     1 },
        { Width("Whole"),        1.20,   .80,   .88,   .93,   .92,   .96,     1 },
        { Rotate("Head"),           -10,    16,    14,    12,    14,    10,     4 },
        { Rotate("Tail"),           -40,    50,    60,    46,    58,    40,    10 },
        { Rotate("ArmR"),            20,   112,   106,   112,   106,    90,    76 },
        { Rotate("HandR"),           20,     0,    10,     0,    10,     0,     0 },
        { Rotate("ArmL"),           -20,   -60,   -40,   -50,   -40,   -50,   -70 },
        { Rotate("HandL"),           20,     0,    10,     0,    10,     0,     0 },
        { Rotate("LegR"),            40,   -10,    50,    60,    56,    50,    44 },
        { Rotate("FootR"),          -70,    -8,   -70,   -86,   -80,   -70,   -54 },
        { Rotate("LegL"),            40,   -24,   -30,   -20,   -28,   -24,   -20 },
        { Rotate("FootL"),          -70,   -10,   -14,   -26,   -14,   -30,   -46 },
        { RigFlag.Happy,               1,    __,    __,    __,    __,    __,    __ },
        { .46, (StagePlayerEventHandler one) => one.ScreenAction("FadeIn") },
        { .46, (StagePlayerEventHandler one) => one.RotatePC("PrePos") },
        { 0, (StagePlayerEventHandler one) => one.ReturnCam(cZoomTime) },
    };

    /// <summary>Trembles with power for the length of skill B's cast.</summary>
    public static readonly Clip SkillB = new("SkillB")
    {
        { At,                       0,   .08,   .14,   .20,   .26,   .32,   .38,   .44,   .50 },
        { MoveX("Whole", Ease.Linear), 0, 0,    -4,     4,    -5,     5,    -6,     6,     0 },
        { Height("Whole"),       1.06,  1.08,   .92,   .88,   .85,   .82,   .79,   .76,   .72 },
        { Width("Whole"),         .97,   .96,  1.04,  1.06,  1.08,  1.10,  1.12,  1.14,  1.18 },
        { Rotate("Head"),            14,    18,    -4,    -8,   -10,   -12,   -14,   -14,   -16 },
        { Rotate("Tail"),            20,    10,   -30,   -50,   -40,   -60,   -46,   -66,   -60 },
        { Rotate("ArmR"),            90,   106,    80,    70,    74,    68,    72,    66,    40 },
        { Rotate("HandR"),            0,     0,    60,    90,    84,    94,    86,    96,    40 },
        { Rotate("ArmL"),            90,   106,    80,    70,    74,    68,    72,    66,    40 },
        { Rotate("HandL"),            0,     0,    60,    90,    84,    94,    86,    96,    40 },
        { Rotate("LegR"),            10,     6,    30,    40,    42,    46,    48,    52,    56 },
        { Rotate("FootR"),          -10,    -6,   -50,   -66,   -70,   -76,   -80,   -84,   -90 },
        { Rotate("LegL"),            10,     6,    30,    40,    42,    46,    48,    52,    56 },
        { Rotate("FootL"),          -10,    -6,   -50,   -66,   -70,   -76,   -80,   -84,   -90 },
        { RigFlag.Surprised,           1,    __,     0,    __,    __,    __,    __,    __,    __ },
        { 0,   (StagePlayerEventHandler one) => one.ScreenAction("FadeOut") },
        { 0,   (StagePlayerEventHandler one) => one.FollowCam(cZoomTime) },
        { 0,   (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { .1,  (StagePlayerEventHandler one) => one.ZoomInCam() },
    };

    /// <summary>
    /// Rides skill B's cloud, peak or lava for the length of its rise, and somersaults off at the end.
    /// </summary>
    public static readonly Clip SkillBFly = new("SkillBFly")
    {
        { At,                       0,   .10,   .24,   .40,   .56,   .72,   .72,   .84,   .96,  1.10 },
        { Rotate("Spin", Ease.Linear), 0,  0,     0,     0,     0,     0,   360,   180,     0,     0 },
        { Height("Whole"),        .66,  1.40,  1.10,  1.02,  1.08,  1.02,    __,   .96,  1.06,     1 },
        { Width("Whole"),        1.24,   .76,   .94,   .99,   .95,   .99,    __,  1.02,   .97,     1 },
        { Rotate("Head"),           -10,    18,    10,    -4,    10,    -4,    __,   -14,     8,     2 },
        { Rotate("Tail"),           -40,    60,    30,    -6,    36,    -6,    __,   -50,    30,     0 },
        { Rotate("ArmR"),            20,   112,    96,    82,   100,    82,    __,    54,    84,    76 },
        { Rotate("HandR"),           20,     0,    12,   -10,    14,   -10,    __,    80,     0,     0 },
        { Rotate("ArmL"),            20,   112,    82,    96,    82,   100,    __,    54,   -84,   -80 },
        { Rotate("HandL"),           20,     0,   -10,    12,   -10,    14,    __,    80,   -10,   -10 },
        { Rotate("LegR"),            40,   -16,    12,    20,    12,    20,    __,    76,    44,    44 },
        { Rotate("FootR"),          -70,    -8,   -18,   -32,   -18,   -32,    __,  -104,   -30,   -54 },
        { Rotate("LegL"),            40,   -22,     8,    16,     8,    16,    __,    72,   -30,   -20 },
        { Rotate("FootL"),          -70,    -8,   -14,   -28,   -14,   -28,    __,  -100,   -30,   -46 },
        { RigFlag.Happy,               1,    __,    __,    __,    __,    __,    __,    __,    __,    __ },
        { 0,   (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { 0,   (StagePlayerEventHandler one) => one.LiftUp() },
        { .2,  (StagePlayerEventHandler one) => one.Spiraling() },
        { .2,  (StagePlayerEventHandler one) => one.ZoomOutCam() },
        { .7,  (StagePlayerEventHandler one) => one.RotatePC("PrePos") },
        { .8,  (StagePlayerEventHandler one) => one.ScreenAction("FadeIn") },
        { .9,  (StagePlayerEventHandler one) => one.ZoomBasicCam() },
        { 0,   (StagePlayerEventHandler one) => one.ReturnCam(cZoomTime) },
    };

    /// <summary>Hovers during the cast while the player's taps are counted.</summary>
    public static readonly Clip WarpCast = new("WarpCast")
    {
        { At,                       0,   .20,   .50,   .80,  1.10,  1.40,  1.50,  1.60 },
        { MoveY("Whole"),           0,    30,    44,    52,    62,    74,    40,     0 },
        { Height("Whole"),        .90,  1.04,     1,  1.02,     1,  1.04,   .86,   .80 },
        { Rotate("Spin"),             0,   -10,    10,   -12,    12,    -8,     0,     0 },
        { Rotate("Head"),           -12,    14,   -14,    16,   -16,     8,   -12,   -14 },
        { Rotate("Tail"),            20,   -40,   -20,   -44,   -20,   -44,    20,    10 },
        { Rotate("ArmR"),            30,   100,    60,   104,    60,   110,    60,    50 },
        { Rotate("HandR"),           80,    40,    24,    40,    24,    10,    90,    96 },
        { Rotate("ArmL"),            30,    60,   104,    60,   104,   110,    60,    50 },
        { Rotate("HandL"),           80,    40,    24,    40,    24,    10,    90,    96 },
        { Rotate("LegR"),            30,    70,    10,    70,    10,    50,    50,    50 },
        { Rotate("FootR"),          -50,  -100,  -110,  -100,  -110,  -100,   -80,   -80 },
        { Rotate("LegL"),            30,    10,    70,    10,    70,    50,    50,    50 },
        { Rotate("FootL"),          -50,   -90,   -80,   -90,   -80,   -90,   -80,   -80 },
        { RigFlag.Happy,               0,     1,    __,    __,    __,    __,     0,    __ },
        { 0,   (StagePlayerEventHandler one) => one.ScreenAction("FadeOut") },
        { 0,   (StagePlayerEventHandler one) => one.FollowCam(cZoomTime) },
        { 0,   (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { .1,  (StagePlayerEventHandler one) => one.ZoomInCam() },
        { .1,  (StagePlayerEventHandler one) => one.GetTouchTouchInputStart() },
        { 1.5, (StagePlayerEventHandler one) => one.GetTouchTouchInputEnd() },
        { 1.5, (StagePlayerEventHandler one) => one.RotatePC("PrePos") },
        { 1.5, (StagePlayerEventHandler one) => one.ZoomOutCam() },
        { 1.5, (StagePlayerEventHandler one) => one.ReturnCam(cZoomTime) },
    };

    /// <summary>Crouched until the first jump.</summary>
    public static readonly Clip WarpOff = new("WarpOff")
    {
        { At,                       0 },
        { Height("Whole"),        .80 },
        { Rotate("Head"),           -14 },
        { Rotate("ArmR"),            50 },
        { Rotate("HandR"),           96 },
        { Rotate("ArmL"),            50 },
        { Rotate("HandL"),           96 },
        { Rotate("LegR"),            50 },
        { Rotate("FootR"),          -80 },
        { Rotate("LegL"),            50 },
        { Rotate("FootL"),          -80 },
    };

    /// <summary>One warp plus the pause after it, as timed in the skill's row.</summary>
    public static readonly Clip Warp = new("Warp", loop: true)
    {
        { At,                       0,  .05,  .11,  .16 },
        { Height("Whole"),        .86, 1.18, 1.04,  .86 },
        { Width("Whole"),        1.10,  .88,  .98, 1.10 },
        { Rotate("Head"),            -8,   16,   10,   -8 },
        { Rotate("Tail"),           -40,   50,   20,  -40 },
        { Rotate("ArmR"),            60,  114,  106,   60 },
        { Rotate("ArmL"),            60,  114,  106,   60 },
        { Rotate("LegR"),            64,   10,   40,   64 },
        { Rotate("FootR"),          -96,   -8,  -50,  -96 },
        { Rotate("LegL"),            64,  -20,   20,   64 },
        { Rotate("FootL"),          -96,  -12,  -50,  -96 },
        { RigFlag.Happy,               1,   __,   __,   __ },
        { 0, (StagePlayerEventHandler one) => one.WarpPoint() },
    };

    // Transition from a skill into the fall.
    public static readonly Clip SkillEnd = _SkillEnd("SkillEnd");
    /// <summary>
    /// WarpCast fades the screen out and returns the camera at 1.5 s but never fades back in, and
    /// neither WarpOff nor Warp does, so this clip has to. SkillEnd has the same motion without the
    /// events, because SkillAFly and SkillBFly already fade in, at .46 and .8 s. The two fields
    /// need separate calls of _SkillEnd: wrapping SkillEnd itself would add the events to that clip
    /// too.
    /// </summary>
    public static readonly Clip WarpEnd = _WithFadeIn(_SkillEnd("WarpEnd"));

    /// <summary>
    /// Adds the calls that end a skill's cut-in and returns the same clip, changed in place. Give
    /// it a new clip, as _WithLandFx also requires. Both events sit at time 0, so the view is
    /// restored as the fall begins and not after the .20 s transition, which a landing could cut
    /// short. The calls go to a StagePlayerEventHandler, so the result is for race characters only.
    /// </summary>
    private static Clip _WithFadeIn(Clip pClip)
    {
        // Answers the FadeOut that WarpCast issues at its start. Without it the screen effect of
        // the cast would outlast the warp, until some other clip with a FadeIn, such as Die, is
        // played.
        pClip.Add(0, (StagePlayerEventHandler one) => one.ScreenAction("FadeIn"));
        // Follows the ZoomOutCam that WarpCast calls at 1.5 s. SkillBFly holds the same pair
        // within one clip, ZoomOutCam at .2 and ZoomBasicCam at .9; for the warp the second half
        // has to wait until the jumps are over, and their number is not fixed in the clips.
        pClip.Add(0, (StagePlayerEventHandler one) => one.ZoomBasicCam());
        return pClip;
    }

    /// <summary>
    /// Blends from the end of a skill into the fall within .20 s. The first column lies close to
    /// SkillBFly's last one: Head 2, Tail 0, ArmR 76, ArmL -80, LegR 44, LegL -20 and FootL -46 are
    /// the same. The second column equals Fall's first in each row given here, from Spin 8 to FootL
    /// -48, so the change of clip shows no jump. If you alter Fall's opening pose, alter this
    /// column as well. Each call returns a new clip, which lets WarpEnd add events without touching
    /// SkillEnd.
    /// </summary>
    private static Clip _SkillEnd(string pName) => new(pName)
    {
        { At,                       0,   .20 },
        { Rotate("Spin"),             0,     8 },
        { Rotate("Head"),             2,   -10 },
        { Rotate("Tail"),             0,   -44 },
        { Rotate("ArmR"),            76,    76 },
        { Rotate("ArmL"),           -80,   -84 },
        { Rotate("LegR"),            44,    48 },
        { Rotate("FootR"),          -40,   -30 },
        { Rotate("LegL"),           -20,   -28 },
        { Rotate("FootL"),          -46,   -48 },
    };

    /// <summary>The gate pulls the character in. Lasts as long as the cast.</summary>
    public static readonly Clip GateCast = new("GateCast")
    {
        { At,                       0,   .10,   .20,   .30,   .38,   .38,   .58,   .70 },
        { MoveY("Whole"),           0,     0,    30,     0,    10,    __,   150,   150 },
        { Height("Whole"),        .86,   .80,  1.10,   .82,  1.10,    __,     0,     0 },
        { Width("Whole"),        1.08,  1.12,   .94,  1.10,   .94,    __,     0,     0 },
        { Rotate("Spin", Ease.Linear), 0,   __,    __,    __,     0,   540,     0,     0 },
        { Rotate("Head"),            -8,   -12,    12,   -12,    14,    __,    14,    14 },
        { Rotate("Tail"),             0,   -30,    40,   -40,    50,    __,    50,    50 },
        { Rotate("ArmR"),            40,    30,   110,    30,   112,    __,   112,   112 },
        { Rotate("HandR"),           60,    90,     0,    90,     0,    __,     0,     0 },
        { Rotate("ArmL"),            40,    30,   110,    30,   112,    __,   112,   112 },
        { Rotate("HandL"),           60,    90,     0,    90,     0,    __,     0,     0 },
        { Rotate("LegR"),            40,    46,    10,    50,    20,    __,    20,    20 },
        { Rotate("FootR"),          -66,   -76,   -20,   -82,   -20,    __,   -20,   -20 },
        { Rotate("LegL"),            40,    46,    10,    50,   -20,    __,   -20,   -20 },
        { Rotate("FootL"),          -66,   -76,   -20,   -82,   -20,    __,   -20,   -20 },
        { RigFlag.Happy,               0,    __,     1,    __,    __,    __,    __,    __ },
        { 0,   (StagePlayerEventHandler one) => one.ScreenAction("FadeOut") },
        { 0,   (StagePlayerEventHandler one) => one.FollowCam(cZoomTime) },
        { 0,   (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { .1,  (StagePlayerEventHandler one) => one.ZoomInCam() },
    };

    /// <summary>The character has vanished; leaving this state closes the cut-in.</summary>
    public static readonly Clip GateOff = new("GateOff") { { At, 0 }, { Height("Whole"), 0 }, { Width("Whole"), 0 } };

    /// <summary>
    /// Keeps the character invisible while the view recovers. Both scales stay 0, which continues
    /// GateCast's last keys and GateOff, and StepOut then grows the figure from 0 at the same
    /// height of 150 where GateCast left it. The camera starts back at time 0 and needs cZoomTime,
    /// .2 s, so it has arrived before the fade-in at .5. The second key carries no movement; it
    /// extends the At row to .60, past that event. When you shorten the clip, keep the last time
    /// after .5, or the FadeIn that answers GateCast's FadeOut may not be reached.
    /// </summary>
    public static readonly Clip GateWay = new("GateWay")
    {
        { At,                       0,   .60 },
        { Height("Whole"),          0,     0 },
        { Width("Whole"),           0,     0 },
        { .5, (StagePlayerEventHandler one) => one.ScreenAction("FadeIn") },
        { 0, (StagePlayerEventHandler one) => one.ReturnCam(cZoomTime) },
    };

    /// <summary>Out of a gate with a small hop.</summary>
    public static readonly Clip StepOut = new("StepOut")
    {
        { At,                       0,   .10,   .22,   .30,   .40 },
        { MoveY("Whole"),         150,   110,     0,     0,     0 },
        { Height("Whole"),          0,   .80,  1.04,   .84,     1 },
        { Width("Whole"),           0,   .70,   .98,  1.10,     1 },
        { Rotate("Head"),           -10,    10,     0,   -10,     6 },
        { Rotate("Tail"),           -20,    30,   -40,    20,     0 },
        { Rotate("ArmR"),           -30,    90,    96,    20,    10 },
        { Rotate("ArmL"),           -30,   -60,   -70,   -10,    10 },
        { Rotate("LegR"),            40,    50,    24,    44,     0 },
        { Rotate("FootR"),          -60,   -60,    -8,   -70,     0 },
        { Rotate("LegL"),            40,   -10,    -4,    30,     0 },
        { Rotate("FootL"),          -60,   -40,    -8,   -60,     0 },
        { RigFlag.Happy,               1,    __,    __,    __,    __ },
        { 0, (StagePlayerEventHandler one) => one.RotatePC("PrePos") },
    };

    /// <summary>Flinches, hangs for a moment and spins away. The last event raises the tombstone.</summary>
    public static readonly Clip Die = new("Die")
    {
        { At,                       0,   .10,   .22,   .32,   .42,   .52,   .66,   .80,   .94,   1.0 },
        { MoveY("Whole", Ease.Out), 0,    60,    80,    82,    80,    82,    90,    70,    30,     0 },
        { MoveX("Whole"),           0,     0,    -5,     5,    -5,     5,     0,     0,     0,     0 },
        { Height("Whole"),        .70,  1.30,  1.10,  1.08,  1.10,  1.08,   .90,   .70,   .30,   .04 },
        { Width("Whole"),        1.20,   .84,   .96,   .97,   .96,   .97,   .90,   .70,   .30,   .04 },
        { Rotate("Spin", Ease.In),    0,    __,    __,    __,    __,     0,    __,    __,    __,   720 },
        { Rotate("Head"),           -10,    16,     8,    -6,     8,    -6,     0,     0,     0,     0 },
        { Rotate("Tail"),             0,    60,   -60,   -74,   -60,   -74,   -40,   -40,   -40,   -40 },
        { Rotate("ArmR"),             0,   110,   104,   114,   104,   114,    90,    60,    60,    60 },
        { Rotate("HandR"),           20,     0,   -16,    16,   -16,    16,    40,    80,    80,    80 },
        { Rotate("ArmL"),             0,   110,   114,   104,   114,   104,    90,    60,    60,    60 },
        { Rotate("HandL"),           20,     0,    16,   -16,    16,   -16,    40,    80,    80,    80 },
        { Rotate("LegR"),            40,    50,    60,    20,    60,    20,    60,    70,    70,    70 },
        { Rotate("FootR"),          -60,   -20,   -50,   -20,   -50,   -20,   -90,  -100,  -100,  -100 },
        { Rotate("LegL"),            40,    50,    20,    60,    20,    60,    60,    70,    70,    70 },
        { Rotate("FootL"),          -60,   -20,   -20,   -50,   -20,   -50,   -90,  -100,  -100,  -100 },
        { RigFlag.Surprised,           1,    __,    __,    __,    __,    __,     0,    __,    __,    __ },
        { RigFlag.Sad,                 0,    __,    __,    __,    __,    __,     1,    __,    __,    __ },
        { 0, (StagePlayerEventHandler one) => one.RotatePC("Front") },
        { 0, (StagePlayerEventHandler one) => one.ScreenAction("FadeIn") }, // a skill may have been interrupted
        { .75, (StagePlayerEventHandler one) => one.PlayEventFx(cDieFx) },
        { 1, (StagePlayerEventHandler one) => one.HideRenderMesh() },
        { 0, (StagePlayerEventHandler one) => one.ReturnCam(cZoomTime) },
    };

    /// <summary>
    /// Wraps a clip of its own from Cheer, so the race events stay out of LobbyClips.Bravo, which
    /// has the same motion. The hops are written as side-view angles and look different from the
    /// front: LegR at 60 turns outward by only .3 * 60 = 18 degrees, while the leg shortens to cos
    /// 60, half its length, and so reads as a knee raised towards the viewer. The rig never
    /// shortens a leg below .5, so keys beyond 60 add outward tilt but no more foreshortening.
    /// </summary>
    public static readonly Clip Win = _FacingFront(Cheer("Win"));
    /// <summary>
    /// The counterpart of Win, with Sob's motion and the Sad flag, and separate from
    /// LobbyClips.Beaten for the same reason. From the front the rig halves the angles of the trunk
    /// and shows them as a sideways tilt: Body at -8 appears as -4 and Head at -14 as -7, added to
    /// the body's. The nod that the table describes is therefore seen in full only from the side,
    /// and a stronger droop in this view takes about twice the angle.
    /// </summary>
    public static readonly Clip Lose = _FacingFront(Sob("Lose"));

    /// <summary>
    /// Prepares a looping result clip for the race and returns the same object, changed in place,
    /// so it must get a new clip. Cheer and Sob leave these events out because the matching scene
    /// uses them too, for characters built without a StagePlayerEventHandler. Both events are at
    /// time 0 of a loop, as are Walk's first step effect and Warp's jump, which belong to each
    /// pass. So an event added here should be one that can be repeated without harm, such as
    /// setting a direction, and not one that counts or toggles.
    /// </summary>
    private static Clip _FacingFront(Clip pClip)
    {
        // No row in Cheer or Sob turns the character, so this event alone brings it round from the
        // running direction. Without it the result would play in profile, where the arms and legs
        // overlap and the face is turned away from the viewer.
        pClip.Add(0, (StagePlayerEventHandler one) => one.RotatePC("Front"));
        pClip.Add(0, (StagePlayerEventHandler one) => one.DissolveColor()); // the match may end before the entrance
        return pClip;
    }

    /// <summary>Hops from foot to foot, one fist up, then both.</summary>
    public static Clip Cheer(string pName) => new(pName, loop: true)
    {
        { At,                       0,   .08,   .22,   .36,   .42,   .50,   .64,   .78,   .84,   .96,  1.14,  1.32,  1.40 },
        { MoveY("Whole"),           0,     0,    34,     0,     0,     0,    34,     0,     0,     0,    62,     0,     0 },
        { Height("Whole"),        .94,   .84,  1.08,  1.04,   .88,   .84,  1.08,  1.04,   .88,   .78,  1.12,  1.06,   .94 },
        { Width("Whole"),        1.03,  1.10,   .95,   .97,  1.08,  1.10,   .95,   .97,  1.08,  1.14,   .93,   .97,  1.03 },
        { Rotate("Whole"),            0,     4,    -8,    -4,     0,    -4,     8,     4,     0,     0,     0,     0,     0 },
        { Rotate("Head"),             0,    10,   -22,   -12,     0,   -10,    22,    12,     0,     0,     6,     0,     0 },
        { Rotate("Tail"),             0,   -40,    30,   -30,   -46,   -40,    30,   -30,   -46,   -50,    40,   -50,   -20 },
        { Rotate("ArmR"),            40,    20,   110,   106,    70,    30,    20,    10,    10,   -10,   106,   110,    60 },
        { Rotate("HandR"),           40,    60,     0,    20,    50,    80,    90,    90,    80,    40,     0,    16,    30 },
        { Rotate("ArmL"),            40,    30,    20,    10,    10,    20,   110,   106,    70,   -10,   106,   110,    60 },
        { Rotate("HandL"),           40,    80,    90,    90,    80,    60,     0,    20,    50,    40,     0,    16,    30 },
        { Rotate("LegR"),            10,    40,    60,    10,    30,    40,   -10,     6,    30,    50,    50,    10,    14 },
        { Rotate("FootR"),          -10,   -70,   -90,   -10,   -50,   -70,   -20,    -6,   -50,   -84,   -70,   -10,   -16 },
        { Rotate("LegL"),            10,    40,   -10,     6,    30,    40,    60,    10,    30,    50,    50,    10,    14 },
        { Rotate("FootL"),          -10,   -70,   -20,    -6,   -50,   -70,   -90,   -10,   -50,   -84,   -70,   -10,   -16 },
        { RigFlag.Happy,               1,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __ },
        { RigFlag.ArmsOver,            1,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __,    __ },
    };

    /// <summary>Sobs into both hands.</summary>
    public static Clip Sob(string pName) => new(pName, loop: true)
    {
        { At,                       0,   .20,   .40,   .60,   .80,  1.10,  1.40,  1.60 },
        { Height("Whole"),        .94,   .97,   .93,   .97,   .93,   .99,   .95,   .94 },
        { Rotate("Body"),            -8,    -4,    -8,    -4,    -8,     0,    -6,    -8 },
        { Rotate("Head"),           -14,   -10,   -16,   -10,   -16,   -20,   -18,   -14 },
        { Rotate("Tail"),            30,    34,    28,    34,    28,    40,    34,    30 },
        { Rotate("ArmR"),           108,   112,   106,   112,   106,    96,   104,   108 },
        { Rotate("HandR"),          112,   104,   116,   104,   116,   112,   108,   112 },
        { Rotate("ArmL"),           112,   106,   112,   106,   112,   100,   106,   112 },
        { Rotate("HandL"),          104,   116,   104,   116,   104,   110,   112,   104 },
        { Rotate("LegR"),            14,    10,    14,    10,    14,     6,    12,    14 },
        { Rotate("FootR"),          -24,   -16,   -24,   -16,   -24,   -10,   -20,   -24 },
        { Rotate("LegL"),            14,    10,    14,    10,    14,     6,    12,    14 },
        { Rotate("FootL"),          -24,   -16,   -24,   -16,   -24,   -10,   -20,   -24 },
        { RigFlag.Sad,                 1,    __,    __,    __,    __,    __,    __,    __ },
        { RigFlag.ArmsOver,            1,    __,    __,    __,    __,    __,    __,    __ },
    };
}
