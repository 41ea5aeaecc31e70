/*
 * Builds the title screen's tree of objects and wires it up in the same pass. Title creates one
 * TitleScreen, and the helpers store their parts in its fields while they return the nodes to be
 * placed. The play button and the result text go to the launcher instead. Components such as the
 * hero, the star and the cards are created before their objects, because other parts or callbacks
 * have to refer to them.
 */
using Climbrace.Game.Characters;
using Climbrace.Game.Lobby;
using static Climbrace.Host.Clip;

namespace Climbrace.Game.App;

public static class TitleTemplates
{
    /// <summary>
    /// _Ground shifts the ledges by i - 1, which centres the row for three of them and no other
    /// count.
    /// </summary>
    private const int cLedgeCount = 3;

    /// <summary>
    /// Each track ends at the value it began with, or for the rays at an angle that looks the same,
    /// so the loop has no jump.
    /// </summary>
    private static readonly Clip cSway = new("Sway", loop: true)
    {
        { At,                            0,     3,     6,     9,    12 },
        { Rotate("Rays", Ease.Linear),     0,    __,    __,    __,    90 }, // their pattern repeats after 45
        { MoveY("Mark"),                 0,     8,     0,     8,     0 },
        { Rotate("Mark"),                 -1,     1,    -1,     1,    -1 },
    };

    /// <summary>
    /// Pop overshoots to 1.1 before it settles at full size, and Fold shrinks from there to
    /// nothing. Fold is keyed by TitleScreen.cFoldState, so its name is kept in one place.
    /// </summary>
    private static readonly Controller cHint = new()
    {
        { "Pop", new("Pop") { { At, 0, .15, .25 }, { Width(""), 0, 1.1, 1 }, { Height(""), 0, 1.1, 1 } } },
        { TitleScreen.cFoldState, new("Fold") { { At, 0, .15 }, { Width(""), 1, 0 }, { Height(""), 1, 0 } } },
    };

    /// <summary>The whole screen, with what the launcher needs of it.</summary>
    public static Canvas Title(RaceLauncher pLauncher)
    {
        var screen = new TitleScreen();
        // Both buttons are made ahead of the canvas because the screen takes the icons from inside
        // them.
        var music = Ui.RoundButton("Music", ButtonColor.Purple, "Common/icon-music", screen.OnClickMusic);
        var sound = Ui.RoundButton("Sound", ButtonColor.Blue, "Common/icon-speaker", screen.OnClickSound);
        (screen.vMusicIcon, screen.vSoundIcon) = (_IconOf(music), _IconOf(sound));
        return Ui.Canvas("Title",
            screen.vPanorama = Ui.Image("Panorama", "LobbyStage/panorama"),
            Ui.TouchArea("Field", 0, 0).Stretch().With(screen),
            _Logo().Anchor(.5f, 1).At(0, -196),
            pLauncher.vResultText = Ui.Text("Result", size: 32).Anchor(.5f, 1).At(0, -470),
            _Ground(screen).Anchor(.5f, 0).At(0, 394),
            _NameTag(screen).Anchor(.5f, 0).At(0, 300),
            _Characters(screen).Anchor(.5f, 0).At(0, 194),
            music.Anchor(0, 1).At(64, -64),
            sound.Anchor(1, 1).At(-64, -64),
            Ui.LanguageDropdown("Language", 302).Anchor(.5f, 0).At(-185, 74),
            pLauncher.vPlayButton = Ui.TextButton("Play", ButtonColor.Gold, 346, 104, "Lobby_Enter_Stage_Button", pLauncher.StartRace, "Common/icon-swords")
                .WithSound("BTN_VS").Anchor(.5f, 0).At(163, 74));
    }

    /// <summary>
    /// Relies on the button having a descendant called Icon that carries an Image.
    /// </summary>
    private static Image _IconOf(Button pButton) => pButton.Object.FindDescendant("Icon")!.Get<Image>()!;

    private static SceneObject _Logo() => Ui.Group("Logo",
        Ui.Image("Rays", "Reward/rays").Scaled(1.5f).Tinted("#ffffff", .5f),
        Ui.Image("Mark", "Logo/logo").Scaled(.72f),
        Ui.Label("Name", "GameTitle", 88).Tinted("#ffcf3f").At(0, -165)).With(new ClipPlayer(cSway)).Object;

