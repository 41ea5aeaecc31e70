using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Backend.Accounts;

/// <summary>An owned character.</summary>
public sealed record Character(int Number)
{
    /// <summary>The levels of jump, spring, skill A, skill B and delay.</summary>
    public int[] Factors { get; init; } = new int[5];

    /// <summary>The serials of the necklace, the left ring and the right ring; 0 for an empty slot.</summary>
    public int[] Slots { get; init; } = new int[3];

    public int Level => Factors.Sum();

    public bool IsFullyUpgraded => Level >= Factors.Length * VuzaCharacter.cMaxFactorLevel;

    /// <returns>The index of the factor that was raised.</returns>
    public int RaiseRandomFactor(Random random)
    {
        int factor = random.Pick(
            [.. Enumerable.Range(0, Factors.Length).Where(index => Factors[index] < VuzaCharacter.cMaxFactorLevel)]);
        Factors[factor]++;
        return factor;
    }
}

/// <summary>Where an accessory is worn.</summary>
public sealed record Slot(Character Character, Parts Part)
{
    public int Serial
    {
        get => Character.Slots[Part - Parts.Necklace];
        set => Character.Slots[Part - Parts.Necklace] = value;
    }
}

/// <summary>The characters that a player owns, and what they wear.</summary>
public sealed class Characters
{
    public List<Character> Owned { get; init; } = [];

    public Character? Find(int number) => Owned.Find(character => character.Number == number);

    public Character Get(int number) => Find(number) ?? throw new Refusal(CANNOT_FIND_PVP_CHARACTER);

    public Character Add(int number)
    {
        if (Find(number) is not null)
            throw new Refusal(CANNOT_CREATE_PVP_CHARACTER);
        Owned.Add(new(number));
        return Owned[^1];
    }

    /// <returns>The slot that the accessory has left; null if it was not worn or was already in this one.</returns>
    public Slot? Equip(Slot slot, Accessory accessory)
    {
        var spec = accessory.Spec;
        bool fitsSlot = spec.aPart == (slot.Part == Parts.Ring_Right ? Parts.Ring : slot.Part);
        if (!fitsSlot || !spec.Suits(slot.Character.Number))
            throw new Refusal(CANNOT_EQUIP_INVALID_PARTS);
        if (slot.Character.Level < UnlockCharUpgrade)
            throw new Refusal(CANNOT_EQUIP_LOW_CHAR_UPGRADE);

        var previous = TakeOff(accessory);
        slot.Serial = accessory.Serial;
        return previous == slot ? null : previous;
    }

    /// <returns>The slot that was emptied; null if nobody wore the accessory.</returns>
    public Slot? TakeOff(Accessory accessory)
    {
        var wearer = Owned.Find(character => character.Slots.Contains(accessory.Serial));
        return wearer is null ? null : new(wearer, Parts.Necklace + wearer.Slots.IndexOf(accessory.Serial)) { Serial = 0 };
    }
}
