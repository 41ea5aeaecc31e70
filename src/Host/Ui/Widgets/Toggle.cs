namespace Climbrace.Host;

/// <summary>A two-state control that a tap switches.</summary>
public sealed class Toggle : Component, IClickable, IHoverable
{
    private bool _isChecked;

    /// <summary>Raised whenever <see cref="IsChecked"/> changes, by the player or by code.</summary>
    public event Action<bool>? Changed;

    /// <summary>Raised when the toggle becomes hovered, disabled or normal again, for custom visuals.</summary>
    public event Action<ButtonState>? StateChanged;

    /// <summary>Active only while the toggle is checked.</summary>
    public SceneObject? Mark { get; set; }

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Toggles.Remove(this);
            field = value;
            field?.Toggles.Add(this);
        }
    }

    public bool IsChecked
    {
        get => _isChecked;
        set
        {
            if (value == _isChecked || !value && Group?.Checked == this)
                return;
            _isChecked = value;
            Refresh();
            if (value)
                Group?.UncheckOthers(this);
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreate()
    {
        Refresh();
        RaiseStateChanged();
    }

    protected override void OnEnable() => RaiseStateChanged();
    private protected override void OnEnabledSet() => RaiseStateChanged();
    protected override void OnDisable() => RaiseStateChanged();

    void IHoverable.OnPointerEnter(Pointer pointer) => RaiseStateChanged();
    void IHoverable.OnPointerExit(Pointer pointer) => RaiseStateChanged();
    void IClickable.OnPointerClick(Pointer pointer) => IsChecked = !IsChecked;

    /// <summary>Called when another toggle of the group is checked.</summary>
    internal void Uncheck()
    {
        _isChecked = false;
        Refresh();
        Changed?.Invoke(false);
    }

    private void Refresh() => Mark?.Active = _isChecked;

    private void RaiseStateChanged() => StateChanged?.Invoke(
        !Enabled ? ButtonState.Disabled : Input.Pointer.IsOver(Object) ? ButtonState.Hovered : ButtonState.Normal);
}

/// <summary>Toggles of which only one is checked, such as the tabs of a popup.</summary>
public sealed class ToggleGroup
{
    public Toggle? Checked => Toggles.Find(toggle => toggle.IsChecked);

    internal List<Toggle> Toggles { get; } = [];

    internal void UncheckOthers(Toggle selected)
    {
        foreach (var toggle in Toggles.ToArray()) // handlers may modify the group
            if (toggle != selected && toggle.IsChecked)
                toggle.Uncheck();
    }
}
