using Climbrace.Backend.Accounts;

namespace Climbrace.Kit;

/// <summary>The way through the league menu, by taps.</summary>
public static class LeagueActions
{
    extension(Account account)
    {
        /// <summary>Puts the player into today's period of a league. A height counts as one earlier race.</summary>
        public Account InLeague(int grade, int height = 0)
        {
            account.League.Grade = grade;
            account.League.Day = account.Time.Today;
            account.League.Entries = height > 0 ? 1 : 0;
            account.League.BestHeight = height;
            return account;
        }
    }

    extension(TestClient client)
    {
        public void OpenLeague()
        {
            client.Driver.Tap("BottomSection/Ranking");
            client.Driver.Wait(.5);
        }

        /// <summary>Leaves the league menu and opens it again, which requests the standings.</summary>
        public void ReopenLeague()
        {
            client.Driver.Tap("BottomSection/Matching");
            client.Driver.Wait(.5);
            client.OpenLeague();
        }

        /// <summary>Uses the free entry and steps until the countdown has ended.</summary>
        public void StartLeagueRace()
        {
            client.Driver.Tap("Entry/Race");
            client.Driver.Tap("SelectCharacter/Enter");
            client.WaitForRace();
        }
    }
}
