using Climbrace.Game.App;

namespace Climbrace.Game.Battle;

/// <summary>The end-of-match overlay: the time-up ribbon, then the verdict with confetti or a rain cloud.</summary>
public sealed class StageUIPVPOverPopUp_UGUI : Component
{
    private const double cGameOverDelay = .02;

    // Seconds until the verdict. The close-up settles and the opponent's final height arrives in that time.
    private const double cVerdictDelay = .6;

    // After giving up, the record and its message have to be read first.
    private const double cGiveUpVerdictDelay = 1.2;

    // In world units: behind the characters, and level with a character's chest.
    private static readonly Vector3 cBackdropOffset = new(0, .16f, .01f);

    // The cloud's offset from the local player's head, or from the verdict if the opponent is shown instead.
    private static readonly Vector3 cCloudOverCharacter = new(0, 70, 0);
    private static readonly Vector3 cCloudOverVerdict = new(-220, 120, 0);

    public StageUi_UGUI vUi = null!;

    // Each text is shown and hidden together with its parent, the backing image.
    public Text vHeight = null!;
    public Text vGameOver = null!;

    /// <summary>The shade and the rays. They are in the course's space, so the characters stay bright.</summary>
    public SceneObject vBackdrop = null!;

    public SceneObject vRays = null!;
    public SceneObject vConfetti = null!;
    public SceneObject vRainCloud = null!;

    private Stage aStage => vUi.vStage;

    /// <summary>False for a player who was out early and has been watching the opponent since.</summary>
    private bool aIsOwnPlayerShown => aStage.aViewPlayer == aStage.aControlPlayer;

    /// <summary>False if the close-up shows the opponent or the local player's tombstone.</summary>
    private bool aCanCelebrate => aIsOwnPlayerShown && aStage.aControlPlayer is { isDead: false };

    protected override void OnCreate() =>
        this.CheckLinks([vUi, vHeight, vGameOver, vBackdrop, vRays, vConfetti, vRainCloud]);

    protected override void OnEnable()
    {
        _BoardOf(vGameOver).Active = false;
        _BoardOf(vHeight).Active = false;
        Run(_Show());
    }

    protected override void OnLateUpdate()
    {
        if (aStage.aViewPlayer is not { } player)
            return;
        vBackdrop.Transform.Position = player.aFinalPosition + cBackdropOffset;
        if (aIsOwnPlayerShown)
            _PlaceCloud(vUi.GetUiPosition(player.aFinalTop), cCloudOverCharacter);
        else
            _PlaceCloud(_BoardOf(vHeight).Transform.Position, cCloudOverVerdict);
    }

    private void _PlaceCloud(Vector3 pAnchor, Vector3 pOffset) =>
        vRainCloud.Transform.LocalPosition = Transform.ToLocal(pAnchor) with { Z = 0 } + pOffset;

    private IEnumerator _Show()
    {
        yield return new Wait(cGameOverDelay);
        aStage.stagePlayerSkillControl.vSkillBanner?.Object.Active = false; // at the same position
        _BoardOf(vGameOver).Active = vUi.aIsTimeUp;
        while (!_CanJudge())
            yield return null;
        yield return new Wait(aStage.aIsGiveUp ? cGiveUpVerdictDelay : cVerdictDelay);

        // The lobby server may answer seconds later, and never for a tutorial match.
        var verdict = aStage.GetVerdict();
        _ShowVerdict(verdict, aStage.aControlPlayer?.aVuzaPlayer.aRecordHeight ?? 0);
        // The result screen follows with a fanfare, which this must not anticipate.
        string sound = verdict switch
        {
            MatchVerdict.Win when aCanCelebrate => "FX_POPPERS",
            MatchVerdict.Lose => "FX_RAIN_CLOUD",
            _ => "FX_NOTICE",
        };
        SoundManager.main?.PlayFx(new AssetInfo(sound, "Sounds0"));

        // Until the official result arrives, the lobby client still holds that of the previous match.
        while (!aStage.aIsReceiveGameOver)
        {
            // The opponent's last events can change it, too.
            var latest = aStage.GetVerdict();
            if (latest != verdict)
                _ShowVerdict(latest, aStage.aControlPlayer?.aVuzaPlayer.aRecordHeight ?? 0);
            verdict = latest;
            yield return null;
        }
        if (aStage.aOfficialResult is { } result)
            _ShowVerdict(result.aVerdict, result.aOwn.aHeight);
    }

    /// <summary>
    /// Without a connection the server may have given the player up, and the opponent may have climbed on. That arrives
    /// soon after the reconnect.
    /// </summary>
    private bool _CanJudge() => aStage.aVuzaProtocol.aIsNetworkOK || aStage.aIsGiveUp || aStage.aIsReceiveGameOver;

    private void _ShowVerdict(MatchVerdict pVerdict, int pHeight)
    {
        vUi.HideGameOverRecord();
        aStage.ShowOutcome(pVerdict);
        if (_IsLeagueMatch())
            vHeight.Write($"{pHeight} M");
        else
            vHeight.Localize(() => $"{LocalizingTable.get.GetLocalizingText($"Ui_Verdict_{pVerdict}")}  {pHeight} M");
        vHeight.Tinted(pVerdict == MatchVerdict.Win ? Theme.Gold : Theme.White);
        _BoardOf(vHeight).Active = true;
        vBackdrop.Active = true;
        vRays.Active = pVerdict != MatchVerdict.Lose && aCanCelebrate;
        vConfetti.Active = pVerdict == MatchVerdict.Win && aCanCelebrate;
        vRainCloud.Active = pVerdict == MatchVerdict.Lose;
    }

    private static bool _IsLeagueMatch() => GameManager.main.aMatchMode == MatchMode.Ranking;

    private static SceneObject _BoardOf(Text pText) => pText.Transform.Parent!.Object;
}
