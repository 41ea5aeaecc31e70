namespace Climbrace.Game.Foundation;

/// <summary>The speed of the game itself. Testers hold a key to make everything slow or fast.</summary>
public sealed class PlayTime : TimeScaler
{
    public const string cPrefabPathCongfigName = "PlayTimePath";

    public float vDebugAccelTimeScale = 10, vDebugSlowTimeScale = .1f;
    public Key vAccelKeyCode = Key.Space, vSlowKeyCode = Key.S, vSlowAltKeyCode = Key.LeftShift;

    private static readonly Global<PlayTime?> sInstance = new(() =>
        ObjectUtil.CreateSingletonComponentObject<PlayTime>(Config.get.GetStringValue(cPrefabPathCongfigName), pIsChildOfSingletonRoot: false));

    public static PlayTime get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    public bool aIsAccelKeyPressed => Input.IsHeld(vAccelKeyCode);
    public bool aIsSlowKeyPressed => Input.IsHeld(vSlowKeyCode);
    public bool aIsSlowAltKeyPressed => Input.IsHeld(vSlowAltKeyCode);

    protected override void OnCreate() => sInstance.Claim(this);

    protected override void OnUpdate()
    {
        // The second slow key also makes a slow key of the fast one while it is held.
        if (Input.IsPressed(vSlowAltKeyCode))
            DebugAccelTime(vDebugSlowTimeScale);
        else if (Input.IsReleased(vSlowAltKeyCode) && aIsAccelKeyPressed)
            DebugAccelTime(vDebugAccelTimeScale);
        else if (Input.IsReleased(vSlowAltKeyCode))
            DebugAccelTime(false);

        if (Input.IsPressed(vAccelKeyCode))
            DebugAccelTime(aIsSlowAltKeyPressed ? vDebugSlowTimeScale : vDebugAccelTimeScale);
        else if (Input.IsReleased(vAccelKeyCode))
            DebugAccelTime(false);

        if (Input.IsPressed(vSlowKeyCode))
            DebugAccelTime(vDebugSlowTimeScale);
        else if (Input.IsReleased(vSlowKeyCode))
            DebugAccelTime(false);
    }
}
