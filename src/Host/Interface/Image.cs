/*
 * A graphic that stores a sprite's name and draws nothing itself.
 */
namespace Climbrace.Host;

public sealed class Image : Graphic
{
    public string Sprite { get; set; } = "";

    protected internal override void Draw(Painter painter) { }
}
