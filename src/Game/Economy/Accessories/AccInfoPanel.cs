/*
 * Shows one accessory spec as five localized texts and an icon. CreateObject builds the panel
 * under a parent, and each SetAccSpec call refills the same texts and the same icon view.
 */
namespace Climbrace.Game.Economy;

/// <summary>An accessory's icon and its full description.</summary>
public sealed class AccInfoPanel : Component
{
    public const string cPath = "Prefabs0/Accessory/AccInfo";

    public Text vGrade = null!;
    public Text vName = null!;
    public Text vCharacter = null!;
    public Text vEffect = null!;
    public Text vCondition = null!;

    /// <summary>The parent of the accessory's icon.</summary>
    public Transform innerTran = null!;

    /// <summary>
    /// Borrowed from the pool on first access and then kept for later specs.
    /// </summary>
    public AccItem aAccItem => field ??= AccItemPool.Allocate(innerTran);

    public static AccInfoPanel CreateObject(Transform pParent) =>
        Scenes.Instantiate(Resources.Load<AccInfoPanel>(cPath)!, pParent);

    protected override void OnCreate() => this.CheckLinks([vGrade, vName, vCharacter, vEffect, vCondition, innerTran]);

    public void SetAccSpec(VuzaAccSpec pAccSpec)
    {
        vGrade.Localize(() => pAccSpec.GetGradeBraceString());
        vName.Localize(pAccSpec.GetAccNameLocalizingKey());
        vCharacter.Localize(pAccSpec.GetCharacterLocalizingKey());
        vEffect.Localize(() => pAccSpec.GetEffectString());
        vCondition.Localize(() => pAccSpec.GetConditionString());
        // The order matters: the item's SetAccSpec hides the grade effect, so ShowGradeEffect has
        // to come after it. The lowest grade still gets no effect.
        aAccItem.SetAccSpec(pAccSpec);
        aAccItem.SetNotClickable();
        aAccItem.ShowGradeEffect();
    }
}
