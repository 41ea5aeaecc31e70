/*
 * Tests how scenes replace and overlap one another, how objects are found in them and how posted
 * messages arrive. The static constructor registers three scenes by name; a test requests one and
 * then steps the host, since a request alone changes nothing. Callbacks, messages and errors
 * collect in one static list, which lets a test compare their order as plain text. The list
 * outlives a test instance, so the constructor has to empty it.
 */
namespace Climbrace.Host.Tests;

public sealed class SceneTests : IDisposable
{
    private static readonly Global<Manager?> Main = new();
    private static readonly List<string> Lines = [];

    /// <summary>A singleton like the game's managers: the first instance survives, later ones are destroyed.</summary>
    private sealed class Manager : Component
    {
        protected override void OnCreate() => Main.Claim(this);
        protected override void OnDestroy() => Lines.Add("manager destroyed");
    }

    static SceneTests()
    {
        Scenes.Add("Lobby", () =>
        [
            Ui.Group("Managers").With(new Manager()),
            Ui.Group("Lobby", Ui.Group("Menu", Ui.Group("Shop"))).With(new CallbackRecorder(Lines)),
        ]);
        Scenes.Add("Broken", () => throw new InvalidOperationException("no such sprite"));
        Scenes.Add("Tip", () => [Ui.Group("Tip").With(new CallbackRecorder(Lines))]);
    }

    private readonly TestHost _host = TestHost.Start();

    /// <summary>
    /// Field initialisers run before this body, so lines written while the host starts are cleared
    /// as well.
    /// </summary>
    public SceneTests() => Lines.Clear();

    public void Dispose() => _host.Dispose();

    private void Load(string name)
    {
        Scenes.Load(name);
        _host.Step();
    }

    [Fact]
    public void ASceneSwitchDisablesDestroysCreatesAndNotifiesInThisOrder()
    {
        Load("Tip");
        Lines.Clear();
        Scenes.Loaded += name => Lines.Add($"loaded {name}");
        // This is only a request, so Tip is still active below. The step then runs a whole frame
        // of Tip, including its delayed start, before the swap. Lobby is created and enabled in
        // that same step but does not start in it.
        Scenes.Load("Lobby");
        Assert.Equal("Tip", Scenes.ActiveName);
        _host.Step();
        Assert.Equal("Lobby", Scenes.ActiveName);
        Assert.Equal(0, HostTime.SinceSceneLoad);
        Assert.Equal(
            "Tip start, Tip update, Tip late, Tip disable, Tip destroy, Lobby create, Lobby enable, loaded Lobby",
            string.Join(", ", Lines));
    }

    [Fact]
    public void ASingletonOutlivesScenesAndItsDuplicateIsDestroyed()
    {
        Load("Lobby");
        var first = Main.Value;
        Load("Lobby");
        _host.Step();
        Assert.Equal(first, Main.Value);
        Assert.Single(Lines, "manager destroyed");

        // A restart destroys the component and loads in one call: the next scene must not find the old one.
        Scenes.Destroy(first!);
        Load("Lobby");
        Assert.True(Main.Value is { } next && next != first);
    }

    [Fact]
    public void AnObjectCreatedBehindALoadingScreenOutlivesIt()
    {
        Load("Tip");
        var change = Scenes.LoadAsync("Lobby", additive: true);
        _host.Step();
        // Loading takes two steps here: after the first the progress is half and nothing of Lobby
        // can be found, after the second it is complete while Tip stays active.
        Assert.Equal((.5f, null), (change.Progress, Scenes.Find("Lobby")));
        _host.Step();
        Assert.Equal((1, "Tip"), (change.Progress, Scenes.ActiveName));

        // Placed while Tip is still the active scene, yet it must not vanish when Tip is unloaded.
        var made = Scenes.Place(new SceneObject("made"));
        Scenes.Unload("Tip");
        _host.Step();
        Assert.Equal(("Lobby", null, made), (Scenes.ActiveName, Scenes.Find("Tip"), Scenes.Find("made")));
    }

    [Fact]
    public void AReplacingLoadCancelsAPendingOne()
    {
        var slow = Scenes.LoadAsync("Lobby", additive: true);
        Load("Tip");
        _host.Step();
        // A progress of 1 says that the request is over, not that its scene exists: a cancelled
        // load also ends at 1, so code waiting for it does not hang.
        Assert.Equal((1, null), (slow.Progress, Scenes.Find("Lobby")));
    }

    [Fact]
    public void ASceneThatCannotBeBuiltLeavesTheOldOneAlone()
    {
        Load("Lobby");
        Scenes.OnException = (owner, ex) => Lines.Add($"{owner}: {ex.Message}");
        var change = Scenes.LoadAsync("Broken", additive: false);
        _host.Step();
        Assert.Equal((1, "Lobby", "scene Broken: no such sprite"), (change.Progress, Scenes.ActiveName, Lines[^1]));
        Assert.NotNull(Scenes.Find("Shop"));
    }

    [Theory]
    [InlineData("Shop", true)]
    [InlineData("Lobby/Menu/Shop", true)]
    [InlineData("Menu/Shop", true)]
    [InlineData("Lobby/Shop", false)]
    [InlineData("shop", false)]
    public void AnActiveObjectIsFoundByNameOrPath(string path, bool found)
    {
        Load("Lobby");
        Assert.Equal(found, Scenes.Find(path) is not null);
        // Shop itself stays active, but an inactive parent is enough to hide it from a plain
        // search. Lobby/Shop fails in both searches because it skips Menu.
        Scenes.Find("Menu")!.Active = false;
        Assert.Null(Scenes.Find(path));
        Assert.Equal(found, Scenes.Find(path, includeInactive: true) is not null);
    }

    private sealed class Receiver : Component
    {
        protected override bool OnMessage(string method, object? argument)
        {
            // Noted before the result is known, so a refused message such as OnOther shows up in
            // the list too.
            Lines.Add($"{method} {argument}");
            return method == "OnEvent";
        }
    }

    [Fact]
    public void MessagesFromAnyThreadArriveInOrderInTheNextFrame()
    {
        Scenes.Place(new SceneObject("Bridge").With(new Receiver()));
        var sender = new Thread(() =>
        {
            Scenes.Post("Bridge", "OnEvent", "1");
            Scenes.Post("Nobody", "OnEvent", "2");
            Scenes.Post("Bridge", "OnOther", "3");
        });
        sender.Start();
        sender.Join();
        // The sender has ended by now, so an empty list proves that posting only queues. The
        // message to Nobody must not hold up the one behind it.
        Assert.Empty(Lines);
        _host.Step();
        Assert.Equal(["OnEvent 1", "OnOther 3"], Lines);
        Assert.Equal(["no object Nobody for the message OnEvent", "Bridge has no receiver for OnOther"],
            _host.Lines.Select(line => line.Text));
    }
}
