/*
 * Gives cutscenes one access point to the battle's cameras. The first instance registers itself as
 * main and as DirectorCamera.View. Calls through that interface go to static methods, which look
 * up main and do nothing or return null while there is none. In a cutscene the event camera's rig
 * is linked to the cutscene's camera and takes over its projection.
 */
namespace Climbrace.Game.Battle;

/// <summary>
/// Switches between the game camera and cutscene cameras, and moves shared objects to whichever is active.
/// </summary>
public sealed class DirectorCameraManager : Component, IDirectorView
{
    public enum SharingPosition { GameCamera, Temp, EventCamera }

    private readonly record struct SharingPose(Transform? Parent, Vector3 LocalPosition, Quaternion LocalRotation);

    public GameCamera vGameCamera = null!;
    public EventCamera vEventCamera = null!;
    public Transform[] vSharingTransforms = [];

    private static readonly Global<DirectorCameraManager?> sMain = new();

    public static DirectorCameraManager? main => sMain.Value;

    /// <summary>Offset of the event camera from the cutscene's camera. Narrow screens use it to step back.</summary>
    public Vector3 aEventCameraOffset
    {
        // Stored as the rig's local position, which EventCamera.LinkRenderCamera keeps when it
        // changes the parent.
        get => vEventCamera.Transform.LocalPosition;
        set => vEventCamera.Transform.LocalPosition = value;
    }

    private SharingPose[] mSharingPoses = [];

    protected override void OnCreate()
    {
        // A second manager destroys its object and returns before it touches the shared state.
        if (main is not null)
        {
            Scenes.Destroy(Object);
            return;
        }
        sMain.Value = this;
        DirectorCamera.View = this;
        this.CheckLinks([vGameCamera, vEventCamera]);
        // Recorded before MoveSharingObjects can change them, with the same index as in
        // vSharingTransforms.
        mSharingPoses = Array.ConvertAll(
            vSharingTransforms, item => new SharingPose(item.Parent, item.LocalPosition, item.LocalRotation));
    }

    /// <summary>The camera that cutscenes take over from.</summary>
    public static GameCamera? GetGameCamera()
    {
        if (main is not { } manager)
            return null;
        if (manager.vGameCamera.Alive() is { } camera)
            return camera;
        // The fallback is not stored in vGameCamera: once added to the manager's object, it is
        // found there by Get. On null, CutsceneApproach starts at the close-up.
        return Camera.Main is null ? null : manager.Object.Get<GameCamera>() ?? manager.Object.Add(new GameCamera());
    }

    /// <summary>Parents the shared objects to a camera at their original local poses. Temp detaches them.</summary>
    public static void MoveSharingObjects(SharingPosition pSharingPosition)
    {
        if (main is not { } manager)
            return;
        var parent = pSharingPosition switch
        {
            SharingPosition.GameCamera => manager.vGameCamera.Transform,
            SharingPosition.EventCamera => manager.vEventCamera.Transform,
            _ => null,
        };
        for (int i = 0; i < manager.mSharingPoses.Length; i++)
        {
            var (item, pose) = (manager.vSharingTransforms[i], manager.mSharingPoses[i]);
            // An item recorded at (0, 0, 1) gets that position relative to the chosen camera. For
            // Temp the parent is null, so it becomes a world position.
            item.SetParent(parent, keepWorld: false);
            item.Place(pose.LocalPosition, pose.LocalRotation, item.LocalScale);
        }
    }

    /// <summary>Called whenever a cutscene camera's projection changes.</summary>
    public static void UpdateEventCameraFieldOfView(DirectorCamera pDirectorCamera)
    {
        if (main?.vEventCamera is not { } eventCamera)
            return;
        // Linking moves the rig and disables the replaced camera, so it is done only when the
        // camera changes.
        if (eventCamera.vRenderCamera != pDirectorCamera.Camera)
            eventCamera.LinkRenderCamera(pDirectorCamera);
        eventCamera.fieldOfView = pDirectorCamera.Camera.FieldOfView;
        eventCamera.orthographicSize = pDirectorCamera.Camera.OrthographicSize;
    }

    public static void CopyEventCameraFrom(DirectorCamera pDirectorCamera) =>
        UpdateEventCameraFieldOfView(pDirectorCamera);

    GameCamera? IDirectorView.GetGameCamera() => GetGameCamera();

    void IDirectorView.DetachFromCamera() => MoveSharingObjects(SharingPosition.Temp);

    void IDirectorView.AttachToCamera(bool inCutscene) =>
        MoveSharingObjects(inCutscene ? SharingPosition.EventCamera : SharingPosition.GameCamera);

    void IDirectorView.SyncFieldOfView(DirectorCamera camera) => UpdateEventCameraFieldOfView(camera);
}
