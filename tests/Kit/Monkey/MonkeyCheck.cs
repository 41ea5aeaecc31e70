using Climbrace.Backend.Accounts;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// Something that must hold while a player plays. <see cref="MonkeyPlayer"/> creates every check and calls it with the
/// player's client entered. A check reports a failure by throwing <see cref="MonkeyPlayer.CreateFailure"/>.
/// </summary>
internal abstract class MonkeyCheck(MonkeyPlayer player)
{
    protected MonkeyPlayer Player => player;

    protected TestClient Client => player.Client;

    /// <summary>Called after every frame, so it must be fast.</summary>
    public virtual void AfterFrame()
    {
    }

    /// <summary>Called after every move, on whatever screen it ended.</summary>
    public virtual void AfterMove()
    {
    }

    /// <summary>Called when the player has been brought to rest in the lobby: before a duel and at the end.</summary>
    public virtual void InLobby()
    {
    }

    /// <summary>Called once, after the last move and <see cref="InLobby"/>. It may play on.</summary>
    public virtual void AtEnd()
    {
    }

    /// <summary>The one daily quest that can be claimed, once it is complete: the first without its reward.</summary>
    protected static Quest? FindCurrentDailyQuest(Account account) =>
        account.Quests.All.FirstOrDefault(quest =>
            quest is { Spec.aCategory: QuestCategory.Daily, State.IsRewarded: false });
}
