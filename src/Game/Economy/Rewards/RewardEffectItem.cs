namespace Climbrace.Game.Economy;

/// <summary>The tuning of a reward burst. Distances are in canvas units, times in seconds.</summary>
public sealed class RewardEffectSetupInfo
{
    /// <summary>The force that throws an icon out.</summary>
    public float fStartPowerMin, fStartPowerMax;

    /// <summary>The torque that tumbles it.</summary>
    public float fAngleMin, fAngleMax;

    public float fGravity;

    /// <summary>The time in the air before it stops.</summary>
    public float fDisappearTimeMin, fDisappearTimeMax;

    /// <summary>The time for which it hovers before the flight.</summary>
    public float fStopTime;

    /// <summary>The length of the curve's handle at the start, and its angle to the straight line in degrees.</summary>
    public float fV1Power, fV1Angle;

    /// <summary>The same for the handle at the counter.</summary>
    public float fV2Power, fV2Angle;

    /// <summary>The fraction of the flight that is covered in 1/40 s.</summary>
    public float fDeltaTimeMin, fDeltaTimeMax;

    /// <summary>The progress of the flight at which the icon starts to shrink, and the scale it tends towards.</summary>
    public float fDeltaScaleStartFactor, fDeltaScaleTargetSize;
}

/// <summary>One icon of a <see cref="RewardEffect"/>: it is thrown out, hovers and then flies to the counter.</summary>
public sealed class RewardEffectItem : Component
{
    private const float cFlightStepsPerSecond = 40;

    /// <summary>The gold visual and the diamond visual.</summary>
    public SceneObject[] vRewardTypeObj = [];

    public Body rb = null!;

    public int aID { get; private set; }
    public RewardEffectSetupInfo aSetupInfo { get; private set; } = null!;

    private RewardEffect mMgr = null!;

    protected override void OnCreate() => this.CheckLinks([rb]);

    /// <param name="pTarget">The world position of the counter.</param>
    public void Init(RewardEffect pMgr, int pID, Vector3 pTarget, RewardEffectSetupInfo pSetupInfo, GIFT_TYPE pType)
    {
        mMgr = pMgr;
        aID = pID;
        aSetupInfo = pSetupInfo;
        vRewardTypeObj[pType == GIFT_TYPE.DIAMOND ? 1 : 0].Active = true;
        Run(_StartSpread(Transform.Parent!.ToLocal(pTarget) with { Z = 0 }));
    }

    private IEnumerator _StartSpread(Vector3 pTarget)
    {
        var setup = aSetupInfo;
        float power = HostRandom.Range(setup.fStartPowerMin, setup.fStartPowerMax);
        rb.AddForce(_Turn(Vector3.UnitX * power, HostRandom.Range(0f, 360f)));
        rb.Torque = new(
            HostRandom.Range(setup.fAngleMin, setup.fAngleMax), HostRandom.Range(setup.fAngleMin, setup.fAngleMax), 0);
        yield return new Wait(HostRandom.Range(setup.fDisappearTimeMin, setup.fDisappearTimeMax));
        yield return _EndSpread(pTarget);
    }

    private IEnumerator _EndSpread(Vector3 pTarget)
    {
        var setup = aSetupInfo;
        rb.IsPositionFrozen = true;
        yield return new Wait(setup.fStopTime);

        var start = Transform.LocalPosition;
        var direction = Vector3.Normalize(pTarget - start);
        float side = HostRandom.Range(0, 2) == 0 ? -1 : 1;
        var curve = new Bezier(start,
            _Turn(direction * setup.fV1Power, side * setup.fV1Angle),
            _Turn(direction * setup.fV2Power, side * setup.fV2Angle),
            pTarget);
        float speed = HostRandom.Range(setup.fDeltaTimeMin, setup.fDeltaTimeMax) * cFlightStepsPerSecond;
        var startScale = Transform.LocalScale;
        for (float progress = 0; progress <= 1; progress += speed * HostTime.Delta)
        {
            Transform.LocalPosition = curve.GetPointAtTime(progress);
            float shrink = Math.Max(0, progress - setup.fDeltaScaleStartFactor);
            Transform.LocalScale = Vector3.Lerp(startScale, new(setup.fDeltaScaleTargetSize), shrink);
            yield return null;
        }
        mMgr.EffectDestroy(aID);
    }

    private static Vector3 _Turn(Vector3 pVector, float pDegrees) =>
        Vector3.Transform(pVector, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(pDegrees)));
}
