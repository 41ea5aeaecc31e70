/*
 * Covers the selection of a character between choosing a stage and entering the race: ways to
 * choose, characters that cannot be used, leaving again, and the advice shown for the stage. A
 * test prepares the account while entering the lobby, and OpenSelection then picks the stage and
 * waits until the screen has settled. ChosenCharacter reads the client's user data, so the tests
 * see whether a gesture changed the real choice and not merely the picture.
 */
using Climbrace.Game.Match;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Journey.Tests.Lobby;

public sealed class CharacterSelectionTests : LobbyTest
{
    private int ChosenCharacter => User.aPlayerCharacter.aCharNumber;

    [Fact]
    public void TheChosenStageAndCharacterEnterTheRaceAndAreStillChosenAfterwards()
    {
        Client.EnterLobby(account => account.WithStagesUpTo(3).WithCharacter(2001).WithGold(1000));
        OpenSelection(map: 3);
        Driver.Tap("SelectCharacter/Next");
        // The second tap must not ask for another match, which the count of 1 for "match" confirms
        // below.
        Driver.DoubleTap("SelectCharacter/Enter");
        Client.WaitForRace();

        using (Client.Enter())
        {
            Assert.Equal(2001, StageProtocol.main!.aControlVuzaPlayer!.aCharacter.aCharNumber);
            Assert.Equal((3, 1), (User.aStageVuzaMapSpec.aSpecNo, Client.Lobby.Count("match")));
        }
        Client.GiveUp();
        Client.WaitForRematchOffer();
        Client.LeaveMatching();

        Driver.WaitFor("Map_Name_3");
        // Entering stage 3 costs 250 of the 1000 gold, and giving up does not bring it back.
        Assert.Equal(750, Client.ReadAccount(account => account.Wallet.Gold));
        Assert.Equal((2001, "750"), (ChosenCharacter, Driver.TextOf("GoldField")));
    }

    [Fact]
    public void SwipesSideTapsAndIconsAllChooseTheCharacter()
    {
        Client.EnterLobby();
        OpenSelection(map: 2);

        Driver.Drag(new(300, 800), new(450, 800));
        Assert.Equal(1001, ChosenCharacter);
        // A drag to the left moves on by one character, from 1001 to 2001, and a tap on the right
        // side does the same, to 3001.
        Driver.Drag(new(450, 800), new(300, 800));
        Assert.Equal(2001, ChosenCharacter);
        Driver.Tap(new Vector2(620, 600));
        Assert.Equal(3001, ChosenCharacter);
        // The offset of 270 reaches an icon at the right of the row, so the choice jumps from 3001
        // to 6001 without passing through the characters between. No Next button is left there.
        Driver.Tap(Driver.PositionOf("SelectCharacter/Characters") + new Vector2(270, 0));
        Assert.Equal(6001, ChosenCharacter);
        Assert.False(Driver.IsVisible("SelectCharacter/Next"));
    }

    [Theory]
    [InlineData(3, true)] // not owned
    [InlineData(0, false)] // owned, but barred from the stage
    public void AnUnusableCharacterCannotStartAndLeadsToTheShop(int steps, bool isUnowned)
    {
        // Stage 2 admits only the listed characters. The player starts with 1001, which is missing
        // from the list, so without any steps an owned character is barred.
        Sheets.Use("LimitCharTypeCSV", "map_no,characters\n2,\"2001,3001,4001\"\n");
        Client.EnterLobby();
        OpenSelection(map: 2);
        Driver.TapRepeatedly("SelectCharacter/Next", times: steps);
        Driver.Wait(.5);

        Driver.Tap(Driver.PositionOf("SelectCharacter/Enter"));
        Driver.Wait(.5);
        Assert.True(Client.IsInLobby);
        Assert.Equal(isUnowned, Driver.IsVisible("SelectCharacter/NotOwned"));

        Driver.Tap("SelectCharacter/Buy");
        Driver.WaitUntil(() => Lobby.GetCurrentMenuName() == "Shop");
        Assert.False(Driver.IsVisible("SelectCharacter/NameTag"));
    }

    [Theory]
    [InlineData("SelectCharacter/Back")]
    [InlineData("BottomSection/Shop")]
    [InlineData(null)]
    public void LeavingTheSelectionReturnsTheBackKeyToTheLobby(string? button)
    {
        Client.EnterLobby();
        OpenSelection(map: 2);

        // A null name stands for the back key.
        TapOrPressBack(button);
        Driver.WaitUntilGone("SelectCharacter/NameTag");
        Driver.Tap("BottomSection/Matching");
        Driver.WaitFor("SelectStage/Enter");
        // If the closed selection still held the back key, this press would go to it and the
        // question about quitting would not appear.
        Driver.PressBack();

        Driver.WaitFor("QuitPanel_Info");
    }

    [Fact]
    public void ATabTappedRightAfterTheStartButtonOpensWithoutTheSelection()
    {
        Client.EnterLobby();
        // The position is taken beforehand, so the second tap can follow the first at once, while
        // the selection is still opening.
        var tab = Driver.PositionOf("BottomSection/Shop");

        Driver.Tap("SelectStage/Enter");
        Driver.Tap(tab);
        Driver.Wait(1);

        Assert.Equal("Shop", Lobby.GetCurrentMenuName());
        Assert.False(Driver.IsVisible("SelectCharacter/NameTag"));
    }

    [Fact]
    public void TheAdviceOnUpgradesLeadsToTheUpgradeTab()
    {
        // For stage 3, the single upgrade of 1001 draws the advice to upgrade, whereas the two of
        // 2001 are good enough.
        Client.EnterLobby(account => account.WithStagesUpTo(3).WithCharacter(1001, 1).WithCharacter(2001, 1, 1));
        OpenSelection(map: 3);
        Driver.Tap("SelectCharacter/Next");
        Assert.True(Driver.IsVisible("Advice/Good"));
        Driver.Tap("SelectCharacter/Previous");

        Driver.Tap("Advice/Upgrades");

        Driver.WaitFor("UpgradeTab/Prices/Gold");
        Assert.Equal(1001, ChosenCharacter);
    }

    // The stage asks for two accessories of grade 1, which are worth 4 points.
    [Theory]
    [InlineData(true, 3)]
    [InlineData(true, 0, 0, 1)]
    [InlineData(false, 0, 0, 0)]
    public void TheAdviceOnAccessoriesAddsUpTheirGrades(bool isGood, params int[] grades)
    {
        // With grade 1 worth 2 points, the cases fit 1 point for grade 0: grades 0, 0 and 1 give 1
        // + 1 + 2 = 4 and suffice, while three of grade 0 give 3 and do not. A single accessory of
        // grade 3 is enough alone.
        Client.EnterLobby(account =>
        {
            account.WithStagesUpTo(7).WithGold(30_000).WithCharacter(1001, 2, 2, 2, 2, 2);
            // The grades fill the slots from the necklace on; slots beyond the end of the array
            // stay empty.
            foreach (var (slot, grade) in grades.Index())
                account.Wearing(1001, Parts.Necklace + slot, grade);
        });

        OpenSelection(map: 7);

        Assert.Equal(isGood, Driver.IsVisible("Advice/Good"));
        Assert.Equal(!isGood, Driver.IsVisible("Advice/Accessories"));
    }

    private void OpenSelection(int map)
    {
        Client.SelectStage(map);
        Driver.Tap("SelectStage/Enter");
        Driver.WaitFor("SelectCharacter/NameTag");
        Driver.Wait(.5);
    }
}
