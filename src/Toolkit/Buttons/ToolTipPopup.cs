namespace Climbrace.Toolkit;

/// <summary>A popup that is hidden, not destroyed, when it is closed.</summary>
public class ToolTipPopup : PopUpManagerObject
{
    protected override void OnCreate() { }

    public override void OnClickDestroy() => ClosePopUp();
}
