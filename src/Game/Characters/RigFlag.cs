namespace Climbrace.Game.Characters;

/// <summary>Rows of clips that change a figure besides its joints: from a key of 1 on, until a key of 0.</summary>
internal static class RigFlag
{
    public static readonly Track Happy = _Of(CharacterRig.cHappy), Sad = _Of(CharacterRig.cSad), Surprised = _Of(CharacterRig.cSurprised);

    /// <summary>The arms lie over the head.</summary>
    public static readonly Track ArmsOver = _Of(CharacterRig.cArmsOver);

    private static Track _Of(int pMark) =>
        Clip.Value<CharacterRig>("", one => one.aFlags[pMark] ? 1 : 0, (one, value) => one.aFlags[pMark] = value > .5f, Ease.Hold);
}
