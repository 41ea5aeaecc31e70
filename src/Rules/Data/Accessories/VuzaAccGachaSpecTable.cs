using System.Globalization;

namespace Climbrace.Rules.Data;

/// <summary>An accessory gacha that the player can buy. The server rolls the result.</summary>
public sealed class VuzaAccGachaSpec(CSVRow pRow)
{
    public int aIndex { get; } = pRow.GetIntValue("Index");
    public GIFT_TYPE aCostType { get; } = (GIFT_TYPE)pRow.GetIntValue("CostType");
    public int aCostValue { get; } = pRow.GetIntValue("CostValue");

    /// <summary>Number of accessories per purchase.</summary>
    public int aGachaCount { get; } = pRow.GetIntValue("GachaCount");

    /// <summary>The probability of each grade, in tenths of a percent.</summary>
    public int[] aGachaProb { get; } =
        [.. Enumerable.Range(0, (int)VuzaAccSpec.Grade.Num).Select(grade => pRow.GetIntValue($"Grade_{grade}"))];

    /// <summary>The grade guaranteed for at least one accessory per purchase.</summary>
    public int aMinGrade { get; } = pRow.GetIntValue("Min_Grade");

    public VuzaAccSpec.Parts aTargetParts { get; } = (VuzaAccSpec.Parts)pRow.GetIntValue("Target_Parts");

    /// <summary>Character types as encoded in accessory IDs: 3 means character 3001.</summary>
    public int[] aTargetCharacter { get; } = _ReadList(pRow, "Target_Character");
    public VuzaAccSpec.Grade[] aTargetGrade { get; } =
        Array.ConvertAll(_ReadList(pRow, "Target_Grade"), grade => (VuzaAccSpec.Grade)grade);

    private static int[] _ReadList(CSVRow pRow, string pColumn)
    {
        var values = new List<int>();
        foreach (string part in pRow.GetStringValue(pColumn).Split(','))
        {
            if (int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value))
                values.Add(value);
            else
                Logger.LogError($"{VuzaAccGachaSpecTable.cCSVTablePath}[{pRow.aRowInfo}] invalid {pColumn}:'{part}'");
        }
        return [.. values];
    }
}

public sealed class VuzaAccGachaSpecTable()
    : CSVKeyedTable<VuzaAccGachaSpecTable, int, VuzaAccGachaSpec>(
        cCSVTablePath, static row => new(row), static spec => spec.aIndex)
{
    public const string cCSVTablePath = "AccessoryGachaCSV";
}
