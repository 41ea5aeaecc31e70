/*
 * Checks the debugging aids of the debug demo scene: overlays, temporary shapes, hidden guide
 * objects, keys, and helpers for logging, text files and XML. Overlay tests advance the host by
 * exact times and read the resulting label text, while shape tests render a frame and sample its
 * pixels. Tests that provoke errors take them out of the log, because the fixture fails on those
 * left behind.
 */
using System.Xml;

namespace Climbrace.Toolkit.Tests;

public sealed class DebugTests() : DemoFixture(DebugDemo.cScene)
{
    [Fact]
    public void FrameRatesAreAveragedEachSecondAndFreezeWithTheGame()
    {
        HostTime.Scale = .5f;
        // 200 frames of 1/32 second make 6.25 seconds, enough for several averages. At half time
        // scale two displays still show 32, but FpsGuiText measures scaled time and shows 64.
        for (int frame = 0; frame < 200; frame++)
            Host.Step(1 / 32f);
        Assert.Equal(("FPS 32.00 (32.00)", "32.00 (32.00) FPS"), (TextOf("FPSDisplay"), TextOf("FpsLabel")));
        Assert.Equal(64, float.Parse(TextOf("FpsGuiText")["FPS ".Length..]), .01f);

        Find<FpsLabel>("FpsLabel").vIsOnlyShowAverage = true;
        // One frame of 1/8 second changes the current rate to 8, while the average stays at 32
        // because its next refresh is not due yet.
        Host.Step(1 / 8f);
        Assert.Equal(("FPS 32.00 (8.00)", "32.00 FPS"), (TextOf("FPSDisplay"), TextOf("FpsLabel")));
        HostTime.Scale = 0;
        // At scale 0 even two more seconds leave the text as it was.
        Host.Run(2);
        Assert.Equal("FPS 32.00 (8.00)", TextOf("FPSDisplay"));
    }

    [Fact]
    public void TheExitKeyQuitsWhenItIsReleased()
    {
        Host.KeyDown(Key.X);
        Host.Step();
        Assert.Empty(Host.ProcessCalls);

        Host.KeyUp(Key.X);
        Host.Step();
        Assert.Equal(["quit"], Host.ProcessCalls);
    }

    [Fact]
    public void TheDeviceLabelsShowWhatTheWindowReported()
    {
        Hardware.Graphics = new("Card", ShaderLevel: 46, 1920, 1080, RefreshRate: 144);
        // The scene is loaded again because the fixture loaded it before the graphics data was
        // replaced.
        Scenes.Load(DebugDemo.cScene);
        Host.Run(.05);

        Assert.Matches(@"^Card\n\d+ MB VRAM\n[1-9]\d+ MB SRAM$", TextOf("SysInfo"));
        Assert.Matches(@"^Gpu =Card/  DeviceName =.*/   Ram =\d+/   ShaderLevel =46/   resolution =1920 x 1080 @ 144Hz$",
            TextOf("DeviceInfo"));
    }

    [Theory]
    [InlineData(true, "<color=#FF0000FF>old</color>\n<color=#0000FFFF>new</color>")]
    [InlineData(false, "<color=#0000FFFF>new</color>\n<color=#FF0000FF>old</color>")]
    public void MessagesStackAndExpireOneByOne(bool isTopDown, string both)
    {
        var stack = Find<StackLabelDebug>("Messages");
        stack.vIsTopDownWrite = isTopDown;
        // The alpha of .5 is not kept: the tag below ends in FF.
        stack.AddString("old", new(1, 0, 0, .5f));
        Host.Run(1);
        stack.AddString("new", new(0, 0, 1));
        Assert.Equal(both, TextOf("Messages"));

        // A message lives about two seconds. The first is now 2.1 seconds old and gone, the second
        // 1.1 seconds old and still shown.
        Host.Run(1.1);
        Assert.Equal("<color=#0000FFFF>new</color>", TextOf("Messages"));
        Host.Run(1);
        Assert.Equal("", TextOf("Messages"));
    }

