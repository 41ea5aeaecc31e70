namespace Climbrace.Toolkit;

/// <summary>A layout aid that logs the width and the height of its rectangle at creation.</summary>
public sealed class FitUIToCanvas : Component
{
    protected override void OnCreate()
    {
        var rect = Transform.Rect!;
        Logger.Log($"{rect.Width}");
        Logger.Log($"{rect.Height}");
    }
}
