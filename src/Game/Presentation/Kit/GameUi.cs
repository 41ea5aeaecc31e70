namespace Climbrace.Game.Presentation;

/// <summary>Green is the main button of a screen, gold plays or pays, the others stand beside them.</summary>
public enum ButtonColor { Green, Gold, Blue, Purple, Grey, Red }

/// <summary>The looks that return on every screen, made of the pictures in "Common".</summary>
public static partial class GameUi
{
    // Letters stand a little above the middle of what has a thick lower edge.
    private const float cLift = 6;
    private const float cLockedAlpha = .55f;

    private static string _Ending(ButtonColor pPaint) => pPaint switch
    {
        ButtonColor.Green => "",
        ButtonColor.Gold => "-gold",
        ButtonColor.Blue => "-blue",
        ButtonColor.Purple => "-purple",
        ButtonColor.Grey => "-grey",
        _ => "-red",
    };

    extension(Ui)
    {
        /// <summary>A text of the sheets, in the player's language.</summary>
        public static Text Label(string name, string key, float size = 28, Alignment align = Alignment.MiddleCenter)
        {
            var text = Ui.Text(name, size: size, align: align).ShrinkToFit();
            text.With(new LocalizingText { vLocalizingKey = key });
            return text;
        }

        /// <summary>A button that clicks; while it is locked, all on it is pale.</summary>
        public static Button ColorButton(string name, ButtonColor paint, float width, float height, Action click, params ReadOnlySpan<INode> parts) =>
            _Press(Ui.Image(name, "Common/button" + _Ending(paint), width, height), click, parts);

        /// <summary>A button with a text on it, and perhaps a picture before that.</summary>
        public static Button TextButton(string name, ButtonColor paint, float width, float height, string key, Action click, string? icon = null) =>
            icon is null
                ? Ui.ColorButton(name, paint, width, height, click, Ui.ButtonLabel(key, height))
                : Ui.ColorButton(name, paint, width, height, click,
                    Ui.Image("Icon", icon).Scaled(height * .0054f).Anchor(0, .5f).At(height * .45f, cLift),
                    Ui.ButtonLabel(key, height, left: height * .7f));

        /// <summary>The text of a button, for one that a screen writes itself.</summary>
        public static Text ButtonLabel(string key, float height = 94, float left = 10) =>
            Ui.Label("Label", key, height < 90 ? 26 : 36).Stretch(left, cLift * 2, 10, 0);

        /// <summary>A price or another amount with its picture, on a button.</summary>
        public static Button PriceButton(string name, ButtonColor paint, float width, float height, Action click, Image icon, Text amount) =>
            Ui.ColorButton(name, paint, width, height, click, Ui.Amount("Price", icon, amount).At(0, cLift));

        /// <summary>A round button with a picture on it.</summary>
        public static Button RoundButton(string name, ButtonColor paint, string icon, Action click) =>
            _Press(Ui.Image(name, "Common/round" + _Ending(paint)), click, Ui.Image("Icon", icon).Scaled(.56f).At(0, 4));

        /// <summary>A picture and what follows it, centred together however long that is.</summary>
        public static HorizontalLayout Amount(string name, Image icon, Text amount)
        {
            var row = Ui.Row(name, 8, icon, amount);
            row.ControlsWidth = true;
            return row;
        }
    }

    /// <summary>Another sound than the usual click, by its name.</summary>
    public static T WithSound<T>(this T pNode, string pSound) where T : INode
    {
        (pNode.Object.Get<SoundRelayInspector>() ?? pNode.With(new SoundRelayInspector())).vAssetInfo = new(pSound, "Sounds0");
        return pNode;
    }

    /// <summary>The sound comes first: the click may hide the button.</summary>
    private static Button _Press(Image pImage, Action pClick, params ReadOnlySpan<INode> pParts)
    {
        var content = Ui.Group("Content", pParts).Stretch();
        var look = content.Add(new CanvasGroup());
        content.Transform.SetParent(pImage.Transform, keepWorld: false);
        pImage.Touchable().With(new SoundRelayInspector());
        return pImage.With(new Button(pClick) { StateChanged = state => look.Alpha = state == ButtonState.Disabled ? cLockedAlpha : 1 });
    }
}
