/*
 * Reads the number and name from columns that the subclass names, so that sheets with different
 * headings share the same identifying properties.
 */
namespace Climbrace.Rules.Data;

/// <summary>A row of an indexed table.</summary>
public abstract class CSVIndexedSpec(CSVRow pRow, int pIdx, string pSpecNoColumn, string pSpecNameColumn)
{
    public int aIdx { get; } = pIdx;
    public int aSpecNo { get; } = pRow.GetIntValue(pSpecNoColumn);
    public string aSpecName { get; } = pRow.GetStringValue(pSpecNameColumn);

    public override string ToString() => $"{GetType().Name}<[{aIdx}] No={aSpecNo} Name={aSpecName}>";
}
