using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The battle scene's controller. It connects the match protocol to the views, the HUD and the audio.
/// </summary>
public sealed partial class Stage : Component
{
    public enum PlayMode { Single, Pvp }

    public PlayMode vPlayMode;
    public StageMap vMap = null!;
    public StageView vView = null!;
    public StageNetwork vNetwork = null!;
    public StageUi_UGUI vUi = null!;
    public StageFxManager vFxManager = null!;
    public MaterialTransitionManager vMaterialTransitionManager = null!;
    public StagePlay vPlay = null!;
    public StagePlayerSkillControl stagePlayerSkillControl = null!;

    /// <summary>The shade behind the countdown.</summary>
    public Animator startScreen = null!;

    public SceneObject[] vEnableOnStartObjects = [];
    public SceneObject[] vDestroyOnStartObjects = [];
    public SceneObject[] vHideOnSkillObjects = [];

    // Shared with the view that the camera follows.
    public AudioSource vCharacterAudioSource = null!;
    public AudioSource vPlatformAudioSource = null!;
    public AudioSource vItemAudioSource = null!;
    public AudioSource vBgmAudioSource = null!;

    public AudioClip vDefaultItemCaptureAudioClip = null!;
    public AudioClip vSpringItemCaptureAudioClip = null!;
    public AudioClip vComboUpItemCaptureAudioClip = null!;
    public AudioClip vBarrierItemCaptureAudioClip = null!;
    public AudioClip vJumpBoostItemCaptureAudioClip = null!;
    public AudioClip? vCount321AudioClip;
    public AudioClip? vCountGoAudioClip;
    public AudioClip? vMyDeadAudioClip;
    public AudioClip? vOppDeadAudioClip;
    public AudioClip[] vAudioClips = [];

    /// <summary>
    /// The balance number of the sheets. Must stay 0 for races on a server, which replays them with balance 0.
    /// </summary>
    public int vPvpBalanceNo;

    /// <summary>Parent of the pre-created, pooled views.</summary>
    public Transform vPrefabCacheTran = null!;

    /// <summary>Parent of the player views.</summary>
    public Transform vStagePlayerTran = null!;

    /// <summary>Chosen by <see cref="vNetwork"/>; null before the first frame.</summary>
    public StageProtocol aVuzaProtocol { get; internal set; } = null!;

    /// <summary>The views of the players, by player index. A slot is null until its player spawns.</summary>
    public StagePlayer?[] aPlayers { get; internal set; } = [];

    public StagePlayer? aControlPlayer { get; internal set; }
    public StagePlayer? aRivalPlayer { get; internal set; }

    public bool aIsPvp { get; private set; }

    /// <summary>The sound of collecting an item, indexed by <see cref="VuzaMapItemType"/>.</summary>
    public AudioClip[] aItemCaptureAudioClips { get; private set; } = [];

    public bool aIsPopUp => vUi.aIsPopUp;

    private readonly Dictionary<string, AudioClip> mSoundDictionary = [];

    protected override void OnCreate()
    {
        SoundManager.main?.vBgmAudio.Stop();
        Screen.StaysAwake = true;
        this.CheckLinks([
            vMap, vView, vNetwork, vUi, vFxManager, vMaterialTransitionManager, vPlay,
            vCharacterAudioSource, vPlatformAudioSource, vItemAudioSource, vBgmAudioSource,
            vDefaultItemCaptureAudioClip, vSpringItemCaptureAudioClip, vComboUpItemCaptureAudioClip,
            vBarrierItemCaptureAudioClip, vJumpBoostItemCaptureAudioClip, vFlameTouchGameOverObject]);

        foreach (var item in vEnableOnStartObjects)
            item.Active = true;
        foreach (var item in vDestroyOnStartObjects)
            Scenes.Destroy(item);

        aIsPvp = vPlayMode == PlayMode.Pvp;
        GameManager.main.LoadBalance(vPvpBalanceNo);
        aItemCaptureAudioClips =
        [
            vSpringItemCaptureAudioClip, vDefaultItemCaptureAudioClip, vComboUpItemCaptureAudioClip,
            vDefaultItemCaptureAudioClip, vBarrierItemCaptureAudioClip, vJumpBoostItemCaptureAudioClip,
        ];
        foreach (var clip in vAudioClips)
            mSoundDictionary.Add(clip.Name, clip);
        vFlameTouchGameOverObject.Active = false;
        aSnapInRange = GameConfig.get.aSlowSnapRange;
        aSnapDuration = GameConfig.get.aSlowSnapDuration;

        // Until the tutorial is cleared every match is a tutorial match, whatever protocol the scene names.
        if (!GameManager.main.vUserData.IsClearTutorial())
            vNetwork.vProtocolType = StageNetwork.ProtocolType.Local;
        vNetwork.InitProtocol();
    }

    /// <summary>Gives every bot the chance to react to an event with an emoticon.</summary>
    public void CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType pType)
    {
        foreach (var view in aPlayers)
            if (view is { aVuzaPlayer.aIsBot: true })
                vUi.vEmoticonMgr.CheckInvokeEmoticon(pType, view.aVuzaPlayer, aControlPlayer?.aVuzaPlayer);
    }

    public void PlayItemCaptureSound(VuzaMapItemType pVuzaMapItemType, StagePlayer? pPlayer)
    {
        if (pPlayer is null)
            Logger.LogError("!!!");
        else
            pPlayer.PlaySoundOneShot(pPlayer.vItemAudioSource, aItemCaptureAudioClips[(int)pVuzaMapItemType]);
    }

    public void PauseAudio(bool pIsPaused)
    {
        ReadOnlySpan<AudioSource> sources =
            [vCharacterAudioSource, vPlatformAudioSource, vItemAudioSource, vBgmAudioSource];
        foreach (var source in sources)
        {
            if (pIsPaused)
                source.Pause();
            else
                source.Resume();
        }
    }

    public AudioClip? FindSound(string pSoundKey) => mSoundDictionary.GetValueOrDefault(pSoundKey);

    public void HideOnSkillObjects(bool pIsHide)
    {
        foreach (var item in vHideOnSkillObjects)
            item.Active = !pIsHide;
    }

    protected override void OnDestroy()
    {
        HostTime.Scale = 1;
        Screen.StaysAwake = false;
    }
}
