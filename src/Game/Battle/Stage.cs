using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The battle scene. It turns the match that a protocol plays into something seen and heard: makes a view for each climber,
/// decides whom the camera follows, starts the player's own run and slows time down when climbers pass each other.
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

    /// <summary>Lies over the scene until the countdown begins.</summary>
    public Animator startScreen = null!;

    public SceneObject[] vEnableOnStartObjects = [], vDestroyOnStartObjects = [], vHideOnSkillObjects = [];

    /// <summary>The followed view plays its sounds through these.</summary>
    public AudioSource vCharacterAudioSource = null!, vPlatformAudioSource = null!, vItemAudioSource = null!, vBgmAudioSource = null!;

    public AudioClip vDefaultItemCaptureAudioClip = null!, vSpringItemCaptureAudioClip = null!, vComboUpItemCaptureAudioClip = null!;
    public AudioClip vBarrierItemCaptureAudioClip = null!, vJumpBoostItemCaptureAudioClip = null!;
    public AudioClip? vCount321AudioClip, vCountGoAudioClip, vMyDeadAudioClip, vOppDeadAudioClip;
    public AudioClip[] vAudioClips = [];

    public int vPvpBalanceNo;

    /// <summary>Parents of the views: of those made ahead, and of the climbers.</summary>
    public Transform vPrefabCacheTran = null!, vStagePlayerTran = null!;

    /// <summary>Chosen by the scene's network; there is none before the first frame.</summary>
    public StageProtocol aVuzaProtocol { get; internal set; } = null!;

    /// <summary>By the players' numbers; a place is empty until its player is there.</summary>
    public StagePlayer?[] aPlayers { get; internal set; } = [];

    public StagePlayer? aControlPlayer { get; internal set; }
    public StagePlayer? aRivalPlayer { get; internal set; }

    public bool aIsPvp { get; private set; }

    /// <summary>By the type of item.</summary>
    public AudioClip[] aItemCaptureAudioClips { get; private set; } = [];

    public bool aIsPopUp => vUi.aIsPopUp;

    private readonly Dictionary<string, AudioClip> mSoundDictionary = [];

    protected override void OnCreate()
    {
        SoundManager.main?.vBgmAudio.Stop();
        Screen.StaysAwake = true;
        this.CheckLinks([
            vMap, vView, vNetwork, vUi, vFxManager, vMaterialTransitionManager, vPlay, vCharacterAudioSource, vPlatformAudioSource, vItemAudioSource,
            vBgmAudioSource, vDefaultItemCaptureAudioClip, vSpringItemCaptureAudioClip, vComboUpItemCaptureAudioClip, vBarrierItemCaptureAudioClip,
            vJumpBoostItemCaptureAudioClip, vFlameTouchGameOverObject]);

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
        (aSnapInRange, aSnapDuration) = (GameConfig.get.aSlowSnapRange, GameConfig.get.aSlowSnapDuration);

        // Who has not won the training yet plays it, whatever the scene would choose.
        if (!GameManager.main.vUserData.IsClearTutorial())
            vNetwork.vProtocolType = StageNetwork.ProtocolType.Local;
        vNetwork.InitProtocol();
    }

    /// <summary>Bots may answer what has happened with an emoticon.</summary>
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

    public AudioClip? FindSound(string pSoundKey) => mSoundDictionary.GetValueOrDefault(pSoundKey);

    /// <summary>Clears the view while a skill is shown.</summary>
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
