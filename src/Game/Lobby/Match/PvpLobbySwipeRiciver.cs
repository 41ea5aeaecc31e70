namespace Climbrace.Game.Lobby;

/// <summary>Turns drags on its area into steps of the stage carousel or of the character selection.</summary>
public class PvpLobbySwipeRiciver : Component, IDraggable, IScrollable
{
    public enum SwipeRicieverType
    {
        /// <summary>Works like a scroll bar: the screen's width spans all stages, and right means later.</summary>
        World,

        /// <summary>A swipe to the left brings the next character.</summary>
        Character,
    }

    // A touchpad sends many wheel events for one gesture.
    private const double cWheelPause = .25;

    public SwipeRicieverType target;
    public AssetInfo vStageMoveSound = MatchMenuTemplates.cStageMoveSound;
    public AssetInfo vCharacterMoveSound = MatchMenuTemplates.cCharacterMoveSound;
    public LobbyMenuMatch vMenuMatch = null!;

    /// <summary>The drag distance of one stage step, in halves of a stage's share of the screen.</summary>
    public float dragSensitive = 2;

    // The pointer's x at the start of the drag or at its last step, in pixels.
    private float mDragPos;
    private Vector2 mEndPos;
    private double mNextWheelTime;

    protected override void OnCreate() => this.CheckLinks([vMenuMatch]);

    public void OnBeginDrag(Pointer pPointer) => mDragPos = pPointer.Position.X;

    public virtual void OnDrag(Pointer pPointer)
    {
        mEndPos = pPointer.Delta;
        if (target != SwipeRicieverType.World)
            return;

        int pageWidth = Screen.Width / vMenuMatch.vStage.aStageCount;
        float distance = pPointer.Position.X - mDragPos;
        if (Math.Abs(distance) <= dragSensitive * pageWidth / 2)
            return;
        _StepStage(Math.Sign(distance));
        mDragPos = pPointer.Position.X;
    }

    public virtual void OnEndDrag(Pointer pPointer)
    {
        if (target == SwipeRicieverType.Character)
            _StepCharacter(-Math.Sign(mEndPos.X));
    }

    public bool OnScroll(Pointer pPointer, Vector2 pLines)
    {
        if (HostTime.RealSinceStart < mNextWheelTime)
            return true;
        mNextWheelTime = HostTime.RealSinceStart + cWheelPause;
        int step = Math.Sign(pLines.X != 0 ? pLines.X : -pLines.Y);
        if (target == SwipeRicieverType.World)
            _StepStage(step);
        else
            _StepCharacter(step);
        return true;
    }

    private void _StepStage(int pStep)
    {
        SoundManager.main?.PlayUi(vStageMoveSound);
        vMenuMatch.vStage.SwitchStage(pStep);
    }

    private void _StepCharacter(int pStep)
    {
        int index = vMenuMatch.aSelectCharacterIdx + pStep;
        if (pStep == 0 || index < 0 || index >= vMenuMatch.vSelectCharacter.characters.Count)
            return;
        SoundManager.main?.PlayUi(vCharacterMoveSound);
        vMenuMatch.vSelectCharacter.SwitchCharacter(index);
    }
}

/// <summary>An area beside the character, where a tap also steps the selection.</summary>
public sealed class PvPLobbySwipeReceiverExtend : PvpLobbySwipeRiciver, IClickable
{
    /// <summary>The direction of the swipe: -1 or 1.</summary>
    public int vDirectionValue;

    /// <summary>A pointer that moves less than this in its last event counts as a tap. In pixels.</summary>
    public float vDragDistanceValue = 1;

    private bool mIsDrag;

    public override void OnDrag(Pointer pPointer)
    {
        mIsDrag = Math.Abs(pPointer.Delta.X) >= vDragDistanceValue;
        base.OnDrag(pPointer);
    }

    public override void OnEndDrag(Pointer pPointer)
    {
        if (mIsDrag)
            base.OnEndDrag(pPointer);
        mIsDrag = false;
    }

    public void OnPointerClick(Pointer pPointer)
    {
        if (!mIsDrag)
            vMenuMatch.vSelectCharacter.OnClickSwitchCharacter(vDirectionValue);
    }
}
