/*
 * Shortens a box's wait after a rewarded video and animates the time saved. OnClickWatchAd starts
 * the video, and the service reports its end through a delegate that is subscribed only while the
 * popup is enabled. A finished video leads to a server request; its reply updates the user's data
 * and starts _PlayCutEffect, which runs the bars back and then refreshes or closes the popup.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;

namespace Climbrace.Game.Economy;

// The rewarded video that shortens the wait, and the animation of the time it saves.
public sealed partial class PopupOpenTreasureBox
{
    private const float cZoomedScale = 1.3f;

    public Button vWatchAdBtn = null!;

    /// <summary>Holds <see cref="vReduceCooltime"/>, the time that a video saves.</summary>
    public SceneObject vAdMsg = null!;

    public Text vReduceCooltime = null!;
    public SceneObject vLoading = null!;

    /// <summary>The gold bar behind the main one, which shows the saved time running out.</summary>
    public Slider fxSlider = null!;

    /// <summary>Grows while the saved time runs out.</summary>
    public SceneObject rayOutRoot = null!;

    // Null while the game shuts down.
    private static GameFyber? aVideoService => GameManager.main?.vFyber;

    protected override void OnEnable()
    {
        base.OnEnable();
        // Must stay paired with the removal in OnDisable, or reopening the popup would send the
        // request twice for one video. Without a service the line does nothing.
        aVideoService?.aOnRewardedVideoFinishedDelegate += _OnRewardedVideoReduceCooltimeFinished;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        aVideoService?.aOnRewardedVideoFinishedDelegate -= _OnRewardedVideoReduceCooltimeFinished;
    }

    public void OnClickWatchAd()
    {
        vLoading.Active = true;
        Run(AdFlow.ShowVideo(this, vLoading, GameFyber.RewardedVideoType.TreasureBox));
    }

    private void _OnRewardedVideoReduceCooltimeFinished(bool pIsFinished)
    {
        Logger.Log($"The treasure box's video ended; finished: {pIsFinished}");
        vLoading.Active = false;
        // Keeps the selected line in a local, so the reply below still concerns the same box if
        // the selection changes meanwhile.
        if (!pIsFinished || mSelectedData is not { } line)
            return;

        GameManager.main.vHttpNetwork.Request_TreasureBoxWatchAd(line.vLineID, (error, reply) =>
        {
            if (error != GameNetworkProtocol.cERROR_SUCCESS)
            {
                Logger.Log($"The video for box line {line.vLineID} was refused: {error}");
                return;
            }

            // Read before the reply is applied, because that may move the end time and the
            // animation needs both values.
            var oldEnd = line.vCooltime;
            aUser.OnRecvWatchAdFlag(reply);
            aVideoService!.SetActiveRewardedVideoType(GameFyber.RewardedVideoType.None);
            // The reply can arrive after the popup has closed. The data is updated either way;
            // only the animation is skipped.
            if (IsActiveAndEnabled)
                Run(_PlayCutEffect(line, oldEnd));
        });
    }

    private IEnumerator _PlayCutEffect(GameUserData.GameBoxRewardData pLine, DateTime pOldEnd)
    {
        var tutorial = GameManager.main.vTutorialMgr;
        tutorial.CreateClickLockObject();
        mIsTimerStopped = true;
        vIgnoreBackBtn = true;
        vAdMsg.Active = false;
        // The finally block gives back the back key and removes the click lock even if the
        // animation ends early.
        try
        {
            yield return _RunBarBack(pOldEnd - aUser.aServerUTCTime, pLine.vCooltime - aUser.aServerUTCTime);
        }
        finally
        {
            vIgnoreBackBtn = false;
            tutorial.DestroyClickLockObject();
        }

        if (pLine.aIsCoolTime)
            Init(pLine.vLineID, vBoxImg.Sprite);
        else
            OnClickDestroy();
    }

    private IEnumerator _RunBarBack(TimeSpan pOldRemaining, TimeSpan pNewRemaining)
    {
        float from = vRemainTimeSlide.Value;
        // The fraction can fall below zero once the new end has passed, so it is clamped.
        float to = Math.Max(0, aRemainingFraction);
        fxSlider.Value = from;
        fxSlider.Object.Active = true;
        yield return Sequence.Animate(pSeconds: 1 / 6f, t =>
        {
            vRemainTimeSlide.Value = float.Lerp(from, to, t);
            rayOutRoot.Scaled(float.Lerp(1, cZoomedScale, t));
        });
        yield return new Wait(.5);

        // The main bar has already dropped, for example from .8 to .3. The gold bar now drains
        // over the same stretch while the text counts down in step.
        yield return Sequence.Animate(pSeconds: 1, t =>
        {
            vRemainTimeText.WriteTime(pOldRemaining + (pNewRemaining - pOldRemaining) * t);
            fxSlider.Value = float.Lerp(from, to, t);
        });
        fxSlider.Object.Active = false;
        yield return new Wait(.2);

        yield return Sequence.Animate(pSeconds: .1f, t => rayOutRoot.Scaled(float.Lerp(cZoomedScale, 1, t)));
    }
}
