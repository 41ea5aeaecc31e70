namespace Climbrace.Game.Battle;

/// <summary>Draws a time such as "042:17" in three runs: dim leading zeros, large seconds, small hundredths.</summary>
internal sealed class ClockFace : Component
{
    /// <summary>Supplies the text and the colour of the seconds; it is not drawn itself.</summary>
    public Text vSource = null!;

    public Text vZeros = null!;
    public Text vSeconds = null!;
    public Text vHundredths = null!;

    /// <summary>While this background is shown, the runs use the warning colours.</summary>
    public SceneObject vWarningFrame = null!;

    private static readonly Color cZerosColor = Color.Parse("#5a4d9e");
    private static readonly Color cWarningZerosColor = Color.Parse("#c23350");
    private static readonly Color cHundredthsColor = Color.Parse(Theme.Secondary);

    protected override void OnCreate()
    {
        this.CheckLinks([vSource, vZeros, vSeconds, vHundredths, vWarningFrame]);
        vSource.Enabled = false;
    }

    protected override void OnLateUpdate()
    {
        var time = vSource.Value;
        int colon = time.IndexOf(':');
        if (colon < 0)
            return;

        int zeroCount = Math.Min(time.IndexOfAnyExcept('0'), colon - 1);
        vZeros.Write(time[..zeroCount]);
        vSeconds.Write(time[zeroCount..colon]);
        vHundredths.Write(time[colon..]);
        vZeros.Rect.AnchoredPosition = vSeconds.Rect.AnchoredPosition - new Vector2(vSeconds.PreferredWidth, 0);

        vSeconds.Color = vSource.Color;
        vZeros.Color = vWarningFrame.Active ? cWarningZerosColor : cZerosColor;
        vHundredths.Color = vWarningFrame.Active ? vSource.Color : cHundredthsColor;
    }
}
