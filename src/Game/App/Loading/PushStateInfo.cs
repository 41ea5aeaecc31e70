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

    /// <summary>Shows the notice on the popup layer. Only the Korean version requires it.</summary>
    public static void Announce(bool pIsOn, string pAgreedKey, string pRefusedKey)
    {
        if (LocalizingTable.get.aLanguage != LocalizingLanguage.Korean)
            return;

        // The toast is reused, and must be drawn above the popups that have opened since.
        var layer = Scenes.Find(Theme.PopupLayer)!;
        var toast = layer.InChildren<PushStateInfo>(includeInactive: true)
            ?? Scenes.Instantiate(Resources.Load<PushStateInfo>(cPath)!, layer.Transform);
        toast.Transform.SiblingIndex = layer.Transform.ChildCount - 1;
        toast.Init(pIsOn, pAgreedKey, pRefusedKey);
        toast.StartInActiveTimer();
    }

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
