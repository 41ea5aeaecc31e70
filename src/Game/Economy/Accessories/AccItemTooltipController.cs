using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>Shows the tooltip of a tapped slot. It belongs on the parent of the slot buttons.</summary>
public sealed class AccItemTooltipController : Component
{
    /// <summary>The position of the tooltip's centre, from the tapped slot unless the position is fixed.</summary>
    public Vector3 vTooltipPosOffset;

    public bool vFixedPosition;
    public bool vShowActionButton = true;

    /// <summary>Without it, neither the tooltip's button nor an empty slot leads to the character menu.</summary>
    public LobbyMenuMatch? vLobbyMenuMatch;

    public bool aEnableTooltip { get; set; } = true;

    private AccItemTooltip? mTooltip;
    private VuzaAccSpec.Parts mSelectedParts;

    protected override void OnEnable() => HideTooltip();

    public void HideTooltip()
    {
        mTooltip?.Object.Active = false;
        mSelectedParts = VuzaAccSpec.Parts.None;
    }

    public void OnClickAccParts(CharAccButton pButton)
    {
        if (!aEnableTooltip)
            return;
        bool wasOpen = mSelectedParts == pButton.vParts;
        HideTooltip();
        if (pButton is { vUseAccSerial: true, aUserAcc: null })
        {
            mSelectedParts = pButton.vParts;
            GotoCharacter();
        }
        else if (!wasOpen && pButton.aAccSpec is { } spec)
            _ShowTooltip(pButton, spec);
    }

    /// <summary>Opens the character menu on the selected slot.</summary>
    public void GotoCharacter()
    {
        if (vLobbyMenuMatch is null)
            return;
        var parts = mSelectedParts;
        vLobbyMenuMatch.vSelectCharacter.OnClickCloseButton(); // the league menu may have opened the selection
        PVPLobbyMgr.sMain?.ShowLobbyCharacter(0, parts);
    }

    private void _ShowTooltip(CharAccButton pButton, VuzaAccSpec pAccSpec)
    {
        mSelectedParts = pButton.vParts;
        mTooltip ??= Scenes.Instantiate(Resources.Load<AccItemTooltip>(AccItemTooltip.cPath)!, Transform);
        mTooltip.SetAccSpec(pAccSpec);
        mTooltip.ShowActionButton(vShowActionButton, GotoCharacter);
        mTooltip.Transform.LocalPosition = vTooltipPosOffset + (vFixedPosition ? default : pButton.Transform.LocalPosition);
        mTooltip.Object.Active = true;
    }
}
