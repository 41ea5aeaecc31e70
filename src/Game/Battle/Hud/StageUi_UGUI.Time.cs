using Climbrace.Game.App;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// The match clock: the countdown, the remaining time and the last ten seconds.
public sealed partial class StageUi_UGUI
{
    // Delay of the characters' entrance and duration of each countdown number, in seconds.
    private const double cStartAnimDelay = .15;
    private const double cCountTime = .66;

    // The warning blink, in milliseconds. The second half of each cycle is red.
    private const int cBlinkCycle = 1000;
    private const int cBlinkOn = 500;

    private const int cEndCountTime = 11_999;

    public SceneObject vTimeAttackModeObject = null!;
    public Image vNormalLabTimeSprite = null!;
    public Image vWarningLabTimeSprite = null!;
    public Color vNormalLabTimeColor = Color.White;
    public Color vWarningLabTimeColor = Color.Parse("#ff5555");
    public float vWarningPromptSpeed = 1.5f;
    public Text vLapTimeLabel = null!;
    public StageGameEndCounter stageGameEndCounter = null!;

    /// <summary>Parent of the images 3, 2, 1 and GO.</summary>
    public SceneObject vGameStartCount = null!;

    public bool aIsTimeUp { get; private set; }

    /// <summary>True once the countdown before the race has finished.</summary>
    public bool aIsStartCountEnd { get; private set; }

    /// <summary>True once the count of the last ten seconds has started.</summary>
    public bool isStartEndCount { get; private set; }

    private int mStageLimitTime;
    private bool mIsWarningLapTimeLast;
    private bool mIsWarningBgmStatus;
    private Routine? mStartCountRoutine;

    private void _InitLapTime()
    {
        mStageLimitTime = GameManager.main.vUserData.IsClearTutorial()
            ? GameConfig.get.aTimeAttackModeTimeLimit
            : GameConfig.get.aTutorialLimitTime;
        _ShowTime(mStageLimitTime);
    }

    private void _ShowTime(int pMilliseconds) =>
        vLapTimeLabel.Write($"{pMilliseconds / 1000:D3}:{pMilliseconds % 1000 / 10:D2}");

    /// <summary>Called when all players are ready.</summary>
    public void ShowGameMode()
    {
        vTimeAttackModeObject.Active = GameManager.main.aGameMode is GameMode.TimeAttack or GameMode.Tutorial;
        _ShowWarning(mIsWarningLapTimeLast);
    }

    /// <summary>Called every frame of the race with the elapsed milliseconds.</summary>
    public void UpdateLapTime(int pPlayTime)
    {
        int left = Math.Max(mStageLimitTime - pPlayTime, 0);
        aIsTimeUp = left == 0;
        _ShowTime(left);
        if (left > GameConfig.get.aTimeAttackModeWarningTime)
            return;

        bool isRed = (int)(left * vWarningPromptSpeed) % cBlinkCycle > cBlinkOn;
        if (isRed != mIsWarningLapTimeLast)
            _ShowWarning(isRed);

        if (!mIsWarningBgmStatus)
        {
            mIsWarningBgmStatus = true;
            SoundManager.main?.PlayFx(new AssetInfo("30SEC_ALARM", "Sounds0"));
            Logger.Log($"mIsWarningBgmPlayer={mIsWarningBgmStatus}");
        }

        if (left <= cEndCountTime && isRed && !isStartEndCount)
        {
            isStartEndCount = true;
            stageGameEndCounter.GameOverCountStart();
        }
    }

    private void _ShowWarning(bool pIsWarning)
    {
        mIsWarningLapTimeLast = pIsWarning;
        vNormalLabTimeSprite.Object.Active = !pIsWarning;
        vWarningLabTimeSprite.Object.Active = pIsWarning;
        vLapTimeLabel.Color = pIsWarning ? vWarningLabTimeColor : vNormalLabTimeColor;
    }

    /// <summary>Whether the time is nearly up, which raises the music's pitch.</summary>
    public bool IsWarningBgmStatus() => mIsWarningBgmStatus;

    /// <summary>
    /// Runs the countdown and the characters' entrance, then starts the music. If a player has left already, only the
    /// entrance.
    /// </summary>
    public void StartReadyCount()
    {
        Scenes.FindOfType<LoadingFlashPanel>()?.StartFadeOutLoading();
        if (vStage.aVuzaProtocol.aGameState != StageProtocol.GameState.Finish)
            mStartCountRoutine = Run(_Count());
        RunLater(vStage.StartAnimPlay, cStartAnimDelay);
    }

    private void _StopStartCount()
    {
        if (aIsStartCountEnd)
            return;
        mStartCountRoutine?.Stop();
        vGameStartCount.Active = false;
        vStage.StartScreenOff();
    }

    private IEnumerator _Count()
    {
        var numbers = vGameStartCount.Transform;
        int last = numbers.ChildCount - 1;
        vGameStartCount.Active = true;
        for (int i = 0; i <= last; i++)
        {
            // On a slow connection the race can start before the countdown has finished.
            if (i < last && vStage.aVuzaProtocol.aIsPlayStarted)
                continue;
            if (i == last)
                vStage.StartScreenOff();
            for (int other = 0; other <= last; other++)
                numbers.Child(other).Object.Active = other == i;
            if ((i == last ? vStage.vCountGoAudioClip : vStage.vCount321AudioClip) is { } sound)
                SoundManager.main?.PlayFx(sound);
            yield return new Wait(cCountTime);
        }

        InitStageRankingPanel();
        vStage.vPlay.PlayBgm();
        vGameStartCount.Active = false;
        aIsStartCountEnd = true;
    }
}
