using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Net;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The body of one climber on the screen. It follows the simulation and is told by it what happens.</summary>
public sealed class StagePlayer : Component
{
    /// <summary>How a player left the room, as the server says it.</summary>
    public enum USEROUTTYPE { NONE, DISCONNECT, EXITROOM, TIMEOUT }

    public Transform vCharacterRoot = null!;
    public Animator vAnimator = null!;

    /// <summary>The view that the camera follows sounds through the scene's own sources.</summary>
    public AudioSource? vCharacterAudioSource, vPlatformAudioSource, vItemAudioSource, vBgmAudioSource;

    public Stage aStage { get; private set; } = null!;
    public VuzaPlayer aVuzaPlayer { get; private set; } = null!;
    public VuzaRoom aVuzaRoom => aVuzaPlayer.aRoom;
    public VuzaObject aVuzaObject => aVuzaPlayer.aVuzaObject;
    public VuzaPlayerSync? aVuzaPlayerSync { get; private set; }

    public bool aIsControlPlayer { get; private set; }
    public bool aIsBot { get; private set; }
    public USEROUTTYPE aUserOutType { get; set; }

    /// <summary>Its death has been shown.</summary>
    public bool isDead { get; private set; }

    public StagePlayerHudEx_UGUI aHud { get; private set; } = null!;

    /// <summary>None in a league's match.</summary>
    public StagePlayerHeightSlider_UGUI? aHeightSlider { get; private set; }

    /// <summary>Only opponents have one.</summary>
    public StagePlayerIndicator_UGUI? aIndicator { get; private set; }

    /// <summary>Shows the combo skill that is being played.</summary>
    public StagePlayerSkill? aComboSkill { get; private set; }

    /// <summary>It wakes when it has a player to follow.</summary>
    public StagePlayer() => Enabled = false;

    protected override void OnCreate() => this.CheckLinks([vCharacterRoot, vAnimator]);

    /// <summary>Called by the stage in the frame in which it makes the view.</summary>
    public void OnCreatePlayer(Stage pStage, VuzaPlayer pVuzaPlayer)
    {
        aStage = pStage;
        aVuzaPlayer = pVuzaPlayer;
        Enabled = true;
        _Follow();

        var ui = pStage.vUi;
        aHud = ui.vPlayerHuds[pVuzaPlayer.aPlayerIdx];
        aHud.Init(pVuzaPlayer);
        aHeightSlider = ui.vPlayerHeightSliders[pVuzaPlayer.aPlayerIdx];
        aHeightSlider.Init(pVuzaPlayer);
        if (pVuzaPlayer.aIsNetworkUpdating || pVuzaPlayer.aIsBot)
        {
            aIndicator = ui.vPlayerIndicators[pVuzaPlayer.aPlayerIdx];
            aIndicator.ShowIndicator(true);
        }

        pVuzaPlayer.aOnDieDelegate = _OnDie;
    }

    /// <summary>Called when all players are ready: from then on the view knows whether it is the player's own.</summary>
    public void SetVuzaPlayerSync(VuzaPlayerSync pVuzaPlayerSync)
    {
        aVuzaPlayerSync = pVuzaPlayerSync;
        aIsControlPlayer = pVuzaPlayerSync is { aIsNetworkUpdating: false, aIsBot: false };
        aIsBot = pVuzaPlayerSync.aIsBot;
    }

    protected override void OnUpdate() => _Follow();

    private void _Follow() => Transform.Position = new(aVuzaObject.aCoordX / 1000f, aVuzaObject.aCoordY / 1000f, 0);

    /// <summary>Called once before the race: makes the effects ahead.</summary>
    public void PreCreatePrefabs(bool pFullPreload)
    {
    }

    /// <summary>Called at the start of the race for each opponent, who is seen through for a moment.</summary>
    public void DoChangeOppAlphaMaterial()
    {
    }

    public void ShowControlUi(bool pIsShowGauge, bool pIsCutscene)
    {
        if (!aStage.vUi.aIsPopUp)
            aHud.ShowGauge(pIsShowGauge);
    }

    public void PlaySoundOneShot(AudioSource? pAudioSource, AudioClip? pAudioClip)
    {
        if (pAudioClip is not null)
            pAudioSource?.PlayOneShot(pAudioClip);
    }

    /// <summary>The run is over: by the stage for the player himself, by his event for somebody at another machine.</summary>
    public void ShowGameOverAction()
    {
        isDead = true;
        aVuzaPlayerSync?.aOnVuzaPlayerGameOverDelegate?.Invoke(aVuzaPlayer);
    }

    /// <summary>The stage has shown the end of the player's own run long enough.</summary>
    public void StopGameOverAction()
    {
    }

    /// <summary>The match is over. The height is that of the other player, the flag asks for the cutscene of the end of time.</summary>
    public void PlayGameOverEvent(int pHeight, bool pIsCutscene, USEROUTTYPE pOtherOutType)
    {
        if (isDead)
            return;
        bool isWin = pOtherOutType == USEROUTTYPE.EXITROOM || aVuzaPlayer.aMaxJumpHeight >= pHeight && aUserOutType == USEROUTTYPE.NONE;
        vAnimator.SetTrigger(isWin ? "IsWin" : "IsLose");
    }

    private void _OnDie()
    {
        if (!aIsBot)
            return;
        ShowGameOverAction();
        aStage.aVuzaProtocol.SyncEvent(SyncEventType.BotDead, aVuzaPlayer.aPlayerIdx, 0);
    }
}
