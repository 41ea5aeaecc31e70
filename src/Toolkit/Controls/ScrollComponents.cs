namespace Climbrace.Toolkit;

/// <summary>A vertical drag pushes a list and disables the horizontal list around it.</summary>
public sealed class ChkDragDelta : Component, IDraggable
{
    public ScrollView scrollRect = null!;
    public ScrollView horizontalRect = null!;

    /// <summary>Velocity per pixel of a drag event's movement.</summary>
    public float scrollSpeed = .1f;

    void IDraggable.OnDrag(Pointer pointer)
    {
        var delta = pointer.Delta;
        if (Math.Abs(delta.X) < Math.Abs(delta.Y))
        {
            horizontalRect.Enabled = false;
            scrollRect.Velocity = new(0, delta.Y * scrollSpeed);
        }
        else if (delta.Y > 0)
        {
            scrollRect.Velocity = default;
        }
    }

    void IDraggable.OnEndDrag(Pointer pointer) => horizontalRect.Enabled = true;
}

/// <summary>Scales the initial velocity of its object's scroll view, once.</summary>
public sealed class ScrollRectSpeedControl : Component
{
    public float velocity = 1;

    protected override void OnStart() => Object.Get<ScrollView>()?.Velocity *= velocity;
}

/// <summary>A test aid that keeps its object's scroll view moving and logs the velocity in every frame.</summary>
public sealed class ScrollRectVelocityCtr : Component
{
    private static readonly Vector2 cVelocity = new(0, 1000);

    public ScrollView rect { get; private set; } = null!;

    protected override void OnCreate()
    {
        rect = Object.Get<ScrollView>()!;
        rect.Velocity = cVelocity;
    }

    protected override void OnUpdate()
    {
        rect.Velocity = cVelocity;
        Logger.Log(rect.Velocity);
    }
}
