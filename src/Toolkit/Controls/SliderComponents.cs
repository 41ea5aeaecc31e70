namespace Climbrace.Toolkit;

/// <summary>Eases a slider back towards its initial value when it is released.</summary>
public sealed class SliderSpring : Component, IPressable
{
    /// <summary>Defaults to the object's own slider.</summary>
    public Slider? vUISlider;

    /// <summary>Taken from the slider in the first frame.</summary>
    public float vDefaultValue;
    public float vSpringDelay = .333f;

    protected override void OnStart()
    {
        vUISlider ??= Object.Get<Slider>();
        if (vUISlider is null)
            Log.Error($"can't find UISlider - {this}");
        else
            vDefaultValue = vUISlider.Value;
    }

    public void OnPress(bool pIsDown)
    {
        if (!pIsDown && IsActiveAndEnabled && vUISlider is not null)
            Run(_Spring(vUISlider));
    }

    void IPressable.OnPointerUp(Pointer pointer) => OnPress(pIsDown: false);

    private IEnumerator _Spring(Slider pSlider)
    {
        float start = pSlider.Value;
        for (float timer = HostTime.Delta; timer < vSpringDelay; timer += HostTime.Delta)
        {
            float remaining = 1 - timer / vSpringDelay;
            pSlider.Value = float.Lerp(start, vDefaultValue, 1 - remaining * remaining);
            yield return null;
        }
    }
}

/// <summary>Moves a slider by vertical drags on its own object: dragging down raises the value.</summary>
public sealed class SliderTouchInput : Component, IDraggable
{
    private const float cReferenceHeightPixels = 1920;

    public Slider targetScroll = null!;

    /// <summary>Divides the drag distance, so higher is slower.</summary>
    public float dragSpeed = 100;

    public bool isDrag { get; private set; }

    private float mStartScrollValue;
    private float mMovePos;

    protected override void OnLateUpdate()
    {
        if (isDrag)
            targetScroll.Value = mStartScrollValue + mMovePos / cReferenceHeightPixels / dragSpeed;
    }

    protected override void OnDisable() => isDrag = false;

    void IDraggable.OnBeginDrag(Pointer pointer)
    {
        isDrag = true;
        mStartScrollValue = targetScroll.Value;
    }

    void IDraggable.OnDrag(Pointer pointer) => mMovePos = pointer.PressPosition.Y - pointer.Position.Y;
    void IDraggable.OnEndDrag(Pointer pointer) => isDrag = false;
}

/// <summary>Scrolls content by its object's slider: 1 shows the top of the content, and 0 the bottom.</summary>
public sealed class SliderRectTransform : Component
{
    public UiRect maskArea = null!;
    public UiRect transArea = null!;

    public Slider targetSlider { get; private set; } = null!;

    protected override void OnStart() => targetSlider = Object.Get<Slider>()!;

    protected override void OnUpdate()
    {
        var content = transArea.Transform;
        float y = (transArea.Height - maskArea.Height) * (1 - targetSlider.Value);
        if (content.ChildCount > 0)
            content.LocalPosition = new(content.LocalPosition.X, y, 0);
    }
}

/// <summary>Shows the value of its object's slider as a percentage, on request.</summary>
public sealed class SliderUpdate : Component
{
    public Text progress = null!;

    public Slider slider { get; private set; } = null!;

    protected override void OnCreate() => slider = Object.Get<Slider>()!;

    public void SetProgress() => progress.Write($"{MathF.Round(slider.Value * 100)}%");
}
