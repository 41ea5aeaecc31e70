using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>Compares the players: the standings, and the slow motion while one passes the other.</summary>
public sealed partial class Stage
{
    // The music hurries while the time is nearly up, and never gets slower than half.
    private const float cWarningPitch = 1.13f, cMinPitch = .5f;

    /// <summary>How near climbers have to be for a pass in slow motion, in thousandths of a unit.</summary>
    public int vPvpVisibleRange = 1020, vPassingSlowCheckRange = 800;

    /// <summary>Of the climbers' bodies.</summary>
    public int aPlayerHeightAverage { get; private set; }
    public int aPlayerHeightMin { get; private set; }
    public int aPlayerHeightMax { get; private set; }

    public int aSnapInRange { get; private set; }
    public float aSnapDuration { get; private set; }

    private readonly List<StagePlayer> mRanking = [];

    /// <summary>Called once a frame, after the rooms: game time runs as slowly as the slowest pass wants it, and the music with it.</summary>
    public void UpdatePlayTimeScale()
    {
        int scale = VuzaPlayer.cNormalMilliTimeScale;
        foreach (var view in aPlayers)
            foreach (var other in aPlayers)
                if (view is not null && other is not null && view != other)
                {
                    view.aVuzaPlayer.UpdatePassingSlow(other.aVuzaPlayer, vPvpVisibleRange, vPassingSlowCheckRange, aSnapInRange, aSnapDuration);
                    scale = Math.Min(scale, Math.Min(view.aVuzaPlayer.aPassingSlowMilliTimeScale, other.aVuzaPlayer.aPassingSlowMilliTimeScale));
                }
        HostTime.Scale = scale / 1000f;

        float pitch = Math.Max(cMinPitch, HostTime.Scale);
        float target = pitch >= 1 && vUi.IsWarningBgmStatus() ? cWarningPitch : pitch;
        vBgmAudioSource.Pitch = float.Lerp(vBgmAudioSource.Pitch, target, Math.Min(pitch, 1));

        if (scale != VuzaPlayer.cNormalMilliTimeScale)
            aVuzaProtocol.aSlowTime += HostTime.UnscaledDelta;
    }

    /// <summary>Orders the ladder of heights.</summary>
    public void CheckHeightSliders()
    {
        mRanking.Clear();
        foreach (var view in aPlayers)
            if (view is not null)
                mRanking.Add(view);
        mRanking.Sort(static (a, b) => b.aVuzaPlayer.aMaxJumpHeight.CompareTo(a.aVuzaPlayer.aMaxJumpHeight));
        for (int i = 0; i < mRanking.Count; i++)
            vUi.ChangeHeightSlideParent(i, i == 0, mRanking[i].aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>To be called only while somebody is there.</summary>
    public void CalculateHeightAverage()
    {
        (aPlayerHeightMin, aPlayerHeightMax) = (int.MaxValue, int.MinValue);
        long sum = 0;
        int count = 0;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            int y = view.aVuzaObject.aCoordY;
            (aPlayerHeightMin, aPlayerHeightMax) = (Math.Min(aPlayerHeightMin, y), Math.Max(aPlayerHeightMax, y));
            sum += y;
            count++;
        }
        aPlayerHeightAverage = (int)(sum / count);
    }

    public void ShowHeightSliders(bool pIsShow)
    {
        foreach (var view in aPlayers)
            view?.aHeightSlider?.ShowHeightSlider(pIsShow);
    }

    public void ShowIndicators(bool pIsShow)
    {
        foreach (var view in aPlayers)
            view?.aIndicator?.ShowIndicator(pIsShow);
    }
}
