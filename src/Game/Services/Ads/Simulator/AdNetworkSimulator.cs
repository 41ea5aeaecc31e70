namespace Climbrace.Game.Services;

/// <summary>
/// Takes the place of the ad network. Its ads are our own panels, and the offer wall's coins are kept in the
/// preferences; nothing leaves the machine.
/// </summary>
public sealed class AdNetworkSimulator : Component, IAdNetwork
{
    private const double cAnswerDelay = .3;

    public event Action<AdEvent>? Raised;

    /// <summary>Lets tests change or withhold (null) each event.</summary>
    public Func<AdEvent, AdEvent?> aEventFilter { get; set; } = answer => answer;

    /// <summary>As long as the watch time that earns a reward, so that closing early never pays.</summary>
    public float aVideoSeconds { get; set; } = 15;

    /// <summary>
    /// The player's consent to personalised ads. It is only recorded, because the simulated ads are never personalised.
    /// </summary>
    public bool aHasGdprConsent { get; private set; }

    private bool mIsStarted;
    private int mTransactionCount;

    public void SetGdprConsent(bool pHasConsent) => aHasGdprConsent = pHasConsent;

    public void Start(string pAppId, string pSecurityToken) => mIsStarted = true;

    public void Request(AdFormat pFormat) => Run(_Answer(() => mIsStarted
        ? new AdEvent.Available(pFormat, pFormat == AdFormat.Banner ? new Banner(this) : new PanelAd(this, pFormat))
        : new AdEvent.RequestFailed("the ad network has not been started")));

    public void QueryCurrency(string pCurrencyId) => Run(_Answer(() => mIsStarted
        ? new AdEvent.Currency(SimulatedOffers.Collect(), $"{++mTransactionCount}", pCurrencyId, "Diamond", true)
        : new AdEvent.CurrencyError("NOT_STARTED", "1", "the ad network has not been started")));

    private IEnumerator _Answer(Func<AdEvent> pMakeAnswer)
    {
        yield return new WaitReal(cAnswerDelay);
        _Raise(pMakeAnswer());
    }

    private IEnumerator _Play(AdFormat pFormat)
    {
        yield return null;
        var video = pFormat == AdFormat.RewardedVideo ? AdSimulatorTemplates.Video(aVideoSeconds) : null;
        var panel = SimulatedPanel.Open<SimulatedPanel>(video is null ? AdSimulatorTemplates.OfferWall() : video);
        Device.Cover(true);
        _Raise(new AdEvent.Started(pFormat));
        try
        {
            yield return panel.UntilClosed();
        }
        finally
        {
            // A restart of the client ends this routine while the panel is open.
            panel.Alive()?.OnClickDestroy();
            Device.Cover(false);
        }

        string message = video is null ? "" : video.aIsComplete ? AdEvent.cWatchedToTheEnd : "CLOSE_ABORTED";
        _Raise(new AdEvent.Finished(pFormat, AdStatus.OK, message));
    }

    private void _Raise(AdEvent pEvent)
    {
        if (aEventFilter(pEvent) is { } filtered)
            Raised?.Invoke(filtered);
    }

    private sealed class PanelAd(AdNetworkSimulator pNetwork, AdFormat pFormat) : IAd
    {
        public void Start() => pNetwork.Run(pNetwork._Play(pFormat));
    }

    /// <summary>Sits just behind each scene's popup layer, so that message boxes are drawn above it.</summary>
    private sealed class Banner(AdNetworkSimulator pNetwork) : IBannerAd
    {
        private Routine? mShowing;

        public void Start() => pNetwork.Run(_ReportStart());

        public void Show() => mShowing ??= pNetwork.Run(_StayOnScreen());

        public void Hide()
        {
            mShowing?.Stop();
            mShowing = null;
        }

        public void Destroy() => Hide();

        private IEnumerator _ReportStart()
        {
            yield return null;
            pNetwork._Raise(new AdEvent.Started(AdFormat.Banner));
            pNetwork._Raise(new AdEvent.BannerLoaded());
        }

        private static IEnumerator _StayOnScreen()
        {
            SceneObject? strip = null;
            try
            {
                while (true)
                {
                    if (strip.Alive() is null && Scenes.Find(Theme.PopupLayer) is { } layer)
                    {
                        strip = Scenes.Place(AdSimulatorTemplates.Banner(), layer.Transform.Parent);
                        strip.Transform.SiblingIndex = layer.Transform.SiblingIndex;
                    }
                    yield return null;
                }
            }
            finally
            {
                if (strip.Alive() is { } shown)
                    Scenes.Destroy(shown);
            }
        }
    }
}
