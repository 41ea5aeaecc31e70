using Climbrace.Host;

namespace Climbrace.Game.App;

/// <summary>Loads the data sheets.</summary>
public sealed class GamePatchManager : Component
{
    /// <summary>The only way to a sheet's text, none when there is no such sheet. Static, as the servers read the sheets without a scene.</summary>
    public static string? LoadCSVText(string pTableName) => Resources.Load<string>("Tables0/" + pTableName);
}
