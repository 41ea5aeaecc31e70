/*
 * Throws a number of icons out of one point under a temporary gravity and sends them to the
 * balance counter on screen. ShowRewardffect picks the icon count and the layer, _Init creates the
 * icons and gives each its target, and every icon reports its landing through EffectDestroy. The
 * first landing starts the counter and the last one destroys the burst, whose OnDestroy then gives
 * up its share of the gravity.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>A burst of coins or diamonds that fly into their counter. It destroys itself when all have landed.</summary>
public sealed class RewardEffect : Component
{
    private sealed class GravityState
    {
        public int vBurstCount;
        public Vector3 vDefaultGravity;
    }

    public const string cPath = "Prefabs0/Reward/RewardEffect";
    public const string cItemPath = "Prefabs0/Reward/RewardEffectItem";

    private const int cGoldIconCount = 50;
    private const int cDiamondIconCount = 20;

    public SceneObject? vFirstBoomEffect;
    public List<Vector3> vScaleVecList = [];
    public RewardEffectSetupInfo vSetupInfo = null!;
    public AudioClip vAudioGoldFX = null!;
    public AudioClip vAudioCrystalFX = null!;

    // Gravity is global, and bursts overlap: the first one saves it and the last one restores it.
    private static readonly Global<GravityState> sGravity = new(() => new());

    /// <summary>True until the first icon has landed and started the counter.</summary>
    public bool aNumAnim { get; private set; }

    public GIFT_TYPE aNumType { get; private set; }
    public int aStartCount { get; private set; }

    private static bool aIsMatchingScene => Scenes.ActiveName == GameManager.main.vBattleMatchingSceneName;

    /// <summary>
    /// The icons still in flight, by their ID. The burst lives until this is empty.
    /// </summary>
    private readonly Dictionary<int, RewardEffectItem> mDictPool = [];
    private Transform mCounterIcon = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vSetupInfo, vAudioGoldFX, vAudioCrystalFX]);
        // Only the step from 0 to 1 saves the gravity. A second burst would otherwise save the
        // value that the first has set, and the scene would never get its own back.
        if (sGravity.Value.vBurstCount++ == 0)
            sGravity.Value.vDefaultGravity = Body.Gravity;
        Body.Gravity = new(0, vSetupInfo.fGravity, 0);
    }

    protected override void OnDestroy()
    {
        if (--sGravity.Value.vBurstCount == 0)
            Body.Gravity = sGravity.Value.vDefaultGravity;
    }

    /// <summary>Celebrates a reward that has already been added to the player's balance.</summary>
    /// <param name="pStartCount">The balance before the reward, from which the counter counts up.</param>
    public static void ShowRewardffect(int pStartCount, int pValue, GIFT_TYPE pType)
    {
        // Types other than diamonds get 50 icons whatever the value. Up to 20 diamonds get one
        // icon each, and larger values are divided by a whole number of diamonds per icon: 100 /
        // (100 / 20) = 20, but 59 / (59 / 20) = 59 / 2 = 29. Integer division thus gives 20 to 39
        // icons.
        int iconCount = pType != GIFT_TYPE.DIAMOND ? cGoldIconCount
            : pValue <= cDiamondIconCount ? pValue
            : pValue / (pValue / cDiamondIconCount);
        // A burst without icons would get no landing call, and so would never destroy itself.
        if (iconCount <= 0)
            return;

        var layer = Scenes.Find(aIsMatchingScene ? Theme.MainCanvas : Theme.PopupLayer)!;
        Scenes.Instantiate(Resources.Load<RewardEffect>(cPath)!, layer.Transform)._Init(iconCount, pType, pStartCount);
    }

    /// <summary>Called by each icon when it lands.</summary>
    public void EffectDestroy(int pID)
    {
        if (aNumAnim)
            TopUserInfo.UpdateNumberAnim(aNumType, aStartCount, pDelayTime: 0);
        aNumAnim = false;
        mCounterIcon.PlayMovement(UiMovement.Bump());
        if (mDictPool.Remove(pID, out var icon))
            Scenes.Destroy(icon.Object);
        if (mDictPool.Count == 0)
            Scenes.Destroy(Object);
    }

    private void _Init(int pCount, GIFT_TYPE pType, int pStartCount)
    {
        aNumAnim = true;
        aNumType = pType;
        aStartCount = pStartCount;
        // Needed before the loop, because the icon's position is the target of each flight.
        mCounterIcon = _FindCounterIcon(pType);

        var template = Resources.Load<RewardEffectItem>(cItemPath)!;
        for (int id = 0; id < pCount; id++)
        {
            // The first child is the empty group that the template provides as the parent of the
            // icons.
            var icon = mDictPool[id] = Scenes.Instantiate(template, Transform.Child(0));
            icon.Transform.LocalScale = vScaleVecList[HostRandom.Range(0, vScaleVecList.Count)];
            icon.Init(this, id, mCounterIcon.Position, vSetupInfo, pType);
        }
        if (aIsMatchingScene)
            Object.Layer = RenderLayer.cMatchUi;
        vFirstBoomEffect?.Active = true;
        SoundManager.main?.PlayFx(pType == GIFT_TYPE.GOLD ? vAudioGoldFX : vAudioCrystalFX);
    }

    private static Transform _FindCounterIcon(GIFT_TYPE pType)
    {
        // The matching scene sends icons of either kind to its gold counter.
        var (counter, icon) = aIsMatchingScene ? ("GoldArea_L", "Icon_Gold")
            : pType == GIFT_TYPE.DIAMOND ? ("CashField", "Icon_Cash")
            : ("GoldField", "IconGold");
        // Inactive counters are searched too, so a hidden one can still serve as the target.
        return Scenes.Find(counter, includeInactive: true)!.FindDescendant(icon)!.Transform;
    }
}
