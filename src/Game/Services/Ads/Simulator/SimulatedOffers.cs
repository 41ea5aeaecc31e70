using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

/// <summary>The offers of the simulated wall. Each can be completed once until its coins have been collected.</summary>
public static class SimulatedOffers
{
    private const string cCompletedKey = "AdNetworkSimulator.CompletedOffers";

    // Together the offers are worth what the game server accepts in one claim.
    private static readonly int[] cPercentOfLimit = [20, 30, 50];

    public static int aCount => cPercentOfLimit.Length;

    public static int GetCoins(int pOffer) =>
        VuzaFreeChargeSpecTable.get.GetSpec((int)FREE_REWARD_TYPE.OFFER_WALL)!.aRewardValue * cPercentOfLimit[pOffer] / 100;

    public static bool IsCompleted(int pOffer) => (Preferences.GetInt(cCompletedKey) & 1 << pOffer) != 0;

    public static void Complete(int pOffer) =>
        Preferences.SetInt(cCompletedKey, Preferences.GetInt(cCompletedKey) | 1 << pOffer);

    /// <summary>Returns the coins of the completed offers and reopens them.</summary>
    public static int Collect()
    {
        int coins = Enumerable.Range(0, aCount).Where(IsCompleted).Sum(GetCoins);
        if (coins > 0)
        {
            // Written at once, or a crash would pay the same offers again.
            Preferences.Delete(cCompletedKey);
            Preferences.Flush();
        }
        return coins;
    }
}
