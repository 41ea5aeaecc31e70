/*
 * Opens the reward animation and the cost, shop, pay and reward popups directly from code, then
 * checks what they show and which callbacks run. The constructor enters the lobby first, as the
 * widgets need its popup layer and its gold and cash counters. The popup tests let their callbacks
 * append to _answers, so one comparison shows which answer came, how often and in what order.
 */
using Climbrace.Game.Economy;
using static Climbrace.Game.Economy.CostPopup;

namespace Climbrace.Journey.Tests.Lobby;

/// <summary>The flying rewards and the popups for costs and rewards.</summary>
public sealed class RewardWidgetTests : LobbyTest
{
    /// <summary>
    /// A list rather than a flag, so that a callback that runs twice leaves two entries.
    /// </summary>
    private readonly List<string> _answers = [];

    public RewardWidgetTests() => Client.EnterLobby();

    private static int IconCount => Scenes.Find(Theme.PopupLayer)!.AllInChildren<RewardEffectItem>().Count;

    /// <summary>
    /// Gold 3 still bursts into 50 icons, while diamonds get one each up to 39. From 40 on there
    /// are fewer icons than diamonds: 40 give 20 and 79 give 26. An amount of 0 has no icons, yet
    /// its effect must remove itself too.
    /// </summary>
    [Theory]
    [InlineData(GIFT_TYPE.GOLD, 3, 50)]
    [InlineData(GIFT_TYPE.DIAMOND, 0, 0)]
    [InlineData(GIFT_TYPE.DIAMOND, 5, 5)]
    [InlineData(GIFT_TYPE.DIAMOND, 39, 39)]
    [InlineData(GIFT_TYPE.DIAMOND, 40, 20)]
    [InlineData(GIFT_TYPE.DIAMOND, 79, 26)]
    public void ABurstHasItsIconsAndCleansUp(GIFT_TYPE type, int amount, int icons)
    {
        RewardEffect.ShowRewardffect(pStartCount: 0, amount, type);

        Assert.Equal(icons, IconCount);
        Driver.WaitUntil(() => Scenes.FindOfType<RewardEffect>() is null);
    }

    [Theory]
    [InlineData(GIFT_TYPE.GOLD, "GoldField", "IconGold")]
    [InlineData(GIFT_TYPE.DIAMOND, "CashField", "Icon_Cash")]
    public void TheCounterStartsWhenTheFirstIconLandsOnIt(GIFT_TYPE type, string counter, string icon)
    {
        string before = Driver.TextOf($"{counter}/Amount");
        // Read before the balance changes, because the counter has to run from the old value to
        // start + 2000.
        int start = type == GIFT_TYPE.GOLD ? User.aGold : User.aTotalCash;
        User.ChangeGold(2000);
        User.ChangePayCash(2000);

        RewardEffect.ShowRewardffect(start, 2000, type);
        int icons = IconCount;
        Driver.WaitUntil(() => Driver.TextOf($"{counter}/Amount") != before);
        // When the number first moves, at least one icon must have landed and at least one must
        // still be flying.
        Assert.InRange(IconCount, 1, icons - 1);

        // Steps frame by frame and keeps the position of an icon until none is left, so last holds
        // the place where the final one was seen. It must be within 30 pixels of the counter's
        // icon.
        var last = Vector2.Zero;
        for (; Scenes.FindOfType<RewardEffectItem>() is { } item; World.Step())
            last = Client.Host.PixelOf(item);
        Assert.InRange(Vector2.Distance(last, Driver.PositionOf($"{counter}/{icon}")), 0, 30);
        Driver.WaitFor($"{start + 2000:N0}");
    }

    [Fact]
    public void OverlappingBurstsRestoreGravityEvenIfTheSceneEnds()
    {
        var gravity = Body.Gravity;
        RewardEffect.ShowRewardffect(pStartCount: 0, 100, GIFT_TYPE.GOLD);
        Driver.Wait(.3);
        // The second burst starts while the first has already altered gravity. Taking that altered
        // value for the normal one would restore the wrong gravity at the end.
        RewardEffect.ShowRewardffect(pStartCount: 0, 10, GIFT_TYPE.DIAMOND);
        Assert.NotEqual(gravity, Body.Gravity);

        Driver.LoadScene(TestClient.BlankLobbyScene);

        Assert.Equal(gravity, Body.Gravity);
    }

