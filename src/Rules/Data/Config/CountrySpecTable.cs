/*
 * Lists countries and finds them by code. The constructor's callback skips rows without a code and
 * keeps the first row of each code, so the list and the dictionary hold the same specs. FindSpec
 * logs an unknown code and returns null.
 */
namespace Climbrace.Rules.Data;

public sealed class CountrySpec(CSVRow pRow)
{
    /// <summary>
    /// Invariant upper-casing keeps the result independent of the device's language.
    /// </summary>
    public string aCountryCode { get; } = pRow.GetStringValue("facebook_code").ToUpperInvariant();

    /// <summary>The country's number, which is also the name of its flag sprite.</summary>
    public int aIngameCode { get; } = pRow.GetIntValue("ingame_code");

    public string aCountryLabelKor { get; } = pRow.GetStringValue("korean_country_name");
    public string aCountryName { get; } = pRow.GetStringValue("country_name");

    public override string ToString() => $"CountrySpec<[{aCountryCode}] IngameCode={aIngameCode}>";
}

public sealed class CountrySpecTable : CSVTableSingleton<CountrySpecTable>
{
    public const string cCSVTablePath = "FacebookCountryTableCSV";

    public List<CountrySpec> aSpecs { get; } = [];
    public int aSpecCount => aSpecs.Count;

    /// <summary>
    /// The comparer ignores case, so "kr" and "KR" count as duplicates although the keys keep the
    /// sheet's spelling.
    /// </summary>
    private readonly Dictionary<string, CountrySpec> mCodeToSpec = new(StringComparer.OrdinalIgnoreCase);

    public CountrySpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        if (!row.TryStringValue("facebook_code", out string code))
            return;
        var spec = new CountrySpec(row);
        // TryAdd decides first, so a duplicate never reaches the list.
        if (mCodeToSpec.TryAdd(code, spec))
            aSpecs.Add(spec);
        else
            Logger.LogError($"{nameof(CountrySpecTable)}[{code}] duplicate CouuntryCode '{code}'");
    });

    /// <summary>Finds a country by its code, ignoring case.</summary>
    public CountrySpec? FindSpec(string pCountryCode)
    {
        if (mCodeToSpec.TryGetValue(pCountryCode, out var spec))
            return spec;
        Logger.LogError($"can't find pCountryCode:{pCountryCode} - {nameof(CountrySpecTable)}");
        return null;
    }
}
