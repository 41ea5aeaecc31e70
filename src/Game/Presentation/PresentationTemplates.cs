/*
 * Builds shared interface objects and the two manager objects in code. Register files four of the
 * factories under asset paths; the others are there for direct calls. A factory creates its
 * component, nests nodes made by the Ui helpers, and links the component's fields to those nodes
 * while the tree is being put together. With returns the component that it attaches, so one
 * expression can fill a field, place a child and give the method its result.
 */
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Presentation;

public static class PresentationTemplates
{
    public static void Register()
    {
        UiColors.Default = new(
            TextOutline: Color.Parse(Theme.Ink), Selection: Color.Parse("#8fc4ff"), Caret: Color.Parse("#f0803c"));
        // Add receives the method itself, not a built tree.
        Templates.Add("Prefabs0/System/AssetManager", AssetManager);
        Templates.Add("Prefabs0/Popup/Popup_Common", CommonPopup);
        Templates.Add("Prefabs0/Popup/InlineNotice", InlineNotice);
        // The namespace qualifier is needed: inside this class the plain name EvalPopup means the
        // factory method, which has no cPath.
        Templates.Add(Presentation.EvalPopup.cPath, EvalPopup);
    }

    public static AssetManager AssetManager()
    {
        var manager = new AssetManager();
        // The query is lazy. It runs once, when the spread below copies it into the loader's list.
        var bundles = AssetBundleTable.aNames.Select(name => new AssetBundleLoader.AssetBundleInfo(name));
        // Loader and manager end up on the same object, and the assignment gives the manager its
        // link to the loader.
        return Ui.Group("AssetManager")
            .With(manager.vAssetBundleLoader = new() { vAssetBundleInfos = [.. bundles] })
            .With(manager);
    }

    /// <summary>The first instance survives scene changes; later ones destroy themselves.</summary>
    public static SoundManager SoundManager()
    {
        // The loading track is set here because PlayBgm ignores requests as long as the music
        // source has no clip.
        var music = new AudioSource { Loop = true, Clip = Resources.Load<AudioClip>("Sounds0/BGM_LOADING") };
        // Listing these sounds does not load them. vIsPreLoadOnAwake stays false here, so
        // LoadPreLoadingSounds has to be called for that.
        string[] preloaded = ["CLICK_NORM", "CLICK_ENTER", "FX_POPUP_OPEN", "FX_POPUP_CLOSE"];
        var manager = new SoundManager
        {
            vBgmAudio = music,
            vPreLoadingSoundAssetInfos = [.. preloaded.Select(sound => new AssetInfo(sound, "Sounds0"))],
        };
        // Only the music source gets a BgmSound and thus follows the music volume. Effects and UI
        // sounds obey the master volume alone.
        return Ui.Group("SoundManager",
                Ui.Group("Bgm").With(music).With(new BgmSound { vAudioSource = music }),
                manager.vFxAudio = Ui.Group("Fx").With(new AudioSource()),
                manager.vUiAudio = Ui.Group("Ui").With(new AudioSource()))
            .With(manager);
    }

    public static CommonPopup CommonPopup()
    {
        var box = new CommonPopup
        {
            vPopup = new PopUpManagerObject(),
            vButtonsSpriteList = [Ui.SpriteAt("Common/button")!],
            vCenterImageList = [Ui.SpriteAt("Common/warning")!],
        };
        // The panel starts at zero size because Stretch sizes it from the popup frame below. Of
        // the 545 in height, 135 at the bottom and 80 at the top are left free, so the panel gets
        // 330.
        box.vPanel = Ui.Panel("Panel", width: 0, height: 0,
            box.vCenterImage = Ui.Image("Center", "Common/warning").At(0, 80),
            box.vMessageLabel = Ui.Text("Message", size: 30).ShrinkToFit());

        // Arguments are evaluated before the call, so AnswerButtons has filled the box's button
        // fields by the time With attaches the box.
        return Ui.Popup("Popup_Common", box.vPopup, box.vTitle = Ui.Title(), height: 545,
                box.vPanel.Stretch(left: 46, bottom: 135, right: 46, top: 80),
                AnswerButtons(box))
            .With(box);
    }

