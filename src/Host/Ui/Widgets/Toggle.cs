namespace Climbrace.Host;

/// <summary>On or off, by taps or by code.</summary>
public sealed class Toggle : Component, IClickable
{
    private bool _isChecked;

    /// <summary>Hears every change, also one that code makes.</summary>
    public event Action<bool>? Changed;

    /// <summary>Shown only while it is on.</summary>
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
            Show();
            if (value)
                Group?.Leave(this);
            Changed?.Invoke(value);
        }
    }

    protected override void OnCreate() => Show();

    void IClickable.OnPointerClick(Pointer pointer) => IsChecked = !IsChecked;

    /// <summary>Another one of the group took over.</summary>
    internal void Yield()
    {
        _isChecked = false;
        Show();
        Changed?.Invoke(false);
    }

    private void Show() => Mark?.Active = _isChecked;
}

/// <summary>Toggles of which only one is on, such as the tabs of a popup.</summary>
public sealed class ToggleGroup
{
    public Toggle? Checked => Toggles.Find(toggle => toggle.IsChecked);

    internal List<Toggle> Toggles { get; } = [];

    internal void Leave(Toggle winner)
    {
        foreach (var toggle in Toggles.ToArray()) // their listeners may change the group
            if (toggle != winner && toggle.IsChecked)
                toggle.Yield();
    }
}
