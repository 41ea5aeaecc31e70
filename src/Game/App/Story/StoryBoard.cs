namespace Climbrace.Game.App;

/// <summary>One animated scene of the story. Its clip calls <see cref="PlayNext"/> at the end.</summary>
public sealed class StoryBoard : Component
{
    public const float cCrossFadeSeconds = .4f;

    public int index;
    public Animator anim = null!;

    /// <summary>Seconds from the end of this board to the start of the next.</summary>
    public float trasitionTime;

    /// <summary>A part that is hidden when the board stops.</summary>
    public SceneObject? root;

    /// <summary>The last board stays visible after its end.</summary>
    public bool isLast;

    protected override void OnCreate() => this.CheckLinks([anim]);

    public void PlayStoryBoard()
    {
        Object.Active = true;
        anim.SetTrigger("Play");
    }

    public void StopStoryBoard() => root?.Active = false;

    public void PlayNext()
    {
        StoryMgr.Instance?.SwitchingBoard(index);
        if (isLast)
            return;

        // A still copy fades out above the next board.
        var copy = Scenes.Place(UiSnapshot.Of(Transform.Rect!), Transform.Parent);
        copy.Animated(UiMovement.FadeOut(cCrossFadeSeconds)).RunLater(() => Scenes.Destroy(copy.Object), cCrossFadeSeconds);
        Object.Active = false;
    }
}
