namespace Climbrace.Game.Battle;

/// <summary>The hand beside the panel for taps. Each tap moves its next finger.</summary>
public sealed class NightHandControll : Component
{
    private Animator mAnim = null!;

    protected override void OnCreate() => mAnim = Object.Get<Animator>()!;

    /// <summary>The first tap has the number 1, like the layer of the animator with its finger.</summary>
    public void InputEvent(int pIndex)
    {
        Logger.Log($"InputEvent() index={pIndex}");
        mAnim.SetLayerWeight(pIndex, 1);
        mAnim.SetTrigger($"Finger{pIndex}");
    }
}
