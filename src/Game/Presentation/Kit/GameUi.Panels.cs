namespace Climbrace.Game.Presentation;

/// <summary>What popups and lists are built of.</summary>
public static partial class GameUi
{
    // From the upper edge of a frame to the middle of its title.
    private const float cTitleDepth = 40.5f;

    extension(Ui)
    {
        /// <summary>
        /// A popup in the middle of the screen, which lies dark behind it. Its parts stand about the middle of its frame, which is 622
        /// wide; the main button belongs 70 above the lower edge. The popup itself says whether there is a close button.
        /// </summary>
        public static T Popup<T>(string name, T popup, Text title, float height, params ReadOnlySpan<INode> parts) where T : PopUpManagerObject
        {
            var (closeAt, close) = (popup.vCloseBtnPosition, Ui.Image("Close", "Common/close"));
            _Press(close, popup.OnClickDestroy).Object.Active = popup.vActiveCloseBtn;
            popup.vCloseBtn = close.At(closeAt.X, closeAt.Y);
            popup.vTitleBG = Ui.Ribbon("TitleBG", popup.vTitleBGSize.X, title, close).At(0, height / 2 - cTitleDepth);
            popup.vTitleBGSize = popup.vTitleBG.Size;
            popup.vOuterBG = Ui.Image("OuterBG", "Common/frame", popup.vBGSmallSize.X, height, [.. parts, popup.vTitleBG]);
            popup.vOuterBG.With(new PopUpObject { vMinScale = new(.8f), vPopUpDelay = PopUpShade.cFadeTime });

            // The layer of popups ends before the screen does, where that is very long.
            var shade = Ui.Image("Shade", "Common/shade").Touchable().Stretch(-40, -40, -40, -40);
            return Ui.Group(name, shade.With(new PopUpShade()), popup.vOuterBG).Stretch().With(popup);
        }

        /// <summary>The band that a title stands on.</summary>
        public static Image Ribbon(string name, float width, Text title, params ReadOnlySpan<INode> parts) =>
            Ui.Image(name, "Common/ribbon", width, 76, [title.Stretch(64, cLift * 2, 64, 0), .. parts]);

        /// <summary>A title for a popup or a ribbon; without a key a screen writes it.</summary>
        public static Text Title(string key = "") => key == "" ? Ui.Text("Title", size: 40).ShrinkToFit() : Ui.Label("Title", key, 40);

        /// <summary>The sunken part of a frame, where its content lies.</summary>
        public static Image Panel(string name, float width, float height, params ReadOnlySpan<INode> parts) =>
            Ui.Image(name, "Common/panel", width, height, parts);

        /// <summary>A panel whose content scrolls, with a bar while there is more than fits. The view takes its size from the panel.</summary>
        public static Image ScrollPanel(string name, float width, float height, ScrollView view)
        {
            const float edge = 8, bar = 30;
            return Ui.Panel(name, width, height,
                view.Stretch(edge, edge, bar, edge),
                Widgets.ScrollBar("Bar", "Common/scroll", "Common/scroll-thumb", height - 4 * edge, view).Anchor(1, .5f).At(-bar / 2, 0));
        }

        /// <summary>A long grid in a scroll view. What fills its cells is set before it is told how many there are.</summary>
        public static T Grid<T>(string name, T grid, float width, float height, Vector2 cell, int columns) where T : ScrollViewRecycleList
        {
            var view = Ui.ScrollView(name, width, height, Ui.Group("Content"));
            (grid.vScrollRect, grid.vViewPort, grid.vContent) = (view, view.Transform.Rect!, view.Content);
            (grid.vCellSize, grid.vCellCountX) = (cell, columns);
            return view.With(grid);
        }

        /// <summary>One line of a list.</summary>
        public static Image ListRow(string name, float width, float height, params ReadOnlySpan<INode> parts) =>
            Ui.Image(name, "Common/row", width, height, parts);

        /// <summary>Stands on the upper edge of a panel; in a group, one of them is on.</summary>
        public static Toggle Tab(string name, string key, float width, Action<bool>? changed = null)
        {
            const float sunken = -4, raised = 4;
            var label = Ui.Label("Label", key).Stretch(20, 0, 20, 0).At(0, sunken);
            var tab = Widgets.Toggle(name, "Common/tab", "Common/tab-on", changed, label);
            tab.Transform.Rect!.Width = width;
            tab.Changed += on => label.Rect.AnchoredPosition = new(0, on ? raised : sunken);
            return _Click(tab);
        }

