/*
 * Builds the visuals of the simulated ads in code: the rewarded video's screen, the offer wall and
 * the banner strip. AdNetworkSimulator opens the first two as panels and waits for them to close,
 * while the banner is placed beside the popup layer and rebuilt when its strip is gone. Nothing
 * here raises ad events. The offer cards keep no state of their own: they read and write
 * SimulatedOffers, whose coins are paid later, when the network is asked for the currency.
 */
namespace Climbrace.Game.Services;

/// <summary>The ads of <see cref="AdNetworkSimulator"/>.</summary>
public static class AdSimulatorTemplates
{
    /// <summary>
    /// The component is created before the tree because vRemaining and vProgress are assigned
    /// inside the argument list. Arguments are evaluated before Screen runs, so both links are set
    /// by the time it receives the component; SimulatedVideo checks them in OnCreate.
    /// </summary>
    public static SimulatedVideo Video(float pSeconds)
    {
        var video = new SimulatedVideo(pSeconds);
        return SimulatedUi.Screen("SimulatedVideo", video, color: "#453b82",
            Ui.Image("Countdown", "Common/toast", width: 380, height: 84,
                    Ui.Image("Icon", "Common/icon-gift").Scaled(.55f).At(-138, 2),
                    video.vRemaining = Ui.Text("Remaining").Tinted(Theme.Gold).ShrinkToFit().Stretch(84, 4, 24, 0))
                .Anchor(0, 1).At(214, -68),
            video.vProgress = Ui.Gauge("Progress", Theme.ContentWidth, ButtonColor.Gold).Anchor(.5f, 1).At(0, -140),
            _Theatre().At(0, 130),
            SimulatedUi.Tape(width: 308, height: 70, fontSize: 33).At(0, 396),
            Ui.Label("Product", "Sim_Ad_Title", size: 52).Tinted(Theme.Gold).Boxed(Theme.ContentWidth).At(0, -218)
                .Animated(UiMovement.Breathe()),
            Ui.Label("Slogan", "Sim_Ad_Slogan").Boxed(Theme.ContentWidth).At(0, -282),
            SimulatedUi.BirdSpeech("Sim_Video_Info").At(8, -430),
            Ui.Label("Warning", "Sim_Video_Close", size: 22).Tinted(Theme.Secondary).Boxed(Theme.ContentWidth)
                .Anchor(.5f, 0).At(0, 68));
    }

    /// <summary>
    /// The card numbers index the percentages in SimulatedOffers, so they have to stay within 0 to
    /// aCount - 1. A further card needs a percentage there, or GetCoins throws while the wall is
    /// being built, and also its own Sim_Offer_ text.
    /// </summary>
    public static SimulatedPanel OfferWall() =>
        SimulatedUi.Panel("SimulatedOfferWall", new SimulatedPanel(), "Ui_FreeCharge_Offers", "Sim_Offers_Info",
            height: 860,
            _Offer(0, Ui.Bird().Scaled(.74f).At(-208, -2)),
            _Offer(1, Ui.Image("Icon", "Simulated/can").Scaled(.55f).At(-212, 2)),
            _Offer(2, Ui.Image("Icon", "Loading/racers/star").Scaled(.48f).At(-212, -64)),
            Ui.Label("Hint", "PopUp_RewardWanning_Info", size: 22).OnLightSurface()
                .Boxed(SimulatedUi.cCardWidth, lines: 2).At(0, -344));

