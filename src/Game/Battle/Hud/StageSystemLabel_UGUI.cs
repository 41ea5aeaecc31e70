namespace Climbrace.Game.Battle;

/// <summary>A message on a backing image that clears itself after a time.</summary>
public sealed class StageSystemLabel_UGUI : Component
{
    public bool aIsShowSystemLabel { get; private set; }

    private Text mLabel = null!;
    private Image mSpriteBG = null!;
    private float mRemainingSeconds;

    protected override void OnCreate()
    {
        mLabel = Object.InChildren<Text>()!;
        mSpriteBG = Object.InChildren<Image>()!;
        aIsShowSystemLabel = true;
        _Clear();
    }

    protected override void OnUpdate()
    {
        if (mSpriteBG.Object.Active && (mRemainingSeconds -= HostTime.Delta) <= 0)
            _Clear();
    }

    /// <param name="pDuration">Seconds until the message is cleared; time while hidden does not count.</param>
    public void SetMessage(string pMessage, float pDuration)
    {
        mLabel.Write(pMessage);
        mSpriteBG.Object.Active = true;
        mRemainingSeconds = pDuration;
    }

    public void ShowMessage(bool pIsShow) => Object.Active = aIsShowSystemLabel = pIsShow;

    private void _Clear()
    {
        mLabel.Write("");
        mSpriteBG.Object.Active = false;
    }
}
