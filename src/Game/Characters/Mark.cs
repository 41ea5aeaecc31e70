namespace Climbrace.Game.Characters;

/// <summary>Rows of clips that change a figure besides its joints: from a key of 1 on, until a key of 0.</summary>
internal static class Mark
{
    public static readonly Track Happy = _Of(Figure.cHappy), Sad = _Of(Figure.cSad), Surprised = _Of(Figure.cSurprised);

    /// <summary>The arms lie over the head.</summary>
    public static readonly Track ArmsOver = _Of(Figure.cArmsOver);

    private static Track _Of(int pMark) =>
        Clip.Value<Figure>("", one => one.aMarks[pMark] ? 1 : 0, (one, value) => one.aMarks[pMark] = value > .5f, Ease.Hold);
}
