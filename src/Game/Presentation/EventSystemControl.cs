namespace Climbrace.Game.Presentation;

/// <summary>Says how far a finger must move to drag, whatever the size of the screen's pixels.</summary>
public sealed class EventSystemControl : Component
{
    private const float cInchToCm = 2.54f;

    public float dragThresholdCM = .5f;

    protected override void OnCreate() => SetDragThreshold();

    public void SetDragThreshold() => Input.DragThreshold = (int)(dragThresholdCM * Screen.Dpi / cInchToCm);
}
