using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game;

/// <summary>Every folder's templates and scenes.</summary>
public static class GameTemplates
{
    public static void Register()
    {
        AppTemplates.Register(); // with the scene that the client starts in
        FoundationTemplates.Register();
        PresentationTemplates.Register();
        CharacterTemplates.Register();
        BattleTemplates.Register();
        TutorialTemplates.Register();
        Catalogue.Register();
    }
}
