namespace Climbrace.Toolkit;

/// <summary>Sets the drag threshold as a physical distance, independent of the screen's pixel density.</summary>
public sealed class EventSystemControl : Component
{
    private const float cInchToCm = 2.54f;

    public float dragThresholdCM = .5f;

    protected override void OnCreate() => SetDragThreshold();

    public void SetDragThreshold() => Input.DragThreshold = (int)(dragThresholdCM * Screen.Dpi / cInchToCm);
}
