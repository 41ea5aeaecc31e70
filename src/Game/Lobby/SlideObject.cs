using static Climbrace.Game.Lobby.PVPLobbyMgr;

namespace Climbrace.Game.Lobby;

/// <summary>Slides the lobby's background by half the distance of the menus.</summary>
public sealed class SlideObject : Component
{
    private const float cParallax = .5f;
    private const float cSlideSeconds = .5f;

    /// <summary>The offset of the match menu for the current target, in canvas units.</summary>
    public float fDestPosX;

    private Slide mSlide;

    protected override void OnUpdate() => mSlide.Advance(Transform);

    public void MoveMenuObject(ELobbyMenuType pTarget)
    {
        Object.Active = true;
        fDestPosX = LobbyMenuPanel.GetOffset(ELobbyMenuType.MainLobby, pTarget);
        mSlide = new(Transform.LocalPosition.X, fDestPosX * cParallax, cSlideSeconds);
    }
}
