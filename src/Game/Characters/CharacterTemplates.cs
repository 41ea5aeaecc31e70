using Climbrace.Game.Lobby;

namespace Climbrace.Game.Characters;

/// <summary>Every character in both its dresses, as the sheet of costumes names them.</summary>
public static class CharacterTemplates
{
    private const int cIdleMotionCount = 2;

    private static readonly (int Number, string Name)[] cCharacters =
        [(1001, "Runner"), (2001, "Hopper"), (3001, "Climber"), (4001, "Glider"), (5001, "Spark"), (6001, "Boulder")];

    public static void Register()
    {
        Add("Lobby", Lobby);
        Add("Match", Match);
    }

    /// <summary>A template for each character and dress, built from the name of its drawings.</summary>
    public static void Add(string pKind, Func<string, INode> pBuild)
    {
        foreach (var (number, name) in cCharacters)
            for (int dress = 1; dress <= 2; dress++)
            {
                string skin = $"{name}_{dress}";
                Templates.Add($"Prefabs0/Character/{pKind}_{number}_{dress}", () => pBuild(skin));
            }
    }

    public static CharacterRig Lobby(string pSkin)
    {
        var figure = CharacterRig.Build(pSkin);
        figure.With(new Animator(CharacterControllers.Lobby));
        figure.With(new LobbyPlayerAnimEvent { idleMotionCount = cIdleMotionCount });
        return figure;
    }

    public static CharacterRig Match(string pSkin)
    {
        var figure = CharacterRig.Build(pSkin);
        figure.With(new Animator(CharacterControllers.Matching));
        return figure;
    }
}
