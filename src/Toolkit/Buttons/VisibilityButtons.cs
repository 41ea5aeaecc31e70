namespace Climbrace.Toolkit;

/// <summary>Activates or deactivates one object.</summary>
public sealed class ActivationToggleButton : ActionButton
{
    public SceneObject? vToggleObject;
    public bool vIsOnlyActivate;

    public override void OnClick() => vToggleObject?.Active = vIsOnlyActivate || !vToggleObject.Active;
}

/// <summary>Hides its objects at the start and toggles each of them on a click.</summary>
public sealed class ShowButton : ActionButton
{
    public SceneObject?[] vShowObjects = [];

    protected override void OnStart() => ShowObjects(false);

    public override void OnClick() => ToggleObjects();

    public void ShowObjects(bool pIsShow)
    {
        foreach (var item in vShowObjects)
            item?.Active = pIsShow;
    }

    public void ToggleObjects()
    {
        foreach (var item in vShowObjects)
            item?.Active = !item.Active;
    }
}

/// <summary>Hides an object on a click or on the release of either key.</summary>
public sealed class DeActivateButton : ActionButton
{
    public SceneObject vDeActivateObject = null!;
    public Key vButtonKeyCode1 = Key.Return;
    public Key vButtonKeyCode2 = Key.Escape;

    protected override void OnStart() => this.CheckLinks([vDeActivateObject]);

    protected override void OnUpdate()
    {
        if (Input.IsReleased(vButtonKeyCode1) || Input.IsReleased(vButtonKeyCode2))
            OnClick();
    }

    public override void OnClick() => vDeActivateObject?.Active = false;
}
