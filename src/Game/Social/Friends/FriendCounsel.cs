namespace Climbrace.Game.Social;

/// <summary>An overlay that explains the friend list, once per device. Its parts fade in one after another.</summary>
public class FriendCounsel : Component
{
    public const string cFriend_Counsel = "FRIEND_COUNSEL";

    private const float cStartDelay = .5f;
    private const float cStepSeconds = .05f;
    private const float cAlphaStep = .2f;

    public CanvasGroup[] vArrCanvasGroups = [];

    /// <summary>The highlighted button, or the group that holds it.</summary>
    public SceneObject vTarget = null!;

    protected bool mAnimEnd;

    protected override void OnDisable()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            PopUpTransition.FadeOutCopy(Transform.Child(i), pEndScale: 1);
    }

    public virtual void Init() => _ShowOnce(cFriend_Counsel);

    /// <summary>
    /// Ignored until the fade has ended, so that a stray tap does not dismiss the guide unread. A tap on the
    /// highlighted button also presses it.
    /// </summary>
    public virtual void OnClickCloseCounsel()
    {
        if (!mAnimEnd)
            return;
        Object.Active = false;
        if (UiInspector.HitTest(Input.Pointer.Position)?.InParents<Button>() is { Enabled: true } button
            && button.Transform.IsWithin(vTarget.Transform))
            button.Click();
    }

    /// <summary>Shows the guide and sets the preference, or hides the guide if the preference is set already.</summary>
    protected void _ShowOnce(string pPreferenceKey)
    {
        if (Preferences.GetInt(pPreferenceKey) != 0)
        {
            Object.Active = false;
            return;
        }

        _InitAlpha();
        Object.Active = true;
        Run(_StartCounselAnim());
        Preferences.SetInt(pPreferenceKey, 1);
    }

    protected void _InitAlpha()
    {
        foreach (var group in vArrCanvasGroups)
            group.Alpha = 0;
    }

    protected IEnumerator _StartCounselAnim()
    {
        yield return new Wait(cStartDelay);
        for (int current = 0; !_IsAlphaComplete();)
        {
            yield return new Wait(cStepSeconds);
            var group = vArrCanvasGroups[current];
            if (group.Alpha < 1)
                group.Alpha = Math.Min(1, group.Alpha + cAlphaStep);
            else
                current++;
        }
        mAnimEnd = true;
    }

    protected bool _IsAlphaComplete() => Array.TrueForAll(vArrCanvasGroups, static group => group.Alpha >= 1);
}
