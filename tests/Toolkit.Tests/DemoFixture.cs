namespace Climbrace.Toolkit.Tests;

/// <summary>A headless client that shows one demo scene. A test fails if it leaves an error in the log.</summary>
public abstract class DemoFixture : IDisposable
{
    protected DemoFixture(string scene)
    {
        Scenes.Load(scene);
        Host.Run(.05);
    }

    protected TestHost Host { get; } = TestHost.Start();

    public void Dispose()
    {
        var errors = Host.Lines.Where(line => line.Level != LogSeverity.Info).ToList();
        Host.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(errors);
    }

    protected static T Find<T>(string name) where T : class => Scenes.Find(name, includeInactive: true)!.Get<T>()!;

    protected static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = .01f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, but was {actual}");

    protected static string TextOf(string name) => Find<Text>(name).Value.ToString();

    protected void Tap(string name) => Host.Tap(Scenes.Find(name)!);

    /// <summary>Presses, moves in ten frames, and keeps the pointer down.</summary>
    protected void DragAndHold(Vector2 from, Vector2 to)
    {
        Host.PointerDown(from.X, from.Y);
        for (int frame = 1; frame <= 10; frame++)
        {
            Input.PointerMove(Vector2.Lerp(from, to, frame / 10f));
            Host.Step();
        }
    }

    protected void Drag(Vector2 from, Vector2 to)
    {
        DragAndHold(from, to);
        Host.PointerUp(to.X, to.Y);
        Host.Step();
    }

    /// <summary>Draws the current frame, which the host otherwise skips.</summary>
    protected Texture Render()
    {
        string file = Path.GetTempFileName();
        Host.Screenshot(file);
        var frame = Texture.Decode(File.ReadAllBytes(file))!;
        File.Delete(file);
        return frame;
    }

    /// <summary>The errors logged so far, which then no longer fail the test.</summary>
    protected string[] TakeErrors()
    {
        string[] errors = [.. Host.Lines.Where(line => line.Level == LogSeverity.Error).Select(line => line.Text)];
        Host.ClearRecords();
        return errors;
    }
}
