namespace Climbrace.Backend;

/// <summary>
/// What the game server, the lobby and the platform routes share: the store and the rules that work on it.
/// </summary>
public sealed class Services(
    Store store, Calendar calendar, Random random, ServerSettings settings, ILoggerFactory logs)
{
    public Store Store => store;
    public Calendar Calendar => calendar;
    public Random Random => random;
    public ServerSettings Settings => settings;
    public ILoggerFactory Logs => logs;

    public AccountStore Accounts { get; } = new(store, calendar);
    public Coupons Coupons { get; } = new(store, settings.Coupons);
    public Friendships Friendships { get; } = new(store);
    public Loot Loot { get; } = new(random);
    public Members Members { get; } = new(store, calendar, random);
    public Sessions Sessions { get; } = new(store, calendar);
}
