using static Climbrace.Game.Lobby.PVPLobbyMgr;

namespace Climbrace.Game.Lobby;

/// <summary>The base of the lobby's five menus: slides in when selected, and hides after sliding out.</summary>
public abstract class LobbyMenuPanel : Component, ILobbyMenuPanel
{
    private const float cSlideSeconds = .25f;

    /// <summary>Whether this is the selected menu. A menu that is sliding out is still active.</summary>
    public bool aIsTarget => mTarget == GetMenuType();

    private ELobbyMenuType mTarget = ELobbyMenuType.MainLobby;
    private Slide mSlide;

    // The late update leaves OnUpdate to the menus.
    protected sealed override void OnLateUpdate()
    {
        if (mSlide.Advance(Transform))
            SetActive(aIsTarget);
    }

    /// <summary>The x position of a menu while another is selected, in canvas units.</summary>
    public static float GetOffset(ELobbyMenuType pMenu, ELobbyMenuType pSelected) =>
        (pMenu - pSelected) * Theme.ScreenWidth;

    public abstract ELobbyMenuType GetMenuType();

    public virtual void SetActive(bool pActive) => Object.Active = pActive;

    public virtual void MoveMenuObject(ELobbyMenuType pPosX)
    {
        var previous = mTarget;
        mTarget = pPosX;
        if (aIsTarget && !Object.Active)
        {
            // A hidden menu does not follow the slides, so it may have been left on the wrong side.
            this.At(GetOffset(GetMenuType(), previous), 0);
            SetActive(true);
        }
        if (Object.Active)
            mSlide = new(Transform.LocalPosition.X, GetOffset(GetMenuType(), pPosX), cSlideSeconds);
    }
}
