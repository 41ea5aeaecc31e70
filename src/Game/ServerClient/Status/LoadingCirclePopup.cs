namespace Climbrace.Game.ServerClient;

/// <summary>The busy circle that covers the screen while a request is in flight.</summary>
public sealed class LoadingCirclePopup : Component
{
    public Animator vCircleAnim = null!;

    protected override void OnCreate() => this.CheckLinks([vCircleAnim]);
}
