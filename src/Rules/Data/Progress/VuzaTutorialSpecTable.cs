namespace Climbrace.Rules.Data;

/// <summary>One step of a tutorial. Delays are in seconds.</summary>
public sealed class VuzaTutorialSpec(CSVRow pRow, int pIdx)
{
    /// <summary>The step's index within its tutorial.</summary>
    public int aIdx { get; } = pIdx;

    public int aTutorialID { get; } = pRow.GetIntValue("ID");
    public int aSkipNextID { get; } = pRow.GetIntValue("NextId");
    public float aStartDelay { get; } = pRow.GetFloatValue("Start_Delay");
    public float aMsgDelay { get; } = pRow.GetFloatValue("Msg_Delay");
    public float aTouchDelay { get; } = pRow.GetFloatValue("Touch_Delay");
    public float aDisappearAddObjDelay { get; } = pRow.GetFloatValue("Disappear_AddObj_Delay");
    public int aInput { get; } = pRow.GetIntValue("Input");

    /// <summary>The name of the action that ends the step. If empty, the next step follows.</summary>
    public string aExcuteFunction { get; } = pRow.GetStringValue("EndFunction");

    /// <summary>The name of the action that starts the tutorial; used on the first step.</summary>
    public string aExceptFunction { get; } = pRow.GetStringValue("ExceptionFunction");
}

public sealed class VuzaTutorialSpecTable : CSVTableSingleton<VuzaTutorialSpecTable>
{
    public const string cCSVTablePath = "TutorialCSV";

    private readonly OrderedDictionary<int, List<VuzaTutorialSpec>> mSpec = [];

    public VuzaTutorialSpecTable() => Load(cCSVTablePath, (row, _) =>
    {
        int id = row.GetIntValue("ID");
        mSpec.TryAdd(id, []);
        mSpec[id].Add(new(row, mSpec[id].Count));
    });

    public List<VuzaTutorialSpec>? GetSpec(int pTutorialID) => mSpec.GetValueOrDefault(pTutorialID);

    public VuzaTutorialSpec? GetTutorial(int pTutorialID, int pStep)
    {
        if (GetSpec(pTutorialID) is { } steps)
            return steps[pStep];
        Logger.LogError("GetTutorial NULL!");
        return null;
    }

    /// <summary>The tutorial IDs in sheet order.</summary>
    public List<int> GetAllTutorialID() => [.. mSpec.Keys];
}
