using Climbrace.Game.Battle.Figures;
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The climbers, one template for each character and costume.</summary>
public static partial class BattleTemplates
{
    private static readonly (int Number, string Name)[] cCharacters =
        [(1001, "Runner"), (2001, "Hopper"), (3001, "Climber"), (4001, "Glider"), (5001, "Spark"), (6001, "Boulder")];

    private static void _RegisterPlayers()
    {
        foreach (var (number, name) in cCharacters)
            for (int costume = 1; costume <= 2; costume++)
            {
                string skin = $"{name}_{costume}";
                Templates.Add($"Prefabs0/Character/Stage_{number}_{costume}", () => Player(skin));
            }
    }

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
