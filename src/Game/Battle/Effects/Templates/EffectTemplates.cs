/*
 * Registers the race effects as templates under prefab paths, so that other code can request them
 * by path. Each table row joins a name, a duration, an anchor and a method that builds the visual.
 * Register turns the rows into StageFx objects that refer to that visual, and adds the alarm of
 * the barrier separately because it needs another component. A new effect needs a build method and
 * a row. Its duration must cover the longest delay plus lifetime in the visual, and 0 is for
 * effects that somebody else ends.
 */
using static Climbrace.Game.Battle.StageFx.PlayerLinkType;

namespace Climbrace.Game.Battle;

/// <summary>
/// All effects of the race, each built from a few animated sprites. Lengths are in art units; a character is 145 tall.
/// </summary>
public static partial class EffectTemplates
{
    // Whether an effect follows the player.
    private const bool cFollows = true;
    /// <summary>
    /// For effects that belong to a place, such as dust at the take-off point. The anchor then only
    /// decides where they start.
    /// </summary>
    private const bool cStays = false;

    /// <summary>A duration of 0 lasts until the owner destroys the effect.</summary>
    private static readonly (string Name, float Seconds, StageFx.PlayerLinkType Anchor, bool Follows,
        Func<SceneObject> Build)[] cEffects =
    [
        ("JumpDust", .5f, Foots, cStays, JumpDust),
        ("JumpMud", .6f, Foots, cStays, JumpMud),
        ("MoveDust", .3f, Foots, cStays, MoveDust),
        ("MoveMud", .35f, Foots, cStays, MoveMud),
        ("BoostJumpEffect", 1, Foots, cStays, BoostJumpEffect),

        ("JumpBoost", 0, Foots, cFollows, JumpBoost),
        ("JumpBoostAlarm", 0, Foots, cFollows, JumpBoostAlarm),
        ("ComboBoost", 0, Center, cFollows, ComboBoost),
        ("Barrier", 0, Center, cFollows, Barrier),
        ("BarrierEnd", .6f, Center, cStays, BarrierEnd),

        ("ItemGet", .5f, Center, cStays, ItemGet),
        ("GetCombo", .6f, Center, cFollows, GetCombo),
        ("GetComboBoost", .8f, Center, cFollows, GetComboBoost),
        ("GetBarrier", .8f, Center, cFollows, GetBarrier),
        ("GetJumpBoost", .8f, Center, cFollows, GetJumpBoost),
        ("GetSpring", .8f, Center, cFollows, GetSpring),
        ("ComboCount", 1.1f, Center, cFollows, ComboCount),

        ("Equip_HighSelectCount", 1, Center, cFollows, Equip_HighSelectCount),
        ("Equip_ComboSelectCount", 1, Center, cFollows, Equip_ComboSelectCount),
        ("Equip_ComboShield", 1, Center, cFollows, Equip_ComboShield),
        ("Equip_JumpUp", .9f, Center, cFollows, Equip_JumpUp),
        ("Equip_Support", .9f, Center, cFollows, Equip_Support),

        ("BlockRectShine", .8f, None, cFollows, BlockRectShine),

        ("Land", .35f, Foots, cStays, Land),
        ("Die", 1, Center, cStays, Die),
        ("Hopper_SwordCast", 0, LinkPoint, cFollows, Hopper_SwordCast),
        ("Hopper_WarpPoint", .6f, Center, cStays, Hopper_WarpPoint),
        ("Hopper_WarpTrail", 0, Trail, cFollows, Hopper_WarpTrail),

        ("SuperSpring_Cast", .12f, Foots, cFollows, SuperSpring_Cast),
        ("SuperSpring_Jump", .6f, Foots, cStays, SuperSpring_Jump),
        ("BarrierJump_Cast", .32f, Foots, cFollows, BarrierJump_Cast),
        ("BarrierJump_Jump", .8f, Foots, cFollows, BarrierJump_Jump),
        ("Runner_A_Cast", .42f, Foots, cFollows, Runner_A_Cast),
        ("Runner_A_Jump", .8f, Foots, cFollows, Runner_A_Jump),
        ("Runner_B_Cast", .52f, Foots, cFollows, Runner_B_Cast),
        ("Runner_B_Jump", 1.2f, Foots, cFollows, Runner_B_Jump),
        ("Hopper_A_Cast", .42f, Foots, cFollows, Hopper_A_Cast),
        ("Hopper_A_Jump", .8f, Foots, cFollows, Hopper_A_Jump),
        ("Hopper_B_Cast", 1.62f, Foots, cFollows, Hopper_B_Cast),
        ("Hopper_B_Jump", 1.7f, Foots, cFollows, Hopper_B_Jump),
        ("Climber_A_Cast", .42f, Foots, cFollows, Climber_A_Cast),
        ("Climber_A_Jump", .8f, Foots, cFollows, Climber_A_Jump),
        ("Climber_B_Cast", .52f, Foots, cFollows, Climber_B_Cast),
        ("Climber_B_Jump", 1.2f, Foots, cFollows, Climber_B_Jump),
        ("Glider_A_Cast", .42f, Foots, cFollows, Glider_A_Cast),
        ("Glider_A_Jump", .8f, Foots, cFollows, Glider_A_Jump),
        ("Glider_B_Cast", .52f, Foots, cFollows, Glider_B_Cast),
        ("Glider_B_Jump", 1.2f, Foots, cFollows, Glider_B_Jump),
        ("Spark_A_Cast", .42f, Foots, cFollows, Spark_A_Cast),
        ("Spark_A_Jump", .8f, Foots, cFollows, Spark_A_Jump),
        ("Spark_B_Cast", .52f, Foots, cFollows, Spark_B_Cast),
        ("Spark_B_Jump", 1.2f, Foots, cFollows, Spark_B_Jump),
        ("Boulder_A_Cast", .42f, Foots, cFollows, Boulder_A_Cast),
        ("Boulder_A_Jump", .8f, Foots, cFollows, Boulder_A_Jump),
        ("Boulder_B_Cast", .52f, Foots, cFollows, Boulder_B_Cast),
        ("Boulder_B_Jump", 1.2f, Foots, cFollows, Boulder_B_Jump),
    ];

