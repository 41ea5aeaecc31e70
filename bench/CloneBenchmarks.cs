using Climbrace.Host;

namespace Climbrace.Bench;

internal static class CloneBenchmarks
{
    private const int Copies = 15, Parts = 11;

    private sealed class View : Component;

    /// <summary>
    /// Fifteen platforms of one kind, as a single frame makes them before a race: an object with eleven pictures each, from a
    /// file that was not read before. Of all kinds the middle one counts.
    /// </summary>
    public static double Fifteen()
    {
        using var host = TestHost.Start();
        string[] kinds = ["Normal", "Spring", "Mud", "BeltL", "BeltR"];
        return kinds.SelectMany(kind => (string[])[$"A_{kind}", $"B_{kind}"]).Select(Clone).Median();

        double Clone(string kind)
        {
            double taken = Measure.Milliseconds(() =>
            {
                var template = Templates.Of(() => Platform(kind));
                for (int i = 0; i < Copies; i++)
                    Scenes.Instantiate(template);
            });
            host.Step();
            return taken;
        }
    }

    private static View Platform(string kind)
    {
        string[] pictures = ["left", "middle0", "middle1", "right"];
        return new SceneObject("Platform", Ui.Repeat(Parts, i => Part(pictures[i % pictures.Length]))).With(new View());

        SpriteRenderer Part(string picture) =>
            new SceneObject("Part").With(new SpriteRenderer { Sprite = Ui.SpriteAt($"Platform/{kind}/{picture}") });
    }
}
