/*
 * Builds a sample menu in code from the title and columns that a subclass supplies. OnUpdate
 * compares the screen's width with the one last used and calls _Build when they differ, which
 * replaces the whole content. Only the subscription to the bridge's close event is tied to start
 * and destruction.
 */
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

/// <summary>A sample menu: a title and two columns of buttons, laid out in pixels from the top left corner.</summary>
public abstract class LXMenuBase : Component
{
    protected sealed record Entry(string aCaption, Action aAction);

    private const int cMargin = 20;
    private const int cTitleHeight = 50;
    private const int cMinFontSize = 10;

    protected static LXPlugController aBridge => LXPlugController.Instance;

    protected abstract string aTitle { get; }
    protected abstract Entry[] aLeftColumn { get; }
    protected abstract Entry[] aRightColumn { get; }

    private SceneObject? mContent;
    /// <summary>
    /// Starts at 0, so the first update finds a difference and builds the menu.
    /// </summary>
    private int mScreenWidth;

    protected override void OnStart() => aBridge.OnViewClose += _OnViewClose;

    protected override void OnUpdate()
    {
        if (mScreenWidth != Screen.Width)
            _Build();
    }

    protected override void OnDestroy() => aBridge.OnViewClose -= _OnViewClose;

    /// <summary>A button that logs its caption and then runs its action, if it has one.</summary>
    protected static Entry Logged(string pCaption, Action? pAction = null, string? pLogAs = null) => new(pCaption, () =>
    {
        LXUtils.Log($"[OnGUI]::{pLogAs ?? pCaption}");
        pAction?.Invoke();
    });

    private void _Build()
    {
        // Must be stored first, as the title and both columns are measured from it.
        mScreenWidth = Screen.Width;
        if (mContent is not null)
            Scenes.Destroy(mContent);

        var title = Ui.Text("Title", aTitle, size: 30).LeftAligned().Sized(mScreenWidth, cTitleHeight)
            .Anchor(0, 1).At(10, -cTitleHeight / 2);
        var content = Ui.Group("Menu",
            [title, .. _Column(aLeftColumn, cMargin), .. _Column(aRightColumn, mScreenWidth / 2 + cMargin)]);
        mContent = Scenes.Place(content.Stretch(), Transform);
    }

    private IEnumerable<INode> _Column(Entry[] pEntries, int pLeft)
    {
        // At a width of 1280 each button is 590 wide: the left column covers 20 to 610 and the
        // right one 660 to 1250.
        int width = mScreenWidth / 2 - 50;
        // The bounds are exclusive, so a width of exactly 1200 gets size 24 and height 60.
        var (fontSize, height) = mScreenWidth switch
        {
            > 1200 => (32, 80),
            > 900 => (24, 60),
            > 600 => (20, 50),
            _ => (16, 40),
        };
        // Positions are button centres, with y negative downwards. At height 80 the first lies at
        // -50 - 40 = -90 and the second at -190, which leaves a gap of 20.
        return pEntries.Select((entry, i) =>
            Ui.ColorButton(entry.aCaption, ButtonColor.Blue, width, height, entry.aAction,
                    Ui.Text("Label", entry.aCaption, fontSize).ShrinkToFit(cMinFontSize).SingleLine(width - 40).At(0, 3))
                .Anchor(0, 1).At(pLeft + width / 2f, -cTitleHeight - i * (height + cMargin) - height / 2f));
    }

    private static void _OnViewClose(string pAnswer) => LXUtils.Log("OnViewClose", pAnswer);
}
