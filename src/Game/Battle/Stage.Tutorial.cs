using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Battle;

/// <summary>What a training match needs: standing still, and showing only what it explains.</summary>
public sealed partial class Stage
{
    private const float cNearHeight = .8f;

    /// <summary>The match stands still for an explanation.</summary>
    public bool aTutorialPause
    {
        get;
        set
        {
            field = value;
            SetCharacterAnimation(!value);
        }
    }

    /// <summary>Touches do not count: the training speaks to the player, or makes the next jump itself.</summary>
    public bool aTutorialTouch { get; set; }

    /// <summary>The match waits while the player reads what comes before it.</summary>
    public bool aTutorialPopup { get; set; }

    /// <summary>Nothing has to be explained any more.</summary>
    public bool aControlTutorialEnd { get; set; }

    /// <summary>The player knows that he is saved when he falls.</summary>
    public bool aTutorialFirstDie { get; set; }

    public TutorialMission? aTutorialMission { get; set; }

    public void SetCharacterAnimation(bool pOn)
    {
        foreach (var view in aPlayers)
            view?.Object.InChildren<Animator>(includeInactive: true)?.Enabled = pOn;
    }

    public void ChangeLayerCharacter(bool pOn) => aPlayers[0]?.Object.Layer = pOn ? RenderLayer.cTutorial : RenderLayer.cPlayer;

    /// <summary>Only the platforms next to the climber: the others, and the ground, would cover the interface.</summary>
    public void ChangeLayerBlock(bool pOn)
    {
        var (platforms, height) = (vMap.vPlatformPool.Transform.Child(1), aPlayers[0]?.Transform.Position.Y ?? 0);
        for (int i = 0; i < platforms.ChildCount; i++)
        {
            var platform = platforms.Child(i);
            bool isNear = Math.Abs(platform.Position.Y - height) < cNearHeight && platform.Object.Get<StageMapGroundPlatform>() is null;
            platform.Object.Layer = pOn && isNear ? RenderLayer.cTutorial : RenderLayer.cDefault;
        }
    }

    public void ResetTutorialLayer()
    {
        ChangeLayerCharacter(false);
        ChangeLayerBlock(false);
    }

    /// <summary>A second camera that shows what the tutorial points at above everything else.</summary>
    public void CreateTutorialCamera()
    {
        if (Scenes.Find("CharacterCamera")?.Get<Camera>() is not { } camera)
            return;
        var copy = ObjectUtil.InstantiateComponentObject(camera, camera.Transform.Parent!);
        copy.Depth = 4;
        copy.CullingMask = 1 << RenderLayer.cTutorial;
    }
}
