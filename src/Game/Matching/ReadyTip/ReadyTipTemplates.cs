/*
 * Builds the tip's scene in code. Scene creates the component and its two cards first, assigns
 * their fields while it builds the objects they refer to, and attaches the component to the
 * finished canvas. _Card does the same for one player.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Matching;

/// <summary>The scene "MatchReadyTip".</summary>
internal static class ReadyTipTemplates
{
    public static INode[] Scene()
    {
        // A card's index is its seat: index 0 becomes the upper card at y 244, index 1 the lower
        // one at -156.
        var tip = new AsyncMatchReadyTip { vUserInfo = [new(), new()], vTipText = Ui.Text("Text", size: 26) };
        var canvas = Ui.Canvas("MatchReadyTip",
            tip.vBackground = MatchingTemplates.Background(),
            Ui.Solid("Shade", Theme.Shade).Tinted(Theme.Shade, .25f).Stretch(),
            MatchingTemplates.StageRibbon(tip.vStageName = Ui.Text("Name", size: Theme.Heading)),
            _Card("Seat0", tip.vUserInfo[0], pSide: -1).At(0, 244),
            _Card("Seat1", tip.vUserInfo[1], pSide: 1).At(0, -156),
            MatchingTemplates.Versus().At(0, 80),
            Ui.BirdSpeech("Tip", tip.vTipText).Anchor(.5f, 0).At(0, 150));
        canvas.Order = AsyncLoadingTip.cCanvasOrder;

        // The atlas loader of the scene beneath does not exist yet.
        return [new SceneObject("UIAtlasLoader").With(new UIAtlasLoader()), canvas.With(tip)];
    }

    /// <param name="pSide">-1 puts the portrait on the left, 1 on the right.</param>
    private static MatchReadyUserInfo _Card(string pName, MatchReadyUserInfo pCard, int pSide)
    {
        // SetUserInfo picks by position, so the own frame must stay first.
        pCard.vFrameSprites = [Ui.SpriteAt("Profile/frame_own"), Ui.SpriteAt("Profile/frame_other")];
        pCard.vPortrait = MatchingTemplates.Face();
        // Starts inactive and pops in when UpdateReadyStatus(true) activates it.
        pCard.vReadyImage = Ui.Image("Ready", "Common/card-cream", width: 260, height: 62,
                Ui.Image("Check", "Common/icon-check").Scaled(.5f).At(-98, 3))
            .At(0, -32).Inactive().Animated(UiMovement.PopIn()).Object;
        // The side mirrors the layout: -1 puts the portrait at x -160 and the details at 140,
        // while 1 puts them at 160 and -140.
        var card = Ui.ListRow(pName, width: 640, height: 150,
            Ui.Group("Portrait",
                    pCard.vPortrait.Sized(150, 150),
                    pCard.vPortraitFrame = Ui.Image("Frame", "Profile/frame_own").Scaled(1.22f))
                .At(pSide * 160, 96),
            Ui.Group("Details",
                    pCard.vFlag = Ui.Icon("Flag").Sized(44, 33).At(-136, 28),
                    pCard.vPlayerName = Ui.PlayerName("Name", size: 34, width: 250).At(22, 28),
                    pCard.vReadyImage,
                    pCard.vReadyText = Ui.Text("Status").ShrinkToFit().Boxed(200).At(18, -29))
                .At(pSide * -140, 0));
        // The group sits on the card's root, so one alpha fades the portrait, the name and the
        // status together.
        pCard.vCanvasGroup = card.With(new CanvasGroup());
        return card.With(pCard);
    }
}
