/*
 * Tests how accessory rows become specs, when their conditions hold, how their effects add up and
 * how their descriptions read. Most tests pass a single hand-written row through Load, which swaps
 * the sheet and rebuilds the table; the description test edits the shipped sheet instead. Tests
 * that touch tables start a TestHost first and keep it until they end, and some also check the
 * lines it has logged.
 */
using static Climbrace.Rules.Data.VuzaAccOptionCondition;
using static Climbrace.Rules.Data.VuzaAccOptionEffect;

namespace Climbrace.Game.Tests.Data;

public class AccessorySpecTests
{
    /// <summary>
    /// Loads a table with a single row. <paramref name="row"/> holds the columns from String_ID to the last effect
    /// value.
    /// </summary>
    private static VuzaAccSpec? Load(string row, int id)
    {
        // The header comes from the shipped sheet, so the values in a row must follow its column
        // order.
        string header = Resources.Load<string>("Tables0/" + VuzaAccSpecTable.cCSVTablePath)!.Split("\r\n")[0];
        // The sheet must be replaced before CreateSingleton, which builds the table that GetSpec
        // then searches. The result is null if the row was skipped.
        Sheets.Use(VuzaAccSpecTable.cCSVTablePath, $"{header}\n{id},{row},50,50,10,1\n");
        VuzaAccSpecTable.CreateSingleton();
        return VuzaAccSpecTable.get.GetSpec(id);
    }

    /// <summary>
    /// In these cases the first digit goes with the part and the second with the grade. The next
    /// two go with the character: 03 with 3001, and 00 with 0, which is labelled as all characters.
    /// </summary>
    [Theory]
    [InlineData(1203005, VuzaAccSpec.Parts.Necklace, VuzaAccSpec.Grade.Grade_2, 3001, "Name_Char_3001")]
    [InlineData(2400123, VuzaAccSpec.Parts.Ring, VuzaAccSpec.Grade.Grade_4, 0, "AccCharacterAll")]
    public void TheIdEncodesPartGradeAndCharacter(
        int id, VuzaAccSpec.Parts part, VuzaAccSpec.Grade grade, int character, string key)
    {
        using var host = TestHost.Start();
        var spec = Load("1,icon,0,0,0,0,0,0,1,4,0,0", id)!;
        Assert.Equal(
            (part, grade, character, key),
            (spec.aPart, spec.aGrade, spec.aCharNumber, spec.GetCharacterLocalizingKey()));
    }

    /// <summary>
    /// The cases pin a different comparison for each type: a barrier count below the value, a jump
    /// count that is a multiple of it (6 for 3, but not 4), and a height of at least the value. A
    /// jump value of 0 holds as well and must not cause a division by zero.
    /// </summary>
    [Theory]
    [InlineData(ConditionType.ComboBarrierCount, 2, 1, true)]
    [InlineData(ConditionType.ComboBarrierCount, 2, 2, false)]
    [InlineData(ConditionType.NormalJumpCount, 3, 6, true)]
    [InlineData(ConditionType.NormalJumpCount, 3, 4, false)]
    [InlineData(ConditionType.Height, 100, 100, true)]
    [InlineData(ConditionType.Height, 100, 99, false)]
    [InlineData(ConditionType.NormalJumpCount, 0, 4, true)]
    public void AnAccessoryWorksWhileItsConditionHolds(ConditionType type, int value, int state, bool works)
    {
        var condition = new VuzaAccOptionCondition { aProbability = 50 };
        // A condition of type None must leave no trace: the value strings checked at the end hold
        // only the second one.
        condition.Set(ConditionType.None, 7);
        condition.Set(type, value);
        int[] states = new int[(int)ConditionType.Num];
        states[(int)type] = state;

        Assert.Equal(works, condition.CheckCondition(0, states));
        // The probability is inclusive: with 50, a roll of 50 still passes and 51 fails even if
        // the condition holds.
        Assert.Equal(works, condition.CheckCondition(50, states));
        Assert.False(condition.CheckCondition(51, states));
        Assert.Equal(($"{value}", ""), (condition.GetConditionValueString(0), condition.GetConditionValueString(1)));
    }

    [Fact]
    public void EffectsAddUpAndTheHighestGradeComesFirst()
    {
        using var host = TestHost.Start();
        var sum = new VuzaAccOptionEffectAccum();
        sum.Accumulate(Load("1,icon,0,0,0,0,0,0,2,9,2,5", 1100001)!); // duplicate effect: the last wins
        sum.Accumulate(Load("1,icon,0,0,0,0,0,0,2,10,4,20", 1300001)!);

        // 15 is 5 from the first row plus 10 from the second. The 9 is replaced by the 5 that
        // follows it for the same effect; adding it as well would give 24.
        Assert.Equal(
            (15, 20, 0),
            (sum.Get(EffectType.JumpSpeedPercent), sum.Get(EffectType.Delay), sum.Get(EffectType.Combo)));
        // The accessory with 3 as its second digit comes first although it was added last.
        Assert.Equal([1300001, 1100001], sum.aAccSpecList.Select(spec => spec.aId));
    }

    [Fact]
    public void DescriptionsContainTheRowsValues()
    {
        using var host = TestHost.Start();
        // Changes the first data row, which must be the row of spec 1001001 read below. 17 and 23
        // differ, so a mix-up of effect and condition would show.
        Sheets.Set(VuzaAccSpecTable.cCSVTablePath, 0, "Effect_Value_0", "17");
        Sheets.Set(VuzaAccSpecTable.cCSVTablePath, 0, "Condition_Value_0", "23");
        LocalizingTable.get.LoadTable(LocalizingTable.cCSVAccessoryTablePath);
        LocalizingTable.get.SetLanguage(LocalizingLanguage.English);
        var spec = VuzaAccSpecTable.get.GetSpec(1001001)!;

        // No opening brace may come before the number and no closing one after it, so no whole
        // placeholder can be left in the text.
        Assert.Matches(@"^[^{]*\b17\b[^}]*$", spec.GetEffectString());
        Assert.Matches(@"^[^{]*\b23\b[^}]*$", spec.GetConditionString());
        Assert.Equal($"<color=#FEBE26FF>[{LocalizingTable.get.GetLocalizingText("AccGrade_4")}]</color>",
            VuzaAccSpec.GetGradeBraceString(VuzaAccSpec.Grade.Grade_4));
        Assert.Empty(host.Lines);
    }

    /// <summary>
    /// Each case breaks one value: the second digit of the ID is 7, the category is 9, or the
    /// condition type is 6. The message must name that column.
    /// </summary>
    [Theory]
    [InlineData(1700001, "1,icon,0,0,0,0,0,0,1,4,0,0", "ID")]
    [InlineData(1000001, "1,icon,0,9,0,0,0,0,1,4,0,0", "WorkCategory")]
    [InlineData(1000001, "1,icon,0,0,0,0,6,1,1,4,0,0", "Condition_Type")]
    public void ARowWithAnOutOfRangeValueIsSkipped(int id, string row, string column)
    {
        using var host = TestHost.Start();
        Assert.Null(Load(row, id));
        // The index in the message counts data rows from 0, and Single also demands that nothing
        // else was logged.
        Assert.Equal($"AccessoryCSV[0] is left out: '{column}' is out of range", Assert.Single(host.Lines).Text);
    }
}
