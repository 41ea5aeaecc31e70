namespace Climbrace.Game.Presentation;

/// <summary>The frame of a portrait: gold for the local player, blue for everyone else.</summary>
public sealed class PortraitFrame : Component
{
    public Image vFrame = null!;

    public bool aIsLocalPlayer
    {
        set => vFrame.Sprite = Ui.SpriteAt(value ? "Common/portrait" : "Common/portrait-rival");
    }
}
