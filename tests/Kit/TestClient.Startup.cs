using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;
using Climbrace.Game.Social;

namespace Climbrace.Kit;

// Starting and restarting the game. The client always goes through the real loading scene and login.
public sealed partial class TestClient
{
    private string? _guestId;

    /// <summary>Whether the lobby is loaded and its loading tip is gone.</summary>
    public bool IsInLobby
    {
        get
        {
            using var scope = Enter();
            return Scenes.ActiveName == "BattleLobby";
        }
    }

    /// <summary>Adds to the account's balances on the backend, and optionally completes its tutorial.</summary>
    public void Grant(int gold = 0, int diamonds = 0, int paidDiamonds = 0, int craftPoints = 0, bool trained = false) =>
        ChangeAccount(account =>
        {
            account.Wallet.Add(Currency.Gold, gold, Reason.TestGrant);
            account.Wallet.Add(Currency.Diamonds, diamonds, Reason.TestGrant);
            account.Wallet.Add(Currency.PaidDiamonds, paidDiamonds, Reason.TestGrant);
            account.Wallet.Add(Currency.CraftPoints, craftPoints, Reason.TestGrant);
            if (trained)
                account.Tutorial.Skip();
        });

    /// <summary>Starts as a returning player who has finished the tutorial, and steps until the lobby is shown.</summary>
    /// <param name="prepare">Sets the account up on the backend before the login.</param>
    public void StartInLobby(Action<Account>? prepare = null)
    {
        ChangeAccount(account =>
        {
            account.Tutorial.Skip();
            // Marked as claimed but not paid, or closing the calendar would change the balances that tests expect.
            if (account.LastLogin is null)
                account.Attendance.Claim(account.Attendance.Index, day: 1, account.Time);
            prepare?.Invoke(account);
        });
        StartLoading();
        using (Enter())
            Preferences.SetInt(RankingCounsel.cRanking_Counsel, 1);
        World.RunUntil(() => IsInLobby);
    }

    /// <summary>
    /// Opens the loading scene as a returning player. It runs no frame; the account's tutorial progress decides where
    /// the loading ends.
    /// </summary>
    public void StartLoading()
    {
        SkipFirstRun();
        using var scope = Enter();
        Scenes.Load("Loading");
    }

    /// <summary>Stores the preferences of a device that has seen the story, settled its consents and logged in.</summary>
    public void SkipFirstRun()
    {
        string id = Id;
        using var scope = Enter();
        ReturningPlayer.SkipFirstRun(id);
    }

    /// <summary>Opens the launch scene, without running a frame. On a new client this is a first run.</summary>
    public void Launch()
    {
        using var scope = Enter();
        Scenes.Load("Launch");
    }

    /// <summary>Ends the game in order, unless it has already quit. <see cref="Launch"/> starts it again.</summary>
    public void Quit()
    {
        using (Enter())
            Device.Quit();
        Kill();
    }

    /// <summary>Ends the game without notice. Only flushed preferences survive for the next <see cref="Launch"/>.</summary>
    public void Kill()
    {
        using var scope = Enter();
        Boot(Host.Restart());
    }

    private string CreateGuestAccount()
    {
        byte[] device;
        using (Enter())
            device = Secret.Hash(Device.Id);

        using var scope = World.EnterBackend();
        var services = World.Servers.Services;
        return services.Store.Transaction(() =>
        {
            var member = services.Members.SignInAsGuest(device, country: "US");
            string nickname = char.ToUpperInvariant(Name[0]) + Name[1..];
            var account = services.Accounts.Find($"{member.Id}") ?? services.Accounts.Create(member, nickname);
            services.Accounts.Save(account);
            return account.Id;
        });
    }
}