    /// <summary>
    /// A second call replaces the action instead of adding to it, so the shop button records
    /// "second" alone. Closing the popup runs neither.
    /// </summary>
    [Theory]
    [InlineData("GoToShop/Label", "Shop", "second")]
    [InlineData("Popup_GoToShop/Close", "MainLobby", "")]
    public void OnlyTheShopButtonOpensTheShopAndRunsTheExtraAction(string button, string menu, string answers)
    {
        var popup = GotoShopPopup.Create();
        popup.SetAddActionDelegate(() => _answers.Add("first"));
        popup.SetAddActionDelegate(() => _answers.Add("second"));

        Driver.Tap(button);
        Driver.Wait(.5);

        Assert.Equal((menu, answers), (Lobby.GetCurrentMenuName(), string.Concat(_answers)));
        Assert.False(Driver.IsVisible("Popup_GoToShop"));
    }

    [Theory]
    [InlineData(0, "FREE")]
    [InlineData(12_000, "12,000")]
    public void ADoubleTapPaysACostOnce(int cost, string shown)
    {
        CostMessageBox("Title", "Message", GIFT_TYPE.GOLD, cost, () => _answers.Add("paid"), COST_BUTTON_STYLE.NORMAL);
        Driver.Wait(.5);
        Assert.Equal(shown, Driver.TextOf("Popup_Cost/Cost"));

        var ok = Driver.PositionOf("Popup_Cost/Ok");
        for (int taps = 0; taps < 2; taps++) // within one frame
        {
            // Raw pointer events without a step between them, so the popup gets no frame in which
            // to close before the second tap.
            Client.Host.PointerDown(ok.X, ok.Y);
            Client.Host.PointerUp(ok.X, ok.Y);
        }
        Driver.Wait(.1);

        Assert.Equal(["paid"], _answers);
    }

    /// <summary>
    /// A loss is shown in the danger colour, a gain gets a plus sign, and 0 has no sign. The Back
    /// key, given as null, counts as cancelling.
    /// </summary>
    [Theory]
    [InlineData(-1300, "-1,300", "Popup_Pay/Action", "action")]
    [InlineData(300, "+300", "Popup_Pay/Cancel", "cancel")]
    [InlineData(0, "0", null, "cancel")]
    public void ThePayPopupShowsTheChangeAndAnswersOnce(int change, string shown, string? button, string answer)
    {
        var popup = ShowPayPopup(change);
        Assert.Equal((shown, change < 0),
            ($"{popup.vPayValue.Value}", popup.vPayValue.Color == Color.Parse(Theme.Danger)));

        TapOrPressBack(button);

        Assert.Equal([answer], _answers);
    }

    /// <summary>
    /// The state decides only what Close reports, and END makes it report nothing. Ok keeps its own
    /// meaning, and the Back key cancels even where Close would mean OK.
    /// </summary>
    [Theory]
    [InlineData(UIPopupState.OK, "Close", "OK")]
    [InlineData(UIPopupState.CANCEL, "Close", "CANCEL")]
    [InlineData(UIPopupState.CANCEL, "Ok", "OK")]
    [InlineData(UIPopupState.END, "Close", "")]
    [InlineData(UIPopupState.OK, null, "CANCEL")]
    public void TheRewardPopupsCloseButtonActsAsTheChosenButton(UIPopupState closeState, string? button, string answer)
    {
        RewardPopup.ShowRewardPopup(1500, RewardPopup.REWARD_SIZE.NORMAL, UIPopupState.OK, UIPopupRewardImageList.GOLD,
                pOKCallback: _ => _answers.Add("OK"), pCancelCallback: _ => _answers.Add("CANCEL"))!
            .SetCloseButtonState(closeState);
        Driver.WaitFor("+1,500");

        TapOrPressBack(button is null ? null : $"Popup_Reward/{button}");

        Assert.Equal(answer, string.Concat(_answers));
    }

    private PayPopup ShowPayPopup(int change) =>
        PayPopup.PayMessageBox("Title", "Message", "Yours", "Change", "Go", GIFT_TYPE.ACCESSARY,
            pCurrentValue: 2000, change,
            pOnAction: () => _answers.Add("action"), pOnCancel: () => _answers.Add("cancel"));
}
