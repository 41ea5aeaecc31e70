/*
 * Shows a card with an accessory's name, grade, effect, condition and character limit, and a
 * button that runs a callback. SetAccSpec fills the texts and hides the button, so a caller that
 * wants the button must call ShowActionButton after it, as AccItemTooltipController does.
 * ShowDetails keeps no state, so other views can format the same three lines in their own texts.
 */
namespace Climbrace.Game.Economy;

/// <summary>The short description of an accessory, with an optional button below it.</summary>
public sealed class AccItemTooltip : Component
{
    public const string cPath = "Prefabs0/Accessory/AccItemTooltip";
    public const float cHeight = 176;
    private const float cHeightWithButton = 246;

    public Text vName = null!;
    public Text vGrade = null!;
    public Text vCharacter = null!;
    public Text vShortEffect = null!;
    public Text vShortCondition = null!;
    public UiRect vBgTran = null!;
    public Button? vActionButton;

    private Action? mClickActionDelegate;

    protected override void OnCreate() =>
        this.CheckLinks([vName, vGrade, vCharacter, vShortEffect, vShortCondition, vBgTran]);

    /// <summary>Describes the accessory and hides the button.</summary>
    public void SetAccSpec(VuzaAccSpec pAccSpec)
    {
        vName.Localize(pAccSpec.GetAccNameLocalizingKey());
        vGrade.Localize(() => pAccSpec.GetGradeBraceString());
        ShowDetails(pAccSpec, vShortEffect, vShortCondition, vCharacter);
        ShowActionButton(false, null);
    }

    /// <summary>Writes the three captioned lines that say what an accessory does, when, and for whom.</summary>
    public static void ShowDetails(VuzaAccSpec pAccSpec, Text pEffect, Text pCondition, Text pCharacter)
    {
        pEffect.Localize(() => Line("AccDetail_Desc_Effect", pAccSpec.GetShortEffectString()));
        pCondition.Localize(() => Line("AccDetail_Desc_Condition", pAccSpec.GetShortConditionString()));
        pCharacter.Localize(() => Line("AccDetail_Desc_Limit", new TextKey(pAccSpec.GetCharacterLocalizingKey())));

        // The caption is looked up by key and the value follows it. A TextKey as the value turns
        // into its text here, when the string is built.
        static string Line(string captionKey, object value) => $"{new TextKey(captionKey)} : {value}";
    }

    public void ShowActionButton(bool pState, Action? pClickActionDelegate)
    {
        // The background grows from 176 to 246, which makes 70 units of room for the button.
        vBgTran.Height = pState ? cHeightWithButton : cHeight;
        vActionButton?.Object.Active = pState;
        // Hiding with null also drops the previous callback, so OnClickAction then does nothing.
        mClickActionDelegate = pClickActionDelegate;
    }

    public void OnClickAction() => mClickActionDelegate?.Invoke();
}
