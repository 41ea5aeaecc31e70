using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Presentation of the player's death and of the end of the match.
public sealed partial class StagePlayer
{
    // The tombstone is centred on the course.
    private const float cTombX = 1;

    // A platform farther below may be off screen.
    private const float cMaxDropDistance = 1.2f;
    private const float cDropGravity = 12;

    /// <summary>Cutscene templates, instantiated as children: index 2 for time up, 3 for death.</summary>
    public Director?[] vCutscenes = [];
    public int vTimeUpCutsceneIdx = 2;
    public int vFlameTouchCutsceneIdx = 3;

    public bool vIsTestDisableCutscene;

    /// <summary>The animator state of the death animation.</summary>
    public string vFlameTouchGameOverActionName = "Die";

    public StagePlayerTombStone? tombStone;

    public bool isDead { get; private set; }

    private StagePlayerTombStone? mTombStone;
    private bool? mIsWinner;

    /// <summary>The character, or the tombstone that has replaced it.</summary>
    public Vector3 aFinalPosition => mTombStone is { Object.Active: true } tomb
        ? tomb.Transform.Position
        : vCharacterRoot.Position;

    /// <summary>A point just above the character, or above the tombstone that has replaced it.</summary>
    public Vector3 aFinalTop => mTombStone is { Object.Active: true } tomb
        ? tomb.UiPos.Transform.Position
        // The HUD anchor stays behind when a character that was stopped in mid-air drops to a platform.
        : vHudRoot.Position + vCharacterRoot.LocalPosition;

    /// <summary>Instantiates the cutscenes up front, so that none is created during the race.</summary>
    private void _CreateCutscenes()
    {
        for (int i = 0; i < vCutscenes.Length; i++)
        {
            if (vCutscenes[i] is not { } template)
                continue;
            var cutscene = vCutscenes[i] = Scenes.Instantiate(template, Transform);
            cutscene.Transform.Place(new(0, i == 0 ? -.02f : 0, 0), Quaternion.Identity, Vector3.One);
        }
    }

    /// <summary>Does nothing for opponents: only the local player's cutscenes take over the camera.</summary>
    public void PlayCutscene(int pCutsceneIdx)
    {
        if (vIsTestDisableCutscene || !aIsControlPlayer)
            return;
        if (pCutsceneIdx < vCutscenes.Length && vCutscenes[pCutsceneIdx] is { } cutscene)
            cutscene.Play();
        else
            Logger.LogError($"vCutscenes[{pCutsceneIdx}] is empty - {this}");
    }

    public void StopCutscene(int pCutsceneIdx) => vCutscenes[pCutsceneIdx]?.Stop();

