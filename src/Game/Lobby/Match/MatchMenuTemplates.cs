/*
 * Builds the scene objects of the match menu in code and links them to the components that drive
 * them. Menu makes the LobbyMenuMatch first, because the parts below it keep a reference to it,
 * and _Carousel then fills one LobbyMenuStage that both the menu and the lobby hold. Pages, stage
 * cards and dots are handed over as templates, to be built when they are needed. Register stores
 * the stage models and the stage opening popup under path strings, and StageOpenPopup later spawns
 * a model by such a key.
 */
namespace Climbrace.Game.Lobby;

/// <summary>The match menu: the stage carousel, its cards and the character selection.</summary>
public static partial class MatchMenuTemplates
{
    /// <summary>
    /// Also the default sound of PvpLobbySwipeRiciver, so a step by arrow and a step by drag sound
    /// the same.
    /// </summary>
    public static readonly AssetInfo cStageMoveSound = new("FX_STAGE_MOVE", "Sounds0");
    public static readonly AssetInfo cCharacterMoveSound = new("FX_CHAR_MOVE", "Sounds0");

    /// <summary>
    /// Stage numbers run from 1 to this value. A further stage needs a higher count here and an
    /// image at LobbyStage/Stage_ with its number.
    /// </summary>
    private const int cStageCount = 8;
    private const int cWinsPerReward = 5;

    // The centre of the selected stage. A card is laid out from there, and scales around it.
    private const float cStageY = 200;

    public static void Register()
    {
        // The loop variable is new in each pass, so the lambda of stage 3 still builds stage 3
        // when it runs long after the loop.
        foreach (int number in Enumerable.Range(1, cStageCount))
            Templates.Add($"Prefabs0/LobbyStage/Stage_{number}", () => _StageModel(number));
        Templates.Add(StageOpenPopup.cPath, _StageOpenPopup);
    }

    /// <summary>The menu's panel. The scene also needs its <see cref="CharacterSelection"/>.</summary>
    public static LobbyMenuMatch Menu(PVPLobbyMgr pLobby, SceneObject pLobbyButtons)
    {
        // Has to exist before the carousel, whose dots pass their drags to it. Its own vStage link
        // is filled on the next line.
        var menu = new LobbyMenuMatch();
        pLobby.vLobbyMenuStage = menu.vStage = _Carousel(menu);
        return Ui.Group("MatchMenu", menu.vStage, pLobbyButtons).With(menu);
    }

    private static LobbyMenuStage _Carousel(LobbyMenuMatch pMenu)
    {
        var stage = new LobbyMenuStage { stageModelRoot = Templates.Of(_StagePage) };
        var contents = stage.vContents;
        contents.StagePrefab = Templates.Of(_StageCard);

        // Wider than the screen, so that the next stage is not cut off while the menu slides away.
        var pages = stage.horizontalScrollSnap = Ui.Pages("Stages", width: 960, height: 1280);
        // StageModelRoot divides by the same constant, so a card reaches its smallest size exactly
        // one page from the centre. At 340 units a page, the 960 unit view has room for the
        // selected card and parts of both neighbours.
        pages.PageWidth = StageModelRoot.cPageWidth;
        pages.TransitionSpeed = 13;
        pages.SwipeVelocityThreshold = 600;
        pages.PageChanged += stage.DragSwitching;
        stage.modelRoot = pages.Object.Get<ScrollView>()!.Content.Transform;

        // The assignments among the arguments build a child and store its link in one go. The
        // links are therefore complete before the stage component is attached at the end.
        return Ui.Group("SelectStage",
                Ui.Rays("Rays", scale: 1.3f, alpha: .4f).At(0, cStageY),
                pages,
                contents.stagePortraitRoot = Ui.Group("Tutorial").At(0, cStageY).Transform,
                stage.vPageDots = _PageDots(pMenu).At(0, -450),
                contents.buttonStagePre = _Arrow("Previous", -1, cStageMoveSound, stage.SwitchStage).At(-304, 70),
                contents.buttonStageNext = _Arrow("Next", 1, cStageMoveSound, stage.SwitchStage).At(304, 70))
            .Stretch()
            .With(stage);
    }

    /// <summary>Shows the position in the carousel. Dragging along it runs through the stages.</summary>
    private static RowList<Image> _PageDots(LobbyMenuMatch pMenu)
    {
        var dots = Ui.TouchArea("PageDots", width: 360, height: 56);
        dots.With(new HorizontalLayout { Spacing = 14, Alignment = Alignment.MiddleCenter });
        // The factor .8 shortens the drag for one step. On a screen 1080 pixels wide with 8
        // stages, a stage's share is 135 pixels, and a step needs more than .8 * 135 / 2 = 54.
        dots.With(new PvpLobbySwipeRiciver { vMenuMatch = pMenu, dragSensitive = .8f });
        return dots.With(new RowList<Image> { Template = Templates.Of(_PageDot) });
    }

