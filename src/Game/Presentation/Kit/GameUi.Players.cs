namespace Climbrace.Game.Presentation;

// Players, characters and the tutorial's guide.
public static partial class GameUi
{
    extension(Ui)
    {
        /// <summary>A portrait in a frame of 96 x 96, with an optional flag at its bottom right corner.</summary>
        public static PortraitFrame Portrait(string name, Image face, Image? flag = null, bool isLocalPlayer = false)
        {
            var portrait = new PortraitFrame { vFrame = Ui.Image("Frame", ""), aIsLocalPlayer = isLocalPlayer };
            var root = Ui.Group(name, face.Sized(76, 76), portrait.vFrame.Stretch()).Sized(96, 96);
            return (flag is null ? root : root.WithChildren(flag.Sized(42, 30).At(31, -31))).With(portrait);
        }

        /// <summary>A league's emblem with its decoration, about 150 wide.</summary>
        public static LeagueEmblem LeagueEmblem(string name)
        {
            var emblem = new LeagueEmblem();
            return Ui.Group(name,
                    emblem.vDecoration = Ui.Icon("Decoration").Inactive().Animated(UiMovement.Breathe(1.05f)),
                    emblem.vEmblem = Ui.Image("Emblem", "RankingIcons/league_1").Scaled(.8f).At(0, 2))
                .Sized(130, 130)
                .With(emblem);
        }

        /// <summary>A character's name plate.</summary>
        /// <param name="style">1 to 6 for the characters in order; 0 for an unavailable one.</param>
        public static Image NameTag(string name, float width, Text label, int style = 0) =>
            Ui.Image(name, $"Common/name-tag-{style}", width, height: 74,
                label.Stretch(left: 40, bottom: 8, right: 40).ShrinkToFit());

        /// <summary>A combo skill: its icon, its name above the combo it needs, and its height at the right.</summary>
        public static Image SkillCard(string name, float width, Image icon, Text title, Text combo, Text distance)
        {
            const float textLeft = 88;
            const float distanceWidth = 64;
            float textWidth = width - textLeft - 14;
            return Ui.ListRow(name, width, height: 104,
                icon.Sized(70, 70).Anchor(0, .5f).At(48, 3),
                title.ShrinkToFit().LeftAligned().Sized(textWidth, 54).Anchor(0, .5f).At(textLeft, 23),
                combo.Tinted(Theme.Secondary).LeftAligned(textWidth - distanceWidth).Anchor(0, .5f).At(textLeft, -17),
                distance.Tinted(Theme.Gold).RightAligned().Anchor(1, .5f).At(-14, -17));
        }

        /// <summary>A grassy ledge to stand on. The origin is the centre of its top surface.</summary>
        /// <param name="tiles">The number of tiles, each 120 wide; at least 2.</param>
        public static SceneObject Ledge(string name, int tiles = 3) =>
            Ui.Group(name, Ui.Repeat(tiles, i =>
            {
                string tile = i == 0 ? "left" : i == tiles - 1 ? "right" : $"middle{(i - 1) % 2}";
                return Ui.Image("Tile", $"Platform/A_Normal/{tile}").At((i - (tiles - 1) / 2f) * 120, 0);
            }));

        /// <summary>An animated character that faces the viewer. The origin is between its feet.</summary>
        /// <param name="skin">Such as "Runner_1"; if empty, code shows a character later.</param>
        public static UiCharacter Character(string name, float scale, string skin = "")
        {
            var character = new UiCharacter { vSkin = skin };
            character.vModelRoot = new SceneObject("ModelRoot").Scaled(scale * Sprite.PixelsPerUnit).Transform;
            character.vModelRoot.LocalEuler = new(0, 180, 0);
            return Ui.Group(name, character.vModelRoot).With(character);
        }

        /// <summary>The bird that guides the player, about 150 wide. It blinks and flaps its wing.</summary>
        public static SceneObject Bird()
        {
            var blink = new UiMovement(.16f, static (pose, t) => pose.Scaled(1, Math.Abs(2 * t - 1)));
            var eye = Ui.Image("Eye", "Loading/helper/eye").Pivot(.5f, .5f).At(26, 11);
            return Ui.Group("Bird",
                Ui.Image("FootBack", "Loading/helper/foot").At(-8, -44),
                Ui.Image("FootFront", "Loading/helper/foot").At(14, -44),
                Ui.Image("Body", "Loading/helper/body"),
                eye.Animated(blink.After(1.5f).Every(3.2f)),
                Ui.Image("Wing", "Loading/helper/wing").At(-12, 2).Animated(UiMovement.Swing(-30).Every(2.4f)));
        }

        /// <summary>
        /// The bird hops in from the left and its bubble opens. It spans the screen; position it by y only.
        /// </summary>
        public static SceneObject BirdSpeech(string name, Text words) =>
            Ui.Group(name,
                Ui.Bubble("Bubble", width: 520, height: 132, tail: new(0, .5f), words.ShrinkToFit())
                    .Pivot(0, .5f)
                    .At(-184, 0)
                    .Animated(UiMovement.PopIn().After(.2f)),
                Ui.Bird().Scaled(1.15f).At(-268, -8).Animated(UiMovement.SlideIn(-160, 0, .35f), UiMovement.Hop(40)));

        /// <summary>A hand that taps twice a second. The origin is its fingertip.</summary>
        public static SceneObject Hand() =>
            Ui.Group("Hand", Ui.Image("Sprite", "Common/hand").At(6, -6).Animated(UiMovement.Bob(6, -6, pSeconds: .5f)));

        /// <summary>Darkens and blocks the whole screen except one target, which the hand points at.</summary>
        public static Spotlight Spotlight(string name)
        {
            var spotlight = new Spotlight { vOpening = Ui.ShadeAround("Opening") };
            spotlight.vOpening.WithChildren(
                Ui.Image("Highlight", "Common/highlight").Stretch(8, 8, 8, 8).Animated(UiMovement.Pulse()));
            return Ui.Group(name, spotlight.vOpening, spotlight.vHand = Ui.Hand())
                .Stretch()
                .Animated(UiMovement.FadeIn())
                .With(spotlight);
        }

        /// <summary>Darkens and blocks the whole screen except a rounded opening.</summary>
        public static Image ShadeAround(string name, float width = 0, float height = 0, float alpha = 1)
        {
            // Larger than any screen, wherever the opening is.
            const float reach = 4000;
            var opening = Ui.Image(name, "Tutorial/spotlight", width, height,
                    Shade(new(0, 1), new(1, 1), new(-reach, 0), new(reach, reach)),
                    Shade(new(0, 0), new(1, 0), new(-reach, -reach), new(reach, 0)),
                    Shade(new(0, 0), new(0, 1), new(-reach, 0), new(0, 0)),
                    Shade(new(1, 0), new(1, 1), new(0, 0), new(reach, 0)))
                .Tinted(Theme.White, alpha);
            opening.IsTile = true;
            return opening;

            SolidGraphic Shade(Vector2 anchorMin, Vector2 anchorMax, Vector2 lowerLeft, Vector2 upperRight)
            {
                var shade = Ui.Solid("Shade", Theme.Shade).Touchable();
                shade.Alpha = .72f * alpha; // like the sprite
                shade.Rect.SetAnchors(anchorMin, anchorMax);
                shade.Rect.SetCorners(lowerLeft, upperRight);
                return shade;
            }
        }
    }
}
