using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Fills the parts of a window beside, above and below the <see cref="Screen"/> with a dimmed sky.</summary>
public static class WindowBackdrop
{
    // Tiles overlap by this many pixels, which hides their filtered edges.
    private const float Overlap = 2;

    private static readonly Color Dimmed = new(.3f, .28f, .42f);
    private static readonly Global<Material?> Current = new();

    /// <summary>A material with "_sky0" and, optionally, "_sky1" and "_blendPow1". Null leaves the bars black.</summary>
    public static Material? Sky { get => Current.Value; set => Current.Value = value; }

    /// <summary>Repeats the sky around the screen, mirrored at each edge so that there are no seams.</summary>
    internal static void Draw(Painter painter, SKCanvas canvas, SKPoint corner)
    {
        if (Sky is not { } sky || corner == default)
            return;
        int columns = (int)MathF.Ceiling(corner.X / Screen.Width);
        int rows = (int)MathF.Ceiling(corner.Y / Screen.Height);
        var tile = RectF.Around(default, Screen.Size + new Vector2(2 * Overlap));
        var center = new Vector2(corner.X, corner.Y) + Screen.Size / 2;

        int saved = canvas.Save();
        canvas.ClipRect(SKRect.Create(corner.X, corner.Y, Screen.Width, Screen.Height), SKClipOperation.Difference);
        painter.Begin(canvas, Matrix4x4.Identity, canvas.DeviceClipBounds);
        for (int row = -rows; row <= rows; row++)
            for (int column = -columns; column <= columns; column++)
            {
                if (row == 0 && column == 0)
                    continue;
                // The canvas has y downwards, so an upright tile is flipped.
                var matrix = Matrix4x4.CreateScale(column % 2 == 0 ? 1 : -1, row % 2 == 0 ? -1 : 1, 1);
                matrix.Translation = new(center + new Vector2(column, row) * Screen.Size, 0);
                painter.Stretch(sky.GetTexture("_sky0"), matrix, tile, Dimmed);
                painter.Stretch(sky.GetTexture("_sky1"), matrix, tile, Dimmed.Fade(sky.GetFloat("_blendPow1")));
            }
        painter.End();
        canvas.RestoreToCount(saved);
    }
}
