namespace Climbrace.Toolkit;

/// <summary>A caption and a message. Unlike <see cref="CommonPopup"/>, it is not on the popup stack.</summary>
public sealed class MessageDialog : Component
{
    public Text vCaptionLabel = null!;
    public Text vMessageLabel = null!;

    protected override void OnStart() => this.CheckLinks([vCaptionLabel, vMessageLabel]);

    public void Show(string pCaption, string pMessage, Alignment pMessagePivot)
    {
        vCaptionLabel.Write(pCaption);
        vMessageLabel.Write(pMessage);
        vMessageLabel.Alignment = pMessagePivot;
        Object.Active = true;
    }
}
