namespace Climbrace.Host;

/// <summary>
/// The colours that the host's widgets use by default. The game sets its own before it builds a screen.
/// </summary>
public sealed record UiColors(Color TextOutline, Color Selection, Color Caret)
{
    /// <summary>Set once at start-up, like the templates, and therefore shared by all clients of a process.</summary>
    public static UiColors Default { get; set; } = new(Color.Black, new(.7f, .7f, .7f), Color.Black);
}
