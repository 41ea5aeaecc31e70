namespace Climbrace.Game.Battle;

/// <summary>An arrow with the distance to an opponent who is above or below the viewport.</summary>
public class StagePlayerIndicator_UGUI : Component
{
    public Text vUpperDistanceLabel = null!;
    public Text vLowerDistanceLabel = null!;
    public SceneObject vUpperDirectionObject = null!;
    public SceneObject vLowerDirectionObject = null!;

    // The anchors at the top and bottom of the screen.
    public Transform vUpperPlayerIndicatorRoot = null!;
    public Transform vLowerPlayerIndicatorRoot = null!;

    // How far outside the viewport the opponent must be, in world units; negative below it.
    public float vUppderShowDistance = .1f;
    public float vLowerShowDistance = -.1f;

    public bool aIsShowIndicator { get; set; }

    private int mShownDistance;

    protected override void OnCreate() => this.CheckLinks([
        vUpperDistanceLabel, vLowerDistanceLabel, vUpperDirectionObject, vLowerDirectionObject,
        vUpperPlayerIndicatorRoot, vLowerPlayerIndicatorRoot]);

    public void Init()
    {
        aIsShowIndicator = false;
        ShowIndicator(true);
    }

    public void ShowIndicator(bool pIsShow)
    {
        if (pIsShow == aIsShowIndicator)
            return;
        aIsShowIndicator = pIsShow;
        Object.Active = pIsShow;
    }

    /// <param name="pIndicatorDistance">How far the opponent is outside the viewport, in world units.</param>
    /// <param name="pRecordDistance">The opponent's best height minus the local player's, in metres.</param>
    public void UpdateDistance(float pIndicatorDistance, int pRecordDistance)
    {
        bool isUp = pRecordDistance != 0 && pIndicatorDistance > vUppderShowDistance;
        bool isDown = pRecordDistance != 0 && pIndicatorDistance < vLowerShowDistance;
        vUpperDirectionObject.Active = isUp;
        vLowerDirectionObject.Active = isDown;
        if (!isUp && !isDown)
            return;

        if (pRecordDistance != mShownDistance)
        {
            mShownDistance = pRecordDistance;
            WriteDistance(vUpperDistanceLabel, Math.Abs(pRecordDistance));
            WriteDistance(vLowerDistanceLabel, Math.Abs(pRecordDistance));
        }

        var root = isUp ? vUpperPlayerIndicatorRoot : vLowerPlayerIndicatorRoot;
        if (Transform.Parent == root)
            return;
        Transform.SetParent(root, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
    }

    protected virtual void WriteDistance(Text pLabel, int pMeters) => pLabel.Write($"{pMeters}m");
}
