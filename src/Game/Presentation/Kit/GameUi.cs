namespace Climbrace.Game.Presentation;

/// <summary>Green is a screen's primary button, gold plays or pays, and the others are secondary.</summary>
public enum ButtonColor { Green, Gold, Blue, Purple, Grey, Red }

/// <summary>
/// The styled builders that screens share, as extensions of <see cref="Ui"/>. A builder takes the images and texts
/// that code will change as arguments, so that a template can assign its links inside the tree.
/// </summary>
public static partial class GameUi
{
    // Content is raised by this much on sprites that have a thick bottom edge.
    private const float cLift = 6;

    extension(Ui)
    {
        /// <summary>A button with the click sound. Its children fade while it is disabled.</summary>
        public static Button ColorButton(
            string name, ButtonColor color, float width, float height, Action click,
            params ReadOnlySpan<INode> children) =>
            _Button(Ui.Image(name, "Common/button" + _Suffix(color), width, height), click, children);

        /// <summary>A button with a label and an optional icon left of it.</summary>
        public static Button TextButton(
            string name, ButtonColor color, float width, float height, string key, Action click, string? icon = null) =>
            icon is null
                ? Ui.ColorButton(name, color, width, height, click, Ui.ButtonLabel(key, height))
                : Ui.ColorButton(name, color, width, height, click,
                    Ui.IconLabel(width, Ui.Image("Icon", icon, height * .52f, height * .52f),
                        Ui.Label("Label", key, _LabelSize(height))));

        /// <summary>A text button of the standard size.</summary>
        public static Button MainButton(string name, string key, Action click, ButtonColor color = ButtonColor.Green) =>
            Ui.TextButton(name, color, Theme.ButtonWidth, Theme.ButtonHeight, key, click);

        /// <summary>The label of a button of this height, for a screen that needs a link to it.</summary>
        public static Text ButtonLabel(string key, float height = Theme.ButtonHeight) =>
            Ui.Label("Label", key, _LabelSize(height)).Stretch(left: 24, bottom: cLift * 2, right: 24).SingleLine();

        /// <summary>
        /// A button's icon and label, centred together. The label shrinks if the button is too narrow for both.
        /// </summary>
        public static HorizontalLayout IconLabel(float buttonWidth, Image icon, Text label)
        {
            const float margin = 16;
            var row = Ui.Amount("Caption", icon, label.SingleLine());
            label.MaxWidth = buttonWidth - 2 * margin - row.Spacing - icon.Rect.Width;
            return row.At(0, cLift);
        }

        /// <summary>A button that shows a currency icon and an amount.</summary>
        public static Button PriceButton(
            string name, ButtonColor color, float width, float height, Action click, Image icon, Text amount) =>
            Ui.ColorButton(name, color, width, height, click, Ui.Amount("Price", icon, amount).At(0, cLift));

        public static Button RoundButton(string name, ButtonColor color, string icon, Action click) =>
            _Button(Ui.Image(name, "Common/round" + _Suffix(color)), click, Ui.Image("Icon", icon).Scaled(.56f).At(0, 4));

        public static Button CloseButton(Action click) => _Button(Ui.Image("Close", "Common/close"), click);

        public static Button BackButton(Action click) => _Button(Ui.Image("Back", "Common/back"), click);

        /// <summary>
        /// A tab for the top edge of a panel. Put the tabs of one panel in a <see cref="ToggleGroup"/>.
        /// </summary>
        public static Toggle Tab(string name, string key, float width, Action<bool>? changed = null)
        {
            const float lift = 4;
            var label = Ui.Label("Label", key).Stretch(left: 20, right: 20).At(0, -lift);
            var tab = _Toggle(name, "Common/tab", changed, label);
            tab.Transform.Rect!.Width = width;
            tab.Changed += isChecked => label.At(0, isChecked ? lift : -lift);
            return tab;
        }

        public static Toggle Switch(string name, Action<bool>? changed = null) => _Toggle(name, "Common/toggle", changed);

        public static Toggle CheckBox(string name, Action<bool>? changed = null) =>
            _Toggle(name, "Common/checkbox", changed);

        /// <summary>A slider from 0 to 1.</summary>
        public static Slider Slider(string name, float width, Action<float>? changed = null) =>
            Widgets.Slider(name, "Common/slider", "Common/slider-fill", "Common/slider-thumb", width, margin: 8, changed)
                .WithTouchSize(width, 64);

