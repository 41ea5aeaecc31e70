/*
 * Turns key events into the debug factor of TimeScaler, which multiplies the normal or accelerated
 * scale and leaves a paused game at 0. The factor is written only in a frame in which a key goes
 * down or up, and it holds until the next such event. The shared instance comes from the template
 * whose path the configuration gives, or is the component that claims the place in OnCreate.
 */
namespace Climbrace.Game.Foundation;

/// <summary>Controls the game's time scale. Holding a debug key slows the game down or speeds it up.</summary>
public sealed class PlayTime : TimeScaler
{
    public const string cPrefabPathCongfigName = "PlayTimePath";

    public float vDebugAccelTimeScale = 10;
    public float vDebugSlowTimeScale = .1f;
    public Key vAccelKeyCode = Key.Space;
    public Key vSlowKeyCode = Key.S;
    public Key vSlowAltKeyCode = Key.LeftShift;

    private static readonly Global<PlayTime?> sInstance = new(() =>
        ObjectUtil.CreateSingletonComponentObject<PlayTime>(
            Config.get.GetStringValue(cPrefabPathCongfigName), pIsChildOfSingletonRoot: false));

    public static PlayTime get => sInstance.Value!;
    public static bool valid => sInstance.Exists;

    public bool aIsAccelKeyPressed => Input.IsHeld(vAccelKeyCode);
    public bool aIsSlowKeyPressed => Input.IsHeld(vSlowKeyCode);
    public bool aIsSlowAltKeyPressed => Input.IsHeld(vSlowAltKeyCode);

    protected override void OnCreate() => sInstance.Claim(this);

    /// <summary>
    /// With the default keys and scales, Space gives 10, pressing LeftShift as well gives .1, and
    /// letting LeftShift go while Space is still down gives 10 again.
    /// </summary>
    protected override void OnUpdate()
    {
        // While the alternative slow key is held, the fast key slows down too.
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