    /// <summary>The three buttons of a message box, anchored to the bottom of its frame.</summary>
    /// <param name="pOkIcon">An icon that is centred together with the label of the OK button.</param>
    public static HorizontalLayout AnswerButtons(CommonPopup pBox, Image? pOkIcon = null)
    {
        // Index 0 is OK, 1 is Cancel and 2 is the third button. Labels and buttons must keep the
        // same order, since the box receives them as parallel arrays.
        Text[] labels = [Label("TempPanel_Ok"), Label("Ui_Cancel"), Label("Ui_Close")];
        Button[] buttons =
        [
            Answer("Ok", ButtonColor.Green, pBox.OnClickedOk,
                pOkIcon is null ? Fitted(labels[0]) : Ui.Amount("Caption", pOkIcon, labels[0]).At(0, 6)),
            Answer("Cancel", ButtonColor.Grey, pBox.OnClickedCancel, Fitted(labels[1])),
            Answer("Third", ButtonColor.Blue, pBox.OnClickedThird, Fitted(labels[2])),
        ];
        // The box gets each button's background image, not the button, so a button without an
        // Image would leave a null in this array.
        pBox.vArrButtons = [.. buttons.Select(button => button.Object.Get<Image>()!)];
        pBox.vArrButtonsLabel = labels;
        // The order on screen differs from the index order: Cancel, OK, then the third button.
        pBox.vButtonRow = Ui.Row("Buttons", spacing: 14, buttons[1], buttons[0], buttons[2]);
        return pBox.vButtonRow.Anchor(.5f, 0).At(0, 70);

        static Text Label(string key) => Ui.Label("Label", key, Theme.Heading);

        static Text Fitted(Text label) => label.Stretch(left: 24, bottom: 12, right: 24).SingleLine();

        static Button Answer(string name, ButtonColor color, Action click, INode caption) =>
            Ui.ColorButton(name, color, Theme.ButtonWidth, Theme.ButtonHeight, click, caption);
    }

    public static EvalPopup EvalPopup()
    {
        // An odd count puts one star exactly in the middle.
        const int starCount = 5;
        const string storePage = ServerAddress.cDefault + "pages/rate";
        var popup = new EvalPopup { vAOSStoreURL = storePage, vIOSStoreURL = storePage };
        return Ui.Popup("Popup_Eval", popup, Ui.Title("GameTitle"), height: 685,
            Ui.Panel("Panel", width: 530, height: 450,
                [
                    Ui.Rays("Rays", scale: .6f, alpha: .6f).At(0, 98),
                    Ui.Image("Mascot", "Loading/racers/star").Scaled(.86f).At(0, -18).Animated(UiMovement.Bob()),
                    .. Ui.Repeat(starCount, Star),
                    Ui.Label("Message", "Ui_Rate", size: 30).Boxed(490, lines: 2).At(0, -166),
                ])
                .At(0, 32),
            Ui.MainButton("Later", "Ui_Later", popup.OnClickDestroy, ButtonColor.Grey).At(-148, -272),
            Ui.MainButton("Rate", "Ui_Rate_Button", popup.OnClickGoToAppStore).At(148, -272));

        // The stars hang in an arc.
        static Image Star(int index)
        {
            // Integer division gives 5 / 2 = 2, so the indices 0 to 4 become -2 to 2.
            int fromCenter = index - starCount / 2;
            // The square lifts the outer stars equally on both sides. Index 0 lands at (-176,
            // -44), turned by -16 and delayed by .2; index 2 at (0, -64), upright, delayed by .32;
            // index 4 at (176, -44), turned by 16, delayed by .44.
            return Ui.Image("Star", "Common/icon-star").Scaled(.8f).Rotated(8 * fromCenter)
                .At(88 * fromCenter, 5 * fromCenter * fromCenter - 64)
                .Animated(UiMovement.PopIn().After(.2f + .06f * index));
        }
    }

    /// <summary>Every screen that shows notices needs one.</summary>
    public static SystemNotice SystemNotice()
    {
        var notice = new SystemNotice();
        var toast = Ui.Toast("Notice", 560, Ui.Text("Text"));
        toast.With(new PopUpObject { vMinScale = new(1, .05f, 1), vPopUpDelay = .15f });
        // The link goes to the toast's own object, a child of the group, and not to the object
        // that carries the SystemNotice.
        notice.vNotice = toast.Object;
        return Ui.Group("SystemNotice", toast).With(notice);
    }

    /// <summary>Anchored to the top of the screen, where the top bar covers all of it except the banner.</summary>
    public static InlineNotice InlineNotice()
    {
        const float topBar = 98;
        const float height = 44;
        var notice = new InlineNotice();
        notice.vText = Ui.Text("Text", size: 22, align: Alignment.MiddleLeft).Tinted(Theme.Gold).Anchor(0, .5f);
        // The left inset of 62 keeps the text clear of the bell, which sits at 34. The mask cuts
        // off whatever is wider than this window.
        var window = Ui.Group("Window", notice.vText).Stretch(left: 62, right: 16);
        window.With(new Mask());
        // The root is 98 + 44 = 142 high and hangs from the top edge. The banner sits on the
        // root's bottom edge, so just its 44 show below the top bar.
        return Ui.Group("InlineNotice",
                Ui.Image("Banner", "Common/shade", 0, height,
                        Ui.Image("Bell", "Common/icon-bell").Scaled(.38f).Anchor(0, .5f).At(34, 0),
                        window)
                    .Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth())
            .Sized(0, topBar + height).Anchor(.5f, 1).Pivot(.5f, 1).StretchWidth().With(notice);
    }
}
