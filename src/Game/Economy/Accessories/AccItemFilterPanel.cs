/*
 * Edits the craft tab's filter by character, part, effect, grade and condition. OnCreate fills the
 * dropdowns and attaches their handlers, Show copies the tab's filter in, and OnClickOK converts
 * the choices back and passes them to the tab. Option 0 is the "All" entry in each dropdown. Until
 * OnClickOK the tab's filter stays as it was. vCraftContentPanel must be set before Show or
 * OnClickOK is called.
 */
using static Climbrace.Rules.Data.VuzaAccOptionCondition;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Economy;

/// <summary>The filter popup of the craft tab. It keeps the chosen part and effect consistent with each other.</summary>
public sealed class AccItemFilterPanel : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Accessory/AccFilter";
    private const float cOptionHeight = 54;

    // Effect groups below this belong to necklaces, the others to rings.
    private const int cRingEffectIndex = 6;

    /// <summary>
    /// Indexed by the option of the condition dropdown. ConditionType.Num stands for "All" at
    /// option 0, while ConditionType.None is a real choice at option 4. The order must match the
    /// numbered text keys in GetLocalizingAllConditions.
    /// </summary>
    private static readonly ConditionType[] sConditionTypeFromFilter =
    [
        ConditionType.Num, ConditionType.Height, ConditionType.ComboCount, ConditionType.NormalJumpCount,
        ConditionType.None,
    ];

    // The caption of a dropdown that lets everything pass, and of one that filters.
    private static readonly Color[] sDropdownColors = [Color.Parse("#fff8f1"), Color.Parse("#ffaa71")];

    public Dropdown vDropDownCharacter = null!;
    public Dropdown vDropDownParts = null!;
    public Dropdown vDropDownEffects = null!;
    public Dropdown vDropDownGrade = null!;
    public Dropdown vDropDownConditions = null!;

    /// <summary>The tab that opened the popup, which sets it.</summary>
    public AccCraftContentPanel? vCraftContentPanel;

    /// <summary>
    /// The cast relies on GetLocalizingAllParts listing its options in the order of the enum's
    /// values, with "All" in the place of Parts.None.
    /// </summary>
    private Parts aParts => (Parts)vDropDownParts.Value;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vDropDownCharacter, vDropDownParts, vDropDownEffects, vDropDownGrade, vDropDownConditions]);
        UpdateDropdown(vDropDownCharacter, GetLocalizingAllCharacterNames(), 0);
        UpdateDropdown(vDropDownParts, GetLocalizingAllParts(), 0);
        UpdateDropdown(vDropDownEffects, GetLocalizingAllEffects(Parts.None), 0);
        UpdateDropdown(vDropDownGrade, GetLocalizingAllGrades(), 0);
        UpdateDropdown(vDropDownConditions, GetLocalizingAllConditions(), 0);
        // Attached after the initial fill, so that filling one dropdown cannot run a handler that
        // reads another one not yet filled.
        vDropDownCharacter.Changed += _ => UpdateDropdownColor(vDropDownCharacter);
        vDropDownConditions.Changed += _ => UpdateDropdownColor(vDropDownConditions);
        vDropDownParts.Changed += _ => _OnPartsChanged();
        vDropDownEffects.Changed += _OnEffectChanged;
    }

    /// <summary>Opens with the tab's current filter.</summary>
    public void Show()
    {
        Object.Active = true;
        var tab = vCraftContentPanel!;
        vDropDownCharacter.Value = tab.vDropDownCharacter.Value;
        // The part goes before the effect, because _OnPartsChanged rebuilds the effect options and
        // can put the effect back to 0.
        vDropDownParts.Value = tab.vDropDownParts.Value;
        vDropDownEffects.Value = tab.aFilterEffect;
        // Options run opposite to grades: a filter of Grade.Num gives option 0, "All", and
        // Grade.Num - 1, the best grade, gives option 1. OnClickOK reverses this with the same
        // subtraction.
        vDropDownGrade.Value = Grade.Num - tab.aFilterGrade;
        vDropDownConditions.Value = Array.IndexOf(sConditionTypeFromFilter, tab.aFilterCondition);
    }

    public static void UpdateDropdown(Dropdown pDropdown, List<string> pOptions, int pSelectedItemIndex)
    {
        pDropdown.SetOptions(pOptions);
        pDropdown.Value = pSelectedItemIndex;
        // Makes the open list as tall as its options: the three part options give 3 * 54 = 162.
        pDropdown.ListHeight = cOptionHeight * pOptions.Count;
    }

    /// <summary>
    /// The sign turns option 0 into index 0 and any higher option into index 1.
    /// </summary>
    public static void UpdateDropdownColor(Dropdown pDropdown) =>
        pDropdown.Caption.Color = sDropdownColors[Math.Sign(pDropdown.Value)];

    public static List<string> GetLocalizingAllCharacterNames() =>
    [
        _GetText("AccDropdown_AllCharacter"),
        .. VuzaCharacterSpecTable.get.aSpecs.Select(spec => _GetText(spec.aBaseCostumeSpec?.aLabelKey)),
    ];

    public static List<string> GetLocalizingAllParts() =>
        [_GetText("AccDropdown_AllParts"), _GetText("Acc_Parts_Necklace"), _GetText("Acc_Parts_Ring")];

    /// <summary>"All", then the grades from the best down, so that option n is <c>Grade.Num - n</c>.</summary>
    public static List<string> GetLocalizingAllGrades() =>
    [
        _GetText("AccDropdown_AllGrade"),
        .. Enumerable.Range(1, (int)Grade.Num).Select(option => VuzaAccSpec.GetGradeBraceString(Grade.Num - option)),
    ];

    /// <summary>The effects that the given part cannot have are greyed out.</summary>
    public static List<string> GetLocalizingAllEffects(Parts pParts) =>
    [
        _GetText("AccDropdown_AllEffect"),
        .. Enumerable.Range(1, VuzaAccSpecTable.get.aMaxEffectFilter).Select(group =>
        {
            string name = _GetText($"AccDropdown_Effect_{group}");
            // With Parts.Necklace, group 5 keeps its plain name and group 6 is wrapped in grey.
            // The colour is only a hint: picking a grey effect makes _OnEffectChanged switch the
            // part.
            return pParts == Parts.None || pParts == _GetPartsOf(group) ? name : $"<color=#6B6B6BFF>{name}</color>";
        }),
    ];

    public static List<string> GetLocalizingAllConditions() =>
    [
        _GetText("AccDropdown_AllCondition"),
        .. Enumerable.Range(1, sConditionTypeFromFilter.Length - 1).Select(i => _GetText($"AccDropdown_Condition_{i}")),
    ];

    public void OnClickOK()
    {
        vCraftContentPanel!.OnFilterChanged(
            vDropDownCharacter.Value, vDropDownParts.Value, Grade.Num - vDropDownGrade.Value, vDropDownEffects.Value,
            sConditionTypeFromFilter[vDropDownConditions.Value]);
        ClosePopUp();
    }

    public void OnClickReset()
    {
        vDropDownCharacter.Value = 0;
        vDropDownParts.Value = 0;
        vDropDownEffects.Value = 0;
        vDropDownGrade.Value = 0;
        vDropDownConditions.Value = 0;
    }

    public override void OnClickDestroy() => ClosePopUp();

    private void _OnPartsChanged()
    {
        // Keeps the effect only if it belongs to the new part. With Ring chosen, effect 7 stays
        // and effect 3 becomes 0. Choosing all parts matches neither kind, so it clears the effect
        // too.
        int effect = aParts == _GetPartsOf(vDropDownEffects.Value) ? vDropDownEffects.Value : 0;
        UpdateDropdown(vDropDownEffects, GetLocalizingAllEffects(aParts), effect);
        UpdateDropdownColor(vDropDownParts);
        UpdateDropdownColor(vDropDownEffects);
    }

    private void _OnEffectChanged(int pEffect)
    {
        // A chosen effect decides the part, so effect 7 selects Ring. _OnPartsChanged then finds
        // the two in agreement and keeps the effect, so the handlers do not undo each other.
        // Effect 0 fits either part and leaves it alone.
        if (pEffect != 0)
            vDropDownParts.Value = (int)_GetPartsOf(pEffect);
        UpdateDropdownColor(vDropDownEffects);
    }

    /// <summary>
    /// Group 5 is the last for necklaces and 6 the first for rings. Option 0 also comes out as
    /// Necklace, so callers must treat "All" themselves.
    /// </summary>
    private static Parts _GetPartsOf(int pEffectGroup) => pEffectGroup < cRingEffectIndex ? Parts.Necklace : Parts.Ring;

    private static string _GetText(string? pKey) => LocalizingTable.get.GetLocalizingText(pKey);
}
