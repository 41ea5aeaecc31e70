namespace Climbrace.Backend.Accounts;

/// <summary>
/// Progress on the maps. A map's channel is its number minus one, and wins in one channel open the next.
/// </summary>
public sealed class Channels
{
    /// <summary>The number of races won, by channel.</summary>
    public Dictionary<int, int> Wins { get; init; } = [];

    /// <summary>The channels whose opening reward was claimed.</summary>
    public HashSet<int> Rewarded { get; init; } = [];

    public IEnumerable<VuzaMapSpec> OpenMaps => VuzaMapSpecTable.get.aSpecs.Where(IsOpen);

    public static int ChannelOf(VuzaMapSpec map) => map.aSpecNo - 1;

    public int WinsOn(VuzaMapSpec map) => Wins.GetValueOrDefault(ChannelOf(map));

    public void CountWin(VuzaMapSpec map) => Wins[ChannelOf(map)] = WinsOn(map) + 1;

    public bool IsOpen(VuzaMapSpec map) =>
        IsAlwaysOpen(map) || Wins.GetValueOrDefault(map.aOpenConditionChannel) >= map.aOpenConditionValue;

    public bool IsRewarded(VuzaMapSpec map) => IsAlwaysOpen(map) || Rewarded.Contains(ChannelOf(map));

    /// <returns>The map of the channel.</returns>
    public VuzaMapSpec ClaimOpeningReward(int channel)
    {
        var map = OpenMaps.FirstOrDefault(map => ChannelOf(map) == channel);
        if (map is null || IsRewarded(map))
            throw new Refusal(CANNOT_UPDATE_PVP_USER_GOLD);
        Rewarded.Add(channel);
        return map;
    }

    private static bool IsAlwaysOpen(VuzaMapSpec map) => map.aOpenConditionChannel < 1;
}
