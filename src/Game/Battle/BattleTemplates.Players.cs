/*
 * Builds a climber for a given skin and registers that builder under "Stage". The animator and the
 * event handler sit on the figure, the StagePlayer on the outermost object, and CharacterRoot
 * between them can be moved without moving the player.
 */
using Climbrace.Game.Battle.Figures;
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The climbers, one template for each character and costume.</summary>
public static partial class BattleTemplates
{
    private static void _RegisterPlayers() => FigureTemplates.Add("Stage", Player);

    public static StagePlayer Player(string pSkin)
    {
        var player = new StagePlayer();
        var figure = Figure.Build(pSkin);
        figure.With(new StagePlayerEventHandler());
        player.vAnimator = figure.With(new Animator(FigureControllers.Race));
        player.vCharacterRoot = new SceneObject("CharacterRoot", figure).Transform;
        var view = new SceneObject("Player", player.vCharacterRoot.Object) { Layer = RenderLayer.cPlayer };
        return view.With(player);
    }
}
