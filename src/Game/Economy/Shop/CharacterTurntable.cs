namespace Climbrace.Game.Economy;

/// <summary>Turns a character while the player drags it, and eases it back on release.</summary>
public sealed class CharacterTurntable : Component, IDraggable
{
    // The models are flat, so they cannot be shown from the side.
    private const float cMaxDegrees = 45;
    private const float cDegreesPerPixel = .5f;
    private const float cReturnSpeed = 8;

    public UiCharacter vCharacter = null!;

    private float mDegrees;
    private bool mIsDragged;

    protected override void OnCreate() => this.CheckLinks([vCharacter]);

    protected override void OnUpdate()
    {
        if (!mIsDragged)
            mDegrees *= MathF.Exp(-cReturnSpeed * HostTime.UnscaledDelta);
        vCharacter.Transform.LocalEuler = new(0, mDegrees, mDegrees * -.1f);
    }

    void IDraggable.OnBeginDrag(Pointer pPointer) => mIsDragged = true;

    void IDraggable.OnDrag(Pointer pPointer) =>
        mDegrees = Math.Clamp(mDegrees + pPointer.Delta.X * cDegreesPerPixel, -cMaxDegrees, cMaxDegrees);

    void IDraggable.OnEndDrag(Pointer pPointer) => mIsDragged = false;
}
