namespace Climbrace.Game.Economy;

/// <summary>Connects a box's animator to the opening sequence: triggers go in, clip events come out.</summary>
public sealed class TreasureBoxAnimController : Component
{
    public Animator vAnim = null!;

    private BoxRewardOpenMgr? mgr => Object.InParents<BoxRewardOpenMgr>();

    protected override void OnCreate() => this.CheckLinks([vAnim]);

    public void OnClickNextReward() => vAnim.SetTrigger("Action");

    public void CloseItemAnimation() => vAnim.SetTrigger("Close");

    public void OutItemAnimation() => vAnim.SetTrigger("Out");

    /// <summary>Clip event: the box has sprung open.</summary>
    public void OnFirstAutoAction() => mgr?.ShowRewardItem(pFirst: true);

    /// <summary>Clip event: the closed box has moved off the screen.</summary>
    public void OnMoveDownEnd() => mgr?.MoveDownEnd();

    /// <summary>Clip event: the screen has faded out.</summary>
    public void OnOutEnd() => mgr?.Clear();
}
