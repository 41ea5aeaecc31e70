namespace Climbrace.Toolkit;

/// <summary>Shows several messages at once, oldest on top, each for its own time. Hides itself after the last.</summary>
public sealed class PromptLabel : Component
{
    private readonly record struct PromptTextInfo(string Text, double EndTime);

    /// <summary>Defaults to the text on the same object.</summary>
    public Text? vUILabel;

    private readonly List<PromptTextInfo> mActiveTextInfoList = [];
    private Routine? mRoutine;

    private bool mIsUpdating => mRoutine is { IsDone: false };

    protected override void OnCreate()
    {
        vUILabel ??= this.FindOwnText();
        _WriteLines();
    }

    protected override void OnStart() => Object.Active = mIsUpdating;

    /// <summary>
    /// The caller activates the label. The host runs the timer, which so continues while it is hidden.
    /// </summary>
    public void PromptMessage(Component pHost, string pText, float pSeconds)
    {
        mActiveTextInfoList.Add(new(pText, HostTime.Now + pSeconds));
        _WriteLines();
        if (!mIsUpdating && pHost.Object.ActiveInHierarchy)
            mRoutine = pHost.Run(_ExpireMessages());
    }

    private IEnumerator _ExpireMessages()
    {
        while (mActiveTextInfoList.Count > 0)
        {
            yield return null;
            if (mActiveTextInfoList.RemoveAll(static info => info.EndTime < HostTime.Now) > 0)
                _WriteLines();
        }
        Object.Active = false;
    }

    private void _WriteLines() => vUILabel?.Write(string.Join('\n', mActiveTextInfoList.Select(info => info.Text)));
}