        /// <summary>A progress bar in green, gold or red, with an optional text on it.</summary>
        public static Slider Gauge(string name, float width, ButtonColor color = ButtonColor.Green, Text? count = null)
        {
            string fill = "Common/slider-fill" + _Suffix(color);
            var gauge = Widgets.Slider(name, "Common/slider", fill, thumb: null, width, margin: 8);
            return count is null ? gauge : gauge.WithChildren(count);
        }

        public static InputField InputField(string name, float width, Action<string>? ended = null)
        {
            var field = Widgets.InputField(name, "Common/input", width, height: 84, ended: ended);
            field.Label.OnLightSurface();
            return field;
        }

        public static Dropdown Dropdown(string name, float width, Action<int>? changed = null) =>
            _WithClickSound(
                Widgets.Dropdown(name, "Common/dropdown", width, height: 76,
                    "Common/dropdown-list", _DropdownRow, changed));

        /// <summary>Lists the game's languages, each under its own name.</summary>
        public static LanguageDropdown LanguageDropdown(string name, float width)
        {
            var selector = new LanguageDropdown();
            selector.vDropdown = Ui.Dropdown(name, width, selector.OnChoose);
            return selector.vDropdown.With(selector);
        }
    }

    /// <summary>Replaces the standard click with another sound from "Sounds0".</summary>
    public static T WithSound<T>(this T node, string sound) where T : INode
    {
        var relay = node.Object.Get<SoundRelayInspector>() ?? node.With(new SoundRelayInspector());
        relay.vAssetInfo = new(sound, "Sounds0");
        return node;
    }

    /// <summary>Turns a card, a tile or any other node with a size into a button with the click sound.</summary>
    public static Button AsButton(this INode node, Action click)
    {
        var graphic = (node.Object.Get<Graphic>() ?? node.With(new TouchArea())).Touchable();
        // The sound comes before the button, whose handler may deactivate the object.
        var button = _WithClickSound(graphic).With(new Button(click));
        if (graphic is Image image)
            image.With(new ButtonMain { vTargetButtonImg = image });
        return button;
    }

    private static float _LabelSize(float pButtonHeight) => pButtonHeight < 90 ? 26 : 36;

    private static string _Suffix(ButtonColor pColor) =>
        pColor == ButtonColor.Green ? "" : $"-{pColor}".ToLowerInvariant();

    private static Button _Button(Image pImage, Action pClick, params ReadOnlySpan<INode> pChildren)
    {
        var content = Ui.Group("Content", pChildren).Stretch().With(new CanvasGroup());
        var button = pImage.WithChildren(content).AsButton(pClick);
        button.StateChanged = state => content.Alpha = state == ButtonState.Disabled ? Theme.DisabledLabelAlpha : 1;
        return button;
    }

    private static Toggle _Toggle(string pName, string pSprite, Action<bool>? pChanged,
        params ReadOnlySpan<INode> pChildren)
    {
        var toggle = Widgets.Toggle(pName, pSprite, pSprite + "-on", pChanged, pChildren);
        var group = toggle.With(new CanvasGroup());
        toggle.StateChanged += state =>
        {
            // The mark covers it, so a checked toggle looks the same under the pointer.
            toggle.Object.Get<Image>()!.Variant = state == ButtonState.Hovered ? "-hover" : "";
            group.Alpha = state == ButtonState.Disabled ? Theme.DisabledAlpha : 1;
        };
        return _WithClickSound(toggle).WithTouchSize(Theme.TouchTarget, Theme.TouchTarget);
    }

    private static T _WithClickSound<T>(T pNode) where T : INode
    {
        pNode.With(new SoundRelayInspector());
        return pNode;
    }

    private static DropdownRow _DropdownRow()
    {
        var row = new DropdownRow { Label = Ui.Text("Label", size: Theme.Label).ShrinkToFit() };
        row.Mark = Ui.Image("Mark", "Common/dropdown-row").Stretch().Object;
        row.Button = _WithClickSound(Ui.TouchArea("Row", width: 0, height: 54, row.Mark, row.Label.Stretch(16, 0, 16, 0)))
            .With(new Button());
        return row.Button.StretchWidth().With(row);
    }
}