        /// <summary>The number of things that wait, at the corner of a button.</summary>
        public static Image Badge(string name, Text number) => Ui.Image(name, "Common/badge", number.Sized(34, 0).ShrinkToFit(14).At(0, 1));

        /// <summary>How far something has come. What it counts may stand on it.</summary>
        public static Slider Gauge(string name, float width, ButtonColor paint = ButtonColor.Green, Text? count = null)
        {
            var gauge = Widgets.Slider(name, "Common/slider", "Common/slider-fill" + _Ending(paint), thumb: null, width, margin: 8);
            count?.Transform.SetParent(gauge.Transform, keepWorld: false);
            return gauge;
        }

        /// <summary>What the player has of something; the picture covers the left end.</summary>
        public static Image Counter(string name, float width, Image icon, Text amount) =>
            Ui.Image(name, "Common/counter", width, 60, icon.Anchor(0, .5f).At(13, 0), amount.Stretch(44, 2, 24, 0));

        /// <summary>A short message over whatever is on the screen.</summary>
        public static Image Toast(string name, float width, Text message) =>
            Ui.Image(name, "Common/toast", width, 84, message.Stretch(32, 4, 32, 0).ShrinkToFit());

        /// <summary>What somebody or something says.</summary>
        /// <param name="tail">Where on its edge it points to who speaks, in parts of its size: (0.2, 0) is at the lower left.</param>
        public static Image Bubble(string name, float width, float height, Vector2 tail, Text words)
        {
            var pointer = Ui.Image("Tail", "Common/tooltip-tail").Anchor(tail.X, tail.Y);
            pointer.Transform.LocalEuler = new(0, 0, tail switch { { Y: 0 } => 0, { Y: 1 } => 180, { X: 0 } => -90, _ => 90 });
            return Ui.Image(name, "Common/tooltip", width, height, pointer, _Ink(words).Stretch(20, 10, 20, 4));
        }

        /// <summary>A bar from 0 to 1 that the player drags.</summary>
        public static Slider Slider(string name, float width, Action<float>? changed = null) =>
            Widgets.Slider(name, "Common/slider", "Common/slider-fill", "Common/slider-thumb", width, margin: 8, changed);

        /// <summary>On or off.</summary>
        public static Toggle Switch(string name, Action<bool>? changed = null) => _Click(Widgets.Toggle(name, "Common/toggle", "Common/toggle-on", changed));

        /// <summary>A tick, or none.</summary>
        public static Toggle CheckBox(string name, Action<bool>? changed = null) => _Click(Widgets.Toggle(name, "Common/checkbox", "Common/checkbox-on", changed));

        /// <summary>A line to type in.</summary>
        public static InputField InputField(string name, float width, Action<string>? ended = null)
        {
            var field = Widgets.InputField(name, "Common/input", width, 84, ended: ended);
            _Ink(field.Label);
            return field;
        }

        /// <summary>One of several texts.</summary>
        public static Dropdown Dropdown(string name, float width, Action<int>? changed = null) =>
            _Click(Widgets.Dropdown(name, "Common/dropdown", width, 76, "Common/dropdown-list", _ChoiceRow, changed));

        /// <summary>One of the game's languages, each by its own name.</summary>
        public static LanguageDropdown LanguageDropdown(string name, float width)
        {
            var choice = new LanguageDropdown();
            choice.vDropdown = Ui.Dropdown(name, width, choice.OnChoose);
            return choice.vDropdown.With(choice);
        }
    }

    /// <summary>Dark letters for bright ground: white ones would need an outline, which fills the small signs of some languages.</summary>
    private static Text _Ink(Text pText)
    {
        pText.Color = UiColors.Default.TextOutline;
        foreach (var effect in pText.Object.AllInChildren<TextShadow>(includeInactive: true))
            effect.Enabled = false;
        return pText;
    }

    private static T _Click<T>(T pNode) where T : INode
    {
        pNode.With(new SoundRelayInspector());
        return pNode;
    }

    private static DropdownRow _ChoiceRow()
    {
        var row = new DropdownRow { Label = Ui.Text("Label", size: 24) };
        var mark = Ui.Image("Mark", "Common/dropdown-row").Stretch();
        row.Mark = mark.Object;
        row.Button = _Click(Ui.TouchArea("Row", 0, 54, mark, row.Label.Stretch(16, 0, 16, 0).ShrinkToFit())).With(new Button());
        return row.Button.StretchWidth().With(row);
    }
}
