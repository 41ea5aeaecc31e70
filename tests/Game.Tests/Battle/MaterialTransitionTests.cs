/*
 * Checks how a transition factor picks one of three stages, and how materials, sky textures and
 * ambient light then blend towards that stage. The first test reads the ambient colour straight
 * after placing the manager. The second lets the manager swap shared materials in a small scenery
 * tree, requests a new stage and steps the host clock through a half-finished blend, a pause and
 * the end.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class MaterialTransitionTests
{
    /// <summary>
    /// The stage limits are inclusive at the bottom: 59.9 still gives stage 0, 60 gives 1, 119.9
    /// stays at 1, and 120 or more gives 2.
    /// </summary>
    [Theory]
    [InlineData(59.9f, 0)]
    [InlineData(60, 1)]
    [InlineData(119.9f, 1)]
    [InlineData(120, 2)]
    [InlineData(500, 2)]
    public void AFactorChoosesItsStage(float factor, int stage)
    {
        using var host = TestHost.Start();

        var manager = Scenes.Place(
            new SceneObject("Transition").With(new MaterialTransitionManager { vTransitionFactor = factor }));

        Assert.Equal(manager.vAmbientColors[stage], RenderSettings.Ambient);
    }

    [Fact]
    public void MaterialsSkyAndLightBlendExceptDuringAPause()
    {
        using var host = TestHost.Start();
        Material[] materials = [new("Low"), new("Middle"), new("High")];
        // Alpha equals the stage index, so a blend's progress can be read as a number.
        for (int i = 0; i < 3; i++)
            materials[i].SetFloat("_Alpha", i);
        var sky = new Material("Sky");
        var manager = new MaterialTransitionManager
        {
            vMaterialTransitionSets = [new() { vLerpMaterials = [.. materials] }],
            vTextureTransitionSets = [new()
            {
                vTransitionMaterial = sky,
                vLerpTextures = [Load("Day"), Load("Dusk"), Load("Night")],
            }],
        };
        Scenes.Place(new SceneObject("Transition").With(manager));
        SpriteRenderer wall = NewRenderer(materials[0]), air = NewRenderer(sky), stranger = NewRenderer(new("Stranger"));
        Scenes.Place(new SceneObject("Scenery", wall, air, stranger).With(new MaterialTransition()));
        host.Step();
        // Renderers using a configured material receive the manager's own instance, recognisable
        // by its name suffix; the unlisted "Stranger" must keep its material.
        Scenes.FindOfType<MaterialTransition>()!.TryApplyTransition(wall.Transform.Parent!);
        Assert.Equal(["Low (MaterialTransition)", "Sky (TextureTransition)", "Stranger"],
            [wall.SharedMaterial!.Name, air.SharedMaterial!.Name, stranger.SharedMaterial!.Name]);

        // Factor 130 selects stage 2. After 2.5 seconds the blend is half done: alpha is halfway
        // from 0 to 2, which is 1, and the sky blends directly from Day to Night at 0.5.
        manager.UpdateTransition(130);
        host.Run(2.5);
        Assert.Equal(1, wall.SharedMaterial.GetFloat("_Alpha"), .02f);
        Assert.Equal(.5f, air.SharedMaterial.GetFloat("_blendPow1"), .01f);
        Assert.Equal(("Sky_Day", "Sky_Night"),
            (air.SharedMaterial.GetTexture("_sky0")!.Name, air.SharedMaterial.GetTexture("_sky1")!.Name));

        // Five seconds at scale zero would be enough to finish the blend, so an unchanged alpha
        // shows that it follows scaled time.
        HostTime.Scale = 0;
        host.Run(5);
        Assert.Equal(1, wall.SharedMaterial.GetFloat("_Alpha"), .03f);
        HostTime.Scale = 1;
        host.Run(3);
        Assert.Equal((2, 1), (wall.SharedMaterial.GetFloat("_Alpha"), air.SharedMaterial.GetFloat("_blendPow1")));
        Assert.Equal(manager.vAmbientColors[2], RenderSettings.Ambient);
        Assert.DoesNotContain(host.Lines, line => line.Level >= LogSeverity.Warning);

        static Sprite Load(string name) => Ui.SpriteAt($"Block/Sky_{name}")!;
        static SpriteRenderer NewRenderer(Material material) =>
            new SceneObject(material.Name).With(new SpriteRenderer { SharedMaterial = material });
    }
}
