/*
 * Shows a grid of tiles, each with a small component that moves, colours, hides or writes
 * something. Scene collects the tiles, places them by their index and puts them between a
 * background and a layer that can fade to black. Tiles are made by _Tile, either directly or
 * through _Replay, _OneShot or a factory of their own where a tap handler or a field needs a
 * reference to a part. The class has no fields besides constants, so counters and references live
 * in the handlers that capture them.
 */
namespace Climbrace.Toolkit;

/// <summary>A tile for each label and motion component. Tapping a tile plays its effect.</summary>
public static class MotionDemo
{
    public const string cScene = "ToolkitMotion";

    private const int cColumns = 4;
    private const float cTileSize = 164;
    /// <summary>
    /// Leaves a gap of 8 between tiles. Four columns take 3 * 172 + 164 = 680 units.
    /// </summary>
    private const float cTileStep = 172;
    private const float cIconSize = 64;

    public static INode[] Scene()
    {
        // The order here decides the place in the grid, row by row from the top left.
        INode[] tiles =
        [
            _Countdown(), _Prompts(), _Score(), _Splash(),
            _Replay("Notify", _Icon("Bell", "icon-bell").With(new NotifyObject())),
            _Replay("Drop in", _DropIn()),
            _Focus(),
            _OneShot("Stamp", new StampSprite(), "icon-medal"),
            _OneShot("Drift", new ScrollSprite { vScrollVector = new(0, 50, 0) }, "icon-heart"),
            _Tile("Pulse", _Icon("Heart", "icon-heart").With(new TweakObject { vTweakScale = new(1.6f) })),
            _Tile("Spin", _Icon("Gear", "icon-settings").With(new RotationObject { vRotationSpeed = new(0, 0, 90) })),
            _Tile("Coin", _Icon("Gold", "gold-big").With(new Rotate())),
            _Flash(), _Tweens(), _InTurn(), _Random(),
            _Replay("Vanish", _Icon("Hourglass", "icon-hourglass")
                .With(new NonPlayObject { vOnPlayAction = NonPlayObject.OnPlayAction.Disable, vActionDelay = 1 })),
            _Borrow(),
            _Tile("Outlines", Ui.Group("Styled", Ui.Text("TitleTex", "Title").At(0, 18), Ui.Text("Body", "Body").At(0, -18))
                .With(new TextColorChanger { outlineColor = Color.Parse("#2a5fb0") })),
            _Tile("Localised", Ui.Text("Cancel").Boxed(140).With(new LocalizingLabel { vLocalizingKey = "Ui_Cancel" })),
            _Tile("Shadow", Ui.Group("Shaded", Ui.Text("Red", "Red", Theme.Title))
                .With(new TextShadowChanger { shadowColor = Color.Parse(Theme.Danger) })),
            _Clamped(), _Timer(),
            _Tile("Hold: slow", _Icon("Clock", "icon-clock")).Touchable().With(new TimeScaleButton { vTimeScale = .2f }),
        ];
        // The remainder gives the column and the whole-number division the row. Subtracting 1.5
        // centres four columns, at -258, -86, 86 and 258. Tile 5 lands in the second column of the
        // second row, at (-86, 288), and the sixth row is at -400.
        for (int i = 0; i < tiles.Length; i++)
            tiles[i].At((i % cColumns - 1.5f) * cTileStep, 460 - i / cColumns * cTileStep);

        // Starts fully transparent. In the screen's list it comes after the tiles but before the
        // buttons, so it covers the tiles when dark and leaves "Fade in" uncovered.
        var fade = Ui.Solid("Blackout", "#00000000").Stretch().With(new ScreenContol { fadeSpeed = 2 });
        return
        [
            new SceneObject("Camera") { Tag = Camera.MainTag }.With(new Camera { IsOrthographic = true }).At(0, 0, -10),
            DemoUi.Screen("Labels and motion",
            [
                Ui.Background("Background", "LobbyStage/panorama"),
                .. tiles,
                Ui.Text("Version", size: Theme.Label).Anchor(.5f, 0).At(0, 126)
                    .With(new VersionText { vVersionTextAsset = $"Version {Device.AppVersion}" }),
                fade,
                DemoUi.ButtonRow(0, ("Fade out", fade.FadeOut), ("Fade in", fade.FadeIn)),
                Ui.Image("Thumb", "Common/touch-dot").With(new ThumbSprite()),
            ]),
        ];
    }

