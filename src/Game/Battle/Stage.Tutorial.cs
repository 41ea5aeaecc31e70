using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Battle;

// Tutorial support: pausing the match and highlighting the objects that a step explains.
public sealed partial class Stage
{
    // Platforms within this many world units of the player are highlighted.
    private const float cNearHeight = .8f;

    /// <summary>Pauses the match for an explanation.</summary>
    public bool aTutorialPause
    {
        get;
        set
        {
            field = value;
            SetCharacterAnimation(!value);
        }
    }

    /// <summary>Blocks touches while the tutorial shows a message or makes the next jump itself.</summary>
    public bool aTutorialTouch { get; set; }

    /// <summary>Delays the start of the match while the tutorial pages are open.</summary>
    public bool aTutorialPopup { get; set; }

    /// <summary>True once the guided steps are over.</summary>
    public bool aControlTutorialEnd { get; set; }

    /// <summary>True once the tutorial has explained the revive.</summary>
    public bool aTutorialFirstDie { get; set; }

    public TutorialMission? aTutorialMission { get; set; }

    public void SetCharacterAnimation(bool pOn)
    {
        foreach (var view in aPlayers)
            view?.Object.InChildren<Animator>(includeInactive: true)?.Enabled = pOn;
    }

    public void ChangeLayerCharacter(bool pOn) =>
        aPlayers[0]?.Object.Layer = pOn ? RenderLayer.cTutorial : RenderLayer.cPlayer;

    /// <summary>Highlights only the platforms near the player: the others, and the ground, would cover the HUD.</summary>
    public void ChangeLayerBlock(bool pOn)
    {
        var platforms = vMap.vPlatformPool.Transform.Child(1);
        float height = aPlayers[0]?.Transform.Position.Y ?? 0;
        for (int i = 0; i < platforms.ChildCount; i++)
        {
            var platform = platforms.Child(i);
            bool isNear = Math.Abs(platform.Position.Y - height) < cNearHeight
                && platform.Object.Get<StageMapGroundPlatform>() is null;
            platform.Object.Layer = pOn && isNear ? RenderLayer.cTutorial : RenderLayer.cDefault;
        }
    }

    public void ResetTutorialLayer()
    {
        ChangeLayerCharacter(false);
        ChangeLayerBlock(false);
    }

    /// <summary>Adds a camera that draws the highlighted objects above the HUD.</summary>
    public void CreateTutorialCamera()
    {
        if (Scenes.Find("CharacterCamera")?.Get<Camera>() is not { } camera)
            return;
        var copy = ObjectUtil.InstantiateComponentObject(camera, camera.Transform.Parent!);
        copy.Depth = 4;
        copy.CullingMask = 1 << RenderLayer.cTutorial;
    }
}
