namespace Climbrace.Game.Lobby;

/// <summary>A horizontal movement that eases out. The default value is at rest.</summary>
internal struct Slide(float pFromX, float pToX, float pSeconds)
{
    private float mElapsed;

    /// <summary>Moves the target by one frame. Returns true in the frame in which it arrives.</summary>
    public bool Advance(Transform pTarget)
    {
        if (mElapsed >= pSeconds)
            return false;
        mElapsed += HostTime.Delta;
        float remaining = Math.Max(0, 1 - mElapsed / pSeconds);
        pTarget.At(float.Lerp(pToX, pFromX, remaining * remaining * remaining), 0);
        return mElapsed >= pSeconds;
    }
}
