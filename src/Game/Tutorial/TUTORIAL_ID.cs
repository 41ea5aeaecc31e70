namespace Climbrace.Game.Tutorial;

/// <summary>Tutorial progress. The game server records steps by value; the device stores flags by name.</summary>
public enum TUTORIAL_ID
{
    // Steps that the server records
    TUTORIAL_V2_BE_CLEAR_1 = 15,
    TUTORIAL_V2_BE_CLEAR_2 = 16,
    TUTORIAL_V2_BE_CLEAR_3 = 17,
    TREASURE_BOX_TUTORIAL = 40,
    TREASURE_BOX_OPEN = 50,
    SELECT_FREE_CHARACTER = 90,
    FIRST_MAX_LEVEL_CHARACTER = 10000,
    FIRST_CRAFT = 20000,

    // Device flags
    TUTORIAL_V2_BE_FIRST_USE_SKILL = 12,
    TUTORIAL_V2_BE_COMBO_10_FAIL = 13,
    TUTORIAL_V2_BE_BOT_DIE = 18,
    TUTORIAL_V3_BE_MISSION_CLEAR_20 = 9997,
    TUTORIAL_V3_BE_MISSION_CLEAR_10 = 9998,
}
