/*
 * Builds a course table in its constructor: it loads the sheet, keeps the rows of one balance
 * number and pairs each with the balance spec that the caller's lookup returns for its height.
 * Subclasses supply that lookup and the row reader.
 */
namespace Climbrace.Rules.Data;

/// <summary>A map's rows for its balance number, each joined with the balance row of the same height.</summary>
public abstract class CourseSpecTable<TSpec, TBalanceSpec>
    where TSpec : ICourseSpec
    where TBalanceSpec : class
{
    public int aBalanceNo { get; }
    public string aName { get; }
    public IReadOnlyList<TSpec> aSpecs => mSpecs;
    /// <summary>
    /// Is -1 when no row was kept.
    /// </summary>
    public int aLastSpecIdx => mSpecs.Count - 1;

    private readonly List<TSpec> mSpecs = [];

    protected CourseSpecTable(
        int pBalanceNo,
        string pCSVTablePath,
        Func<int, int, TBalanceSpec?> pGetBalanceSpec,
        Func<CSVRow, int, TBalanceSpec, TSpec> pReadRow)
    {
        aBalanceNo = pBalanceNo;
        aName = pCSVTablePath;
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath))
        {
            if (row.GetIntValue("밸런스") != pBalanceNo)
                continue;

            // The index is the number of rows kept so far, so a row left out leaves no gap.
            if (pGetBalanceSpec(pBalanceNo, row.GetCourseHeightValue("거리")) is { } balanceSpec)
                mSpecs.Add(pReadRow(row, mSpecs.Count, balanceSpec));
            else
                Logger.LogError(
                    $"{pCSVTablePath}[{row.aRowInfo}] is left out: no {typeof(TBalanceSpec).Name} has its '밸런스' and '거리'");
        }
    }
}
