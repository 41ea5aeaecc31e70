/*
 * Connects a touch panel to a camera rig by adding the rig's methods to the panel's delegates in
 * OnEnable and removing the same ones in OnDisable. Both links must stay unchanged in between, or
 * the removal would miss the handlers that were added.
 */
namespace Climbrace.Toolkit;

/// <summary>While enabled, forwards a panel's drags and zooms to a rig, alongside any other handlers.</summary>
public sealed class MapControl : Component
{
    public TouchPanel vTouchPanel = null!;
    public QuaterViewCameraSet vQuaterViewCameraSet = null!;

    private bool aIsLinked => vTouchPanel is not null && vQuaterViewCameraSet is not null;

    protected override void OnEnable()
    {
        this.CheckLinks([vTouchPanel, vQuaterViewCameraSet]);
        // With a link missing, nothing is subscribed, and OnDisable skips its part by the same
        // test.
        if (!aIsLinked)
            return;
        vTouchPanel.aOnDragStartDelegate += vQuaterViewCameraSet.DragStart;
        vTouchPanel.aOnDragMoveDelegate += vQuaterViewCameraSet.DragMove;
        vTouchPanel.aOnDragEndDelegate += vQuaterViewCameraSet.DragEnd;
        vTouchPanel.aOnZoomDelegate += vQuaterViewCameraSet.Zoom;
        vTouchPanel.aOnClickDelegate += _SuppressDefaultClick;
    }

    protected override void OnDisable()
    {
        if (!aIsLinked)
            return;
        // Delegates made from the same method and object compare equal, so this removes the one
        // added in OnEnable and leaves other handlers in place.
        vTouchPanel.aOnDragStartDelegate -= vQuaterViewCameraSet.DragStart;
        vTouchPanel.aOnDragMoveDelegate -= vQuaterViewCameraSet.DragMove;
        vTouchPanel.aOnDragEndDelegate -= vQuaterViewCameraSet.DragEnd;
        vTouchPanel.aOnZoomDelegate -= vQuaterViewCameraSet.Zoom;
        vTouchPanel.aOnClickDelegate -= _SuppressDefaultClick;
    }

    // Without any handler, the panel would log each click.
    private static void _SuppressDefaultClick(Plane pPlane, Vector2 pPoint, bool pIsHolded) { }
}
