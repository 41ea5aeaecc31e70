namespace Climbrace.Game.Presentation;

/// <summary>Shows an accessory in the frame of its grade, an empty slot or a locked one. It starts locked.</summary>
public sealed class AccessorySlot : Component
{
    public SceneObject vItem = null!;
    public Image vBackground = null!;
    public Image vGlow = null!;
    public Image vIcon = null!;
    public Image vFrame = null!;
    public Image vDimmer = null!;
    public Image vCard = null!;
    public Image vPlaceholder = null!;

    /// <param name="pGrade">0 to 4. The two best grades glow.</param>
    /// <param name="pIsDimmed">For an accessory that the player does not own.</param>
    public AccessorySlot Show(int pGrade, Sprite? pIcon, bool pIsDimmed = false)
    {
        vItem.Active = true;
        vCard.Object.Active = false;
        vBackground.Show($"AccessoryItem/slot_bg_{pGrade}");
        vGlow.Show($"AccessoryItem/grade_glow_{pGrade}");
        vGlow.Object.Active = pGrade >= 3;
        vFrame.Show($"AccessoryItem/slot_line_{pGrade}");
        vIcon.Sprite = pIcon;
        vDimmer.Object.Active = pIsDimmed;
        return this;
    }

    public AccessorySlot ShowEmpty(bool pIsNecklace)
    {
        vItem.Active = false;
        vCard.Object.Active = true;
        vPlaceholder.Sprite = Ui.SpriteAt(pIsNecklace ? "AccessoryItem/parts_necklace" : "AccessoryItem/parts_ring");
        vPlaceholder.Alpha = .3f;
        return this;
    }
}
