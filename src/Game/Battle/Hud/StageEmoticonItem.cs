namespace Climbrace.Game.Battle;

/// <summary>A pooled emoticon above a character or on a standings row. Its animation hides it again.</summary>
public sealed class StageEmoticonItem : Component
{
    public Animator vEmoticonAnim = null!;

    /// <summary>Restarts the animation if it is still playing.</summary>
    public void PlayEmoticon()
    {
        vEmoticonAnim.ResetTrigger("PlayEmoticon");
        vEmoticonAnim.SetTrigger("PlayEmoticon");
    }

    public void StopEmoticon() => vEmoticonAnim.SetTrigger("Idle");
}
