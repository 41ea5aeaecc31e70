using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Compares the players: the standings, and the slow motion while one passes the other.
public sealed partial class Stage
{
    // Music pitch: raised in the last seconds, lowered in slow motion.
    private const float cWarningPitch = 1.13f;
    private const float cMinPitch = .5f;

    // How close two players must be for a slow-motion pass, in map units.
    public int vPvpVisibleRange = 1020;
    public int vPassingSlowCheckRange = 800;

    // The players' current body heights, in map units.
    public int aPlayerHeightAverage { get; private set; }
    public int aPlayerHeightMin { get; private set; }
    public int aPlayerHeightMax { get; private set; }

    public int aSnapInRange { get; private set; }
    public float aSnapDuration { get; private set; }

    private readonly List<StagePlayer> mRanking = [];

    /// <summary>Applies the passing slow motion to the time scale. Called once a frame, after the rooms.</summary>
    public void UpdatePlayTimeScale()
    {
        int scale = VuzaPlayer.cNormalMilliTimeScale;
        foreach (var view in aPlayers)
            foreach (var other in aPlayers)
                if (view is not null && other is not null && view != other)
                    scale = Math.Min(scale, _UpdatePassingSlow(view.aVuzaPlayer, other.aVuzaPlayer));
        HostTime.Scale = scale / 1000f * PlayTime.get.aTimeScale; // the factor is 1 unless a tester changes it

        float pitch = Math.Max(cMinPitch, HostTime.Scale);
        float target = pitch >= 1 && vUi.IsWarningBgmStatus() ? cWarningPitch : pitch;
        vBgmAudioSource.Pitch = float.Lerp(
            vBgmAudioSource.Pitch, target, HostTime.ScaleLerpFactor(Math.Min(pitch, 1)));

        if (scale != VuzaPlayer.cNormalMilliTimeScale)
            aVuzaProtocol.aSlowTime += HostTime.UnscaledDelta;
    }

    /// <summary>
    /// Returns the slower of the two players' time scales, in thousandths. The local room's ranges are 0 once the local
    /// run is over, so that no further pass is slowed down.
    /// </summary>
    private int _UpdatePassingSlow(VuzaPlayer pPlayer, VuzaPlayer pOpponent)
    {
        var room = aVuzaProtocol.aControlVuzaRoom;
        pPlayer.UpdatePassingSlow(
            pOpponent, room.aPassingVisibleRange, room.aPassingSlowCheckRange, room.aSnapInRange, room.aSnapDuration);
        return Math.Min(pPlayer.aPassingSlowMilliTimeScale, pOpponent.aPassingSlowMilliTimeScale);
    }

    /// <summary>Sorts the standings by best height.</summary>
    public void CheckHeightSliders()
    {
        mRanking.Clear();
        foreach (var view in aPlayers)
            if (view is not null)
                mRanking.Add(view);
        mRanking.Sort(static (a, b) => b.aVuzaPlayer.aMaxJumpHeight.CompareTo(a.aVuzaPlayer.aMaxJumpHeight));
        for (int i = 0; i < mRanking.Count; i++)
            vUi.ChangeHeightSlideParent(i, mRanking[i].aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>Requires at least one player view.</summary>
    public void CalculateHeightAverage()
    {
        aPlayerHeightMin = int.MaxValue;
        aPlayerHeightMax = int.MinValue;
        long sum = 0;
        int count = 0;
        foreach (var view in aPlayers)
        {
            if (view is null)
                continue;
            int y = view.aVuzaObject.aCoordY;
            aPlayerHeightMin = Math.Min(aPlayerHeightMin, y);
            aPlayerHeightMax = Math.Max(aPlayerHeightMax, y);
            sum += y;
            count++;
        }
        if (count > 0) // a match can be aborted before its players are spawned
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
