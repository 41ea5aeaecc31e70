namespace Climbrace.Game.Economy;

/// <summary>The lobby's button for the start packages.</summary>
public sealed class StartPackage
{
    public SceneObject vStartPackage = null!;

    public void SetStartPackage(bool pEnable) => vStartPackage.Active = pEnable;
}
