namespace Climbrace.Toolkit;

/// <summary>Builders that the demo scenes share.</summary>
public static class DemoUi
{
    /// <summary>A canvas with a title and a button that returns to the list of demos.</summary>
    public static Canvas Screen(string pTitle, params ReadOnlySpan<INode> pChildren) => Ui.Canvas(Theme.MainCanvas,
    [
        .. pChildren,
        Ui.Ribbon("Title", width: 440, Ui.Text("Text", pTitle, Theme.Heading)).Anchor(.5f, 1).At(0, -56),
        Ui.BackButton(() => Scenes.Load(ToolkitTemplates.cListScene)).Anchor(0, 1).At(64, -56),
        Ui.Group(Theme.PopupLayer).Stretch(),
    ]);

    /// <summary>Named after its caption.</summary>
    public static Button Button(string pCaption, Action pClick, float pWidth = Theme.ButtonWidth) =>
        Ui.ColorButton(pCaption, ButtonColor.Blue, pWidth, Theme.TouchTarget, pClick,
            Ui.Text("Label", pCaption, Theme.Label).Stretch(12, 12, 12, 0).ShrinkToFit());
}
