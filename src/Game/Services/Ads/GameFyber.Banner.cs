using Climbrace.Rules.Sim;

namespace Climbrace.Game.Services;

// The banner, shown while the player watches the rest of a race and its result.
public sealed partial class GameFyber
{
    public enum BannerState { NoConnection, Ready, IsNotReady }

    private const float cBannerStartDelay = .1f;
    private const float cBannerRetryDelay = 6;

    public BannerState aBannerState { get; set; }
    public bool aIsBannerRequesting { get; set; }

    private IBannerAd? mBannerAd;

    /// <summary>Shows the held banner again, or requests one and shows it as soon as it arrives.</summary>
    public void RequestBanner()
    {
        if (vManager.aGameMode == GameMode.Tutorial)
        {
            Logger.Log("RequestBanner isClearTutorial is FALSE!");
            return;
        }
        if (mBannerAd is not null)
        {
            mBannerAd.Show();
            return;
        }

        Logger.Log("RequestBanner()");
        if (_MayRequest(AdFormat.Banner, aIsBannerRequesting, aBannerState == BannerState.Ready))
            Run(_RequestBanner());
    }

    /// <summary>Also cancels a running request, or a late banner would cover the next screen.</summary>
    public void HideBanner()
    {
        aIsBannerRequesting = false;
        mBannerAd?.Hide();
    }

    public void DestroyBanner()
    {
        aIsBannerRequesting = false;
        mBannerAd?.Destroy();
        mBannerAd = null;
    }

    private IEnumerator _RequestBanner()
    {
        aIsBannerRequesting = true;
        yield return new Wait(cBannerStartDelay);
        while (aIsBannerRequesting)
        {
            _Request(AdFormat.Banner);
            yield return new Wait(cBannerRetryDelay);
        }
    }

    private void _OnBannerAvailable(IAd pAd)
    {
        if (!aIsBannerRequesting)
        {
            (pAd as IBannerAd)?.Destroy();
            return;
        }

        mBannerAd = pAd as IBannerAd;
        if (mBannerAd is null)
        {
            Logger.LogWarning($"the ad is not a {AdFormat.Banner}");
            return;
        }

        aBannerState = BannerState.Ready;
        aIsBannerRequesting = false;
        mBannerAd.Show();
        mBannerAd.Start();
    }
}
