namespace Climbrace.Game.Presentation;

// Popups, panels, lists and backgrounds.
public static partial class GameUi
{
    // From the top edge of a frame to the centre of its ribbon.
    private const float cTitleInset = 40.5f;

    extension(Ui)
    {
        /// <summary>
        /// A popup of the standard width, centred over a shade, with a ribbon and, if the component asks for one, a
        /// close button. Children are positioned from the frame's centre.
        /// </summary>
        public static T Popup<T>(string name, T popup, Text title, float height, params ReadOnlySpan<INode> children)
            where T : PopUpManagerObject =>
            Ui.Popup(name, popup, title, Theme.PopupWidth, height, children);

        /// <summary>A popup of any width. <see cref="FrameAt"/> moves it off the centre.</summary>
        public static T Popup<T>(
            string name, T popup, Text title, float width, float height, params ReadOnlySpan<INode> children)
            where T : PopUpManagerObject
        {
            float extraWidth = width - Theme.PopupWidth;
            popup.vCloseBtnPosition.X += extraWidth / 2;
            popup.vCloseBtn = Ui.CloseButton(popup.OnClickDestroy).Object.Get<Image>()!
                .At(popup.vCloseBtnPosition.X, popup.vCloseBtnPosition.Y);
            popup.vCloseBtn.Object.Active = popup.vActiveCloseBtn;
            popup.vTitleBG = Ui.Ribbon("TitleBG", popup.vTitleBGSize.X + Math.Min(0, extraWidth), title, popup.vCloseBtn);
            popup.vTitleBGSize = popup.vTitleBG.Size;

            // The preset sizes position the ribbon from the frame's centre; otherwise it follows the top edge.
            if (popup.vPopupSizeType == PopUpManagerObject.POPUP_SIZE_TYPE.CUSTOM)
                popup.vTitleBG.Anchor(.5f, 1).At(0, -cTitleInset);
            popup.vOuterBG = Ui.Image("OuterBG", "Common/frame", width, height, [.. children, popup.vTitleBG])
                .Touchable().Animated(UiMovement.OpenPopup());
            return Ui.Modal(name, popup, popup.vOuterBG);
        }

        /// <summary>
        /// A popup without the standard frame: a shade, any content, the sounds and the closing animation.
        /// </summary>
        public static T Modal<T>(string name, T popup, INode content) where T : Component
        {
            // On very tall screens the popup layer is inset, and the shade must still reach the edges.
            var shade = Ui.Image("Shade", "Common/shade").Touchable().Stretch(-40, -40, -40, -40);
            return Ui.Group(name, shade.With(new PopUpShade()), content.With(new PopUpTransition()))
                .Stretch().With(popup);
        }

        /// <summary>A full-screen sprite that is scaled up to cover taller screens. It blocks touches.</summary>
        public static Image Background(string name, string sprite)
        {
            var image = Ui.Image(name, sprite).Touchable();
            image.With(new CoverCanvas());
            return image;
        }

        public static Image Ribbon(string name, float width, Text title, params ReadOnlySpan<INode> children)
        {
            const float edge = 4; // keeps two lines on the ribbon's face
            return Ui.Image(name, "Common/ribbon", width, height: 76,
                [title.Stretch(left: 64, bottom: cLift * 2 + edge, right: 64, top: edge), .. children]);
        }

        /// <summary>The dark inset of a frame.</summary>
        public static Image Panel(string name, float width, float height, params ReadOnlySpan<INode> children) =>
            Ui.Image(name, "Common/panel", width, height, children);

        /// <summary>A panel that the scroll view is stretched into, with a scroll bar.</summary>
        public static Image ScrollPanel(string name, float width, float height, ScrollView view)
        {
            const float padding = 8;
            const float barWidth = 30;
            var bar = Widgets.ScrollBar("Bar", "Common/scroll", "Common/scroll-thumb", height - 4 * padding, view);
            return Ui.Panel(name, width, height,
                view.Stretch(padding, padding, barWidth, padding),
                bar.Anchor(1, .5f).At(-barWidth / 2, 0));
        }

        /// <summary>A scroll panel around a column of rows or other content.</summary>
        public static Image ScrollPanel(string name, float width, float height, INode content) =>
            Ui.ScrollPanel(name, width, height, Ui.ScrollView("View", width: 0, height: 0, content));

        /// <summary>A virtualised grid in a scroll view. Set its delegates before you give it an item count.</summary>
        public static T Grid<T>(string name, T grid, float width, float height, Vector2 cell, int columns)
            where T : ScrollViewRecycleList
        {
            var view = Ui.ScrollView(name, width, height, Ui.Group("Content"));
            grid.vScrollRect = view;
            grid.vViewPort = view.Transform.Rect!;
            grid.vContent = view.Content;
            grid.vCellSize = cell;
            grid.vCellCountX = columns;
            return view.With(grid);
        }

        /// <summary>A row of a list. <see cref="AsOwnRow"/> highlights it as the player's.</summary>
        public static Image ListRow(string name, float width, float height, params ReadOnlySpan<INode> children) =>
            Ui.Image(name, "Common/row", width, height, children);

        /// <summary>A short message on a dark strip.</summary>
        public static Image Toast(string name, float width, Text message) =>
            Ui.Image(name, "Common/toast", width, height: 84, message.Stretch(32, 4, 32, 0).ShrinkToFit());

        /// <summary>A cream speech bubble with dark text.</summary>
        /// <param name="tail">A point on its edge, as a fraction of its size: (0.2, 0) is at the bottom left.</param>
        public static Image Bubble(string name, float width, float height, Vector2 tail, Text words)
        {
            float degrees = tail switch { { Y: 0 } => 0, { Y: 1 } => 180, { X: 0 } => -90, _ => 90 };
            return Ui.Image(name, "Common/tooltip", width, height,
                Ui.Image("Tail", "Common/tooltip-tail").Anchor(tail.X, tail.Y).Rotated(degrees),
                words.OnLightSurface().Stretch(20, 10, 20, 4));
        }
    }

    /// <summary>Moves a popup's frame from the centre of the screen.</summary>
    public static T FrameAt<T>(this T popup, float x, float y) where T : PopUpManagerObject
    {
        popup.vOuterBG!.At(x, y);
        return popup;
    }

    /// <summary>
    /// Switches a list row between the player's own style (gold, with dark texts and a gold portrait frame) and the
    /// normal one. Both reset the colours of its texts; those on buttons are left alone.
    /// </summary>
    public static Image AsOwnRow(this Image row, bool isOwn = true)
    {
        row.Sprite = Ui.SpriteAt(isOwn ? "Common/row-own" : "Common/row");
        var buttons = row.Object.AllInChildren<Button>(includeInactive: true)
            .FindAll(button => button.Object != row.Object);
        foreach (var text in row.Object.AllInChildren<Text>(includeInactive: true))
            if (!buttons.Exists(button => text.Transform.IsWithin(button.Transform)))
                text.OnLightSurface(isOwn);
        row.Object.InChildren<PortraitFrame>(includeInactive: true)?.aIsLocalPlayer = isOwn;
        return row;
    }
}
