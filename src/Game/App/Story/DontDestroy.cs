namespace Climbrace.Game.App;

/// <summary>Carries a root object of the story scene over into the following scenes.</summary>
public sealed class DontDestroy : Component
{
    protected override void OnStart()
    {
        if (Scenes.ActiveName == "Story")
            Scenes.Keep(Object);
    }
}