    private static Image _PageDot() => Ui.Image("Dot", "Common/dot", width: 24, height: 24);

    private static Button _Arrow(string pName, int pStep, AssetInfo pSound, Action<int> pOnStep)
    {
        var arrow = Ui.RoundButton(pName, ButtonColor.Purple, "Common/icon-chevron", () => pOnStep(pStep))
            .WithSound(pSound.vAssetPath);
        // Both arrows use the same chevron image, so the one that steps back is mirrored.
        if (pStep < 0)
            arrow.Object.FindDescendant("Icon")!.Mirrored();
        return arrow;
    }

    private static StageModelRoot _StagePage()
    {
        var page = new StageModelRoot { vFade = new() };
        // The same CanvasGroup sits on the card and in the page's vFade link, so StageModelRoot
        // fades the card through it. The page itself stays at the stage's centre, and only the
        // card inside it is moved and scaled.
        page.transformRoot = Ui.Group("Card").With(page.vFade).Transform;
        return Ui.Group("Page", page.transformRoot).At(0, cStageY).With(page);
    }

    /// <summary>
    /// The period depends on the number, so that neighbouring islands do not bob in step: stage 1
    /// takes 3.3 seconds, stage 2 takes 3.6 and stage 3 takes 3 again.
    /// </summary>
    private static SceneObject _StageModel(int pNumber) =>
        Ui.Group($"Stage_{pNumber}",
            Ui.Image("Island", $"LobbyStage/Stage_{pNumber}").Animated(UiMovement.Bob(pSeconds: 3 + pNumber % 3 * .3f)));

    private static EnterButton _EnterButton(Action pOnClick)
    {
        var swords = Ui.Image("Swords", "Common/icon-swords", width: 82, height: 82)
            .Animated(UiMovement.Swing(12).After(1).Every(3));
        // The component is created before its button, so that the nested calls below can fill its
        // links while they build the button's children.
        var enter = new EnterButton { vButtonEffect = swords.Object };
        enter.vButton = Ui.ColorButton("Enter", ButtonColor.Gold, width: 346, height: 112, pOnClick,
            Ui.Amount("Caption", swords,
                    enter.vButtonText = Ui.Label("Label", "Lobby_Enter_Stage_Button", Theme.Title).SingleLine())
                .At(0, 8),
            enter.vButtonClickEffect = Ui.Image("Flash", "Common/highlight").Stretch(-14, -14, -14, -14).Inactive()
                .Animated(UiMovement.FadeOut(.16f, pEndScale: 1.15f)).Object);
        return enter.vButton.Animated(UiMovement.Breathe()).With(enter);
    }

    private static StageOpenPopup _StageOpenPopup()
    {
        // Created first because the claim button needs its OnClickDestroy and the texts are linked
        // to it. The model group stays empty here, and StageOpenPopup.Init spawns the stage into
        // it.
        var popup = new StageOpenPopup();
        var model = Ui.Group("Model").Scaled(1.25f).At(0, 170)
            .Animated(UiMovement.SlideIn(0, 320, pSeconds: .45f).After(.15f), UiMovement.Squash(.12f).After(.4f));
        popup.vModelRoot = model.Transform;
        return Ui.Modal("Popup_StageOpen", popup, Ui.Group("Content",
                Ui.Rays("Rays", scale: 1.9f, alpha: .8f).At(0, 140).Animated(UiMovement.FadeIn(.6f)),
                Ui.Image("Frame", "Common/frame", Theme.PopupWidth, height: 470).At(0, -160),
                model,
                Ui.Image("Ribbon", "Common/ribbon", width: 620, height: 104,
                    popup.vTextChannel = Ui.Text("Title", size: Theme.Heading).ShrinkToFit().Stretch(70, 20, 70))
                    .At(0, -52),
                Ui.Label("Caption", "Ui_Stage_OpenReward", Theme.Label).Tinted(Theme.Secondary).Boxed(500).At(0, -136),
                Ui.Amount("Reward",
                        Ui.Image("Icon", "Common/gold-big", width: 110, height: 110),
                        popup.vTextGoldAmount = Ui.Text("Amount", size: 56).Tinted(Theme.Gold))
                    .At(0, -202)
                    .Animated(UiMovement.PopIn().After(.55f)),
                Ui.TextButton("Claim", ButtonColor.Green, width: 346, height: 104, "Achievement_Popup_Reward_Button",
                    popup.OnClickDestroy).At(0, -316))
            .Animated(UiMovement.PopIn()));
    }
}
