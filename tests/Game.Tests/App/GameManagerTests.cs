/*
 * Checks what the game manager decides as it starts and when it is asked to: which balance data is
 * loaded, whether saved preferences survive a version change, which scene covers the loading of a
 * stage, and which nicknames are refused. The tests that need a running game start a TestHost and
 * then place the manager from its template. Preferences have to be recorded before that placement,
 * because the manager reads and judges them while it starts. The nickname check is static and
 * needs no host.
 */
using Climbrace.Game.App;
using Climbrace.Game.Services;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.App;

public class GameManagerTests
{
    [Fact]
    public void SwitchingTheBalanceReloadsCharactersAndSkillsOnce()
    {
        using var host = TestHost.Start();
        // Gives both sheets a second balance by repeating the rows of balance 0 under number 2, so
        // that "0,1001" also exists as "2,1001". The last element of the split is taken to be the
        // empty text after the final line break; it is dropped and added again behind the new
        // rows.
        foreach (string sheet in new[] { "CharacterTableCSV", "SkillTableCSV" })
        {
            string[] lines = Resources.Load<string>("Tables0/" + sheet)!.Split("\r\n");
            var others = lines.Where(line => line.StartsWith("0,")).Select(line => "2" + line[1..]);
            ContentFiles.Current.With("Tables0/" + sheet, string.Join("\r\n", [.. lines[..^1], .. others, ""]));
        }
        var game = Scenes.Place(AppTemplates.GameManager());
        var before = VuzaCharacterSpecTable.get.FindSpec(1001)!;
        game.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(before));
        host.ClearRecords(); // the managers log as they start

        GameManager.main.LoadBalance(2);
        var after = VuzaCharacterSpecTable.get.FindSpec(1001)!;
        // Loading the balance that is already in use must not build new specs, or the instance
        // found below would differ from the one in "after".
        GameManager.main.LoadBalance(2);

        Assert.Equal((2, 0, 2), (game.aBalanceNo, before.aBalanceNo, after.aBalanceNo));
        Assert.Equal(2, after.aSuperSpringJumpSkillSpec!.aBalanceNo);
        Assert.Same(after, VuzaCharacterSpecTable.get.FindSpec(1001));
        // The character was made from the old spec, so the reload has to hand it the new one.
        Assert.Same(after, game.vUserData.aPlayerCharacter.aVuzaCharacterSpec);
        Assert.Empty(host.Lines.Problems());
    }

    [Theory]
    [InlineData(null, null, false)]
    [InlineData(GameManager.cGameVersionValue, "1.0", false)]
    [InlineData(2016010100, "1.0", true)]
    [InlineData(GameManager.cGameVersionValue, "0.9", true)]
    public void PreferencesOfAnotherVersionAreCleared(int? saveVersion, string? balanceVersion, bool isCleared)
    {
        using var host = TestHost.Start();
        var record = new PPFAccount();
        record.SetAccountGuid("1234567890");
        record.SetEffectOption(0);
        // Without a save version no versions are written at all, and such a record is kept.
        if (saveVersion is { } version)
        {
            record.SetSaveVersion(version);
            record.SetBalanceVersion(balanceVersion!);
        }
        string device = Device.Id;

        var game = Scenes.Place(AppTemplates.GameManager());

        // Effects were stored as off, so finding them on again means that the record was cleared.
        // That is why the expected flag equals isCleared.
        Assert.Equal((isCleared ? "null_0" : "1234567890", isCleared), (game.aAccountGuid, game.aIsEffectOn));
        Assert.False(game.aIsNewAccount);
        Assert.Equal(device, Device.Id); // the account is found again by it
    }

    [Theory]
    [InlineData(0, MatchMode.PvP, "GameTip")]
    [InlineData(3, MatchMode.PvP, "MatchReadyTip")]
    [InlineData(3, MatchMode.Ranking, "GameTip")]
    public void OnlyAMatchForStakesShowsBothPlayersWhileItLoads(int channel, MatchMode mode, string tip)
    {
        using var host = TestHost.Start();
        var game = Scenes.Place(AppTemplates.GameManager());
        game.vUserData.aPVPChannel = channel;
        game.aMatchMode = mode;

        game.LoadStage();
        host.Step();

        // The stage is the next scene in all three cases; only the scene shown until then differs.
        Assert.Equal((tip, "BattleStage"), (Scenes.ActiveName, game.aNextSceneName));
    }

    /// <summary>
    /// The method returns true for a name that is refused, not for one that matches the rule.
    /// </summary>
    [Theory]
    [InlineData("Zoë_민수", false)]
    [InlineData("Ann7", true)]
    [InlineData("Ann Lee", true)]
    [InlineData("Ann😀", true)]
    [InlineData("Ann\u3164", true)] // a letter without a shape
    public void ANicknameMayOnlyHaveLettersAndUnderscores(string name, bool isRefused) =>
        Assert.Equal(isRefused, GameManager.RegexMatchName(name));
}
