using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.App;

public class GameManagerTests
{
    [Fact]
    public void SwitchingTheBalanceReloadsCharactersAndSkillsOnce()
    {
        using var host = TestHost.Start();
        foreach (string sheet in new[] { "CharacterTableCSV", "SkillTableCSV" })
        {
            string[] lines = Resources.Load<string>("Tables0/" + sheet)!.Split("\r\n");
            var others = lines.Where(line => line.StartsWith("0,")).Select(line => "2" + line[1..]);
            ContentFiles.Current.With("Tables0/" + sheet, string.Join("\r\n", [.. lines[..^1], .. others, ""]));
        }
        var game = Scenes.Place(AppTemplates.GameManager());
        var before = VuzaCharacterSpecTable.get.FindSpec(1001)!;
        game.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(before));

        GameManager.main.LoadBalance(2);
        var after = VuzaCharacterSpecTable.get.FindSpec(1001)!;
        GameManager.main.LoadBalance(2);

        Assert.Equal((2, 0, 2), (game.aBalanceNo, before.aBalanceNo, after.aBalanceNo));
        Assert.Equal(2, after.aSuperSpringJumpSkillSpec!.aBalanceNo);
        Assert.Same(after, VuzaCharacterSpecTable.get.FindSpec(1001));
        Assert.Same(after, game.vUserData.aPlayerCharacter.aVuzaCharacterSpec);
        Assert.Empty(host.Lines);
    }
}
