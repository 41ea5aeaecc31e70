/*
 * Turns pointer events into calls that subclasses override: a press plays the sound and calls
 * PointerDown, a release calls PointerUp and then ButtonAction.
 */
namespace Climbrace.Game.Lobby;

/// <summary>A lobby button that sounds when it is pressed and acts when it is released.</summary>
public class PvpButton : Component, IPressable
{
    public enum PvpButtonType { CharacterInfo, Shop, Matching, Accessory, Ranking }

    public PvpButtonType vButtonType;
    public SoundRelayInspector vSoundRelay = null!;
    public Animator? anim;

    protected override void OnCreate()
    {
        this.CheckLinks([vSoundRelay]);
        // An animator that is already linked is kept; otherwise the object's own is used, and
        // there may be none.
        anim ??= Object.Get<Animator>();
    }

    public void OnPointerDown(Pointer pPointer)
    {
        vSoundRelay?.OnClickPlaySound();
        PointerDown();
    }

    public void OnPointerUp(Pointer pPointer)
    {
        PointerUp();
        // A cancelled press still gets its release animation, but triggers no action.
        if (!pPointer.IsCancelled)
            ButtonAction();
    }

    public virtual void ButtonAction() { }

    protected virtual void PointerDown() => anim?.SetTrigger("PressDown");

    protected virtual void PointerUp() => anim?.SetTrigger("PressUp");
}
