using Climbrace.Game.Battle;

namespace Climbrace.Toolkit;

/// <summary>
/// Drives the particles of a trail under a player's view: they face the player's direction, and a faster skill jump
/// emits more of them for a shorter time.
/// </summary>
public sealed class QB_VFXRotationRoot : Component
{
    // A skill jump of this distance per tap has the reference rate and lifetime.
    private const float cReferenceDistance = 8500;
    private const float cReferenceRate = 70;
    private const float cReferenceLifetime = .3f;

    /// <summary>Leaves the rate and the lifetime as the template set them.</summary>
    public bool isFixedVelocity;

    private Particles mParticles = null!;
    private StagePlayer? mPlayer;

    protected override void OnEnable()
    {
        mParticles = Object.Get<Particles>()!;
        mPlayer = null;
    }

    protected override void OnLateUpdate()
    {
        if ((mPlayer ??= Object.InParents<StagePlayer>()) is not { } player)
            return;
        if (!isFixedVelocity)
            _FollowSkillJump(player);
        mParticles.StartYaw = player.animDirection == StagePlayer.CharacterView.Left ? MathF.PI : 0;
    }

    private void _FollowSkillJump(StagePlayer pPlayer)
    {
        if (pPlayer is not { aComboSkill: not null, aVuzaObject: { aPlayingSkillSpec: not null } body })
            return;
        bool isRising = pPlayer.aJumpUpCount > 0 && !body.aIsPositionLock;
        float strength = isRising ? body.aJumpUpDistance / cReferenceDistance / pPlayer.aJumpUpCount : 0;
        mParticles.Rate = strength * cReferenceRate;
        if (strength > 0)
            mParticles.Lifetime = cReferenceLifetime / strength;
    }
}