    /// <summary>
    /// The caption also names the panel. The content sits 16 above the centre to leave room for the
    /// caption at the bottom.
    /// </summary>
    private static Image _Tile(string pCaption, params ReadOnlySpan<INode> pContent) =>
        Ui.Panel(pCaption, cTileSize, cTileSize,
            Ui.Group("Content", pContent).At(0, 16), Ui.Text("Caption", pCaption, Theme.Small).At(0, -56));

    private static Image _Icon(string pName, string pSprite) => Ui.Image(pName, "Common/" + pSprite, cIconSize, cIconSize);

    /// <summary>A tile for a component that plays whenever its object is shown.</summary>
    private static Image _Replay(string pCaption, INode pContent) => _Tile(pCaption, pContent).Tap(() =>
    {
        // Hiding first makes the second line a real change, which starts the component again. When
        // the content has already hidden itself, as in "Vanish", only the second line has an
        // effect.
        pContent.Object.Active = false;
        pContent.Object.Active = true;
    });

    private static Image _Countdown()
    {
        var label = Ui.Text("Seconds", "Tap", Theme.Title).With(new CountdownLabel());
        return _Tile("Countdown", label).Tap(() => label.StartCountdown(5));
    }

    private static Image _Timer()
    {
        var label = Ui.Text("Time", size: Theme.Heading);
        // The label is both the object that carries the timer and the text it writes to. 65
        // seconds is long enough to show the change from minutes to seconds only.
        var timer = label.With(new CountdownTimer { vStartTime = 65, vUILabel = label });
        return _Tile("Timer", label).Tap(() => timer.StartCountdown(timer.vStartTime));
    }

    private static Image _Clamped()
    {
        // The box is 12 narrower than the tile on each side, and the text is chosen too long for
        // it, so that the clamping has something to do.
        var name = Ui.Text("Name", "A very long name").Sized(cTileSize - 24, 40);
        return _Tile("Clamped", name.With(new RectClampText { vText = name, vRectTransform = name.Transform.Rect! }));
    }

    private static Image _Prompts()
    {
        var label = Ui.Text("Lines", size: Theme.Small).With(new PromptLabel());
        var tile = _Tile("Prompts", label);
        int count = 0;
        return tile.Tap(() =>
        {
            label.PromptMessage(tile, $"Message {++count}", pSeconds: 2);
            // Shows the label again in case it is hidden. The tile, not the label, is passed to
            // PromptMessage, and it stays active throughout.
            label.Object.Active = true;
        });
    }

    private static Image _Score()
    {
        var text = Ui.Text("Points", "0", Theme.Title);
        var label = text.With(new NotifyLabel { vLabel = text, vNorityTransform = text.Transform });
        int score = 0;
        // The assignment inside the string adds 10 and yields the new total, so the first tap
        // writes 10.
        return _Tile("Score", label).Tap(() => label.UpdateLabel($"{score += 10}", pIsNotify: true));
    }

    private static INode _Splash()
    {
        // Needed in two places: attached to the label group, and passed to each label so that it
        // can turn its world position into a screen position.
        var converter = new WorldToScreen();
        var pool = new SplashLabelPool { vSplashLabelPrefab = Templates.Of(_SplashLabel), vLabelScale = Vector3.One };
        // The world's origin is at the centre of the screen, so the labels start at the centre of their parent.
        var tile = _Tile("Splash", Ui.Group("Labels").With(converter).With(pool));
        // Can only be set now, because the pool has a transform once With has attached it to the
        // group. The labels then appear inside this tile.
        pool.vSplashLabelRoot = pool.Transform;
        // Each tap throws one label up and mostly to the left. Speed 400 against an acceleration
        // of -1200 alone would bring it to its peak after a third of a second, about 67 units up.
        // Fading starts at .4 and fills the last .2 seconds.
        return tile.Tap(() => pool.Run(pool.GenerateSplashLabel().ShowWorldDrop(
            "+100", Color.Parse(Theme.Gold), pMarkIdx: 0, pWorldPosition: Vector3.Zero, converter,
            pScreenOffset: Vector3.Zero, pVelocity: new(HostRandom.Range(-120f, 40f), 400, 0), pEndSpeedFactor: .5f,
            pAcceleration: new(0, -1200, 0), pStartScale: 1, pEndScale: 1.4f, pShowTime: .6f, pFadingStartTime: .4f)));
    }

