namespace Climbrace.Game.Foundation;

public static class FoundationTemplates
{
    public static void Register() => Templates.Add("Prefabs0/System/PlayTime", PlayTime);

    /// <summary>The speed keys work only with the testers' menu, so that a player cannot slow down a race.</summary>
    public static PlayTime PlayTime() =>
        new SceneObject("PlayTime").With(GameConfig.get.aIsTestCheatMenu
            ? new PlayTime()
            : new PlayTime { vAccelKeyCode = Key.None, vSlowKeyCode = Key.None, vSlowAltKeyCode = Key.None });
}
