namespace Climbrace.Game.Battle;

/// <summary>One emoticon over a climber's head or beside his place on the ladder. It goes by itself.</summary>
public sealed class StageEmoticonItem : Component
{
    public Animator vEmoticonAnim = null!;

    /// <summary>Begins anew when it still plays.</summary>
    public void PlayEmoticon()
    {
        vEmoticonAnim.ResetTrigger("PlayEmoticon");
        vEmoticonAnim.SetTrigger("PlayEmoticon");
    }

    public void StopEmoticon() => vEmoticonAnim.SetTrigger("Idle");
}
