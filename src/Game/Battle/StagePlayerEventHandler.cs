/*
 * Gives the calls from a character's animation clips methods to land on: all of them have empty
 * bodies, so a call is accepted and nothing in the race changes, whatever view, state or index it
 * passes.
 */
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Takes the calls of a character's clips in the race, beside its animator.</summary>
public sealed class StagePlayerEventHandler : Component
{
    public void RotatePC(string? pView) { }
    public void PlayStepVfx() { }
    public void ScreenAction(string? pState) { }
    public void GetTouchTouchInputStart() { }
    public void GetTouchTouchInputEnd() { }
    public void WarpPoint() { }
    public void HideRenderMesh() { }
    public void ZoomInCam() { }
    public void ZoomOutCam() { }
    public void ZoomBasicCam() { }
    public void Spiraling() { }
    public void LiftUp() { }
    public void DissolveColor() { }
    public void DoPlayStartVFX(int pIdx) { }
}
