/*
 * Follows tutorial matches from play to the stored result, on the device and on the server, and
 * checks the steps, pauses and revives on the way. PlayUntil supplies steady tapping, while
 * RunUntil withholds it where a test needs the player to wait or fall. Values of the stage are
 * read before the scene changes to Matching, because they are reached through the stage.
 */
using Climbrace.Game.App;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Match.StageProtocol;
using static Climbrace.Game.Tutorial.TutorialVersion;

namespace Climbrace.Game.Tests.Tutorial;

public class TutorialMatchTests
{
    public static TheoryData<TutorialVersion, int> Matches =>
    [
        .. from version in Enum.GetValues<TutorialVersion>()
           from wins in Enumerable.Range(0, 3)
           select (version, wins)
    ];

    [Theory, MemberData(nameof(Matches))]
    public void EveryMatchReachesItsResult(TutorialVersion version, int wins)
    {
        using var match = new TutorialMatch(version, wins);
        match.PlayUntil(() => match.IsIn(GameState.Finish));
        // Taken now, since Opponent is looked up through the stage, which the change to Matching
        // replaces.
        string opponentName = match.Opponent.aPlayerName;
        int own = match.Player.aRecordHeight;
        int other = match.Opponent.aRecordHeight;
        Assert.True(own > 20, $"{own}m");
        // The opponent's height is fixed by match: 92 in the first guided one and 130 in the first
        // of other versions, then 66, then 127. The player's own height only has a lower bound.
        Assert.Equal(wins switch { 0 => version == Guided ? 92 : 130, 1 => 66, _ => 127 }, other);

        match.RunUntil(() => Scenes.ActiveName == "Matching");
        Assert.Equal(own, Preferences.GetInt("Tutorial_MyInfo_Height"));
        Assert.Equal(other, Preferences.GetInt("Tutorial_BotInfo_Height"));
        Assert.Equal(opponentName, Preferences.GetText("Tutorial_BotInfo_Nickname"));
        Assert.Equal(own > other ? "Win" : "Lose", Preferences.GetText("Tutorial_MatchResult"));
        // Leaves time for the result's reply before the win count is compared on client and
        // server.
        match.Host.Run(.1);
        Assert.Equal(wins + (own > other ? 1 : 0), GameManager.main.vUserData.aTutorialWinCount);
        Assert.Equal(wins + (own > other ? 1 : 0), match.World.Client.ReadAccount(account => account.Tutorial.Wins));
        Assert.Empty(match.Host.Lines.Problems());
    }

    [Fact]
    public void ARefusedResultLeadsBackToTheLobby()
    {
        using var match = new TutorialMatch(Guided, wins: 1);
        var client = match.World.Client;
        // Queued before the match ends, so that it meets the result request.
        client.Wire.Next("tutorialmatchresult", Fault.Refuse(100001));
        match.PlayUntil(() => match.IsIn(GameState.Finish));

        client.Driver.Tap("Popup_Common/Ok");

        client.Driver.WaitUntil(() => client.IsInLobby);
    }

    [Fact]
    public void ATieCountsAsALoss()
    {
        using var match = new TutorialMatch(Pages, 1);
        match.RunUntil(() => match.IsIn(GameState.Play));
        // Leaves as soon as play begins, so both heights are still 0 and the result rests on the
        // tie alone.
        match.Protocol.ExitRoom();
        match.RunUntil(() => Scenes.ActiveName == "Matching");
        Assert.Equal(0, Preferences.GetInt("Tutorial_MyInfo_Height"));
        Assert.Equal(0, Preferences.GetInt("Tutorial_BotInfo_Height"));
        Assert.Equal("Lose", Preferences.GetText("Tutorial_MatchResult"));
    }

