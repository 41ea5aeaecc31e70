namespace Climbrace.Rules.Data;

/// <summary>Indexes the weather weights of an environment row.</summary>
public enum VuzaMapEnvironmentEvent { Snow, Rain, Waterfall }

/// <summary>The scenery, lighting and music of a course from a given height upwards.</summary>
public sealed class VuzaMapEnvironmentSpec(CSVRow pRow, int pIdx, string pTableName) : ICourseSpec
{
    public int aIdx { get; } = pIdx;
    public int aHeight { get; } = pRow.GetCourseHeightValue("거리");
    public VuzaMapBlockSpecTable aBlockSpecTable { get; } = new(pTableName, pRow.GetStringValue("블럭 테이블"));

    /// <summary>The frequency of each kind of weather, indexed by <see cref="VuzaMapEnvironmentEvent"/>.</summary>
    public int[] aEventRatios { get; } = _ReadInts(pRow, "눈 확률", "비 확률", "폭포 확률");

    /// <summary>RGBA, each from 0 to 255.</summary>
    public int[] aScreenFXColors { get; } = _ReadInts(pRow, "FX1 빨간색", "FX1 녹색", "FX1 파란색", "FX1 알파");
    public int[] aScreenFX2Colors { get; } = _ReadInts(pRow, "FX2 빨간색", "FX2 녹색", "FX2 파란색", "FX2 알파");

    /// <summary>RGB, each from 0 to 1.</summary>
    public float[] aAmbientColors { get; } =
        [pRow.GetFloatValue("ambient 빨간색"), pRow.GetFloatValue("ambient 녹색"), pRow.GetFloatValue("ambient 파란색")];

    public AssetKey? aSkyAssetKey { get; } = pRow.GetAssetKeyValue("하늘 번들", "하늘 경로");

    /// <summary>The tint of the scenery as RGB from 0 to 255. It does not affect the course.</summary>
    public int[] aSceneryColors { get; } = _ReadInts(pRow, "풍경 빨간색", "풍경 녹색", "풍경 파란색");

    /// <summary>If null, the stage plays the default music.</summary>
    public AssetKey? aBGMAssetKey { get; } = pRow.GetAssetKeyValue("배경음 번들", "배경음 경로");

    public override string ToString() =>
        $"VuzaMapEnvironmentSpec<[{aIdx}] aHeight={aHeight} aBlockSpecTable={aBlockSpecTable.aName}>";

    private static int[] _ReadInts(CSVRow pRow, params string[] pColumnNames) =>
        Array.ConvertAll(pColumnNames, pRow.GetIntValue);
}

/// <summary>The environments of one map, from bottom to top.</summary>
public sealed class VuzaMapEnvironmentSpecTable(string pCSVTablePath)
{
    public string aName { get; } = pCSVTablePath;
    public VuzaMapEnvironmentSpec[] aSpecs { get; } =
        [.. CSVObject.LoadSheet(pCSVTablePath).Select((row, idx) => new VuzaMapEnvironmentSpec(row, idx, pCSVTablePath))];
    public int aLastSpecIdx => aSpecs.Length - 1;
}
