namespace Climbrace.Kit.Monkey;

/// <summary>
/// Something that happens to a player between two moves. Each subject has a class with its events, which
/// <see cref="MonkeyPlayer"/> lists; an event that appears twice happens twice as often.
/// </summary>
internal sealed record MonkeyEvent(string Name, Action<MonkeyPlayer> Run);