    [Fact]
    public void TheGuidedStepsTakeSixTouches()
    {
        using var match = new TutorialMatch(Guided, 0);
        var combos = new List<int>();
        for (int i = 0; i < 6; i++)
        {
            // Waits for step i to accept a touch; touching earlier could be lost or counted for
            // another step.
            match.RunUntil(() => match.IsWaitingForTouch && match.Tutorial!.aNowIdx == i);
            combos.Add(match.Player.aComboCount);
            int[] times = match.Protocol.aVuzaRooms.Select(room => room.aSyncTime).ToArray();
            match.Host.Run(1);
            // A full second passes and the rooms' times stand still, which shows that the match is
            // held while a step waits.
            Assert.Equal(times, match.Protocol.aVuzaRooms.Select(room => room.aSyncTime));
            match.Touch();
            // One frame lets the touch take effect before the next step is awaited.
            match.Host.Step();
        }
        // The combo when each of the six steps appeared.
        Assert.Equal([0, 1, 0, 0, 11, 22], combos);
        Assert.InRange(match.Player.aRoom.aSyncTime, 5000, 6000);

        match.Host.Step();
        // With the tutorial gone, the next touch must be an ordinary jump.
        Assert.Null(match.Tutorial);
        match.Touch();
        match.Host.Step();
        Assert.Equal(VuzaObject.JumpState.NormalJump, match.Player.aVuzaObject.aJumpState);
    }

    [Fact]
    public void SteadyTappingLeavesTimeToReadTheSkillStep()
    {
        using var match = new TutorialMatch(Guided, 0);
        match.PlayUntil(() => match.Tutorial is { aNowIdx: (int)GuidedPhase.Skill });
        double shownAt = HostTime.Now;

        match.PlayUntil(() => !match.Stage.aTutorialPause);

        // PlayUntil taps every half second, so a step that closed at the first tap would last far
        // less than 1.5 seconds.
        Assert.InRange(HostTime.Now - shownAt, 1.5, 3);
    }

    // The revive is explained only in the first match of the version that pauses for explanations.
    [Theory]
    [InlineData(Guided, 1, false), InlineData(Explained, 0, true), InlineData(Pages, 0, false)]
    public void APlayerWhoTouchesTheFlameIsRevived(TutorialVersion version, int wins, bool isExplained)
    {
        using var match = new TutorialMatch(version, wins);
        // Climbs to 40 with no tutorial showing. From here RunUntil does not tap, so the player
        // stops climbing and the flame catches up.
        match.PlayUntil(() => match.IsIn(GameState.Play) && match.Player.aRecordHeight >= 40 && match.Tutorial is null);
        if (isExplained)
        {
            // The explained version holds the match at tutorial 14 until it is touched; without
            // the touch the revive would not start.
            match.RunUntil(() => match.IsWaitingForTouch);
            Assert.Equal(14, match.Tutorial!.vTutorialID);
            match.Touch();
        }
        var barrier = match.Player.aCharacterSpec.aBarrierJumpSkillSpec;
        // The barrier jump is how the revive shows itself; the state is checked once the player
        // has landed from it.
        match.RunUntil(() => match.Player.aVuzaObject.aPlayingSkillSpec == barrier);
        match.RunUntil(() => match.Player.aVuzaObject.aIsBottomLanding);
        Assert.Equal(VuzaPlayer.GameOverState.None, match.Player.aGameOverState);
    }

    [Fact]
    public void ThereIsNoReviveOnceTheBotIsOut()
    {
        using var match = new TutorialMatch(Guided, 1);
        // Tapping lasts until the bot is out; then the player is left to the flame, and the same
        // touch that is revived elsewhere ends the match.
        match.PlayUntil(() => match.IsIn(GameState.Play) && match.Protocol.IsDeadBotPlayer());
        match.RunUntil(() => match.IsIn(GameState.Finish));
        Assert.Equal(VuzaPlayer.GameOverState.FlameTouch, match.Player.aGameOverState);
    }

    [Fact]
    public void TheFirstSkillWaitsForItsExplanation()
    {
        using var match = new TutorialMatch(Explained, 0);
        match.PlayUntil(() => match.Tutorial is { vTutorialID: 12 });
        // The tutorial can be active before it takes touches, so both are awaited.
        match.RunUntil(() => match.IsWaitingForTouch);
        Assert.False(match.Player.aIsInComboSkill);
        match.Touch();
        match.Host.Step();
        // The skill starts one frame after the touch, not before it.
        Assert.True(match.Player.aIsInComboSkill);
    }
}
