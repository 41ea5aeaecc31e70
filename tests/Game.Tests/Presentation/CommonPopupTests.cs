/*
 * Tests the message box from opening to fading out: which callback answers, what it shows, how
 * tall it is and which touches it takes. Tests open boxes through Ask, whose three callbacks
 * append to one list of answers, so a missing, doubled or wrong answer shows up as a different
 * list. EmptyScreen.Show has to run before a box is opened, as it provides the canvas and the
 * popup manager.
 */
namespace Climbrace.Game.Tests.Presentation;

public class CommonPopupTests
{
    private readonly List<string> _answers = [];

    private CommonPopup Ask(string message, UIPopupState buttons, string? key = null) =>
        CommonPopup.MessageBox(message, key, buttons,
            pOKCallback: Answer("ok"), pCancelCallback: Answer("cancel"), pThirdCallback: Answer("third"))!;

    /// <summary>
    /// Records both the callback that ran and the state it was given, so "ok OK" also proves that
    /// the OK callback received OK.
    /// </summary>
    private Action<UIPopupState> Answer(string which) => state => _answers.Add($"{which} {state}");

    /// <summary>
    /// The answers accumulate over four boxes, and each box may add only one entry, however many
    /// ways of closing it are tried.
    /// </summary>
    [Fact]
    public void ExactlyOneCallbackRunsHoweverTheBoxCloses()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();

        var box = Ask("", UIPopupState.CANCEL);
        host.Run(.5);
        var at = host.PixelOf(box.vArrButtons[0]);
        for (int taps = 0; taps < 2; taps++) // two taps and the back key, all in one frame
        {
            host.PointerDown(at.X, at.Y);
            host.PointerUp(at.X, at.Y);
        }
        host.Press(Key.Escape);
        Assert.Equal(["ok OK"], _answers);
        Assert.Equal((true, 0), (box.IsDestroyed, PopUpManager.main!.aStackCount));

        Ask("", UIPopupState.CANCEL);
        host.Press(Key.Escape);
        host.Press(Key.Escape);
        Assert.Equal(["ok OK", "cancel CANCEL"], _answers);

        // Even a box asked for with OK alone answers with cancel when its Close button is tapped.
        // The direct call afterwards finds it already answered.
        box = Ask("", UIPopupState.OK);
        host.Run(.5);
        host.Tap(box.Object.FindDescendant("Close")!);
        box.OnClickedCancel();
        Assert.Equal(["ok OK", "cancel CANCEL", "cancel CANCEL"], _answers);

