namespace Climbrace.Game.Services;

/// <summary>The lobby's list of free rewards.</summary>
public sealed partial class OfferWallPopup : PopUpManagerObject
{
    /// <summary>Covers the whole screen while an ad is fetched or watched.</summary>
    public SceneObject vLoading = null!;

    public void ReqFyberRewardFail() => vLoading.Active = false;
}
