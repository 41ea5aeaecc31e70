namespace Climbrace.Game.Battle;

/// <summary>Covers the play field and turns touches into jumps.</summary>
public sealed class StageChargeArea : Component, IPressable
{
    public Stage vStage = null!;

    private bool mFirstTouch;

    // Touches during a tutorial message are dropped, not queued.
    private bool aIsListening =>
        vStage is { aVuzaProtocol.aIsPlayStarted: true, aTutorialPause: false, aTutorialTouch: false };

    private static bool aIsCharging => GameConfig.get.aGameInputType == GameInputType.Charge;

    protected override void OnCreate() => this.CheckLinks([vStage]);

    public void OnPointerDown(Pointer pPointer)
    {
        if (!aIsListening)
            return;

        if (!mFirstTouch)
        {
            mFirstTouch = true;
            vStage.aControlPlayer?.aHud.vMyPlayerArrow?.Get<Animator>()?.SetTrigger("TouchStart");
            HideTutorialTouch();
        }
        if (aIsCharging)
            StartJumpCharge();
        else
            Jump();
    }

    public void OnPointerUp(Pointer pPointer)
    {
        if (aIsListening && aIsCharging)
            Jump();
    }

    public void Jump() => vStage.aVuzaProtocol.Input_Jump();

    public void StartJumpCharge() => vStage.aVuzaProtocol.Input_Charge();

    public void HideTutorialTouch() => vStage.vUi.HideTutorialTouch();

    /// <summary>Whether a touch has been accepted in this scene.</summary>
    public bool GetFirstTouch() => mFirstTouch;
}
