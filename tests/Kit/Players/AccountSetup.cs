using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;

namespace Climbrace.Kit;

/// <summary>Gives an account on the backend the progress that a test needs.</summary>
public static class AccountSetup
{
    extension(Account account)
    {
        public Account WithGold(int gold)
        {
            account.Wallet.Pay(Currency.Gold, account.Wallet.Gold, Reason.TestGrant);
            account.Wallet.Add(Currency.Gold, gold, Reason.TestGrant);
            return account;
        }

        public Account WithMoreDiamonds(int diamonds)
        {
            account.Wallet.Add(Currency.Diamonds, diamonds, Reason.TestGrant);
            return account;
        }

        /// <summary>Opens every stage up to this map number, with its opening reward already taken.</summary>
        public Account WithStagesUpTo(int mapNumber)
        {
            foreach (var map in VuzaMapSpecTable.get.aSpecs.Where(map => map.aSpecNo > 2 && map.aSpecNo <= mapNumber))
            {
                account.Channels.Wins[map.aOpenConditionChannel] = map.aOpenConditionValue;
                account.Channels.Rewarded.Add(Channels.ChannelOf(map));
            }
            return account;
        }

        /// <summary>Adds the character if it is missing, and sets the levels of its first stats.</summary>
        public Account WithCharacter(int number, params int[] levels)
        {
            levels.CopyTo((account.Characters.Find(number) ?? account.Characters.Add(number)).Factors, 0);
            return account;
        }

        /// <summary>Gives the character a new accessory of this grade in a slot.</summary>
        public Account Wearing(int character, VuzaAccSpec.Parts slot, int grade)
        {
            var parts = slot == VuzaAccSpec.Parts.Necklace ? slot : VuzaAccSpec.Parts.Ring;
            var spec = VuzaAccSpecTable.get.aAccSpecDic.Values
                .First(spec => spec.aPart == parts && (int)spec.aGrade == grade);
            account.Characters.Get(character).Slots[(int)slot - 1] =
                account.Accessories.Add(spec, TestWorld.StartTime).Serial;
            return account;
        }

        /// <summary>Marks today's daily quests as rewarded, which reveals the stages' own quests.</summary>
        public Account WithDailyQuestsDone()
        {
            // Otherwise the first login would start the day and reset them.
            if (account.IsNewDayDue)
                account.StartNewDay(new Random(1));
            var daily = account.Quests.All.Where(quest => quest.Spec.aCategory == VuzaQuestSpec.QuestCategory.Daily);
            foreach (var quest in daily.ToList())
                account.Quests.States[quest.Spec.aId] = new(quest.Goal, Completions: 1, IsRewarded: true);
            return account;
        }

        /// <summary>The goals of today's three challenges are reached, and nothing is claimed.</summary>
        public Account WithDailyGoalsReached()
        {
            if (account.IsNewDayDue)
                account.StartNewDay(new Random(1));
            account.Quests.Count(VuzaQuestSpec.QuestType.Win, amount: 4);
            account.Quests.Count(VuzaQuestSpec.QuestType.WinningStreak, amount: 4);
            account.Quests.Count(VuzaQuestSpec.QuestType.AccumHeight, account.Quests.HeightGoal);
            return account;
        }

        /// <summary>This many attendance days are claimed, the last of them today.</summary>
        public Account WithAttendanceDays(int days)
        {
            account.Attendance.Claims.Clear();
            account.Attendance.Claims.AddRange(Enumerable.Repeat(account.Time.Now, days));
            account.Attendance.LastClaimDay = days > 0 ? account.Time.Today : default;
            return account;
        }

        public Account WithStageQuestWins(int mapNumber, int wins)
        {
            account.Quests.States[VuzaQuestSpecTable.get.GetMainQuestByMap(mapNumber)!.aId] =
                new(wins, 0, IsRewarded: false);
            return account;
        }
    }
}
