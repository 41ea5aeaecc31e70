/*
 * Calls the Register method of the listed template classes one after another, so that a single
 * call to GameTemplates.Register sets all of them up. It keeps no state and catches nothing, so an
 * exception in one call stops the calls after it. A new template class with its own Register
 * method is only included once it has a line here.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Characters;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;
using Climbrace.Game.Services;
using Climbrace.Game.Social;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game;

/// <summary>Registers the templates and scenes of all subsystems.</summary>
public static class GameTemplates
{
    public static void Register()
    {
        AppTemplates.Register(); // first, because the client starts in the first scene
        FoundationTemplates.Register();
        PresentationTemplates.Register();
        CharacterTemplates.Register();
        BattleTemplates.Register();
        LobbyTemplates.Register();
        RewardTemplates.Register();
        ShopTemplates.Register();
        OfferTemplates.Register();
        TutorialTemplates.Register();
        ServiceTemplates.Register();
        AccessoryTemplates.Register();
        BoxTemplates.Register();
        MatchingTemplates.Register();
        AttendanceTemplates.Register();
        QuestTemplates.Register();
        GiftTemplates.Register();
        FriendTemplates.Register();
        LeagueTemplates.Register();
        Catalogue.Register();
    }
}
