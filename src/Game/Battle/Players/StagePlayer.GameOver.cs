using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The end of the climber's run, and of the match.</summary>
public sealed partial class StagePlayer
{
    // The tomb stands in the middle of the course.
    private const float cTombX = 1;

    // Farther down there may be no course on the screen.
    private const float cMaxDropDistance = 1.2f, cDropGravity = 12;

    /// <summary>Played below the climber: 2 when the time is up, 3 when he dies.</summary>
    public Director?[] vCutscenes = [];
    public int vTimeUpCutsceneIdx = 2, vFlameTouchCutsceneIdx = 3;

    public bool vIsTestDisableCutscene;

    /// <summary>The state that shows his death.</summary>
    public string vFlameTouchGameOverActionName = "Die";

    public StagePlayerTombStone? tombStone;

    public bool isDead { get; private set; }

    private StagePlayerTombStone? mTombStone;

    private bool aHasDiedInRace => aVuzaPlayer.aGameOverState is VuzaPlayer.GameOverState.Falling or VuzaPlayer.GameOverState.FlameTouch;

    /// <summary>Made now, so that none is made in the race.</summary>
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

    /// <summary>Only the player's own view takes the camera.</summary>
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

        if (!aIsBot)
        {
            aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.UserGameOver);
            return;
        }
        ShowGameOverAction();
        aStage.aVuzaProtocol.SyncEvent(SyncEventType.BotDead, aVuzaPlayer.aPlayerIdx, 0);
        aStage.CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType.BotGameOver);
    }

    /// <summary>The run is over: told by the stage to the player's own view, by his event to that of somebody at another machine.</summary>
    public void ShowGameOverAction()
    {
        if (aIsControlPlayer)
            _ShowOwnGameOver();
        else
            _ShowOtherGameOver();

        ShowBuffEffect(false);
        if (aHasDiedInRace)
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
        if (aHasDiedInRace && aStage.vMyDeadAudioClip is { } clip)
            SoundManager.main?.PlayFx(clip);
        aStage.vUi.ShowGameOverRecord(aVuzaPlayer.aRecordHeight);
    }

    private void _ShowOtherGameOver()
    {
        // Of somebody at another machine nobody has said yet that he dies.
        if (!aIsBot)
            _OnDie();
        if (aHasDiedInRace && aStage.vOppDeadAudioClip is { } clip)
            SoundManager.main?.PlayFx(clip);
        if (_FindDeathCamera() is { } camera)
            aStage.vUi.ShowGameOverOther(
                camera.Transform, aVuzaPlayer.aPlayerIdx, aVuzaPlayer.aPlayerName, aVuzaPlayer.aRecordHeight,
                pTutorial: aIsBot && aStage.vUi.TutorialBotDieInfo());
    }

    private Camera? _FindDeathCamera() =>
        vFlameTouchCutsceneIdx < vCutscenes.Length ? vCutscenes[vFlameTouchCutsceneIdx]?.Object.InChildren<Camera>(includeInactive: true) : null;

    /// <summary>The stage has shown the end of the player's own run long enough.</summary>
    public void StopGameOverAction()
    {
        aStage.vView.vPlayerSkillFading.FadeOut(pIsFadeOut: false, pActive: true);
        bool isTimeUp = aVuzaPlayer.aGameOverState == VuzaPlayer.GameOverState.TimeUp;
        if (aHasDiedInRace)
            StopCutscene(vFlameTouchCutsceneIdx);
        else if (isTimeUp)
            StopCutscene(vTimeUpCutsceneIdx);
        if (!isTimeUp)
            aStage.vUi.ShowObserverMsg(aVuzaPlayer.aPlayerIdx);
    }

    /// <summary>The match is over. The height is that of the other player, the flag asks for the cutscene of the end of time.</summary>
    public void PlayGameOverEvent(int pHeight, bool pIsCutscene, USEROUTTYPE pOtherOutType)
    {
        vSuperSkill?.OnInterrupted();
        vHyperSkill?.OnInterrupted();
        if (vAnimator.IsInitialised && !isDead)
        {
            bool isWin = pOtherOutType == USEROUTTYPE.EXITROOM || aVuzaPlayer.aMaxJumpHeight >= pHeight && aUserOutType == USEROUTTYPE.NONE;
            vAnimator.SetTrigger(isWin ? "IsWin" : "IsLose");
            Run(_DropToPlatform());
        }
        if (pIsCutscene)
            PlayCutscene(vTimeUpCutsceneIdx);
        aHud.vMyPlayerArrow.Active = false;
        aHud.HideDirectionArrow();

        if (aIsControlPlayer)
            aStage.stagePlayerSkillControl.DeactivePlayerFadeScreen();
        else
            ExitOppSkillEvent();
        if (aStage.aControlPlayer is { } own)
            aStage.vUi.ShowGameOverRecord(own.aVuzaPlayer.aRecordHeight);
    }

    /// <summary>The race may have stopped him in the air. Nobody cheers there, so his figure comes down to the next platform.</summary>
    private IEnumerator _DropToPlatform()
    {
        var body = aVuzaObject;
        if (body.aIsBottomLanding || aVuzaRoom.aMap.SearchNextHighestStaticPlatform(body.aCoordX, body.aCoordY, body.aBottomPlatform) is not { } ground)
            yield break;
        float way = (body.aCoordY - ground.aHeightY) * CoordXY.cToWorld, fallen = 0;
        for (float speed = 0; fallen < way && way < cMaxDropDistance;)
        {
            speed += cDropGravity * HostTime.Delta;
            fallen = Math.Min(fallen + speed * HostTime.Delta, way);
            vCharacterRoot.LocalPosition = new(0, -fallen, 0);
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

    /// <summary>Raises the tomb where the climber has vanished, with his name beside it.</summary>
    public void GenerateTombStone()
    {
        _CreateTomb();
        if (mTombStone is null)
            return;
        mTombStone.Object.Active = true;
        mTombStone.Transform.Position = mTombStone.Transform.Position with { X = cTombX };
        var place = aStage.vUi.GetUiPosition(mTombStone.UiPos.Transform.Position);
        aHud.TransInfoRootDie(new(place.X, place.Y));
    }
}
