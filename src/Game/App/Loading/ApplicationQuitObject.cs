namespace Climbrace.Game.App;

/// <summary>Makes the back keys quit the application or, if one is named, load another scene.</summary>
public sealed class ApplicationQuitObject : Component
{
    public Key vButtonKeyCode1 = Key.Backspace;
    public Key vButtonKeyCode2 = Key.Escape;
    public string vQuitToSceneName = "";

    protected override void OnUpdate()
    {
        if (!Input.IsReleased(vButtonKeyCode1) && !Input.IsReleased(vButtonKeyCode2))
            return;
        if (vQuitToSceneName != "")
        {
            Scenes.Load(vQuitToSceneName);
            return;
        }
        Logger.Log($"Application.Quit() - {this}");
        Device.Quit();
    }
}
