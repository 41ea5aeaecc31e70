/*
 * Switches a HUD's scene objects on and off, starting with all of them hidden. A direction arrow
 * stays until HideDirectionArrow is called, while the new-record effect ends on its own timer. For
 * an opponent, both Show methods return without doing anything.
 */
namespace Climbrace.Game.Battle;

/// <summary>The direction arrows and the new-record effect of a player's HUD.</summary>
public abstract class StagePlayerHudBase : Component
{
    private const float cDirectionArrowHideDelay = .5f;

    public SceneObject vLeftArrowObject = null!;
    public SceneObject vRightArrowObject = null!;
    public SceneObject vNewRecordFxObject = null!;
    public float vNewRecordFxShowDelay = 3;

    public bool aIsShowDirectionArrow { get; private set; }

    /// <summary>An opponent's HUD shows neither arrows nor records.</summary>
    protected virtual bool aIsOpponent => false;

    /// <summary>
    /// Meaningful only while aIsShowDirectionArrow is true.
    /// </summary>
    private bool mIsLeftDirectionArrow;

    protected override void OnCreate()
    {
        this.CheckLinks([vLeftArrowObject, vRightArrowObject, vNewRecordFxObject]);
        vLeftArrowObject.Active = vRightArrowObject.Active = vNewRecordFxObject.Active = false;
    }

    /// <summary>Shows the side towards which the player falls after a skill.</summary>
    public void ShowDirectionArrow(bool pIsLeft)
    {
        // A repeat for the same side is ignored; a call for the other side passes and swaps the
        // arrows.
        if (aIsOpponent || aIsShowDirectionArrow && pIsLeft == mIsLeftDirectionArrow)
            return;
        aIsShowDirectionArrow = true;
        mIsLeftDirectionArrow = pIsLeft;
        vLeftArrowObject.Active = pIsLeft;
        vRightArrowObject.Active = !pIsLeft;
    }

    public void HideDirectionArrow()
    {
        if (!aIsShowDirectionArrow)
            return;
        // The flag drops at once, so a repeated call returns early, while the arrow stays visible
        // until the delay has passed.
        aIsShowDirectionArrow = false;
        RunLater(() => vLeftArrowObject.Active = vRightArrowObject.Active = false, cDirectionArrowHideDelay);
    }

    public void ShowNewRecord()
    {
        if (aIsOpponent)
            return;
        vNewRecordFxObject.Active = true;
        RunLater(() => vNewRecordFxObject.Active = false, vNewRecordFxShowDelay);
    }
}
