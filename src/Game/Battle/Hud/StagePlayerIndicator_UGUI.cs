namespace Climbrace.Game.Battle;

/// <summary>Tells how far the opponent is while he is above or below the picture.</summary>
public sealed class StagePlayerIndicator_UGUI : Component
{
    public Text vUpperDistanceLabel = null!;
    public Text vLowerDistanceLabel = null!;
    public SceneObject vUpperDirectionObject = null!;
    public SceneObject vLowerDirectionObject = null!;

    /// <summary>Where it stands at the edges of the screen.</summary>
    public Transform vUpperPlayerIndicatorRoot = null!;
    public Transform vLowerPlayerIndicatorRoot = null!;

    /// <summary>How far beyond the edge the opponent has to be, in units of the world; below the picture it is less than nothing.</summary>
    public float vUppderShowDistance = .1f;
    public float vLowerShowDistance = -.1f;

    public bool aIsShowIndicator { get; set; }

    private int mShownDistance;

    protected override void OnCreate() => this.CheckLinks([
        vUpperDistanceLabel, vLowerDistanceLabel, vUpperDirectionObject, vLowerDirectionObject, vUpperPlayerIndicatorRoot, vLowerPlayerIndicatorRoot]);

    public void ShowIndicator(bool pIsShow)
    {
        if (pIsShow == aIsShowIndicator)
            return;
        aIsShowIndicator = pIsShow;
        Object.Active = pIsShow;
    }

    /// <summary>Called every frame with how far the figure is beyond an edge of the picture, and with the meters between both records.</summary>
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
            vUpperDistanceLabel.Write($"{Math.Abs(pRecordDistance)}m");
            vLowerDistanceLabel.Write($"{Math.Abs(pRecordDistance)}m");
        }

        var root = isUp ? vUpperPlayerIndicatorRoot : vLowerPlayerIndicatorRoot;
        if (Transform.Parent == root)
            return;
        Transform.SetParent(root, keepWorld: false);
        Transform.LocalPosition = Vector3.Zero;
    }
}
