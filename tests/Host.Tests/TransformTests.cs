/*
 * Pins down the conventions of scene transforms: the order and sign of Euler angles, the direction
 * of LookAt, and what parenting keeps. Expected values are worked out by hand and compared with a
 * small tolerance, since rotations go through floating-point quaternions. xUnit creates an
 * instance per test case, so each case gets a fresh host.
 */
namespace Climbrace.Host.Tests;

public sealed class TransformTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();

    public void Dispose() => _host.Dispose();

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual}, not {expected}");

    [Theory]
    [InlineData(0, 0, 90, 0, 1, 0)] // +x rotates to +y
    [InlineData(0, 90, 0, 0, 0, -1)] // +x rotates towards the viewer
    [InlineData(90, 0, 90, 0, 0, 1)] // first about z, then about x
    [InlineData(90, 90, 90, 1, 0, 0)] // and then about y
    public void EulerAnglesRotateAboutZThenXThenY(float x, float y, float z, float toX, float toY, float toZ)
    {
        var item = new SceneObject("a").Transform;
        item.LocalEuler = new(x, y, z);
        Near(new(toX, toY, toZ), item.ToWorld(Vector3.UnitX));
    }

    [Fact]
    public void EulerAnglesRoundTripToTheSameRotation()
    {
        var item = new SceneObject("a").Transform;
        item.LocalEuler = new(20, -90, 300);
        // Angles are read back from 0 up to 360, so -90 returns as 270.
        Near(new(20, 270, 300), item.LocalEuler);

        // At x = -90, 90 and 270 different y and z give the same rotation, so the loop compares
        // rotations, not angles.
        for (int x = -90; x <= 270; x += 30)
            for (int y = 0; y < 360; y += 45)
                for (int z = 0; z < 360; z += 60)
                {
                    var rotation = Quaternion.FromEuler(new(x, y, z));
                    // q and -q are the same rotation, hence the absolute value.
                    float same = MathF.Abs(Quaternion.Dot(rotation, Quaternion.FromEuler(rotation.ToEuler())));
                    Assert.True(same > .9999f, $"{x} {y} {z}: {rotation.ToEuler()}");
                }
    }

    [Fact]
    public void LookAtPointsForwardAtTheTargetAndKeepsYUp()
    {
        var parent = new SceneObject("parent").At(1, 2, 3).Transform;
        parent.LocalEuler = new(10, 20, 30);
        var item = new SceneObject("a").Transform;
        item.SetParent(parent, keepWorld: false);
        item.LookAt(new(1, 2, -7));
        // The item sits at its parent's (1, 2, 3) and the target lies along -z, so one unit
        // forward is z = 2, whatever the parent's tilt.
        Near(new(1, 2, 2), item.ToWorld(Vector3.UnitZ));
        Near(new(1, 3, 3), item.ToWorld(Vector3.UnitY));
        // A target at the item's own position gives no direction; the world rotation becomes zero.
        item.LookAt(item.Position);
        Near(Vector3.Zero, item.Euler);
    }

    [Fact]
    public void ReparentingKeepsEitherTheWorldOrTheLocalTransform()
    {
        var parent = Scenes.Place(new SceneObject("parent").At(1, 2, 3)).Transform;
        parent.LocalScale = new(2);
        parent.LocalEuler = new(0, 0, 90);
        var item = Scenes.Place(new SceneObject("a").At(5, 6, 7)).Transform;

        item.SetParent(parent, keepWorld: true);
        Near(new(5, 6, 7), item.Position);
        Near(Vector3.Zero, item.Euler);
        Near(Vector3.One, item.Scale);

        item.LocalPosition = new(1, 0, 0);
        // Under the parent this was (1, 4, 3) in the world; detaching keeps the local numbers
        // instead.
        item.SetParent(null, keepWorld: false);
        Near(new(1, 0, 0), item.Position);
    }

    [Theory]
    [InlineData(0, "cab")]
    [InlineData(1, "acb")]
    [InlineData(9, "abc")]
    public void SettingTheSiblingIndexReordersTheChildren(int index, string order)
    {
        var parent = new SceneObject("parent", new SceneObject("a"), new SceneObject("b"), new SceneObject("c"))
            .Transform;
        parent.Child(2).SiblingIndex = index;
        Assert.Equal(order, string.Concat(parent.Children.Select(child => child.Object.Name)));
    }
}