    private static SceneObject _Ground(TitleScreen pScreen)
    {
        var (hero, star) = (new TitleHero(), new TitleStar());
        // With i = 0, 1, 2 the ledges stand at (-232, 0), (0, 60) and (232, 120), a stair rising
        // to the right.
        pScreen.vLedges = Ui.Repeat(cLedgeCount, i => _Ledge().At((i - 1) * 232, i * 60));
        // The hint shares x = -232 with the first ledge. The bursts are siblings of the star and
        // the hero, so the scaling of those two does not reach them, and the local position that
        // the star passes to its sparks is measured in this same group.
        return Ui.Group("Ground",
        [
            .. pScreen.vLedges,
            pScreen.vStar = Ui.Image("Star", "Loading/racers/star").Scaled(.42f).With(star),
            pScreen.vHint = _Hint().At(-232, 250),
            pScreen.vHero = _Hero(hero),
            hero.vDust = _Burst("Fx_JumpDust/puff", new() { Burst = 8, Lifetime = .4f, FlyDistance = 90, Direction = 90, Spread = 170, EndSize = .3f }),
            star.vSparks = _Burst("Fx_ItemGet/star", new() { Burst = 10, Lifetime = .6f, FlyDistance = 150, ThrowHeight = 20, EndSize = .4f, Spin = 300 }),
        ]);
    }

    private static Animator _Hint() => Ui.Image("Hint", "Common/tooltip", 220, 120,
        Ui.Label("Text", "Tuto_Page_0", 22).Stretch(10, 4, 10, 0),
        Ui.Image("Tail", "Common/tooltip-tail").Rotated(90).Anchor(1, .5f).At(-4, 0)).Inactive().With(new Animator(cHint));

    private static TitleLedge _Ledge() => Ui.Group("Ledge",
        Ui.Image("Left", "Platform/A_Normal/left").At(-58, 0),
        Ui.Image("Right", "Platform/A_Normal/right").At(58, 0)).With(new TitleLedge());

    private static TitleHero _Hero(TitleHero pHero)
    {
        // The figure is built in world units, and PixelsPerUnit brings it to the scale of the
        // canvas.
        pHero.vFigure = CharacterRig.Build("Runner_1").Scaled(.95f * Sprite.PixelsPerUnit);
        pHero.vAnimator = pHero.vFigure.With(new Animator(CharacterControllers.Title));
        pHero.vFigure.With(new LobbyPlayerAnimEvent { idleMotionCount = 2 });
        return pHero.vFigure.With(pHero);
    }

    /// <summary>
    /// The caller chooses the motion; this adds the picture and the canvas scale to the same
    /// Particles instance. The object starts inactive.
    /// </summary>
    private static Particles _Burst(string pPicture, Particles pParticles)
    {
        pParticles.Tiles = [Ui.SpriteAt("Fx/" + pPicture)];
        return new SceneObject("Burst").Scaled(Sprite.PixelsPerUnit).Inactive().With(pParticles);
    }

    private static Image _NameTag(TitleScreen pScreen)
    {
        var name = Ui.Label("Name", "Name_Char_1001", 30);
        // The screen keeps the label's LocalizingText, so this relies on Ui.Label adding one.
        pScreen.vName = name.Object.Get<LocalizingText>()!;
        return pScreen.vNameTag = Ui.Image("NameTag", "Common/name-tag-1", 330, 74, name.Stretch(40, 8, 40, 0));
    }

    private static Image _Characters(TitleScreen pScreen)
    {
        var cards = Ui.Row("Cards", 4);
        // The row gets a template built by _Card instead of finished cards.
        pScreen.vCards = cards.With(new RowList<CostumeCard> { Template = Templates.Of(_Card) });
        var view = Ui.ScrollView("View", 0, 0, cards);
        (view.IsHorizontal, view.IsVertical, view.WheelScrollsHorizontally) = (true, false, true);
        pScreen.vStrip = view;
        // Anchor and pivot are both at the left middle, so the row extends to the right from the
        // view's left edge as it gets wider.
        cards.Anchor(0, .5f).Pivot(0, .5f).At(0, 0);
        return Ui.ListRow("Characters", 676, 124, view.Stretch(10, 0, 10, 0));
    }

    private static CostumeCard _Card()
    {
        var card = new CostumeCard();
        return Ui.TouchArea("Card", 96, 124,
                card.vFrame = Ui.Image("Frame", "Common/card-selected", 100, 112).Inactive().Object,
                card.vIcon = Ui.Image("Icon", "", 90, 90))
            .With(new Button(card.OnClick) { StateChanged = card.OnState }).With(card).WithSound("FX_CHAR_MOVE");
    }
}
