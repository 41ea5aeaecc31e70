namespace Climbrace.Rules.Data;

/// <summary>A kind of accessory. The digits of its ID encode its part, grade and character.</summary>
public sealed class VuzaAccSpec
{
    public enum Parts
    {
        None,
        Necklace,
        Ring,

        /// <summary>The second ring slot. No accessory has this part.</summary>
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

    /// <summary>The race events that can trigger an accessory.</summary>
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

    /// <summary>Number of upgrades that a character needs before it can wear accessories.</summary>
    public const int UnlockCharUpgrade = 10;

    public int aId { get; }
    public int aStringId { get; }
    public string aIconImage { get; }
    public Grade aGrade => (Grade)(aId / 100000 % 10);
    public Parts aPart => (Parts)(aId / 1000000);

    /// <summary>The character that can wear the accessory; 0 means all characters.</summary>
    public int aCharNumber => VuzaAccSpecTable.ConvertToCharNumber(aId / 1000 % 100);
    public int aUpgrade { get; }
    public WorkCategory aWorkCatetory { get; }
    public VuzaAccOptionCondition aCondition { get; }
    public VuzaAccOptionEffect aEffect { get; } = new();

    /// <summary>The crafting cost in craft points.</summary>
    public int aCraftPoint { get; }
    public int aDismantlePoint { get; }

    /// <summary>The accessory's group in the effect filter of the accessory screens.</summary>
    public int aEffectFilter { get; }

    /// <summary>High grades show their glow effect on every screen.</summary>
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
            aCondition.Set(
                (VuzaAccOptionCondition.ConditionType)pRow.GetIntValue($"Condition_Type_{i}"),
                pRow.GetIntValue($"Condition_Value_{i}"));
            aEffect.Set(
                (VuzaAccOptionEffect.EffectType)pRow.GetIntValue($"Effect_Type_{i}"),
                pRow.GetIntValue($"Effect_Value_{i}"));
        }
    }

    /// <summary>Whether the accessory is made for this character or for all.</summary>
    public bool Suits(int pCharNumber) => aCharNumber == 0 || aCharNumber == pCharNumber;

    public string GetAccNameLocalizingKey() => $"AccN_{aStringId}";

    public string GetGradeLocalizingKey() => GetGradeLocalizingKey(aGrade);
    public static string GetGradeLocalizingKey(Grade pGrade) => $"AccGrade_{(int)pGrade}";

    public string GetCharacterLocalizingKey() => aCharNumber == 0
        ? "AccCharacterAll"
        : VuzaCharacterSpecTable.get.FindSpec(aCharNumber)?.aBaseCostumeSpec?.aLabelKey ?? "";

    public static string GetPartsLocalizingKey(Parts pParts) =>
        pParts == Parts.Necklace ? "Acc_Parts_Necklace" : "Acc_Parts_Ring";
}

public sealed class VuzaAccSpecTable : CSVTableSingleton<VuzaAccSpecTable>
{
    public const string cCSVTablePath = "AccessoryCSV";

    /// <summary>The specs by accessory ID.</summary>
    public Dictionary<int, VuzaAccSpec> aAccSpecDic { get; } = [];

    /// <summary>The highest effect filter group. Groups start at 1.</summary>
    public int aMaxEffectFilter { get; private set; }

    public VuzaAccSpecTable() => Load(cCSVTablePath, _LoadSpec);

    public VuzaAccSpec? GetSpec(int pId) => aAccSpecDic.GetValueOrDefault(pId);

    /// <summary>The number of the first character of a type; 0 means all characters.</summary>
    public static int ConvertToCharNumber(int pIndex) => pIndex == 0 ? 0 : pIndex * 1000 + 1;

    private void _LoadSpec(CSVRow pCSVRow, int pRowIdx)
    {
        var spec = new VuzaAccSpec(pCSVRow);
        if (_FindInvalidColumn(spec) is { } column)
        {
            Logger.LogError($"{cCSVTablePath}[{pRowIdx}] is left out: '{column}' is out of range");
            return;
        }

        aAccSpecDic[spec.aId] = spec;
        aMaxEffectFilter = Math.Max(aMaxEffectFilter, spec.aEffectFilter);
    }

    // Races and screens use these values as array indices, so they must be in range.
    private static string? _FindInvalidColumn(VuzaAccSpec pSpec) =>
        pSpec.aGrade >= VuzaAccSpec.Grade.Num ? "ID"
        : !Enum.IsDefined(pSpec.aWorkCatetory) ? "WorkCategory"
        : pSpec.aCondition.aConditions.Any(condition =>
            condition.aConditionType is < 0 or >= VuzaAccOptionCondition.ConditionType.Num) ? "Condition_Type"
        : null;
}