    [Fact]
    public void ShapesAreDrawnWhereTheyBelongAndExpire()
    {
        // Serves as the baseline for counting the objects that the shapes add and later remove.
        int objects = Host.ObjectCount;
        DebugUtil.DrawAxis(new(-4, 0, -4), Quaternion.FromEuler(new(0, 90, 0)), 3, pDuration: 0, pDepthTest: false);
        DebugUtil.DrawCircleY(new(2, 0, 0), 5, Color.White, pDuration: 1, pDepthTest: true);
        DebugUtil.DrawPlaneY(new(-2, -8, 4, 2), 1, Color.Black, pDuration: 1, pDepthTest: true);

        using var frame = Render();
        // A yaw of 90 turns the X axis toward -Z and the Z axis toward +X, so red lies at z = -6
        // and blue at x = -2. The axes have no duration and must be rendered before the next step.
        Assert.Equal(new(1, 0, 0), PixelAt(new(-4, 0, -6)));
        Assert.Equal(new(0, 0, 1), PixelAt(new(-2, 0, -4)));
        // 5 * cos(.08) is about 4.98, so this point lies on the circle, close to its largest z.
        Assert.Equal(Color.White, PixelAt(new(2 + 5 * MathF.Sin(-.08f), 0, 4.98f)));
        Assert.Equal(Color.Black, PixelAt(new(0, 1, -8)));
        Host.Step();
        // The axes are gone; the circle leaves 36 objects and the plane 4, until their one second
        // is over.
        Assert.Equal(objects + 36 + 4, Host.ObjectCount);
        Host.Run(1.1);
        Assert.Equal(objects, Host.ObjectCount);

        Color PixelAt(Vector3 point)
        {
            var pixel = Camera.Main!.WorldToScreen(point);
            return frame[(int)pixel.X, (int)pixel.Y];
        }
    }

    [Fact]
    public void ASphereIsDrawnAsADiscOfItsSize()
    {
        DebugUtil.CreateSphere(new(0, 3, 0), pScale: 2);

        using var frame = Render();
        var center = Camera.Main!.WorldToScreen(new(0, 3, 0));
        // A scale of 2 means a radius of 1 unit, so the pixels per unit at this depth equal the
        // radius on screen. 1.1 radii is outside the disc, .8 inside.
        float radius = Camera.Main.PixelsPerUnitAt(center.Z);
        var background = frame[(int)center.X, (int)(center.Y + radius * 1.1f)];
        Assert.NotEqual(background, frame[(int)center.X, (int)center.Y]);
        Assert.NotEqual(background, frame[(int)(center.X + radius * .8f), (int)center.Y]);
    }

    [Theory]
    [InlineData(DebugObject.Action.InactivateOnPlay, false, true)]
    [InlineData(DebugObject.Action.HideOnPlay, true, false)]
    [InlineData(DebugObject.Action.Static, true, true)]
    public void ADebugObjectHidesItselfAsConfigured(DebugObject.Action action, bool isActive, bool isRendererEnabled)
    {
        var renderer = Scenes.Place(new SceneObject("Guide").With(new DebugObject { action = action })
            .With(new MeshRenderer()));
        Host.Step();

        Assert.Equal((isActive, isRendererEnabled), (renderer.Object.Active, renderer.Enabled));
    }

    [Fact]
    public void ATapDropsAnObjectOnTheGroundBelowIt()
    {
        // Renamed so that the search for "Coin" below finds the dropped one.
        Scenes.Find("Coin")!.Name = "FirstCoin";
        Assert.StartsWith("Tap the ground", TextOf("Count"));

        Host.Tap(200, 400);

        var coin = Scenes.Find("Coin")!.Transform.Position;
        // Z is replaced by the coin's height, so one comparison checks both the tapped pixel and
        // that the coin lies at height 0.
        AssertNear(new(200, 400, 0), Camera.Main!.WorldToScreen(coin) with { Z = coin.Y }, .1f);
        Assert.Equal("Object Count : 2", TextOf("Count"));
    }

