using Climbrace.Host;

namespace Climbrace.Game.Foundation;

public static class FoundationTemplates
{
    public static void Register() => Templates.Add("Prefabs0/System/PlayTime", PlayTime);

    public static PlayTime PlayTime() => new SceneObject("PlayTime").With(new PlayTime());
}
