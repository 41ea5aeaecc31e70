namespace Climbrace.Game.Lobby;

/// <summary>
/// A page of the stage carousel. Its card shrinks and sinks as the page leaves the centre. The cards at the sides fade
/// while the menu slides, since they reach into the neighbouring menus.
/// </summary>
public sealed class StageModelRoot : Component
{
    /// <summary>The distance between pages in canvas units, over which a card reaches its smallest size.</summary>
    public const float cPageWidth = 340;

    private const float cSideScale = .6f;
    private const float cSideDrop = 130;

    /// <summary>The parent of the stage's card.</summary>
    public Transform transformRoot = null!;

    public CanvasGroup vFade = null!;

    public int index;
    public PvpLobbyStageInfo pvpLobbyStageInfo { get; set; } = null!;

    private ScrollView mView = null!;
    private LobbyMenuMatch mMenu = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([transformRoot, vFade]);
        mView = Object.InParents<ScrollView>()!;
        mMenu = Object.InParents<LobbyMenuMatch>()!;
    }

    // Measured from the viewport and not from the screen, so that the cards keep their size while the menu slides.
    protected override void OnLateUpdate()
    {
        float distance = Math.Min(1, Math.Abs(mView.Transform.ToLocal(Transform.Position).X) / cPageWidth);
        transformRoot.At(0, -cSideDrop * distance).Scaled(float.Lerp(1, cSideScale, distance));
        vFade.Alpha = 1 - distance * Math.Min(1, Math.Abs(mMenu.Transform.LocalPosition.X) / Theme.ScreenWidth);
    }

    /// <summary>Shows the card's details and quest if this is the selected page, and hides them otherwise.</summary>
    public void UpdateQuestInfo(int pCurrentStage) => pvpLobbyStageInfo.ChkQuestInfo(pCurrentStage == index);
}
