using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// Points the camera, the map view and the clock at one player.
public sealed partial class Stage
{
    /// <summary>The room of the followed player.</summary>
    public VuzaRoom? aVuzaRoom { get; private set; }

    public StagePlayer? aViewPlayer { get; private set; }

    private bool mIsUpdateScrollView;
    private bool mIsResetScrollView;

    protected override void OnLateUpdate()
    {
        if (!aVuzaProtocol.aIsPlayStarted || aViewPlayer is null || aTutorialPause)
            return;

        var player = aViewPlayer.aVuzaPlayer;
        if (mIsUpdateScrollView)
        {
            var direction = player.aIsPlayCenterIsDown ? StageView.ScrollDirection.Down : StageView.ScrollDirection.Up;
            vView.UpdateScrollView(aViewPlayer.Transform.Position.Y, direction, mIsResetScrollView);
            mIsResetScrollView = false;
        }

        if (!vUi.aIsMatchOver)
            _UpdateClock();
    }

    private void _UpdateClock()
    {
        if (aServerStartTime == default)
            return; // the match has ended before the race began
        if (GameManager.main.aGameMode == GameMode.Tutorial)
            vUi.UpdateLapTime(aViewPlayer!.aVuzaPlayer.aPlayTime);
        else if (GameManager.main.aGameMode == GameMode.TimeAttack)
            vUi.UpdateLapTime(aServerPlayTime);
    }

    /// <summary>
    /// Makes the camera, the map view and the scene's audio sources follow a player. Ignored while the local
    /// player's game over is still on screen.
    /// </summary>
    public void SetViewPlayer(StagePlayer? pPlayer)
    {
        if (pPlayer is null || mIsShowingGameOver)
            return;
        aVuzaRoom = pPlayer.aVuzaRoom;
        vMap.Load(aVuzaRoom.aMap);
        mIsResetScrollView |= aViewPlayer is not null;
        aViewPlayer = pPlayer;
        mIsUpdateScrollView = true;
        pPlayer.vCharacterAudioSource = vCharacterAudioSource;
        pPlayer.vPlatformAudioSource = vPlatformAudioSource;
        pPlayer.vItemAudioSource = vItemAudioSource;
    }
}
