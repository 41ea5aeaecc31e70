using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Moves the camera after the climber that is followed.</summary>
public sealed class StageView : Component
{
    public enum ScrollDirection { Up, Down }

    public Stage vStage = null!;
    public StageScrollCamera vScrollCamera = null!;
    public DirectorCameraManager vDirectorCameraManager = null!;

    /// <summary>Over the course during the player's own skill.</summary>
    public StageFading vPlayerSkillFading = null!;

    /// <summary>Off while the rival's great skill is shown.</summary>
    public StageFading vTopLight = null!;

    /// <summary>How far the picture reaches, from the height of the camera.</summary>
    public float vViewAreaTopOffset = 1.6f, vViewAreaBottomOffset = -1.6f;

    public float aViewAreaTop => aCameraTransform.Position.Y + vViewAreaTopOffset;
    public float aViewAreaBottom => aCameraTransform.Position.Y + vViewAreaBottomOffset;

    public Camera aMainCamera => vScrollCamera.vMainCamera;
    public Transform aCameraTransform => vScrollCamera.Transform;

    /// <summary>The height at which the scene placed the camera: it never goes lower.</summary>
    public float aScrollHeight { get; private set; }

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vScrollCamera, vDirectorCameraManager, vPlayerSkillFading, vTopLight]);
        aScrollHeight = aCameraTransform.Position.Y;
    }

    /// <summary>Called after every frame with the height of the followed view. A reset jumps there, also downwards.</summary>
    public void UpdateScrollView(float pUpdateViewY, ScrollDirection pScrollDirection, bool pIsReset)
    {
        var place = aCameraTransform.Position;
        float y = Math.Max(pUpdateViewY, aScrollHeight);
        if (pIsReset || pScrollDirection == ScrollDirection.Down || y > place.Y)
            aCameraTransform.Position = place with { Y = y };
    }

    /// <summary>Leads the camera to these places of the player's template, in seconds.</summary>
    public void SetEventCamera(Transform pEventCameraParent, Transform pPositionRoot, Transform pDirectionRoot, float pSetTime)
    {
    }

    public void ResetEventCamera(float pResetTime)
    {
    }

    public void Shake()
    {
    }
}