    /// <summary>
    /// Must run before an effect is requested by its path, since the paths exist only once they are
    /// added here.
    /// </summary>
    public static void Register()
    {
        // The loop variables are new in each pass, so each lambda keeps the values of its own row
        // even when it runs much later.
        foreach (var (name, seconds, anchor, follows, build) in cEffects)
            _Add(
                name,
                () => new StageFx
                {
                    vVfxPrefab = Templates.Of(build),
                    vDurationTime = seconds,
                    vPlayerLinkType = anchor,
                    vIsPlayerParent = follows,
                });
        // Not a table row, because rows always produce a plain StageFx and this effect names a
        // successor. That successor is found by path, so it depends on the "BarrierEnd" row:
        // renaming the row without changing this text would break the link.
        _Add("BarrierAlarm", () =>
            new StageEndingFx
            {
                vVfxPrefab = Templates.Of(BarrierAlarm),
                vDurationTime = 0,
                vEndFxAssetInfo = new("Fxs/Fx_BarrierEnd", "Prefabs0"),
            });
    }

    /// <summary>
    /// "JumpDust" becomes the path "Prefabs0/Fxs/Fx_JumpDust" and an object called "Fx_JumpDust".
    /// The component is created inside the factory, so each run of the factory gets its own and no
    /// two objects share one.
    /// </summary>
    private static void _Add(string pName, Func<StageFx> pBuild) =>
        Templates.Add("Prefabs0/Fxs/Fx_" + pName, () => new SceneObject("Fx_" + pName).With(pBuild()));
}
