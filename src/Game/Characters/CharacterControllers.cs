/*
 * Builds the state tables by which a character's animator picks its clips in the race, in the
 * lobby and around a match. An entry gives a state's name, its clip and the rules that lead out of
 * it; a rule without conditions is taken when the clip ends. Game code sets the parameters, and
 * the rules react to them. Static fields are initialized in the order of the text, so parameters
 * and shared rules must stay above the tables that use them.
 */
using Climbrace.Game.Battle;
using static Climbrace.Host.Controller;

namespace Climbrace.Game.Characters;

/// <summary>
/// The characters' animator controllers. They declare every parameter that the game sets, including those without a
/// transition.
/// </summary>
public static class CharacterControllers
{
    private static readonly Parameter cStartAnim = new("StartAnim", isTrigger: true);
    private static readonly Parameter cIsStart = new("IsStart");
    private static readonly Parameter cIsSpawnRight = new("IsSpawnRight");
    private static readonly Parameter cJump = new("jump");
    private static readonly Parameter cJumpUp = new("jumpUp", isTrigger: true);
    /// <summary>
    /// Separates rise from fall: once set, it takes Rise to Top and a walking character to Fall.
    /// Jumps in the air and the step from PreLand to Land need it cleared.
    /// </summary>
    private static readonly Parameter cMaxHeight = new("MaxHeight");
    private static readonly Parameter cLand = new("land");
    private static readonly Parameter cTurnR = new("turnR");
    private static readonly Parameter cTurnL = new("turnL");
    private static readonly Parameter cPlatform = new("Platform");
    private static readonly Parameter cCount = new("Count");
    private static readonly Parameter cSkill = new("skill", isTrigger: true);
    private static readonly Parameter cSkillB = new("skillB", isTrigger: true);
    private static readonly Parameter cSkillWarp = new("skillWarp", isTrigger: true);
    private static readonly Parameter cSkillGate = new("skillGate", isTrigger: true);
    /// <summary>
    /// Cuts a skill short. In the SkillA and SkillB states the next state depends on the other
    /// flags: JumpUp with jump, else Fall with MaxHeight, else Land. The warp states go to WarpEnd
    /// instead, and the gate states do not read it.
    /// </summary>
    private static readonly Parameter cSkillExit = new("SkillExit");
    /// <summary>
    /// Differs from the flag above only in the case of its first letter, so a setter must match the
    /// case exactly. This one leads to StepOut.
    /// </summary>
    private static readonly Parameter cLeaveGate = new("skillExit", isTrigger: true);
    private static readonly Parameter cVelocityX = new("VelocityX");
    private static readonly Parameter cPositionX = new("PositionX");
    private static readonly Parameter cIsWin = new("IsWin", isTrigger: true);
    private static readonly Parameter cIsLose = new("IsLose", isTrigger: true);

    // "Platform" is the type number of the platform under the character; 0 is a normal platform.
    private static readonly Condition[] cOnSpring = [cPlatform > .5, cPlatform < 1.5];
    /// <summary>
    /// The bounds lie halfway between type numbers, so that each range picks whole numbers: 2
    /// passes here, while 3 and 4 both pass the belt's range below.
    /// </summary>
    private static readonly Condition[] cOnMud = [cPlatform > 1.5, cPlatform < 2.5];
    private static readonly Condition[] cOnBelt = [cPlatform > 2.5, cPlatform < 4.5];

    /// <summary>
    /// On platform 1 a jump meets the conditions of both SpringJump and JumpUp, so the narrower
    /// rule stands first. MaxHeight without a jump leads straight to Fall.
    /// </summary>
    private static readonly Rule[] cOnGround = [To("SpringJump", [cJump, .. cOnSpring]), To("JumpUp", cJump),
        To("Fall", cMaxHeight)];
    /// <summary>
    /// If neither flag is set by the end of the jump clip, Rise takes over and holds until one is.
    /// </summary>
    private static readonly Rule[] cUpwards = [To("Top", cMaxHeight), To("PreLand", cLand), To("Rise")];
    /// <summary>
    /// Top is entered on MaxHeight, so if jump were still set there, a rule without !cMaxHeight
    /// would lead straight back into the jump. PreLand must stay the last rule: the state PreLand
    /// takes this array without its last element, to avoid leading to itself.
    /// </summary>
    private static readonly Rule[] cInAir = [To("SpringJump", [cJump, !cMaxHeight, .. cOnSpring]),
        To("JumpUp", cJump, !cMaxHeight), To("PreLand", cLand)];

