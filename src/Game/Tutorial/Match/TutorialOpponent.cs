namespace Climbrace.Game.Tutorial;

/// <summary>
/// A tutorial opponent that replays recorded jumps: times in ms, each followed by a comma. A recording only works
/// on the course of its seed, so check it after any change to the first map or the characters' jumps.
/// </summary>
public sealed record TutorialOpponent(string aNickname, int aCharacterNo, int aSeed, string aJumpRecord)
{
    /// <summary>One opponent for each win that the tutorial requires.</summary>
    public static readonly TutorialOpponent[] cOpponents =
    [
        new("COM Hopper", 2001, 988,
            "272,496,688,848,1024,1472,1696,1904,2080,2304,2496,2688,2896,3776,4048,4288,4528,4752,4992,5200,"
            + "5376,5584,5760,5920,6144,6288,6480,6720,6944,7152,7392,7616,7840,8032,8304,8688,8912,9120,9376,"
            + "9600,9824,10048,10256,10912,11168,11360,11600,11808,12032,12240,12512,12752,12976,13184,13408,14016,"
            + "14304,14544,14768,15296,16016,16272,16704,16912,17136,17328,17536,17712,17952,18160,18352,18832,"
            + "19056,19232,21280,21552,21728,22576,22800,23040,23328,23552,23776,"),
        new("COM Glider", 4001, 532,
            "592,1936,3808,5392,5424,7168,12656,14672,17872,19088,20448,21440,22544,23424,25040,29968,31408,"
            + "31440,32656,33904,36512,37616,"),
        new("COM Climber", 3001, 532,
            "304,880,1696,2960,5104,6640,7936,11200,13296,14736,18192,19072,19232,20208,22800,25216,27072,28096,"
            + "29136,30064,30832,31488,32672,34128,35168,36880,37616,38288,39104,45840,"),
    ];

    /// <summary>Replaces the first opponent in the guided tutorial.</summary>
    public static readonly TutorialOpponent cGuidedOpponent = new("COM Hopper", 2001, 355,
        "2864,3552,4640,5456,7104,8240,9504,10448,11440,12080,14704,16544,17504,18496,19472,20224,20992,"
        + "21792,22656,23312,24128,29648,30976,31760,");
}
