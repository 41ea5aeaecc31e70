namespace Climbrace.Game.Foundation;

public static class FoundationTemplates
{
    public static void Register() => Templates.Add("Prefabs0/System/PlayTime", PlayTime);

    /// <summary>The debug keys are disabled, so that holding a key cannot slow down a race.</summary>
    public static PlayTime PlayTime() =>
        new SceneObject("PlayTime").With(new PlayTime
        {
            vAccelKeyCode = Key.None,
            vSlowKeyCode = Key.None,
            vSlowAltKeyCode = Key.None,
        });
}
