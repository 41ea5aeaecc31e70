namespace Climbrace.Game.Battle;

/// <summary>Opens and closes the opponent's cut-in on the tagged animator states of the hyper skill.</summary>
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

/// <summary>Opens the opponent's cut-in when its state is entered, for controllers without tags.</summary>
public sealed class PlayerSkillBEnterBehaviour : StateHook
{
    private StagePlayer? mPlayer;

    public override void OnEnter(Animator animator, string tag)
    {
        mPlayer ??= animator.Object.InParents<StagePlayer>();
        mPlayer?.StartOppSkillEvent();
    }
}

/// <summary>Closes the opponent's cut-in when its state is left, for controllers without tags.</summary>
public sealed class PlayerSkillBExitBehaviour : StateHook
{
    private StagePlayer? mPlayer;

    public override void OnExit(Animator animator, string tag)
    {
        mPlayer ??= animator.Object.InParents<StagePlayer>();
        mPlayer?.ExitOppSkillEvent();
    }
}
