/*
 * Fills the template table with a builder for each character, costume and scene kind. Register
 * calls Add once per kind; Add turns the character list into paths and skin names and wraps the
 * matching builder, Lobby or Match, in a delegate that makes the rig and attaches its components.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Characters;

/// <summary>Registers each character's templates under the paths that the costume sheet uses.</summary>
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

    /// <summary>Registers a template for each character and costume. The builder receives the skin name.</summary>
    public static void Add(string pKind, Func<string, INode> pBuild)
    {
        foreach (var (number, name) in cCharacters)
            for (int costume = 1; costume <= 2; costume++)
            {
                // The number goes into the path and the name into the skin: (1001, "Runner") in
                // costume 2 gives Prefabs0/Character/Lobby_1001_2 with skin Runner_2. Declared
                // inside the loop, skin is a new variable on each pass, so each delegate keeps its
                // own value.
                string skin = $"{name}_{costume}";
                Templates.Add($"Prefabs0/Character/{pKind}_{number}_{costume}", () => pBuild(skin));
            }
    }

    public static CharacterRig Lobby(string pSkin)
    {
        var rig = CharacterRig.Build(pSkin);
        rig.With(new Animator(CharacterControllers.Lobby));
        // Receives the AnimPlay call that LobbyClips.Idle makes at 3.6 s, its last key; Match
        // attaches no such component.
        rig.With(new LobbyPlayerAnimEvent { idleMotionCount = cIdleMotionCount });
        rig.With(new PvpLobbyCharacter());
        return rig;
    }

    public static CharacterRig Match(string pSkin)
    {
        var rig = CharacterRig.Build(pSkin);
        rig.With(new Animator(CharacterControllers.Matching));
        return rig;
    }
}