    /// <summary>
    /// The frame is laid out at twice its size and scaled by half, so it covers the screen's width
    /// and 100 units of height.
    /// </summary>
    public static SceneObject Banner() =>
        Ui.Group("SimulatedBanner",
                Ui.Image("Frame", "Simulated/frame", 2 * Theme.ScreenWidth, height: 200).Scaled(.5f),
                Ui.Image("Can", "Simulated/can").Scaled(.42f).Rotated(6).At(-292, 2).Animated(UiMovement.Sway()),
                Ui.Label("Product", "Sim_Ad_Title").OnLightSurface().LeftAligned(360).At(-240, 22),
                Ui.Label("Slogan", "Sim_Ad_Slogan", Theme.Small).OnLightSurface().LeftAligned(570).At(-240, -16),
                SimulatedUi.Tape(width: 216, height: 40, Theme.Small).At(232, 20))
            .Anchor(.5f, 0).At(0, 50).Animated(UiMovement.SlideIn(0, -60));

    /// <summary>
    /// The mask clips the scenery to 592 by 492, so the sun and clouds can hang over the edge of
    /// the stage. Front is a sibling of Stage, not a child, and is therefore not clipped.
    /// </summary>
    private static SceneObject _Theatre() =>
        Ui.Group("Theatre",
            Ui.Group("Stage",
                    Ui.Image("Back", "Simulated/theatre/back"),
                    Ui.Image("Sun", "Simulated/theatre/sun").At(150, -250).Animated(UiMovement.Sway(5, pSeconds: 3)),
                    Ui.Image("Cloud", "Simulated/theatre/cloud").Scaled(.9f).At(-84, 262).Animated(UiMovement.Sway(7)),
                    Ui.Image("Cloud", "Simulated/theatre/cloud").Scaled(.8f).At(84, 250)
                        .Animated(UiMovement.Sway(-6, pSeconds: 2.6f)),
                    Ui.Image("Can", "Simulated/can").Scaled(1.4f).At(-14, -84)
                        .Animated(UiMovement.Sway(4, pSeconds: 4), UiMovement.Hop(60, pSeconds: .6f).Every(2)),
                    Ui.Image("Spark", "Fx/Fx_Shapes/spark").At(-150, -30).Animated(UiMovement.Pulse(.2f)),
                    Ui.Image("Spark", "Fx/Fx_Shapes/spark").Scaled(.7f).At(70, 70).Animated(UiMovement.Pulse(.2f, 1.4f)))
                .Sized(592, 492).With(new Mask()),
            Ui.Image("Front", "Simulated/theatre/front"));

    /// <summary>
    /// Offers count from 0, but object names and text keys from 1: offer 0 uses Sim_Offer_1. The
    /// cards are 148 high and 152 apart, at y 84, -68 and -220, which leaves a gap of 4.
    /// </summary>
    private static Image _Offer(int pOffer, INode pIcon)
    {
        var stamp = Ui.Stamp("Done", "Shop/stamp_done").Sized(92, 92).At(188, 2);
        // Declared before it is built, because the Complete handler passed to it reaches this same
        // variable through Refresh.
        Button button = null!;
        button = Ui.PriceButton("Complete", ButtonColor.Green, width: 150, height: 88, Complete,
            Ui.Image("Icon", "Common/diamond", 40, 40), Ui.Text("Coins", $"+{SimulatedOffers.GetCoins(pOffer)}"));
        // Run once while building, so that an offer completed on an earlier visit and not yet
        // collected opens with its stamp.
        Refresh();
        return SimulatedUi.Card($"Offer{pOffer + 1}", height: 148,
                pIcon,
                Ui.Label("Task", $"Sim_Offer_{pOffer + 1}", size: 26).OnLightSurface()
                    .LeftAligned(246, lines: 3).At(-144, 4),
                button.At(188, 0),
                stamp)
            .At(0, 84 - 152 * pOffer);

        void Complete()
        {
            SimulatedOffers.Complete(pOffer);
            pIcon.PlayMovement(UiMovement.Hop());
            Refresh();
        }

        // Button and stamp share one place on the card, so exactly one of them is active. Hiding
        // the button also keeps a completed offer from being pressed again.
        void Refresh()
        {
            stamp.Object.Active = SimulatedOffers.IsCompleted(pOffer);
            button.Object.Active = !stamp.Object.Active;
        }
    }
}
