/*
 * Checks how ObjectUtil and ResourceUtil load, instantiate, place and find scene objects. Lamp is
 * the sample component, and its builder is registered once under Path, so both utilities can
 * create it by name. Each test starts a host, builds its scene through Place, and then compares
 * positions, identities or the collected log lines. Failed loads are expected to return null or an
 * empty text with a log line, not to throw.
 */
namespace Climbrace.Game.Tests.Foundation;

public class ObjectUtilTests
{
    private const string Path = "Test/Lamp";

    private sealed class Lamp : Component
    {
        public Lamp? vSpare, vBulb;
        /// <summary>
        /// Runs when the component is created in a scene and reports the links that are still
        /// empty.
        /// </summary>
        protected override void OnCreate() => this.CheckLinks([vSpare, vBulb]);
    }

    private static Lamp BuildLamp()
    {
        var lamp = new Lamp();
        // Linking the lamp to itself fills both fields, so a built lamp logs nothing and tests can
        // compare the full log. The offset 3, 4 shows later whether a template's own position was
        // kept.
        lamp.vSpare = lamp.vBulb = lamp;
        return new SceneObject("Lamp").At(3, 4).With(lamp);
    }

    /// <summary>
    /// A static constructor registers the path once, whereas xUnit creates a new instance of the
    /// class for each test.
    /// </summary>
    static ObjectUtilTests() => Templates.Add(Path, BuildLamp);

    private static SceneObject Place(string name, params ReadOnlySpan<INode> children) =>
        Scenes.Place(new SceneObject(name, children));

    [Fact]
    public void LoadFailuresAreLogged()
    {
        using var host = TestHost.Start();
        ContentFiles.Current = new ContentFiles().With("Test/Note", "text");

        Assert.Equal("text", ResourceUtil.LoadString("Test/Note"));
        Assert.Equal("", ResourceUtil.LoadString("Test/Nothing"));
        // The path exists but holds text, which is a different failure from a missing path and has
        // its own message.
        Assert.Null(ResourceUtil.InstantiateComponentObject<Lamp>("Test/Note"));
        Assert.Null(ResourceUtil.InstantiateComponentObject<Text>(Path));
        Assert.Null(ResourceUtil.InstantiateComponentObject<Lamp>(Path, null));
        // ObjectUtil reports a missing path in its own words, unlike ResourceUtil above.
        Assert.Null(ObjectUtil.InstantiateComponentObject<Lamp>("Test/Nothing"));

        Assert.Equal(
            [
                "can't load resource \"Test/Nothing\"",
                "can't load resource \"Test/Note\" as SceneObject",
                $"can't find component Text in resource object \"{Path}\"",
                "InstantiateComponentObject parent is null!",
                "Cannot Load Prefab Test/Nothing",
            ],
            host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void AMissingLinkIsLoggedWithItsOwner()
    {
        using var host = TestHost.Start();
        // Only the lamp that joins Hall is checked. The one in vSpare never enters a scene, so its
        // own empty links are not reported.
        Place("Hall").Add(new Lamp { vSpare = new() });
        Assert.Equal(["vBulb is empty - Hall (Lamp)"], host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void AChildIsPlacedAtItsParentUnlessItKeepsItsLocalTransform()
    {
        using var host = TestHost.Start();
        var parent = Place("Hall").At(10, 10);
        var template = Templates.Of(BuildLamp);

        // Plain instantiation under a parent discards the template's offset, so the child lands
        // exactly on 10, 10.
        Assert.Equal(new(10, 10, 0), ObjectUtil.AddChild(parent, template.Object).Transform.Position);
        Assert.Equal(
            new(10, 10, 0),
            ObjectUtil.InstantiateComponentObject(template, parent.Transform).Transform.Position);
        // Here the offset is kept: 10 + 3 and 10 + 4 give 13, 14.
        Assert.Equal(
            new(13, 14, 0),
            ObjectUtil.AddChildMaintainLocalTran(parent.Transform, template.Object).Transform.Position);
        // An explicit position replaces the template's offset instead of being added to it.
        Assert.Equal(
            new(1, 2, 0),
            ResourceUtil.InstantiateComponentObject(template, new(1, 2, 0), Quaternion.Identity).Transform.Position);
        Assert.Equal(
            new(5, 6, 0),
            ResourceUtil.InstantiateObject(Path, new(5, 6, 0), Quaternion.Identity)!.Transform.Position);
    }

    [Fact]
    public void TheRecursiveChildSearchIsDepthFirst()
    {
        using var host = TestHost.Start();
        Lamp below = BuildLamp(), next = BuildLamp();
        var hall = Place("Hall", new SceneObject("Shelf", below), next);

        // Only direct children are searched, so the lamp under Shelf is not seen.
        Assert.Same(next, ObjectUtil.FindChild<Lamp>(hall.Transform, pIsRecursive: false));
        // Shelf comes before next, and its subtree is finished first; a breadth-first search would
        // return next.
        Assert.Same(below, ObjectUtil.FindChild<Lamp>(hall.Transform, pIsRecursive: true));
        // The path runs from the object up to its root.
        Assert.Equal("Lamp@Shelf@Hall", ObjectUtil.GetObjectPathName(below.Transform));
    }

    [Fact]
    public void AComponentIsFoundByItsScenePathOrInstantiated()
    {
        using var host = TestHost.Start();
        var (template, lamp) = (Templates.Of(BuildLamp), BuildLamp());
        Place("Hall", lamp);
        Place("Cellar");

        Assert.Same(lamp, ObjectUtil.FindOrInstantiateComponentObject("Hall/Lamp", template));
        // Cellar exists but has no Lamp, so a new one is made from the template and the miss is
        // logged.
        Assert.NotSame(lamp, ObjectUtil.FindOrInstantiateComponentObject("Cellar", template));
        Assert.Equal(["can't find component Lamp in the scene object \"Cellar\""], host.Lines.Select(line => line.Text));
    }

    [Fact]
    public void AnObjectKeepsItsLocalTransformUnderTheCanvasRoot()
    {
        using var host = TestHost.Start();
        var item = Place("Item").At(3, 4).Scaled(6);
        ObjectUtil.SetParentCanvasRoot(item);
        // Without an object named CanvasTransRoot the call leaves the item at the top level.
        Assert.Null(item.Transform.Parent);

        var root = Place("CanvasTransRoot").At(10, 10).Scaled(2);
        ObjectUtil.SetParentCanvasRoot(item);

        // The local position stays 3, 4 and is not recalculated to hold the item where it was in
        // the world.
        Assert.Equal((root.Transform, new(3, 4, 0)), (item.Transform.Parent, item.Transform.LocalPosition));
        Assert.Equal(new(3), ObjectUtil.GetGlobalScale(item.Transform));
    }

    [Fact]
    public void ASingletonUnderTheSharedRootIsCreatedOnce()
    {
        using var host = TestHost.Start();
        var lamp = ObjectUtil.CreateSingletonComponentObject<Lamp>(Path, pIsChildOfSingletonRoot: true)!;
        // The path does not exist, which proves that the second call finds the lamp by its type
        // and loads nothing.
        Assert.Same(
            lamp,
            ObjectUtil.CreateSingletonComponentObject<Lamp>("Test/Nothing", pIsChildOfSingletonRoot: true));
        // The object is renamed to the full type name below the shared root.
        Assert.Equal($"{typeof(Lamp).FullName}@_Singletons", ObjectUtil.GetObjectPathName(lamp.Transform));
    }
}
