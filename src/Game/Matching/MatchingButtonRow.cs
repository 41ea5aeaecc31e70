namespace Climbrace.Game.Matching;

/// <summary>
/// The row of buttons below the rematch button. Without that button they grow upwards and fill the bar. They keep their
/// places, so that a tap cannot hit the wrong one.
/// </summary>
public sealed class MatchingButtonRow : Component
{
    // Times in seconds. During the delay, a late tap on the rematch button hits nothing.
    private const float cGrowDelay = .3f;
    private const float cGrowTime = .2f;

    private const float cFullHeight = 214;

    public SceneObject vBar = null!;
    public SceneObject vRematch = null!;

    /// <summary>The buttons' icons. Only high buttons have room for them.</summary>
    public SceneObject[] vIcons = [];

    private float mElapsed;

    protected override void OnCreate() => this.CheckLinks([vBar, vRematch]);

    protected override void OnUpdate()
    {
        bool hasRoom = vBar.Active && !vRematch.Active;
        float elapsed = hasRoom ? Math.Min(mElapsed + HostTime.Delta, cGrowDelay + cGrowTime) : 0;
        if (elapsed == mElapsed)
            return;

        mElapsed = elapsed;
        float growth = Math.Max(0, elapsed - cGrowDelay) / cGrowTime;
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.Child(i).Rect!.Height = float.Lerp(Theme.ButtonHeight, cFullHeight, growth);
        foreach (var icon in vIcons)
            icon.Active = growth > 0;
    }
}
