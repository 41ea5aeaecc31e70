namespace Climbrace.Game.Presentation;

// Amounts, rewards, marks and other small pieces.
public static partial class GameUi
{
    extension(Ui)
    {
        /// <summary>An image whose sprite code will set. Builders that take an image give it its size.</summary>
        public static Image Icon(string name, float size = 0) => Ui.Image(name, "", size, size);

        /// <summary>An icon and a text, centred together whatever the text's length.</summary>
        public static HorizontalLayout Amount(string name, Image icon, Text amount)
        {
            var row = Ui.Row(name, spacing: 8, icon, amount);
            row.ControlsWidth = true;
            return row;
        }

        /// <summary>
        /// A balance on a dark capsule, with the icon over its left end and space for a button over its right end.
        /// </summary>
        public static Image Counter(string name, float width, Image icon, Text amount) =>
            Ui.Image(name, "Common/counter", width, height: 60,
                icon.Anchor(0, .5f).At(13, 0),
                amount.Stretch(left: 36, bottom: 2, right: 28).ShrinkToFit());

        /// <summary>A remaining time with an alarm clock, on a blue capsule.</summary>
        public static Image TimeBadge(string name, float width, Text time) =>
            Ui.Image(name, "Shop/badge_time", width, height: 48,
                Ui.Image("Icon", "Shop/clock").Scaled(.28f).Anchor(0, .5f).At(24, 2),
                time.Stretch(left: 42, bottom: 2, right: 10).ShrinkToFit());

        /// <summary>A count on a red disc, for the corner of a button.</summary>
        public static Image Badge(string name, Text number) =>
            Ui.Image(name, "Common/badge", number.At(0, 1)).Animated(UiMovement.PopIn());

        /// <summary>The red "!" that signals news. It anchors itself to the top right corner of its parent.</summary>
        public static Image AttentionMark(string name) =>
            Ui.Image(name, "Common/attention").Scaled(.8f).Anchor(1, 1).At(-11, -11).Animated(UiMovement.PopIn());

        /// <summary>Rays that turn once in 20 seconds. At scale 1, the default sprite is 504 wide.</summary>
        public static Image Rays(string name, float scale, float alpha = .5f, string sprite = "Reward/rays") =>
            Ui.Image(name, sprite).Scaled(scale).Tinted(Theme.White, alpha).Animated(UiMovement.Spin(20));

        /// <summary>A stamp that lands each time it is shown.</summary>
        public static Image Stamp(string name, string sprite = "Common/stamp") =>
            Ui.Image(name, sprite).Rotated(12).Animated(UiMovement.DropIn());

        /// <summary>A large reward in front of turning rays, with its amount below. It is about 300 x 400.</summary>
        public static SceneObject Reward(string name, Image icon, Text amount) =>
            Ui.Group(name,
                Ui.Rays("Rays", scale: .8f).At(0, 60),
                icon.At(0, 60).Animated(UiMovement.SlideIn(0, 120, pSeconds: .4f)),
                amount.At(0, -140));

        /// <summary>A small reward: a square icon above its amount, on a card.</summary>
        public static Image RewardCard(string name, float width, float height, Image icon, Text amount) =>
            Ui.Image(name, "Common/card", width, height,
                icon.Sized(height * .66f, height * .66f).At(0, height * .14f),
                amount.ShrinkToFit().Boxed(width - 16).At(0, -height * .3f));

        /// <summary>A treasure box or a gift on its plate. The origin is the centre of the plate.</summary>
        public static TouchArea BoxOnPlate(string name, Image box) =>
            Ui.TouchArea(name, width: 150, height: 170,
                    Ui.Image("Plate", "TreasureBox/platform_normal").Scaled(1.12f).At(0, -40),
                    box.Sized(144, 141).At(0, 14))
                .Pivot(.5f, 45f / 170);

        /// <summary>An accessory in the frame of its grade, an empty slot or a locked one.</summary>
        public static AccessorySlot AccessorySlot(string name, float size = 92)
        {
            var slot = new AccessorySlot();
            var item = Ui.Group("Item",
                Ui.Group("Scaled",
                        slot.vBackground = Ui.Image("Background", "AccessoryItem/slot_bg_0"),
                        slot.vGlow = Ui.Image("Glow", "AccessoryItem/grade_glow_0").Scaled(.68f).Tinted(Theme.White, .7f),
                        slot.vIcon = Ui.Image("Icon", "AccessoryItem/parts_ring").At(0, 2),
                        slot.vFrame = Ui.Image("Frame", "AccessoryItem/slot_line_0"),
                        slot.vDimmer = Ui.Image("Dimmer", "AccessoryItem/slot_mask").Scaled(1.02f).Inactive())
                    .Scaled(size / 209));
            slot.vItem = item.Inactive();
            slot.vCard = Ui.Image("Card", "Common/card", size, size,
                slot.vPlaceholder = Ui.Image("Placeholder", "Common/icon-lock", size * .66f, size * .66f));
            return Ui.Group(name, slot.vCard, item).Sized(size, size).With(slot);
        }
    }
}
