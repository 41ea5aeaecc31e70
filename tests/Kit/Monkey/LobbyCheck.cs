using Climbrace.Backend.Accounts;
using Climbrace.Game.Lobby;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// The raised tab is that of the open menu, and an attention mark is shown when there is something to claim.
/// </summary>
internal sealed class LobbyCheck(MonkeyPlayer player) : MonkeyCheck(player)
{
    /// <summary>The marks are updated twice a second, and a new tab takes .2 s to rise.</summary>
    private const double UpdateSeconds = 1;

    public override void AfterMove()
    {
        if (!Player.IsAtRest || FindDifference() is null)
            return;
        Player.Tester.Wait(UpdateSeconds);
        if (Player.IsAtRest && FindDifference() is { } difference)
            throw Player.CreateFailure(difference);
    }

    private string? FindDifference()
    {
        var lobby = PVPLobbyMgr.sMain!;
        var named = lobby.vContents.vUnderButtons
            .Where(tab => tab.buttonSprite.Object.FindDescendant("Name")!.ActiveInHierarchy)
            .Select(tab => $"{(PVPLobbyMgr.ELobbyMenuType)tab.index}");
        string raised = string.Join(" and ", named);
        if (raised != lobby.GetCurrentMenuName())
            return $"The raised tab is \"{raised}\" while the menu is {lobby.GetCurrentMenuName()}";

        foreach (var (name, mark, isDue) in Client.ReadAccount(account => GetMarks(lobby.vContents, account)))
            if (mark.Active != isDue)
                return $"The mark \"{name}\" is {(mark.Active ? "shown" : "hidden")}, unlike the server's account";
        return null;
    }

    private static List<(string Name, SceneObject Mark, bool IsDue)> GetMarks(
        LobbyManagerContents contents, Account account)
    {
        var now = account.Time.Now;
        // The client learns of a new day at its next login. A day that began under a wrong date may not have come yet.
        if (account.Progress.LoginDay != DateOnly.FromDateTime(now.AddMinutes(account.Progress.ZoneOffset)))
            return [];
        return
        [
            ("daily quest", contents.vChallengeNewIcon, FindCurrentDailyQuest(account) is { IsComplete: true }),
            ("achievement", contents.vAchievementNewIcon,
                account.Quests.All.Any(quest =>
                    quest is { Spec.aCategory: QuestCategory.Achievement, IsComplete: true, State.IsRewarded: false })),
            ("attendance", contents.vAttendanceNewIcon,
                account.Attendance.Claims.Count < Attendance.Rewards.Count
                && account.Time.Today > account.Attendance.LastClaimDay),
            ("free rewards", contents.vFreeChargeNewIcon,
                IsFree(FreeRewardKind.Box) || IsFree(FreeRewardKind.Video)),
            ("box", contents.vTreasureBoxGiftIcon,
                account.Boxes.Lines.Any(line => line.IsStarted && !line.IsCooling(now))),
        ];

        bool IsFree(FreeRewardKind kind) =>
            !account.FreeRewards.Claims.TryGetValue(kind, out var last) || last.NextAt <= now;
    }
}