    [Fact]
    public void TheKeyTPlaysTheFirstCutscene()
    {
        Host.Press(Key.T);
        Host.Run(.4);
        AssertNear(new(0, 4, 6), Scenes.Find("Diamond")!.Transform.Position, .1f);

        Host.Run(.5);
        Assert.Equal(["Play", "Shake~"], Host.Lines.Select(line => line.Text).TakeLast(2));
    }

    [Fact]
    public void OverlaysWithoutALabelReportItOnceAndCarryOn()
    {
        var bare = new SceneObject("Bare");
        bare.With(new FpsLabel()).With(new FpsGuiText()).With(new SysInfoLabel()).With(new FPSDisplay());
        Scenes.Place(bare.With(new StackLabelDebug())).AddString("lost", Color.White);
        Host.Run(1);

        string[] errors = TakeErrors();
        // Five components yield four errors, so one of them stays silent. A whole second of frames
        // adds no repeats.
        Assert.Equal(4, errors.Length);
        Assert.Contains("can't find vLabel - Bare (FpsLabel)", errors);
    }

    [Fact]
    public void ValuesAreFormattedAndChecked()
    {
        DebugUtil.Assert(true, "holds");
        DebugUtil.Assert(false, "broken");

        Assert.Equal(["Assert: broken"], TakeErrors());
        // Two decimals are kept at most and trailing zeros are dropped, so 1.234 gives 1.23 and 5
        // stays 5.
        Assert.Equal("(1.23,5)(0.5,0.5,0)",
            DebugUtil.LogVector(new Vector2(1.234f, 5)) + DebugUtil.LogVector(new Vector3(.5f, .5f, 0)));
        // Dividing by zero yields 0 instead of infinity.
        Assert.Equal((0, 1.5f), (SpHelper.Divide(1, 0), SpHelper.Divide(3, 2)));
    }

    [Fact]
    public void TextFilesRoundTripAndFailuresArePrinted()
    {
        string file = Path.GetTempFileName();
        var original = Console.Out;
        using var output = new StringWriter();
        // The helpers print failures to the console, which the whole process shares, so the writer
        // is put back in the finally block.
        Console.SetOut(output);
        try
        {
            FileUtil.WriteTextFile(file, "aé");
            // Writing appends a newline and uses UTF-8 without a byte order mark.
            Assert.Equal("aé\n"u8, File.ReadAllBytes(file));
            Assert.Equal("aé\n", FileUtil.ReadTextFile(file));

            // An ordinary file cannot act as a directory, so this write must fail. It prints its
            // error instead of throwing, and the failed read returns an empty string.
            FileUtil.WriteTextFile(Path.Combine(file, "child"), "x");
            Assert.Equal("", FileUtil.ReadTextFile(file + ".missing"));
            Assert.Matches("^The file could not be write:\r?\n.+\nThe file could not be read:\r?\n.+\n$",
                output.ToString());
        }
        finally
        {
            Console.SetOut(original);
            File.Delete(file);
        }
    }

    [Fact]
    public void XmlAttributesAreParsedOrRejected()
    {
        var document = new XmlDocument();
        // The values cover surrounding spaces, a thousands separator, an exponent, and an empty
        // attribute, which still counts as present.
        document.LoadXml("""<a count=" -7 " x="1,000.5" y="2e-1" empty=""/>""");
        var element = document.DocumentElement!;

        Assert.Equal(-7, XmlUtil.GetIntAttribute(element, "count"));
        Assert.Equal(new(1000.5f, .2f), XmlUtil.GetVector2Attributes(element, "x", "y"));
        Assert.Equal((true, false), (XmlUtil.HasAttribute(element, "empty"), XmlUtil.HasAttribute(element, "z")));
        Assert.Throws<XmlException>(() => XmlUtil.GetStringAttribute(element, "z"));
        // "1,000.5" is a valid coordinate but not a valid integer.
        Assert.Throws<FormatException>(() => XmlUtil.GetIntAttribute(element, "x"));
    }
}
