using Climbrace.Backend;
using Climbrace.Backend.Accounts;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Kit.Monkey;

/// <summary>A day after the session, the player can collect by taps all that the server would pay.</summary>
internal sealed class RewardCheck(MonkeyPlayer player) : MonkeyCheck(player)
{
    private const int MaxRounds = 4;

    private static readonly string[][] Errands =
    [
        ["LobbyButtons/Attendance", "Popup_AttendanceExtend/Claim"],
        ["LobbyButtons/FreeCharge", "FaceBookPopup/Close", "FreeBox/Claim"],
        ["LobbyButtons/MailBox", "TakeAll"],
        ["LobbyButtons/MailBox", "Popup_Gift/Claim"],
        ["LobbyButtons/Quest", "Quest_Popup/Claim"],
        ["LobbyButtons/Achievement", "Popup_Achievement/Claim"],
        ["LobbyButtons/TreasureBox", "Line0/Button"],
        ["LobbyButtons/TreasureBox", "Line1/Button"],
        ["LobbyButtons/TreasureBox", "Line2/Button"],
        ["BottomSection/Shop", "Purchase_Price_Free", "Popup_PurchaseGoldDia/Buy"],
        ["BottomSection/Ranking", "Popup_RankingResult/Ok"], // last, because a first visit is explained and locks the menus
    ];

    public override void AtEnd()
    {
        Client.Quit();
        Player.World.Skip(TimeSpan.FromHours(25));
        for (int round = 0; round < MaxRounds; round++)
        {
            // Some rewards are offered only when the lobby opens.
            Client.Kill();
            Client.Launch();
            Player.ReturnToLobby();
            foreach (string[] errand in Errands)
                Collect(errand);
            if (Client.ReadAccount(FindRewards).Count == 0)
                return;
        }
        throw Player.CreateFailure($"{Client} cannot collect {string.Join(", ", Client.ReadAccount(FindRewards))}");
    }

    /// <summary>Repeats the taps for as long as they earn something.</summary>
    private void Collect(string[] errand)
    {
        int before;
        do
        {
            before = Client.ReadAccount(FindRewards).Count;
            if (before == 0)
                return;
            Player.CloseEverything();
            Player.TryTaps(errand);
            Player.Tester.Wait(seconds: 2);
            Player.CloseEverything();
        }
        while (Client.ReadAccount(FindRewards).Count < before);
    }

    /// <summary>Lists what the server's own rules would pay now. The account is a copy, which is not saved.</summary>
    private static List<string> FindRewards(Account account)
    {
        if (!account.Tutorial.IsFinished)
            return [];
        var time = account.Time;
        var dailyQuest = FindCurrentDailyQuest(account);
        List<string> rewards =
        [
            .. account.Mailbox.Gifts.Select(gift => $"gift {gift.Serial}"),
            .. account.Boxes.Lines.Where(line => line.IsStarted && !line.IsCooling(time.Now)).Select(line => $"box {line.Id}"),
            // The stages' own quests are shown only once the daily ones are done.
            .. account.Quests.All
                .Where(quest => quest is { IsComplete: true, State.IsRewarded: false })
                .Where(quest => quest.Spec.aCategory == QuestCategory.Achievement || quest == dailyQuest)
                .Select(quest => $"quest {quest.Spec.aId}"),
            .. account.Channels.OpenMaps.Where(map => !account.Channels.IsRewarded(map)).Select(map => $"stage {map.aSpecNo}"),
        ];
        if (account.League.UnclaimedPrize is not null)
            rewards.Add("league prize");
        AddIfPaid("attendance", () => account.Attendance.Claim(account.Attendance.Index, account.Attendance.Claims.Count + 1, time));
        AddIfPaid("free gold", () => account.Purchases.ClaimFreeGold(time.Now));
        AddIfPaid("free box", () => account.FreeRewards.Claim(FreeRewardKind.Box, time));
        return rewards;

        void AddIfPaid(string name, Action claim)
        {
            try
            {
                claim();
                rewards.Add(name);
            }
            catch (Refusal)
            {
                // not due
            }
        }
    }
}
