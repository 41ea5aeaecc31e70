namespace Climbrace.Host;

public enum Alignment
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

internal static class Alignments
{
    extension(Alignment alignment)
    {
        /// <summary>From (0, 0), the lower left, to (1, 1), the upper right.</summary>
        public Vector2 Fraction => new((int)alignment % 3 / 2f, 1 - (int)alignment / 3 / 2f);
    }
}