    // A late event starts a remote player's clips late, so the end of the skill cuts them short.
    private static readonly Rule[] cAfterSkill = [To("JumpUp", cSkillExit, cJump), To("Fall", cSkillExit, cMaxHeight),
        To("Land", cSkillExit)];

    // This clip brightens the screen again. A landing can follow the fall within one frame.
    private static readonly Rule cAfterWarp = To("WarpEnd", cSkillExit);

    /// <summary>
    /// A race begins with Hidden, goes to Entry on StartAnim, to Idle when that clip ends and to
    /// Walk once IsStart is set. States refer to each other by text, so a renamed state must be
    /// renamed in the rules too. The last entry has no state of its own: its rules start skills,
    /// passive jumps and results from wherever the character is. GateWay has no rule out and waits
    /// for one of these. No rule leads to Die, so entering it takes a call that names it.
    /// </summary>
    public static readonly Controller Race = new(
        cStartAnim, cIsStart, cIsSpawnRight, cJump, cJumpUp, cMaxHeight, cLand, cTurnR, cTurnL, cPlatform, cCount,
        cSkill, cSkillB, cSkillWarp, cSkillGate, cSkillExit, cLeaveGate, cVelocityX, cPositionX, cIsWin, cIsLose)
    {
        { "Hidden",         RaceClips.Hidden,           To("Entry", cStartAnim) },
        { "Entry",          RaceClips.Entry,            To("Idle") },
        { "Idle",           RaceClips.Idle,             [.. cOnGround, To("Walk", cIsStart)] },

        { "Walk",           RaceClips.Walk,             [.. cOnGround, To("WalkMud", cOnMud), To("WalkBelt", cOnBelt),
                                                    To("TurnLeft", cTurnL), To("TurnRight", cTurnR)] },
        { "WalkMud",        RaceClips.WalkMud,          cOnGround },
        { "WalkBelt",       RaceClips.WalkBelt,         cOnGround },
        // A turn flag stays set until the next jump, so the following walk only reacts to the opposite flag.
        { "TurnLeft",       RaceClips.TurnLeft,         [.. cOnGround, To("WalkLeft")] },
        { "TurnRight",      RaceClips.TurnRight,        [.. cOnGround, To("WalkRight")] },
        { "WalkLeft",       RaceClips.Walk,             [.. cOnGround, To("TurnRight", cTurnR, !cTurnL)] },
        { "WalkRight",      RaceClips.Walk,             [.. cOnGround, To("TurnLeft", cTurnL, !cTurnR)] },

        { "JumpUp",         RaceClips.JumpUp,           cUpwards },
        { "SpringJump",     RaceClips.SpringJump,       cUpwards },
        { "Rise",           RaceClips.Rise,             To("Top", cMaxHeight), To("PreLand", cLand) },
        // "MaxHeight" is still set after a fall, so this state ends with its clip. Another trigger restarts it.
        { "JumpUpPassive",  RaceClips.JumpUpPassive,    To("JumpUpPassive", cJumpUp), To("PreLand", cLand), To("Top") },
        { "Top",            RaceClips.Top,              [.. cInAir, To("Fall")] },
        { "Fall",           RaceClips.Fall,             [.. cInAir, To("FallFar")] },
        { "FallFar",        RaceClips.FallFar,          cInAir },
        { "PreLand",        RaceClips.PreLand,          [.. cInAir[..^1], To("Land", !cMaxHeight), To("Fall", !cLand)] },
        { "Land",           RaceClips.Land,             [.. cOnGround, To("Walk")] },

        { "SkillA",         RaceClips.SkillA,           [To("SkillA", cSkill), .. cAfterSkill, To("SkillAFly")] },
        { "SkillAFly",      RaceClips.SkillAFly,        [.. cAfterSkill, To("SkillEnd")] },
        { "SkillB",         RaceClips.SkillB,           [To("SkillB", cSkillB), .. cAfterSkill, To("SkillBFly"),
                                                        Tag("SkillBStart"), Hook<PlayerAnimBehaviour>()] },
        { "SkillBFly",      RaceClips.SkillBFly,        [.. cAfterSkill, To("SkillEnd"),
                                                        Tag("SkillBExit"), Hook<PlayerAnimBehaviour>()] },
        { "WarpCast",       RaceClips.WarpCast,         To("WarpCast", cSkillWarp), cAfterWarp, To("WarpOff"),
                                                        Tag("SkillBStart"), Hook<PlayerAnimBehaviour>() },
        // After a fall, "MaxHeight" stays set until the first jump.
        { "WarpOff",        RaceClips.WarpOff,          cAfterWarp, To("Warp", !cMaxHeight) },
        { "Warp",           RaceClips.Warp,             cAfterWarp, To("WarpEnd", cMaxHeight),
                                                        Tag("SkillBExit"), Hook<PlayerAnimBehaviour>() },
        { "WarpEnd",        RaceClips.WarpEnd,          To("PreLand", cLand), To("Fall") },
        { "GateCast",       RaceClips.GateCast,         To("GateCast", cSkillGate), To("GateOff"),
                                                        Tag("SkillBStart"), Hook<PlayerAnimBehaviour>() },
        { "GateOff",        RaceClips.GateOff,          To("GateWay"), Tag("SkillBExit"), Hook<PlayerAnimBehaviour>() },
        { "GateWay",        RaceClips.GateWay },
        { "SkillEnd",       RaceClips.SkillEnd,         To("PreLand", cLand), To("Fall") },
        { "StepOut",        RaceClips.StepOut,          [.. cOnGround, To("Walk")] },

        { "Die",            RaceClips.Die },
        { "Win",            RaceClips.Win },
        { "Lose",           RaceClips.Lose },

        {
            To("SkillA", cSkill), To("SkillB", cSkillB), To("WarpCast", cSkillWarp), To("GateCast", cSkillGate),
            To("StepOut", cLeaveGate),
            To("JumpUpPassive", cJumpUp), To("Win", cIsWin), To("Lose", cIsLose)
        },
    };

