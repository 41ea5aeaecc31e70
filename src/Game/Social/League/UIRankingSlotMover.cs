namespace Climbrace.Game.Social;

/// <summary>Slides one slot of the league board between positions, and highlights it if it is the player's.</summary>
public sealed class UIRankingSlotMover : Component
{
    private const float cRowSpacing = 102;
    private const float cPositionsPerSecond = 8;
    private const float cLiftedScale = 1.05f;
    private const double cStepPause = .05;
    private const double cLandingPause = .1;
    private const int cPodiumSize = 3;

    private static readonly AssetInfo cStepSound = new("RANKING_POSITION", "Sounds0");
    private static readonly AssetInfo cHighlightSound = new("RANKING_GRADE", "Sounds0");

    public UIRankingMoveControl uIRankingMoveControl = null!;
    public SceneObject vfxShade = null!;

    /// <summary>The brief glow for a position below the podium.</summary>
    public SceneObject myCharacterVfx = null!;

    /// <summary>The lasting highlight for a position on the podium.</summary>
    public SceneObject myCharacterVfxHigh = null!;

    /// <summary>The position on the board, 0 at the top.</summary>
    public int slotIndex { get; private set; }

    public bool isMine { get; set; }

    protected override void OnCreate() =>
        this.CheckLinks([uIRankingMoveControl, vfxShade, myCharacterVfx, myCharacterVfxHigh]);

    /// <summary>Also undoes whatever an interrupted movement has left behind.</summary>
    public void ResetTo(int pPosition)
    {
        slotIndex = pPosition;
        isMine = false;
        vfxShade.Active = false;
        myCharacterVfx.Active = false;
        myCharacterVfxHigh.Active = false;
        Transform.LocalScale = Vector3.One;
        _Place(pPosition);
    }

    /// <summary>Moves one position at a time; each slot that is passed moves the opposite way.</summary>
    public IEnumerator MoveMySlot(int pPreRank, int pCurrentRank)
    {
        Transform.SiblingIndex = Transform.Parent!.ChildCount - 1;
        Transform.LocalScale = new(cLiftedScale);
        int direction = Math.Sign(pCurrentRank - pPreRank);
        for (int position = pPreRank; position != pCurrentRank; position += direction)
        {
            SoundManager.main?.PlayUi(cStepSound);
            uIRankingMoveControl.slots[position + direction].MoveOppSlot(position);
            yield return _SlideTo(position + direction);
            yield return new Wait(cStepPause);
        }
        Transform.LocalScale = Vector3.One;
        yield return new Wait(cLandingPause);
    }

    public void MoveOppSlot(int pTarget) => Run(_SlideTo(pTarget));

    public void MyVfxOn()
    {
        if (uIRankingMoveControl.lobbyMenuRanking.aIsTarget)
            SoundManager.main?.PlayUi(cHighlightSound);
        (slotIndex < cPodiumSize ? myCharacterVfxHigh : myCharacterVfx).Active = true;
    }

    private IEnumerator _SlideTo(int pPosition)
    {
        int origin = slotIndex;
        slotIndex = pPosition;
        for (float progress = 0; progress < 1;)
        {
            yield return null;
            progress = Math.Min(1, progress + HostTime.Delta * cPositionsPerSecond);
            _Place(float.Lerp(origin, pPosition, Curve.EaseInOut.Evaluate(progress)));
        }
    }

    private void _Place(float pPosition) => this.At(0, -pPosition * cRowSpacing);
}
