/*
 * Builds display text for accessory and box specs by looking up localised strings and filling in
 * their values. Accessory texts share one path: a key prefix plus the row's string id selects the
 * text, then the placeholders are replaced by the row's own effect or condition values.
 */
namespace Climbrace.Game.Data;

/// <summary>Localised texts of spec rows, as extensions because the servers use the rows but load no texts.</summary>
public static class SpecTexts
{
    /// <summary>RGBA in hexadecimal, indexed by grade.</summary>
    public static readonly string[] cGradeColors = ["DCB194FF", "B7E25DFF", "78D7FFFF", "B86BFFFF", "FEBE26FF"];

    extension(VuzaAccSpec pSpec)
    {
        public string GetShortEffectString() => _GetEffectText(pSpec, "AccP_");
        public string GetEffectString() => _GetEffectText(pSpec, "AccE_");
        public string GetShortConditionString() => _GetConditionText(pSpec, "AccPc_");
        public string GetConditionString() => _GetConditionText(pSpec, "AccC_");
        public string GetGradeBraceString() => VuzaAccSpec.GetGradeBraceString(pSpec.aGrade);

        // The grade's number is the index into cGradeColors, so index 4 gives FEBE26FF and a
        // number outside 0 to 4 throws.
        public static string GetGradeBraceString(VuzaAccSpec.Grade pGrade) =>
            $"<color=#{cGradeColors[(int)pGrade]}>[{_GetText(VuzaAccSpec.GetGradeLocalizingKey(pGrade))}]</color>";
    }

    extension(VuzaBoxRewardSpec pSpec)
    {
        // Ids 0 and 101 share a title, and an unlisted id gives an empty name without logging.
        public string GetBoxNameString() => pSpec.aId switch
        {
            0 or 101 => _GetText("Popup_TreasureBoxDetail_Title_1"),
            102 => _GetText("Popup_TreasureBoxDetail_Title_2"),
            103 => _GetText("Popup_TreasureBoxDetail_Title_3"),
            104 => _GetText("Popup_TreasureBoxDetail_Title_4"),
            _ => "",
        };
    }

    private static string _GetText(string pKey) => LocalizingTable.get.GetLocalizingText(pKey);

    /// <summary>
    /// A text without the placeholder comes back unchanged, so a translation may omit the value.
    /// </summary>
    private static string _GetEffectText(VuzaAccSpec pSpec, string pKeyPrefix) =>
        _GetText($"{pKeyPrefix}{pSpec.aStringId}").Replace("{Effect_Value_0}", pSpec.aEffect.GetEffectValueString());

    private static string _GetConditionText(VuzaAccSpec pSpec, string pKeyPrefix) =>
        _GetText($"{pKeyPrefix}{pSpec.aStringId}")
            .Replace("{Condition_Value_0}", pSpec.aCondition.GetConditionValueString(0))
            .Replace("{Condition_Value_1}", pSpec.aCondition.GetConditionValueString(1));
}
