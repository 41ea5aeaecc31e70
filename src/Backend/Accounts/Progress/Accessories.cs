namespace Climbrace.Backend.Accounts;

/// <summary>An owned accessory.</summary>
/// <param name="Id">Its row in the accessory sheet.</param>
public sealed record Accessory(int Serial, int Id, DateTime Created)
{
    public VuzaAccSpec Spec => VuzaAccSpecTable.get.GetSpec(Id) ?? throw new Refusal(CANNOT_INVALID_ACC);
}

/// <summary>The accessories that a player owns. Who wears them is kept by <see cref="Characters"/>.</summary>
public sealed class Accessories
{
    public List<Accessory> Owned { get; init; } = [];
    public int LastSerial { get; set; }

    public Accessory? Find(int serial) => Owned.Find(accessory => accessory.Serial == serial);

    public Accessory Get(int serial) => Find(serial) ?? throw new Refusal(CANNOT_FIND_ACC);

    public Accessory Add(VuzaAccSpec spec, DateTime now)
    {
        Owned.Add(new(++LastSerial, spec.aId, now));
        return Owned[^1];
    }

    public List<Accessory> AddRange(IEnumerable<VuzaAccSpec> specs, DateTime now) =>
        [.. specs.Select(spec => Add(spec, now))];

    /// <summary>The sheet ids of the necklace and the two rings that a character wears; 0 for an empty slot.</summary>
    public int[] IdsWornBy(Character character) => [.. character.Slots.Select(serial => Find(serial)?.Id ?? 0)];
}
