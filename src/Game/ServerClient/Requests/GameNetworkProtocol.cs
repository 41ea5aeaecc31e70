using System.Text.Json.Nodes;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.ServerClient;

/// <summary>The declarations shared by all callers of the game server.</summary>
public static class GameNetworkProtocol
{
    public const ERRCODE cERROR_SUCCESS = 0;

    /// <summary>A transport failure. Only the loading scene sees it; elsewhere the request is retried.</summary>
    public const ERRCODE cERROR_NOSERVER = (ERRCODE)999999;

    /// <param name="pResult">The reply; empty for <see cref="cERROR_NOSERVER"/>.</param>
    public delegate void OnResponseDelegate(ERRCODE pError, JsonObject pResult);

    public enum PlayEndType { GameOver, Quit }

    public enum GoldChangeType
    {
        PlayReward,
        EventGift,
        CharacterUnlock,
        Shop,
        GradeUpReward,
        OfferWallReward,
        StageRewardedVideoReward,
        ShopRewardedVideoReward,
        AppEvaluationReward,
        FaceBookFirstLogin,
        FaceBookFeedShare,
        FaceBookAppInvite,
        PVPReward,
        PVPQuest,
    }

    public enum CharacterChangeType { Unlock, EventGift }

    public enum CharacterUnlockType { Gold }

    /// <summary>The currency that pays for an upgrade.</summary>
    public enum CharactetUpgradeType { Gold, Diamond }
}
