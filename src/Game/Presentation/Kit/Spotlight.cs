namespace Climbrace.Game.Presentation;

/// <summary>Keeps an opening in a full-screen shade over its target. Only the opening lets touches through.</summary>
public sealed class Spotlight : Component
{
    private const float cPadding = 16;
    private const float cHandWidth = 130;
    private const float cMinHandHeight = 80;

    public Image vOpening = null!;
    public SceneObject vHand = null!;

    /// <summary>A node with a size, on any canvas. The opening follows it when it moves.</summary>
    public INode? aTarget { get; set; }

    protected override void OnCreate() => this.CheckLinks([vOpening, vHand]);

    protected override void OnLateUpdate()
    {
        if (aTarget?.Object.Alive()?.Transform.Rect is not { } target)
            return;

        var area = target.AreaIn(Transform);
        vOpening.Size = area.Size + new Vector2(2 * cPadding);
        vOpening.At(area.Center.X, area.Center.Y);

        // The hand extends to the lower right of its fingertip: it is mirrored near the right edge and raised near the
        // bottom edge.
        var screen = Transform.Rect!.Area;
        var tip = area.Center + area.Size * new Vector2(.35f, -.15f);
        tip.Y = Math.Max(tip.Y, screen.Bottom + cMinHandHeight);
        bool isMirrored = tip.X + cHandWidth > screen.Right;
        vHand.Transform.LocalScale = new(isMirrored ? -1 : 1, 1, 1);
        vHand.At(isMirrored ? area.Center.X : tip.X, tip.Y);
    }
}
