namespace Climbrace.Game.Characters;

/// <summary>Clip tracks that switch a rig's face or draw order: a key of 1 turns one on, a key of 0 off.</summary>
internal static class RigFlag
{
    public static readonly Track Happy = _Of(CharacterRig.cHappy);
    public static readonly Track Sad = _Of(CharacterRig.cSad);
    public static readonly Track Surprised = _Of(CharacterRig.cSurprised);

    /// <summary>Draws the arms above the head.</summary>
    public static readonly Track ArmsOver = _Of(CharacterRig.cArmsOver);

    private static Track _Of(int pFlag) =>
        Clip.Value<CharacterRig>(
            "", one => one.aFlags[pFlag] ? 1 : 0, (one, value) => one.aFlags[pFlag] = value > .5f, Ease.Hold);
}
