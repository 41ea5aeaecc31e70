namespace Climbrace.Game.Foundation;

public static class FoundationTemplates
{
    public static void Register() => Templates.Add("Prefabs0/System/PlayTime", PlayTime);

    /// <summary>Without the testers' keys: a race must not slow down because somebody holds a letter.</summary>
    public static PlayTime PlayTime() =>
        new SceneObject("PlayTime").With(new PlayTime { vAccelKeyCode = Key.None, vSlowKeyCode = Key.None, vSlowAltKeyCode = Key.None });
}