    /// <summary>
    /// The array has a single mark, so 0 is the only index that a caller may pass as pMarkIdx.
    /// </summary>
    private static SplashLabel _SplashLabel()
    {
        var label = new SplashLabel { vMarkSprites = [Ui.Image("Mark", "Common/gold", 32, 32).At(-52, 0)] };
        return Ui.Group("SplashLabel", label.vMarkSprites[0], label.vDisplayLabel = Ui.Text("Text")).With(label);
    }

    private static PopOpaqueObject _DropIn()
    {
        // With returns the component it has just added, so panel is the CanvasGroup here and not
        // the icon.
        var panel = _Icon("Trophy", "icon-trophy").With(new CanvasGroup());
        return panel.With(new PopOpaqueObject { vPopOpaquePanel = panel });
    }

    private static Image _Focus()
    {
        // Created before its tile, so that its sprite fields can be filled while the tree is built
        // and the tap can call PopUp on it.
        var flash = new FocusFlash();
        return _Tile("Focus", Ui.Group("FocusFlash",
                flash.vFlashSprite = _Icon("Blink", "touch-dot"),
                flash.vFocusSprite = _Icon("Ring", "icon-star")).With(flash))
            .Tap(flash.PopUp);
    }

    /// <summary>
    /// The effect gets its sprite before it is attached to it, and starts inactive so that nothing
    /// plays until the first tap. Show(0, 0) plays it at the centre of the tile's content.
    /// </summary>
    private static Image _OneShot(string pCaption, OneShotSprite pEffect, string pSprite)
    {
        pEffect.vSprite = _Icon(pEffect.GetType().Name, pSprite);
        return _Tile(pCaption, pEffect.vSprite.With(pEffect).Inactive()).Tap(() => pEffect.Show(0, 0));
    }

    private static Image _Flash()
    {
        var swatch = Ui.Solid("Swatch", Theme.Gold, cIconSize, cIconSize);
        return _Tile("Flash", swatch.With(new FlashWidget { vFlashItems = [new() { vWidget = swatch }] }));
    }

    private static Image _Tweens()
    {
        // Both tweens run back and forth, so the needle swings between 60 and -60 degrees while
        // its colour goes to red and back.
        const UGUITweener.Style style = UGUITweener.Style.PingPong;
        return _Tile("Tweens", Ui.Solid("Needle", Theme.White, 12, 80)
            .With(new UGUITweenColor { style = style, to = Color.Parse(Theme.Danger) })
            .With(new UGUITweenRotate { style = style, from = new(0, 0, 60), to = new(0, 0, -60) }));
    }

    private static Image _InTurn()
    {
        // The stars stand at -46, 0 and 46, which leaves 2 between them. The same array supplies
        // the group's children and the objects to activate, so the two cannot differ.
        var stars = Ui.Repeat(3, i => Ui.Image($"Star{i}", "Common/icon-star", 44, 44).At((i - 1) * 46, 0).Object);
        return _Replay("In turn", Ui.Group("Stars", stars).With(new IntervalActive { vActiveObjects = stars }));
    }

    private static Image _Random()
    {
        SceneObject[] prizes = [_Icon("Chest", "icon-chest").Object, _Icon("Gift", "icon-gift").Object];
        return _Replay("Random", Ui.Group("Prizes", prizes).With(new RandomEnableObject { vObjects = prizes }));
    }

    private static Image _Borrow()
    {
        var crown = _Icon("Crown", "icon-crown");
        var borrower = Ui.Group("Borrower").At(36, 0);
        var sharing = borrower.With(
            new ChildrenSharingObject { vSharingRoot = borrower.Transform, vSharingTransforms = [crown.Transform] });
        // Flips the component and not the object, so the borrower stays in place while sharing is
        // switched. The crown starts as a child of the owner on the left.
        return _Tile("Borrow", Ui.Group("Owner", crown).At(-36, 0), borrower).Tap(() => sharing.Enabled ^= true);
    }
}
