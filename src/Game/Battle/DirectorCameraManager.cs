using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The link between the game's camera and that of a cutscene.</summary>
public sealed class DirectorCameraManager : Component
{
    public GameCamera vGameCamera = null!;

    private static readonly Global<DirectorCameraManager> sMain = new();

    public static DirectorCameraManager? main => sMain.Value;

    protected override void OnCreate()
    {
        this.CheckLinks([vGameCamera]);
        sMain.Value = this;
    }
}
