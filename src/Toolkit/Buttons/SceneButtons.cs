namespace Climbrace.Toolkit;

/// <summary>Quits the application immediately.</summary>
public class QuitButton : ActionButton
{
    public override void OnClick()
    {
        Logger.Log($"Application.Quit() - {Object.Name}");
        Device.Quit();
    }
}

/// <summary>Closes the curtain and then quits, on a click or on the release of either key.</summary>
public sealed class ExitButton : QuitButton
{
    public FadingObjectManager? vFadingObjectManager;
    public Key vButtonKeyCode1 = Key.Backspace;
    public Key vButtonKeyCode2 = Key.Escape;

    protected override void OnUpdate()
    {
        if (Input.IsReleased(vButtonKeyCode1) || Input.IsReleased(vButtonKeyCode2))
            OnClick();
    }

    public override void OnClick() => Run(FadeAndQuit());

    public IEnumerator FadeAndQuit()
    {
        if (vFadingObjectManager is { } curtain)
            yield return curtain.ScrollObjects(false);
        yield return null;
        base.OnClick();
    }
}

/// <summary>Closes the curtain and then loads a scene.</summary>
public sealed class LoadLevelButton : ActionButton
{
    /// <summary>An empty name reloads the active scene.</summary>
    public string vLevelName = "";

    public FadingObjectManager? vFadingObjectManager;

    public override void OnClick() => Run(LoadLevel(vLevelName));

    public IEnumerator LoadLevel(string pLevelName)
    {
        if (vFadingObjectManager is { } curtain)
            yield return curtain.ScrollObjects(false);
        yield return null;
        Scenes.Load(pLevelName == "" ? Scenes.ActiveName : pLevelName);
    }
}
