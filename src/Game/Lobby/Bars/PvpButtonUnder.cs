namespace Climbrace.Game.Lobby;

/// <summary>A tab of the bottom bar. The selected tab is wider, so the others move aside.</summary>
public sealed class PvpButtonUnder : PvpButton
{
    public enum Direction { Right, Left }

    private const float cMoveSeconds = .2f;

    /// <summary>The position in the bar, from the left.</summary>
    public int index;

    public Direction currentDirection;
    public Image buttonSprite = null!;
    public Sprite activeSrc = null!;
    public Sprite deactiveSrc = null!;
    public Animator buttonAnim = null!;

    /// <summary>The last tab grows to the left when it is selected; the others grow to the right.</summary>
    public bool aIsLast => index == (int)PVPLobbyMgr.ELobbyMenuType.Accessory;

    private Slide mSlide;
    private bool mIsSelected;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([buttonSprite, activeSrc, deactiveSrc, buttonAnim]);
    }

    // An animator forgets its parameters while the bar is hidden.
    protected override void OnEnable() => AnimTrigger(mIsSelected);

    // The league's guide disables the tabs while they still slide.
    protected override void OnDisable()
    {
        mSlide = default;
        this.At(0, 0);
    }

    protected override void OnUpdate() => mSlide.Advance(Transform);

    public override void ButtonAction()
    {
        var lobby = PVPLobbyMgr.sMain!;
        lobby.SetCurrentActiveUnderButton(index);
        lobby.LobbyButtonAction(vButtonType);
    }

    /// <summary>Slides to one of the two anchors of this tab's slot.</summary>
    public void Move(Direction pDirection)
    {
        currentDirection = pDirection;
        var slot = PVPLobbyMgr.sMain!.vContents.vUnderButtonPos[index].Transform;
        var anchor = slot.Child(pDirection == Direction.Left ? 0 : 1);
        if (Transform.Parent == anchor)
            return;

        float x = Transform.LocalPosition.X + Transform.Parent!.LocalPosition.X - anchor.LocalPosition.X;
        Transform.SetParent(anchor, keepWorld: false);
        this.At(x, 0);
        mSlide = new(x, pToX: 0, cMoveSeconds);
    }

    public void AnimTrigger(bool pIsOn)
    {
        mIsSelected = pIsOn;
        buttonSprite.Sprite = pIsOn ? activeSrc : deactiveSrc;
        buttonAnim.SetBool(aIsLast ? "ActiveL" : "ActiveR", pIsOn);
    }

    // A tab has no press animation: it rises when it is selected.
    protected override void PointerDown() { }

    protected override void PointerUp() { }
}
