using Climbrace.Host;

namespace Climbrace.Bench;

internal static class CloneBenchmarks
{
    private const int Copies = 15;
    private const int SpritesPerPlatform = 11;

    private sealed class View : Component;

    /// <summary>
    /// Time in ms to instantiate 15 platforms of 11 sprites each, as one frame does before a race. The sprite file is
    /// not cached yet. Returns the median over all platform kinds.
    /// </summary>
    public static double FifteenPlatformsMilliseconds()
    {
        using var host = TestHost.Start();
        string[] kinds = ["Normal", "Spring", "Mud", "BeltL", "BeltR"];
        return kinds.SelectMany(kind => (string[])[$"A_{kind}", $"B_{kind}"]).Select(Clone).Median();

        double Clone(string kind)
        {
            double elapsed = Measure.Milliseconds(() =>
            {
                var template = Templates.Of(() => Platform(kind));
                for (int i = 0; i < Copies; i++)
                    Scenes.Instantiate(template);
            });
            host.Step();
            return elapsed;
        }
    }

    private static View Platform(string kind)
    {
        string[] sprites = ["left", "middle0", "middle1", "right"];
        return new SceneObject("Platform", Ui.Repeat(SpritesPerPlatform, i => Part(sprites[i % sprites.Length])))
            .With(new View());

        SpriteRenderer Part(string sprite) =>
            new SceneObject("Part").With(new SpriteRenderer { Sprite = Ui.SpriteAt($"Platform/{kind}/{sprite}") });
    }
}
