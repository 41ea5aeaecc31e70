namespace Climbrace.Toolkit;

/// <summary>Shows coloured messages, one per line, each for a short time.</summary>
public sealed class StackLabelDebug : Component
{
    /// <summary>Defaults to the object's own text.</summary>
    public Text? vLabel;
    public float vShowTime = .5f;

    /// <summary>Whether the oldest message is on top.</summary>
    public bool vIsTopDownWrite = true;

    private readonly Queue<(string Markup, double EndTime)> mLabelStrings = [];

    protected override void OnCreate()
    {
        vLabel ??= Object.Get<Text>();
        if (vLabel is null)
            Log.Error($"the label component does not exist - {this}");
        _RefreshLabel();
    }

    protected override void OnUpdate()
    {
        while (mLabelStrings.TryPeek(out var oldest) && oldest.EndTime <= HostTime.Now)
        {
            mLabelStrings.Dequeue();
            _RefreshLabel();
        }
    }

    /// <summary>The colour's alpha is ignored.</summary>
    public void AddString(string pString, Color pColor)
    {
        mLabelStrings.Enqueue(($"<color=#{pColor.ToArgb() & 0xFFFFFF:X6}FF>{pString}</color>", HostTime.Now + vShowTime));
        _RefreshLabel();
    }

    private void _RefreshLabel()
    {
        var lines = mLabelStrings.Select(message => message.Markup);
        vLabel?.Write(string.Join('\n', vIsTopDownWrite ? lines : lines.Reverse()));
    }
}
