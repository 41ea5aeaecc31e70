namespace Climbrace.Toolkit;

/// <summary>Animates the local rotation between two sets of Euler angles.</summary>
public sealed class UGUITweenRotate : UGUITweener
{
    public Vector3 from;
    public Vector3 to;

    /// <summary>Takes the shortest arc instead of interpolating each angle.</summary>
    public bool quaternionLerp;

    public Quaternion value { get => Transform.LocalRotation; set => Transform.LocalRotation = value; }

    /// <summary>Turns from the current rotation. A duration of 0 applies the target immediately.</summary>
    public static UGUITweenRotate Begin(SceneObject pObject, float pDuration, Quaternion pRotation)
    {
        var tween = Begin<UGUITweenRotate>(pObject, pDuration);
        tween.SetStartToCurrentValue();
        tween.to = pRotation.ToEuler();
        tween.SkipIfInstant();
        return tween;
    }

    public void SetStartToCurrentValue() => from = Transform.LocalEuler;

    public void SetEndToCurrentValue() => to = Transform.LocalEuler;

    public void SetCurrentValueToStart() => Transform.LocalEuler = from;

    public void SetCurrentValueToEnd() => Transform.LocalEuler = to;

    protected override void OnUpdate(float pFactor, bool pIsFinished)
    {
        float factor = Math.Clamp(pFactor, 0, 1);
        value = quaternionLerp
            ? Quaternion.Slerp(Quaternion.FromEuler(from), Quaternion.FromEuler(to), factor)
            : Quaternion.FromEuler(Vector3.Lerp(from, to, factor));
    }
}
