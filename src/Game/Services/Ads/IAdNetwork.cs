namespace Climbrace.Game.Services;

public enum AdFormat { OfferWall, RewardedVideo, Banner }

public enum AdStatus { OK, Error }

/// <summary>
/// The network that serves the offer wall, rewarded videos and banners. Every operation takes effect through an event
/// in a later frame, on the main thread.
/// </summary>
public interface IAdNetwork
{
    event Action<AdEvent>? Raised;

    void SetGdprConsent(bool pHasConsent);

    void Start(string pAppId, string pSecurityToken);

    /// <summary>Answered by "available", "not available" or "request failed". A banner has the standard size.</summary>
    void Request(AdFormat pFormat);

    /// <summary>Asks, without notifying the player, for the coins earned since the last query.</summary>
    void QueryCurrency(string pCurrencyId);
}

/// <summary>An ad that is ready to be shown, once.</summary>
public interface IAd
{
    void Start();
}

/// <summary>A strip at the bottom of the screen.</summary>
public interface IBannerAd : IAd
{
    void Show();
    void Hide();
    void Destroy();
}

/// <summary>What an <see cref="IAdNetwork"/> reports.</summary>
public abstract record AdEvent
{
    public const string cWatchedToTheEnd = "CLOSE_FINISHED";

    public sealed record Available(AdFormat aFormat, IAd aAd) : AdEvent;
    public sealed record NotAvailable(AdFormat aFormat) : AdEvent;
    public sealed record RequestFailed(string aDescription) : AdEvent;
    public sealed record Started(AdFormat aFormat) : AdEvent;
    public sealed record Finished(AdFormat aFormat, AdStatus aStatus, string aMessage) : AdEvent;

    public sealed record Currency(double aDelta, string aTransactionId, string aId, string aName, bool aIsDefault)
        : AdEvent;

    public sealed record CurrencyError(string aType, string aCode, string aMessage) : AdEvent;
    public sealed record BannerClicked : AdEvent;
    public sealed record BannerError(string aText) : AdEvent;
    public sealed record BannerLeftApplication : AdEvent;
    public sealed record BannerLoaded : AdEvent;
}
