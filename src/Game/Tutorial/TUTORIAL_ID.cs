namespace Climbrace.Game.Tutorial;

/// <summary>Tutorial progress flags, stored on the device under these names.</summary>
public enum TUTORIAL_ID
{
    TUTORIAL_V2_BE_FIRST_USE_SKILL = 12,
    TUTORIAL_V2_BE_COMBO_10_FAIL = 13,
    TUTORIAL_V2_BE_BOT_DIE = 18,
    TUTORIAL_V3_BE_MISSION_CLEAR_20 = 9997,
    TUTORIAL_V3_BE_MISSION_CLEAR_10 = 9998,
}
