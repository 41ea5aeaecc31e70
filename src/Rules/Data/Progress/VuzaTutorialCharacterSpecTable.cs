/*
 * Turns each row of the tutorial's free character sheet into a spec and stores it in a dictionary
 * by character ID, which GetSpec then searches.
 */
namespace Climbrace.Rules.Data;

/// <summary>A character that the tutorial gives for free.</summary>
public sealed class VuzaTutorialCharacterSpec(CSVRow pRow)
{
    public int aCharacterID { get; } = pRow.GetIntValue("CharacterID");
    public int aOrder { get; } = pRow.GetIntValue("Order");
}

public sealed class VuzaTutorialCharacterSpecTable : CSVTableSingleton<VuzaTutorialCharacterSpecTable>
{
    public const string cCSVTablePath = "TutorialFreeCharacterCSV";

    private readonly Dictionary<int, VuzaTutorialCharacterSpec> mSpec = [];

    /// <summary>Throws if a character is listed twice.</summary>
    public VuzaTutorialCharacterSpecTable() => Load(cCSVTablePath, (row, idx) =>
    {
        var spec = new VuzaTutorialCharacterSpec(row);
        // TryAdd keeps the earlier row and returns false for a repeated ID, so a duplicate ends in
        // an exception instead of silently replacing a character.
        if (!mSpec.TryAdd(spec.aCharacterID, spec))
            throw new InvalidDataException(
                $"{cCSVTablePath}[{idx}] has the CharacterID {spec.aCharacterID} of an earlier row");
    });

    /// <summary>
    /// Gives null for an ID without a row.
    /// </summary>
    public VuzaTutorialCharacterSpec? GetSpec(int pCharacterID) => mSpec.GetValueOrDefault(pCharacterID);
}
