namespace Climbrace.Host;

/// <summary>Draws for one camera or canvas: sprites, nine-slices and texts, placed by world matrices.</summary>
public sealed class Painter
{
}
