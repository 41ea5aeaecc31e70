/*
 * Plays each tutorial version with zero, one and two earlier wins through TrainingMatch, and
 * checks that the stored result agrees with the heights reached on stage.
 */
using Climbrace.Game.App;
using Climbrace.Game.Match.Net;
using Climbrace.Game.Social;
using Climbrace.Host;

namespace Climbrace.Game.Tests.Social;

public class TrainingMatchTests
{
    public static TheoryData<TutorialVersion, int> Matches => [.. from version in Enum.GetValues<TutorialVersion>() from wins in Enumerable.Range(0, 3) select (version, wins)];

    [Theory, MemberData(nameof(Matches))]
    public void EveryTrainingMatchComesToItsResult(TutorialVersion version, int wins)
    {
        using var match = new TrainingMatch(version, wins);
        var rival = GameManager.main.vTutorialMgr.GetTutorialRival();
        match.PlayUntil(() => match.Stage is { aVuzaProtocol.aGameState: StageProtocol.GameState.Finish });
        // Read at Finish, while the stage still holds both players; after EndGame the stored
        // values are compared with these.
        var (own, other) = (match.Player.aRecordHeight, match.Protocol.aVuzaRooms[1].aPlayers[1]!.aRecordHeight);
        match.PlayUntil(() => GameManager.main.aGamePhase == GamePhase.EndGame);

        Assert.Equal((own, other), (Preferences.GetInt("Tutorial_MyInfo_Height"), Preferences.GetInt("Tutorial_BotInfo_Height")));
        // The strict comparison makes equal heights a loss.
        Assert.Equal((rival.aNickname, own > other ? "Win" : "Lose"), (Preferences.GetText("Tutorial_BotInfo_Nickname"), Preferences.GetText("Tutorial_MatchResult")));
        // Guards against a match that ends with hardly any climbing, where the comparisons above
        // would prove little.
        Assert.True(own > 20 && other > 20, $"{own} {other}");
        Assert.DoesNotContain(match.Host.Lines, line => line.Level >= LogLevel.Warning);
    }
}
