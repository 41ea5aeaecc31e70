namespace Climbrace.Game.Battle;

/// <summary>The hand beside the tap panel. Each tap animates the next finger.</summary>
public sealed class NightHandControll : Component
{
    private Animator mAnim = null!;

    protected override void OnCreate() => mAnim = Object.Get<Animator>()!;

    /// <param name="pIndex">The tap's number, from 1; also the animator layer of its finger.</param>
    public void InputEvent(int pIndex)
    {
        Logger.Log($"InputEvent() index={pIndex}");
        mAnim.SetLayerWeight(pIndex, 1);
        mAnim.SetTrigger($"Finger{pIndex}");
    }
}
