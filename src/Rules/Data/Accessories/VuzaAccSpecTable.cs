namespace Climbrace.Rules.Data;

/// <summary>A kind of accessory. The digits of its number tell its part, grade and character.</summary>
public sealed class VuzaAccSpec
{
    public enum Parts
    {
        None,
        Necklace,
        Ring,

        /// <summary>Only a place to wear rings.</summary>
        Ring_Right,
        End,
    }

    public enum Grade
    {
        Grade_0,
        Grade_1,
        Grade_2,
        Grade_3,
        Grade_4,
        Num,
    }

    /// <summary>The moments of a race at which accessories are asked.</summary>
    public enum WorkCategory
    {
        SkillA,
        SkillB,
        NormalJump,
        Delay,
        TrapBlock,
        TrapHole,
        ComboBarrier,
        Mud,
    }

    /// <summary>With so many upgrades a character may wear accessories.</summary>
    public const int UnlockCharUpgrade = 10;

    public int aId { get; }
    public int aStringId { get; }
    public string aIconImage { get; }
    public Grade aGrade => (Grade)(aId / 100000 % 10);
    public Parts aPart => (Parts)(aId / 1000000);

    /// <summary>0 for all characters.</summary>
    public int aCharNumber => VuzaAccSpecTable.ConvertToCharNumber(aId / 1000 % 100);
    public int aUpgrade { get; }
    public WorkCategory aWorkCatetory { get; }
    public VuzaAccOptionCondition aCondition { get; }
    public VuzaAccOptionEffect aEffect { get; } = new();

    /// <summary>In craft points.</summary>
    public int aCraftPoint { get; }
    public int aDismantlePoint { get; }

    /// <summary>The accessory's group in the screens' filter by effect.</summary>
    public int aEffectFilter { get; }

    /// <summary>High grades show their glow everywhere.</summary>
    public bool aAlwaysGradeEffect => aGrade > Grade.Grade_2;

    public VuzaAccSpec(CSVRow pRow)
    {
        aId = pRow.GetIntValue("ID");
        aStringId = pRow.GetIntValue("String_ID");
        aIconImage = pRow.GetStringValue("Icon_Image");
        aUpgrade = pRow.GetIntValue("Upgrade");
        aWorkCatetory = (WorkCategory)pRow.GetIntValue("WorkCategory");
        aCondition = new() { aProbability = pRow.GetIntValue("Probability") };
        aCraftPoint = pRow.GetIntValue("Make_Point");
        aDismantlePoint = pRow.GetIntValue("Dismantle_Point");
        aEffectFilter = pRow.GetIntValue("Dropdown_Effect");

        for (int i = 0; i < 2; i++)
        {
            aCondition.Set((VuzaAccOptionCondition.ConditionType)pRow.GetIntValue($"Condition_Type_{i}"), pRow.GetIntValue($"Condition_Value_{i}"));
            aEffect.Set((VuzaAccOptionEffect.EffectType)pRow.GetIntValue($"Effect_Type_{i}"), pRow.GetIntValue($"Effect_Value_{i}"));
        }
    }

    public string GetAccNameLocalizingKey() => $"AccN_{aStringId}";

    public string GetGradeLocalizingKey() => GetGradeLocalizingKey(aGrade);
    public static string GetGradeLocalizingKey(Grade pGrade) => $"AccGrade_{(int)pGrade}";

    public string GetCharacterLocalizingKey() => aCharNumber == 0
        ? "AccCharacterAll"
        : VuzaCharacterSpecTable.get.FindSpec(aCharNumber)?.aBaseCostumeSpec?.aLabelKey ?? "";

    public static string GetPartsLocalizingKey(Parts pParts) => pParts == Parts.Necklace ? "Acc_Parts_Necklace" : "Acc_Parts_Ring";
}

public sealed class VuzaAccSpecTable : CSVTableSingleton<VuzaAccSpecTable>
{
    public const string cCSVTablePath = "AccessoryCSV";

    /// <summary>By number.</summary>
    public Dictionary<int, VuzaAccSpec> aAccSpecDic { get; } = [];

    /// <summary>The filter's groups run from 1 to it.</summary>
    public int aMaxEffectFilter { get; private set; }

    public VuzaAccSpecTable() => Load(cCSVTablePath, _LoadSpec);

    public VuzaAccSpec? GetSpec(int pId) => aAccSpecDic.GetValueOrDefault(pId);

    /// <summary>The first character of a type; 0 stands for all characters.</summary>
    public static int ConvertToCharNumber(int pIndex) => pIndex == 0 ? 0 : pIndex * 1000 + 1;

    private void _LoadSpec(CSVRow pCSVRow, int pRowIdx)
    {
        var spec = new VuzaAccSpec(pCSVRow);
        if (_FindFault(spec) is { } column)
        {
            Logger.LogError($"{cCSVTablePath}[{pRowIdx}] is left out: '{column}' is out of range");
            return;
        }

        aAccSpecDic[spec.aId] = spec;
        aMaxEffectFilter = Math.Max(aMaxEffectFilter, spec.aEffectFilter);
    }

    // Races and screens look these values up in fixed tables.
    private static string? _FindFault(VuzaAccSpec pSpec) =>
        pSpec.aGrade >= VuzaAccSpec.Grade.Num ? "ID"
        : !Enum.IsDefined(pSpec.aWorkCatetory) ? "WorkCategory"
        : pSpec.aCondition.aConditions.Any(condition => condition.aConditionType is < 0 or >= VuzaAccOptionCondition.ConditionType.Num) ? "Condition_Type"
        : null;
}
