using Climbrace.Game.Foundation;
using Climbrace.Game.Presentation;

namespace Climbrace.Game;

/// <summary>Every folder's templates and scenes.</summary>
public static class GameTemplates
{
    public static void Register()
    {
        FoundationTemplates.Register();
        PresentationTemplates.Register();
    }
}