    /// <summary>
    /// Only Idle reacts to the two greeting triggers, and each starts the state that bears its
    /// name.
    /// </summary>
    private static readonly Parameter cGreet = new("Action0", isTrigger: true);
    private static readonly Parameter cCheer = new("Action1", isTrigger: true);

    /// <summary>The upgrade sequence plays its two states by name.</summary>
    public static readonly Controller Lobby = new(cGreet, cCheer)
    {
        { "Idle",               LobbyClips.Idle,        To("Action0", cGreet), To("Action1", cCheer) },
        { "Action0",            LobbyClips.Greeting,    To("Idle") },
        { "Action1",            LobbyClips.Joy,         To("Idle") },
        { "UpgradeJoy",         LobbyClips.Joy,         To("Idle") },
        { "UpgradeSorrow",      LobbyClips.Sorrow,      To("Idle") },
    };

    /// <summary>
    /// These are flags, unlike the race's triggers IsWin and IsLose, and stay set until cleared. If
    /// isWin is still set when rematch leads back to Ready, the next rule leads to ChBravo again.
    /// </summary>
    private static readonly Parameter cWins = new("isWin");
    private static readonly Parameter cLoses = new("isLose");
    private static readonly Parameter cRematch = new("rematch", isTrigger: true);

    /// <summary>
    /// Neither result state has a rule for the end of its clip, so the character stays there until
    /// rematch.
    /// </summary>
    public static readonly Controller Matching = new(cWins, cLoses, cRematch)
    {
        { "Ready",              LobbyClips.Ready,       To("Ready", cRematch), To("ChBravo", cWins),
                                                        To("Match_ResultLose", cLoses) },
        { "ChBravo",            LobbyClips.Bravo,       To("Ready", cRematch) },
        { "Match_ResultLose",   LobbyClips.Beaten,      To("Ready", cRematch) },
    };
}
