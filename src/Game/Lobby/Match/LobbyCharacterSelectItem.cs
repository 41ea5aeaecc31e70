namespace Climbrace.Game.Lobby;

/// <summary>One icon in a row of characters to choose from.</summary>
public sealed class LobbyCharacterSelectItem : Component
{
    public Image vCharIcon = null!;
    public Image vSelectEffect = null!;
    public SceneObject vLock = null!;
    public SceneObject vEmpty_Left = null!;
    public SceneObject vEmpty_Right = null!;

    public int aIdx { get; private set; }

    /// <summary>The character cannot be used here: it is not owned, or the stage does not admit it.</summary>
    public bool aLock { get; private set; }

    /// <summary>The player does not own the character.</summary>
    public bool aCharLock { get; private set; }

    /// <summary>Called with the icon's index when the player taps it.</summary>
    public Action<int>? aOnClickDelegate { get; set; }

    protected override void OnCreate() => this.CheckLinks([vCharIcon, vSelectEffect, vLock, vEmpty_Left, vEmpty_Right]);

    public void Init(int pIdx, int pCount, Sprite? pSprite, bool pCharLock = false, bool pIsAllowed = true)
    {
        aIdx = pIdx;
        aCharLock = pCharLock;
        aLock = pCharLock || !pIsAllowed;
        vSelectEffect.Object.Active = false;
        vCharIcon.Sprite = pSprite;
        vCharIcon.Object.Active = pSprite is not null;
        vCharIcon.Alpha = aLock ? Theme.DisabledAlpha : 1;
        vEmpty_Left.Active = pIdx == 0;
        vEmpty_Right.Active = pIdx == pCount - 1;
        vLock.Active = aLock;
    }

    public void OnClick() => aOnClickDelegate?.Invoke(aIdx);
}
