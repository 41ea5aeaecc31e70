/*
 * Shows one costume's icon and reports clicks to the delegate given in Show; the frame that marks
 * the choice is switched by TitleScreen, which keeps track of the chosen card.
 */
namespace Climbrace.Game.App;

/// <summary>A character in one of its dresses, to choose.</summary>
public sealed class CostumeCard : Component
{
    public Image vIcon = null!;
    public SceneObject vFrame = null!;

    public VuzaUpgradeCostumeSpec aSpec { get; private set; } = null!;

    public bool aIsChosen { set => vFrame.Active = value; }

    private Action<CostumeCard>? mOnChooseDelegate;

    protected override void OnCreate() => this.CheckLinks([vIcon, vFrame]);

    public void Show(VuzaUpgradeCostumeSpec pSpec, Action<CostumeCard> pOnChoose)
    {
        (aSpec, mOnChooseDelegate) = (pSpec, pOnChoose);
        vIcon.Sprite = AssetManager.get.Load<Sprite>(pSpec.aIconAssetKey);
    }

    public void OnState(ButtonState pState) => vIcon.Transform.LocalScale = new(pState switch
    {
        ButtonState.Pressed => .9f,
        ButtonState.Hovered => 1.08f,
        _ => 1,
    });

    /// <summary>
    /// A click before Show does nothing, as no delegate is set yet.
    /// </summary>
    public void OnClick() => mOnChooseDelegate?.Invoke(this);
}
