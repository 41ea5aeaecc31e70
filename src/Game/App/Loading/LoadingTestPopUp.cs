namespace Climbrace.Game.App;

/// <summary>A debug panel that collects log text. It replaces the button that opens it.</summary>
public sealed class LoadingTestPopUp : Component
{
    public Text vLogText = null!;
    public SceneObject vPopUpOpenButton = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vLogText, vPopUpOpenButton]);
        ClearLog();
    }

    protected override void OnEnable() => vPopUpOpenButton.Active = false;

    protected override void OnDisable() => vPopUpOpenButton.Active = true;

    public void ClearLog() => vLogText.Write("");

    public void PrintLog(string pLog) => vLogText.Write(string.Concat(vLogText.Value, pLog));
}
