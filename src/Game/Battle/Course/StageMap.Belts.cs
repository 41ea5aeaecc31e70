/*
 * Moves the conveyor belts and rollers of the whole course from one place, so that conveyors of
 * one direction stay in step. _SetUpBelts has to run before the first OnUpdate, which scrolls the
 * copied materials and advances a single angle. Conveyor views take their material once, when
 * created, and read the roller rotation on each update.
 */
namespace Climbrace.Game.Battle;

// Animates all conveyors at once, through two shared belt materials and roller rotations.
public sealed partial class StageMap
{
    private static readonly string[] cBeltTextures = ["_MainTex", "_MaskTex", "_BumpMap"];

    public Material vLeftConveyerShareMaterial = null!;
    public Material vRightConveyerShareMaterial = null!;

    // The speeds of the conveyor belts, in texture widths per second.
    public Vector2 vLeftConveyerMaterialScrollVector = new(-2, 0);
    public Vector2 vRightConveyerMaterialScrollVector = new(2, 0);

    /// <summary>Base orientation of the rollers in degrees; the speed below is in degrees per second.</summary>
    public Vector3 vConveyerRollerRotationOffset = new(90, 0, 0);
    public float vConveyerRollerRotationSpeed = -400;

    public Material aLeftConveyerMaterial { get; private set; } = null!;
    public Material aRightConveyerMaterial { get; private set; } = null!;
    public Quaternion aLeftConveyerRollerRotation { get; private set; } = Quaternion.Identity;
    public Quaternion aRightConveyerRollerRotation { get; private set; } = Quaternion.Identity;

    private Quaternion mConveyerRollerRotationOffset;
    private float mRollerRotationAngle;

    private void _SetUpBelts()
    {
        // OnUpdate writes texture offsets every frame; they go to these copies, not to the linked
        // materials.
        aLeftConveyerMaterial = vLeftConveyerShareMaterial.Copy();
        aRightConveyerMaterial = vRightConveyerShareMaterial.Copy();
        // Converted once, so a later change to the public offset does not reach the rollers.
        mConveyerRollerRotationOffset = Quaternion.FromEuler(vConveyerRollerRotationOffset);
    }

    protected override void OnUpdate()
    {
        _Scroll(aLeftConveyerMaterial, vLeftConveyerMaterialScrollVector);
        _Scroll(aRightConveyerMaterial, vRightConveyerMaterialScrollVector);
        // At -400 degrees per second, a frame of 0.02 s adds -8 degrees.
        mRollerRotationAngle += vConveyerRollerRotationSpeed * HostTime.Delta;
        // Quaternion products do not commute: swapping the operands would turn the rollers about
        // another axis.
        aLeftConveyerRollerRotation =
            mConveyerRollerRotationOffset * Quaternion.FromEuler(new(0, mRollerRotationAngle, 0));
        aRightConveyerRollerRotation =
            mConveyerRollerRotationOffset * Quaternion.FromEuler(new(0, -mRollerRotationAngle, 0));
    }

    private static void _Scroll(Material pBelt, Vector2 pScrollVector)
    {
        // The textures shift by the same amount, which keeps mask and bumps aligned with the
        // picture.
        foreach (string texture in cBeltTextures)
            pBelt.SetOffset(texture, pBelt.GetOffset(texture) + pScrollVector * HostTime.Delta);
    }
}