        box = Ask("", UIPopupState.OK);
        box.OnClickedOk();
        box.Object.Get<PopUpManagerObject>()!.OnClickDestroy();
        Assert.Equal(["ok OK", "cancel CANCEL", "cancel CANCEL", "ok OK"], _answers);
    }

    /// <summary>
    /// The first box's callback opens the second while the first is still closing, so the new box
    /// must end up alone on the stack. The third is dropped by the scene change without any answer,
    /// which is why the list still holds only the second box's "ok OK".
    /// </summary>
    [Fact]
    public void ACallbackMayOpenAnotherBoxOrChangeTheScene()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        CommonPopup? second = null;
        var first = CommonPopup.MessageBox(
            "first", null, UIPopupState.OK, pOKCallback: _ => second = Ask("second", UIPopupState.CANCEL))!;
        first.OnClickedOk();
        host.Step();
        Assert.Equal((1, second!.Object.Get<PopUpManagerObject>()),
            (PopUpManager.main!.aStackCount, PopUpManager.main.PeekItem()));

        second.OnClickedOk();
        Ask("third", UIPopupState.OK);
        Scenes.Load("Catalogue");
        host.Run(.1);
        Assert.Equal(0, PopUpManager.main.aStackCount);
        host.Press(Key.Escape);
        Assert.Equal(["ok OK"], _answers);
    }

    /// <summary>
    /// One line gives the minimum of 360 and thirty lines stop at the maximum of 545, while four
    /// lines land in between. The height is read right after opening, with no frame run, so it must
    /// be set by then.
    /// </summary>
    [Fact]
    public void TheBoxIsAsShortAsItsMessageAllows()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();

        float[] heights =
            [.. new[] { 1, 4, 30 }.Select(lines => HeightOf(string.Join('\n', Enumerable.Repeat("line", lines))))];

        Assert.Equal((360, 545), (heights[0], heights[2]));
        Assert.InRange(heights[1], 400, 450);

        float HeightOf(string message) => Ask(message, UIPopupState.OK).vPopup.vOuterBG!.Size.Y;
    }

    [Fact]
    public void ADockedBoxLetsTouchesThroughAboveIt()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        // The race button fills the layer and is placed first, so the box lies over it. Of the
        // three taps, the first passes through to the race, the second is swallowed by the message
        // and the third hits OK.
        Scenes.Place(Ui.Group("Race").Stretch().AsButton(() => _answers.Add("race")), EmptyScreen.Layer);
        var box = Ask("Give up?", UIPopupState.CANCEL);
        box.Dock("Common/icon-exit");
        host.Run(.5);

        host.Tap(360, 640);
        host.Tap(360, 200); // on the message
        host.Tap(508, 92);

        Assert.Equal(["race", "ok OK"], _answers);
    }

    [Fact]
    public void AClosedBoxLeavesAnInertCopyThatFadesOut()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var box = Ask("Bye", UIPopupState.OK);
        host.Run(.5);
        // The position is taken while the box is open, because the second tap has to land where
        // the button was, on the fading copy, and must add no answer.
        var okPosition = host.PixelOf(box.vArrButtons[0]);

        host.Tap(okPosition.X, okPosition.Y);
        host.Tap(okPosition.X, okPosition.Y);
        Assert.Contains(EmptyScreen.Layer.Object.AllInChildren<Text>(), text => text.Value is "Bye");
        host.Run(.2);

        Assert.Equal(["ok OK"], _answers);
        Assert.Equal(0, EmptyScreen.Layer.ChildCount);
    }

    [Fact]
    public void TheBoxShowsTheRequestedTextsIconAndButtons()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        LocalizingTable.get.SetLanguage(LocalizingLanguage.English);
        // A key takes precedence over the message passed along with it; "fallback" only appears in
        // the next box, whose key is null.
        var box = Ask("fallback", UIPopupState.THIRD, key: "Ui_GoToShop");
        host.Step();
        Assert.Equal(("Notice", "You cannot afford this. Visit the shop?"),
            ($"{box.vTitle.Value}", $"{box.vMessageLabel.Value}"));
        Assert.False(box.vCenterImage.Object.Active);
        // Buttons share the width: three are 184 wide each, while a single one below gets 282.
        Assert.All(box.vArrButtons, button => Assert.Equal((true, new(184, 94)), (button.Object.Active, button.Size)));

        box = CommonPopup.MessageBox("fallback", null, UIPopupState.OK, UIPopupImageList.WARNING)!;
        box.SetChangeLabelButton(UIPopupState.OK, "own words", null);
        host.Step();
        Assert.Equal(("fallback", "own words"), ($"{box.vMessageLabel.Value}", $"{box.vArrButtonsLabel[0].Value}"));
        Assert.Equal([true, false, false], box.vArrButtons.Select(button => button.Object.Active));
        Assert.Equal((true, new(282, 94)), (box.vCenterImage.Object.Active, box.vArrButtons[0].Size));

        // The same rule holds for button labels: with a key given, its text replaces "own words"
        // at once, without a frame in between.
        box.SetChangeLabelButton(UIPopupState.OK, "own words", "TempPanel_Ok");
        Assert.Equal("OK", box.vArrButtonsLabel[0].Value);
    }
}