    private void _OnDie()
    {
        isDead = true;
        PlaySound(vPlatformAudioSource, null);
        PlaySoundOneShot(vCharacterAudioSource, vDieAudioClip);
        _ReleaseNotifications();
        _InterruptSkills();

        if (!aIsBot)
        {
            aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.UserGameOver);
            return;
        }
        ShowGameOverAction();
        aStage.aVuzaProtocol.SyncEvent(SyncEventType.BotDead, aVuzaPlayer.aPlayerIdx, 0);
        aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.BotGameOver);
    }

    /// <summary>
    /// Shows the end of the run. The stage calls it for the local player, a sync event for a remote one.
    /// </summary>
    public void ShowGameOverAction()
    {
        if (aIsControlPlayer)
            _ShowOwnGameOver();
        else
            _ShowOtherGameOver();

        ShowBuffEffect(false);
        if (aVuzaPlayer.aIsDead)
        {
            vAnimator.Play(vFlameTouchGameOverActionName);
            PlayCutscene(vFlameTouchCutsceneIdx);
        }
        aVuzaPlayerSync?.aOnVuzaPlayerGameOverDelegate?.Invoke(aVuzaPlayer);
    }

    private void _ShowOwnGameOver()
    {
        ShowControlUi(pIsShowGauge: false, pIsCutscene: false);
        aHud.vMyPlayerArrow.Active = false;
        if (aVuzaPlayer.aIsDead && aStage.vMyDeadAudioClip is { } clip)
            SoundManager.main?.PlayFx(clip);
        aStage.vUi.ShowGameOverRecord(aVuzaPlayer.aRecordHeight);
    }

    private void _ShowOtherGameOver()
    {
        // The simulation raises no death notification for a remote player.
        if (!aIsBot)
            _OnDie();
        aStage.vUi.UpdateSystemMessage($"{aVuzaPlayer.aPlayerName} is dead", cSystemMessageTime);
        if (aVuzaPlayer.aIsDead && aStage.vOppDeadAudioClip is { } clip)
            SoundManager.main?.PlayFx(clip);
        if (_FindDeathCamera() is { } camera)
            aStage.vUi.ShowGameOverOther(
                camera.Transform, aVuzaPlayer.aPlayerIdx, aVuzaPlayer.aPlayerName, aVuzaPlayer.aRecordHeight,
                pTutorial: aIsBot && aStage.vUi.TutorialBotDieInfo());
    }

    private Camera? _FindDeathCamera() =>
        vFlameTouchCutsceneIdx < vCutscenes.Length
            ? vCutscenes[vFlameTouchCutsceneIdx]?.Object.InChildren<Camera>(includeInactive: true)
            : null;

    /// <summary>
    /// Ends the local player's game-over presentation. The close-up stays until the scene ends if there is no
    /// opponent to watch.
    /// </summary>
    public void StopGameOverAction()
    {
        aStage.vView.vPlayerSkillFading.FadeOut(pIsFadeOut: false, pActive: true);
        if (aVuzaPlayer.aIsDead && aStage.aCanWatchOpponent)
            StopCutscene(vFlameTouchCutsceneIdx);

        // After a time-up the close-up stays, with the verdict, until the scene ends.
        if (aVuzaPlayer.aGameOverState != VuzaPlayer.GameOverState.TimeUp)
            aStage.vUi.ShowObserverMsg(aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>Ends the run's presentation when the match is over. The flag starts the time-up cutscene.</summary>
    public void PlayGameOverEvent(bool pIsCutscene)
    {
        _ReleaseNotifications(); // a late finish event replays the run behind the final pose
        _InterruptSkills();
        StopPlaySounds();
        if (vAnimator.IsInitialised && !isDead)
            Run(_DropToPlatform());
        if (pIsCutscene)
            PlayCutscene(vTimeUpCutsceneIdx);
        aHud.vMyPlayerArrow.Active = false;
        aHud.HideDirectionArrow();

        if (aIsControlPlayer)
        {
            aStage.stagePlayerSkillControl.DeactivePlayerFadeScreen();
            aStage.vView.ResetEventCamera(0);
        }
        else
        {
            ExitOppSkillEvent();
        }
        if (aStage.aControlPlayer is { } own)
            aStage.vUi.ShowGameOverRecord(own.aVuzaPlayer.aRecordHeight);
    }

    private void _InterruptSkills()
    {
        vSuperSkill?.OnInterrupted();
        vHyperSkill?.OnInterrupted();
    }

    /// <summary>Shows the winner's or the loser's pose, unless it is already shown.</summary>
    public void ShowOutcome(bool pIsWinner)
    {
        if (pIsWinner == mIsWinner || isDead || !vAnimator.IsInitialised)
            return;
        mIsWinner = pIsWinner;
        vAnimator.SetTrigger(pIsWinner ? "IsWin" : "IsLose");
    }

    /// <summary>Lowers a character that was stopped in mid-air onto the platform below, for its final pose.</summary>
    private IEnumerator _DropToPlatform()
    {
        var body = aVuzaObject;
        if (body.aIsBottomLanding
            || aVuzaRoom.aMap.SearchNextHighestStaticPlatform(
                body.aCoordX, body.aCoordY, body.aBottomPlatform) is not { } ground)
            yield break;
        float distance = (body.aCoordY - ground.aHeightY) * CoordXY.cToWorld, fallen = 0;
        for (float speed = 0; fallen < distance && distance < cMaxDropDistance;)
        {
            speed += cDropGravity * HostTime.Delta;
            fallen = Math.Min(fallen + speed * HostTime.Delta, distance);
            vCharacterRoot.LocalPosition = vCharacterRoot.LocalPosition with { Y = -fallen };
            yield return null;
        }
    }

    private void _CreateTomb()
    {
        if (tombStone is null || mTombStone is not null)
            return;
        mTombStone = Scenes.Instantiate(tombStone, Transform);
        mTombStone.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        mTombStone.Transform.Rotation = Quaternion.Identity;
        mTombStone.Object.Active = false;
    }

    /// <summary>
    /// Shows the tombstone at the height where the character vanished, with the player's name beside it.
    /// </summary>
    public void GenerateTombStone()
    {
        _CreateTomb();
        if (mTombStone is null)
            return;
        mTombStone.Object.Active = true;
        mTombStone.Transform.Position = mTombStone.Transform.Position with { X = cTombX };
        var position = aStage.vUi.GetUiPosition(mTombStone.UiPos.Transform.Position);
        aHud.TransInfoRootDie(new(position.X, position.Y));
    }
}
