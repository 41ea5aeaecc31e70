using Climbrace.Game.Foundation;
using Climbrace.Game.Presentation;
using Climbrace.Game.Social;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>What a training match needs: standing still, and showing only what it explains.</summary>
public sealed partial class Stage
{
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
            view?.Object.InChildren<Animator>(inactiveToo: true)?.Enabled = pOn;
    }

    public void ChangeLayerCharacter(bool pOn) => aPlayers[0]?.Object.Layer = pOn ? RenderLayer.cTutorial : RenderLayer.cPlayer;

    /// <summary>Only the platforms that are on the screen: those in the pool stay as they are.</summary>
    public void ChangeLayerBlock(bool pOn) => vMap.vPlatformPool.Transform.Child(1).Object.Layer = pOn ? RenderLayer.cTutorial : RenderLayer.cDefault;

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
