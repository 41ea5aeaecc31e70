/*
 * Loads sprites from small SVG files and checks the pixels that a Painter draws with them. Start
 * and the tests put their files into ContentFiles.Current, and Draw registers a paint callback and
 * captures the screen. In the captures Y grows upwards while in SVG it grows downwards, so an
 * image's top row has the highest Y. The large sprites guard ways of drawing that skip, simplify
 * or divide an image, so their expected pixels must hold however the image is split.
 */
using SkiaSharp;

namespace Climbrace.Host.Tests;

public class PainterTests
{
    /// <summary>
    /// A red square of 30 with a blue centre and a green upper left corner, each 10 wide. The
    /// slices are 10 as well, so each colour shows how its own region is stretched.
    /// </summary>
    private const string Button = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-15 -15 30 30" data-slice="10 10 10 10">
          <style>:root { --edge: #ff0000; }</style>
          <rect x="-15" y="-15" width="30" height="30" fill="var(--edge)"/>
          <g transform="translate(-5 -5)"><path d="M0 0H10V10H0Z" fill="#00f"/></g>
          <rect x="-15" y="-15" width="10" height="10" fill="#0f0"/>
        </svg>
        """;
    /// <summary>
    /// A symbol is loaded by the path of its file followed by its id, as in sheet/tall. It has no
    /// fill and is therefore black.
    /// </summary>
    private const string Sheet = """
        <svg xmlns="http://www.w3.org/2000/svg">
          <symbol id="tall" viewBox="0 -20 10 40"><rect y="-20" width="10" height="40"/></symbol>
        </svg>
        """;

    [Fact]
    public void ASpriteKnowsItsSizePivotAndSlicesBeforeItIsDrawn()
    {
        using var host = Start();
        var button = Resources.Load<Sprite>("Images0/Common/button")!;
        Assert.Equal((new RectF(-15, -15, 30, 30), new Edges(10, 10, 10, 10)), (button.Bounds, button.Slices));
        Assert.Equal(new RectF(0, -20, 10, 40), Resources.Load<Sprite>("Images0/Common/sheet/tall")!.Bounds);
        Assert.Same(button, Resources.Load<SpriteAtlas>("Images0/ScriptAccess/Atlas_Common")!["button"]);
        Assert.Null(Resources.Load<SpriteAtlas>("Images0/ScriptAccess/Atlas_Nothing"));
        // The missing atlas above gives null without a line in the log.
        Assert.Empty(host.Lines);

        // Names are case-sensitive, so this one is missing. It is requested twice but must be
        // logged once.
        Assert.Null(Resources.Load<Sprite>("Images0/Common/Button"));
        Assert.Null(Resources.Load<Sprite>("Images0/Common/Button"));
        Assert.Equal("missing resource Images0/Common/Button", Assert.Single(host.Lines).Text);
    }

    [Theory]
    [InlineData("<svg")]
    [InlineData("<svg viewBox=\"0 0\"/>")]
    [InlineData("<svg viewBox=\"0 0 ten 10\"/>")]
    public void AMalformedSvgIsLoggedAndLoadsAsNull(string file)
    {
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/Common/button", file);
        Assert.Null(Resources.Load<Sprite>("Images0/Common/button"));
        // The message names the sprite, and Load gives null instead of throwing.
        Assert.StartsWith("sprite Images0/Common/button cannot be read: ", host.Lines[0].Text);
    }

    [Fact]
    public void AStretchedSpriteKeepsItsBordersAndFollowsItsMatrix()
    {
        using var host = Start();
        var button = Resources.Load<Sprite>("Images0/Common/button");
        // The rectangle lands on X 50 to 150 and Y 30 to 70. With borders of 10, the blue centre
        // reaches from 60 to 140 and from 40 to 60, so 65 55 is blue and 65 65, in the upper
        // border, is red.
        using var screen = Draw(host, painter =>
            painter.Stretch(button, Matrix4x4.CreateTranslation(100, 50, 0), new(-50, -20, 100, 40), Color.White));

        Assert.Equal(SKColors.Lime, screen.At(55, 65));    // the upper left corner is still 10 wide
        Assert.Equal(SKColors.Red, screen.At(65, 65));
        Assert.Equal(SKColors.Blue, screen.At(65, 55)); // the centre is stretched
        Assert.Equal(SKColors.Blue, screen.At(135, 45));
        Assert.Equal(SKColors.Red, screen.At(145, 35));
        Assert.Equal(SKColors.Black, screen.At(45, 50));
        Assert.Equal(SKColors.Black, screen.At(100, 75));
    }

    [Fact]
    public void FillClipAndOpacityAffectOnlyTheirOwnArea()
    {
        using var host = Start();
        var bar = Resources.Load<Sprite>("Images0/Common/sheet/tall");
        using var screen = Draw(host, painter =>
        {
            painter.Fill(Matrix4x4.Identity, new(0, 0, 200, 100), Color.White);
            // A quarter filled from the right covers X 75 to 100, so 70 stays white and 80 is
            // black.
            painter.Fill(bar, Matrix4x4.Identity, new(0, 0, 100, 20), FillFrom.Right, .25f, Color.White);
            painter.Clip(Matrix4x4.Identity, new(0, 40, 50, 20));
            // Ten times enlarged, the bar would cover X 0 to 100 and the whole height checked
            // here. Only the part within the clip, X 0 to 50 and Y 40 to 60, may appear.
            painter.Draw(bar, Matrix4x4.CreateScale(10) * Matrix4x4.CreateTranslation(0, 50, 0), Color.White);
            painter.Unclip();
            // Black at half opacity over white gives about 127.5.
            painter.Opacity = .5f;
            painter.Draw(bar, Matrix4x4.CreateTranslation(150, 50, 0), Color.White);
        });

        Assert.Equal((SKColors.White, SKColors.Black), (screen.At(70, 10), screen.At(80, 10)));
        Assert.Equal((SKColors.White, SKColors.Black, SKColors.White),
            (screen.At(20, 35), screen.At(20, 45), screen.At(55, 45)));
        Assert.InRange(screen.At(155, 50).Red, 126, 129);
    }

    /// <summary>Empty regions of a large sprite are skipped; isolated pixels must survive that.</summary>
    [Fact]
    public void ALargeSparseSpriteKeepsEveryPixel()
    {
        (int X, int Y)[] dots = [(0, 0), (31, 31), (32, 96), (63, 200), (150, 298), (299, 0), (299, 299)];
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/dots", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 300">
              {string.Concat(dots.Select(dot => $"<rect x='{dot.X}' y='{dot.Y}' width='1' height='1' fill='#fff'/>"))}
            </svg>
            """);
        using var screen = Draw(host, painter => painter.Draw(
            Resources.Load<Sprite>("Images0/dots"), Matrix4x4.CreateTranslation(100, 500, 0), Color.White));
        // The top of the image is at 500, so row 0 of the SVG is row 499 of the screen. The dot at
        // 31, 31 appears at 131, 468.
        Assert.All(dots, dot => Assert.Equal(SKColors.White, screen.At(100 + dot.X, 499 - dot.Y)));
        Assert.Equal(SKColors.Black, screen.At(250, 350));
    }

    /// <summary>Plain regions of a large sprite are drawn without its texture.</summary>
    [Fact]
    public void ALargeSpriteKeepsItsGradientTintAndDetails()
    {
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/sky", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 320">
              <linearGradient id="a" x2="0" y2="1">
                <stop stop-color="#f00"/><stop offset="1" stop-color="#00f"/>
              </linearGradient>
              <rect width="320" height="320" fill="url(#a)"/>
              <rect x="160" y="160" width="1" height="1" fill="#0f0"/>
            </svg>
            """);
        var sky = Resources.Load<Sprite>("Images0/sky");
        using var screen = Draw(host, painter =>
        {
            painter.Draw(sky, Matrix4x4.CreateTranslation(0, 320, 0), Color.White);
            painter.Fill(Matrix4x4.Identity, new(0, 400, 320, 320), Color.White);
            // Drawn over white at half opacity and with red halved by the tint. Red therefore
            // counts a quarter and blue a half, each on top of 127.5 from the background.
            painter.Draw(sky, Matrix4x4.CreateTranslation(0, 720, 0), new Color(.5f, 1, 1, .5f));
        });

        for (int y = 0; y < 320; y++)
        {
            // The gradient ends in blue at the bottom, where Y is 0. The half takes the colour at
            // the middle of a pixel row.
            float blue = 255 - 255 * (y + .5f) / 320;
            AssertNear(255 - blue, 0, blue, screen.At(100, y));
            AssertNear((255 - blue) / 4 + 127.5f, 127.5f, blue / 2 + 127.5f, screen.At(100, y + 400));
        }
        // Row 160 from the top of 320 rows is row 159 from the bottom.
        Assert.Equal(SKColors.Lime, screen.At(160, 159));

        static void AssertNear(float red, float green, float blue, SKColor color)
        {
            Assert.Equal(red, color.Red, 2f);
            Assert.Equal(green, color.Green, 2f);
            Assert.Equal(blue, color.Blue, 2f);
        }
    }

    /// <summary>Large sprites are drawn in parts, whose corners are rounded.</summary>
    [Fact]
    public void ARotatedLargeSpriteHasNoGaps()
    {
        const int size = 640;
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/board", $"""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="{-size / 2} {-size / 2} {size} {size}">
              <rect x="{-size / 2}" y="{-size / 2}" width="{size}" height="{size}" fill="#fff"/>
              {string.Concat(Enumerable.Range(0, 40).Select(i =>
                  $"<rect x='{i * 97 % size - size / 2}' y='{i * 61 % size - size / 2}' width='1' height='1' fill='#ccc'/>"))}
            </svg>
            """);
        var board = Resources.Load<Sprite>("Images0/board");
        float angle = 0;
        // The callback reads the captured angle whenever it draws, so changing the variable turns
        // the board for the next capture.
        Drawn.Show(painter => painter.Draw(
            board, Matrix4x4.CreateRotationZ(angle) * Matrix4x4.CreateTranslation(360, 640, 0), Color.White));

        // Tries the angles from 1 to 9 radians.
        while (++angle < 10)
        {
            using var screen = ScreenCapture.Take(host);
            // The square checked reaches 220 from the centre and its corners about 311. That is
            // less than the board's 320, so it stays inside at any angle. The grey dots are 204,
            // so a red value below 200 means that the black background shows through.
            for (int y = 420; y < 860; y++)
                for (int x = 140; x < 580; x++)
                    Assert.InRange(screen.At(x, y).Red, 200, 255);
        }
    }

    /// <summary>Small sprites share a texture, and filtering reads beyond the edges of an enlarged one.</summary>
    [Fact]
    public void SpritesDoNotBleedIntoTheirNeighboursInATexture()
    {
        // Widths and heights vary from 8 to 67, so the sprites do not fit together in a regular
        // grid. The rectangle of 100 below exceeds them all, so the colour reaches every edge.
        var sizes = Enumerable.Range(0, 200).Select(i => new SKSizeI(8 + i * 7 % 60, 8 + i * 11 % 60)).ToList();
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/sheet", $"""
            <svg xmlns="http://www.w3.org/2000/svg">
              {string.Concat(sizes.Select((size, i) => $"""
                <symbol id="{i}" viewBox="0 0 {size.Width} {size.Height}">
                  <rect width="100" height="100" fill="{(i % 2 == 0 ? "#f00" : "#0f0")}"/>
                </symbol>
                """))}
            </svg>
            """);
        var sprites = sizes.Select((_, i) => Resources.Load<Sprite>($"Images0/sheet/{i}")).ToList();
        using var screen = Draw(host, painter =>
        {
            for (int i = 0; i < sprites.Count; i++) // red ones on the left, green ones on the right
            {
                var place = Matrix4x4.CreateTranslation(i % 2 * 360, 100 + i * 5, 0);
                // Enlarging by a fraction makes filtering mix pixels at the edges. The widest
                // sprite is then about 77 wide, so the two colours stay in their own halves.
                painter.Draw(sprites[i], Matrix4x4.CreateScale(1.15f) * place, Color.White);
            }
        });

        // Any green on the left or red on the right must have come from a neighbour in the
        // texture.
        for (int y = 0; y < 1280; y++)
            for (int x = 0; x < 360; x++)
                Assert.Equal((0, 0), (screen.At(x, y).Green, screen.At(x + 360, y).Red));
    }

    private static TestHost Start()
    {
        var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Images0/Common/button", Button)
            .With("Images0/Common/sheet", Sheet);
        return host;
    }

    /// <summary>
    /// The callback has to be registered before the capture, which then shows what it draws. The
    /// caller disposes the result.
    /// </summary>
    private static ScreenCapture Draw(TestHost host, Action<Painter> draw)
    {
        Drawn.Show(draw);
        return ScreenCapture.Take(host);
    }
}
