namespace Climbrace.Game.Battle;

/// <summary>Opens the rival's cut-in with the state that begins his great skill, and closes it after the one that ends it.</summary>
public sealed class PlayerAnimBehaviour : StateHook
{
    private StagePlayer? mPlayer;

    public override void OnEnter(Animator animator, string tag)
    {
        mPlayer ??= animator.Object.InParents<StagePlayer>();
        if (tag == "SkillBStart")
            mPlayer?.StartOppSkillEvent();
    }

    public override void OnExit(Animator animator, string tag)
    {
        if (tag == "SkillBExit")
            mPlayer?.ExitOppSkillEvent();
    }
}

/// <summary>On the state itself, for controllers without tags.</summary>
public sealed class PlayerSkillBEnterBehaviour : StateHook
{
    private StagePlayer? mPlayer;

    public override void OnEnter(Animator animator, string tag)
    {
        mPlayer ??= animator.Object.InParents<StagePlayer>();
        mPlayer?.StartOppSkillEvent();
    }
}

/// <summary>On the state itself, for controllers without tags.</summary>
public sealed class PlayerSkillBExitBehaviour : StateHook
{
    private StagePlayer? mPlayer;

    public override void OnExit(Animator animator, string tag)
    {
        mPlayer ??= animator.Object.InParents<StagePlayer>();
        mPlayer?.ExitOppSkillEvent();
    }
}
