namespace Climbrace.Game.App;

/// <summary>A short notice that confirms, with today's date, that notifications were turned on or off.</summary>
public sealed class PushStateInfo : Component
{
    public const string cPath = "Prefabs0/Popup/Popup_PushStateInfo";
    public const double cVisibleSeconds = 1.5;

    public Text vInfoText = null!;

    protected override void OnCreate() => this.CheckLinks([vInfoText]);

    // The hide timer ends with the parent's activity, so the notice must not return with it.
    protected override void OnDisable() => Object.Active = false;

    public void Init(bool pPushOnOff, string pActiveStr, string pInActiveStr)
    {
        Stop(_Hide);
        Object.Active = true;
        vInfoText.Localize(pPushOnOff ? pActiveStr : pInActiveStr, $"{HostTime.LocalNow:yyyy.M.d}");
    }

    public void StartInActiveTimer() => Run(_Hide);

    private IEnumerator _Hide()
    {
        yield return new Wait(cVisibleSeconds);
        Object.Active = false;
    }
}
