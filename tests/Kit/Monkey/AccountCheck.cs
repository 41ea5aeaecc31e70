namespace Climbrace.Kit.Monkey;

/// <summary>Only the player's own decision may lead to another account, and a new process finds the same one.</summary>
internal sealed class AccountCheck(MonkeyPlayer player) : MonkeyCheck(player)
{
    /// <summary>
    /// Controls that lead to another existing account. The social network shows no dialog while it remembers a user.
    /// </summary>
    private static readonly string[] Choices = ["SimulatedLogin", "FaceBookPopup", "/Social", "Popup_AccountChoice"];

    private long? _account;
    private long _newestAccount;
    private int _actionsSeen;

    private long CurrentAccount => Client.ReadAccount(account => account.Number);

    public override void AfterMove()
    {
        // After a choice, the old lobby stays for a moment.
        bool isDeciding = HasTapped("LogOut") || Choices.Any(HasTapped);
        if (isDeciding ? Player.StaysAtRest() : Player.IsAtRest)
            InLobby();
    }

    public override void InLobby()
    {
        // The login choice also follows a social login that failed.
        bool hasLoggedOut = HasTapped("LogOut") || HasTapped("Login/Guest");
        bool hasChosen = Choices.Any(HasTapped);
        _actionsSeen = Client.Driver.Actions.Count;

        long current = CurrentAccount;
        if (_account is { } previous && current != previous && IsKept(previous)
            && !hasLoggedOut && !(hasChosen && IsAnotherPlayers(current, previous)))
        {
            throw Player.CreateFailure($"{Client} is in account {current} instead of {previous}");
        }
        _account = current;
        _newestAccount = Player.World.Store.QueryNumber("SELECT max(number) FROM account")!.Value;
    }

    public override void AtEnd()
    {
        Client.Driver.Record("kill");
        Client.Kill();
        Client.Launch();
        Player.ReturnToLobby();
    }

    private bool HasTapped(string control) =>
        Client.Driver.Actions.Skip(_actionsSeen).Any(action => action.StartsWith("tap") && action.Contains(control));

    private bool IsKept(long account) =>
        Player.World.Store.Exists("SELECT 1 FROM member WHERE account = $1", account);

    /// <summary>A social user without an account takes over the guest's, but not that of another social user.</summary>
    private bool IsAnotherPlayers(long current, long previous) =>
        current <= _newestAccount || IsOnAnotherDevice(current) || HasSocialUser(current) && HasSocialUser(previous);

    private bool HasSocialUser(long account) => Player.World.Store.Exists(
        "SELECT 1 FROM member WHERE account = $1 AND facebook_user IS NOT NULL", account);

    private bool IsOnAnotherDevice(long account) => Player.World.Store.Exists(
        "SELECT 1 FROM member JOIN device ON member = id WHERE account = $1 GROUP BY id HAVING count(*) > 1", account);
}
