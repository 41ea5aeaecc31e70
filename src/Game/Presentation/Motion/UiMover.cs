namespace Climbrace.Game.Presentation;

/// <summary>
/// Plays any number of <see cref="UiMovement"/>s on its object. Code and layouts may still move, scale or fade the
/// object: a value that they write becomes the new resting value.
/// </summary>
public sealed class UiMover : Component
{
    private sealed class Playback(UiMovement pMovement, bool pIsPermanent)
    {
        public UiMovement aMovement { get; } = pMovement;

        /// <summary>Restarts whenever the object is shown.</summary>
        public bool aIsPermanent { get; } = pIsPermanent;

        public float aElapsed { get; set; }

        public bool aIsFinished => aMovement.aPeriod == 0 && aElapsed >= aMovement.aDelay + aMovement.aSeconds;
    }

    /// <summary>
    /// Separates the resting value of one property from the animated value that was last written to it.
    /// </summary>
    private struct Channel<T> where T : struct, IEquatable<T>
    {
        private T mRest;
        private T? mWritten;

        public T Rest(T pCurrent) => mWritten is { } written && written.Equals(pCurrent) ? mRest : mRest = pCurrent;

        public T Write(T pValue) => (mWritten = pValue).Value;
    }

    private readonly List<Playback> mPlaybacks = [];
    private UiPose mPose = UiPose.cRest;
    private Channel<Vector2> mPosition;
    private Channel<Vector3> mScale;
    private Channel<Quaternion> mRotation;
    private Channel<float> mAlpha;

    protected override void OnEnable() => _Advance(0);

    protected override void OnLateUpdate() => _Advance(HostTime.UnscaledDelta);

    protected override void OnDisable()
    {
        mPlaybacks.RemoveAll(static playback => !playback.aIsPermanent);
        foreach (var playback in mPlaybacks)
            playback.aElapsed = 0;
        _Show(UiPose.cRest);
    }

    internal void Add(UiMovement pMovement, bool pIsPermanent)
    {
        // Replacing a movement of the same kind lets a screen call this on every refresh.
        var previous = mPlaybacks.Find(playback => playback.aMovement.aCurve.Method == pMovement.aCurve.Method);
        if (previous?.aMovement.aPeriod > 0 && pMovement.aPeriod > 0)
            return;
        if (previous is not null)
            mPlaybacks.Remove(previous);
        mPlaybacks.Add(new(pMovement, pIsPermanent || previous is { aIsPermanent: true }));
        if (IsActiveAndEnabled)
            _Advance(0);
    }

    internal void Clear()
    {
        mPlaybacks.Clear();
        _Show(UiPose.cRest);
    }

    private void _Advance(float pSeconds)
    {
        var pose = UiPose.cRest;
        foreach (var playback in mPlaybacks)
        {
            playback.aElapsed += pSeconds;
            if (playback.aIsPermanent || !playback.aIsFinished)
                pose = playback.aMovement.Apply(pose, playback.aElapsed);
        }
        _Show(pose);
    }

    private void _Show(UiPose pPose)
    {
        if (pPose == UiPose.cRest && mPose == UiPose.cRest)
            return;

        if ((pPose.aOffset != default || mPose.aOffset != default) && Transform.Rect is { } rect)
            rect.AnchoredPosition = mPosition.Write(mPosition.Rest(rect.AnchoredPosition) + pPose.aOffset);
        Transform.LocalScale = mScale.Write(mScale.Rest(Transform.LocalScale) * new Vector3(pPose.aScale, 1));
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(pPose.aDegrees));
        Transform.LocalRotation = mRotation.Write(mRotation.Rest(Transform.LocalRotation) * turn);
        if (pPose.aAlpha != 1 || mPose.aAlpha != 1)
        {
            var group = Object.Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();
            group.Alpha = mAlpha.Write(mAlpha.Rest(group.Alpha) * pPose.aAlpha);
        }
        mPose = pPose;
    }
}

public static class UiMoverExtensions
{
    /// <summary>For templates: plays the movements each time the node is shown.</summary>
    public static T Animated<T>(this T pNode, params ReadOnlySpan<UiMovement> pMovements) where T : INode
    {
        foreach (var movement in pMovements)
            _MoverOf(pNode).Add(movement, pIsPermanent: true);
        return pNode;
    }

    /// <summary>Plays a movement now. One that repeats continues until <see cref="StopMovements"/>.</summary>
    public static void PlayMovement(this INode pNode, UiMovement pMovement) =>
        _MoverOf(pNode).Add(pMovement, pIsPermanent: pMovement.aPeriod > 0);

    /// <summary>
    /// Plays a movement on each active child in turn, such as the rows of a list that was just filled.
    /// </summary>
    public static void PlayStaggered(this INode pParent, UiMovement pMovement, float pStepSeconds = .04f)
    {
        // Later rows are out of view; they must not stay hidden for seconds in a long list.
        const int maxSteps = 12;
        var parent = pParent.Object.Transform;
        int step = 0;
        for (int i = 0; i < parent.ChildCount; i++)
            if (parent.Child(i).Object.Active)
                parent.Child(i).PlayMovement(pMovement.After(Math.Min(step++, maxSteps) * pStepSeconds));
    }

    /// <summary>Removes all movements, including the template's, and restores the resting state.</summary>
    public static void StopMovements(this INode pNode) => pNode.Object.Get<UiMover>()?.Clear();

    private static UiMover _MoverOf(INode pNode) => pNode.Object.Get<UiMover>() ?? pNode.With(new UiMover());
}
