using System.Collections.Frozen;
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using Climbrace.Game.Matching;
using Climbrace.Kit.Screens;
using static Climbrace.Rules.Sim.VuzaPlayer;

namespace Climbrace.Kit;

/// <summary>
/// Compares what an online match shows with its simulation, in every frame. A view may lag behind for as long as its
/// transition takes; after that the frame throws an exception.
/// </summary>
public sealed class RaceCheck : Component
{
    /// <param name="tolerance">How long the fault may last, in seconds of game time.</param>
    private sealed class Rule(string fault, double tolerance, Func<bool> isBroken)
    {
        private double _brokenFor;

        public string Fault => fault;

        public bool Fails()
        {
            _brokenFor = isBroken() ? _brokenFor + HostTime.Delta : 0;
            return _brokenFor > tolerance;
        }
    }

    // The test of the texts is slow and allocates, so few enough frames run it to keep the benchmarks valid.
    private const int FramesPerTextCheck = 300;

    // On a slow connection the race starts during the characters' entrance.
    private const int EntranceMilliseconds = 1500;

    // In world units. An opponent this close to the edge may have an arrow or not.
    private const float ArrowMargin = .15f;

    private static readonly FrozenSet<string> GroundPoses = FrozenSet.Create(
        "Walk", "WalkMud", "WalkBelt", "WalkLeft", "WalkRight", "TurnLeft", "TurnRight", "Land", "StepOut");

    private static readonly FrozenSet<string> AirPoses = FrozenSet.Create(
        "JumpUp", "SpringJump", "Rise", "JumpUpPassive", "Top", "Fall", "FallFar", "PreLand", "SkillEnd", "WarpEnd");

    private readonly Stage _stage;
    private readonly Rule[] _rules;
    private (int Own, int Rival) _heights;
    private MatchVerdict? _official;
    private bool _wasTextCovered;

    private RaceCheck(Stage stage)
    {
        _stage = stage;
        _rules =
        [
            new("the gauge shows the wrong face", 2, () => IsRacing && IsFaceWrong()),
            new("the gauge shows an old combo", 2, () => IsRacing && IsComboWrong()),
            new("the gauge is hidden", 2.5, () => IsRacing && IsGaugeMissing()),
            new("the cut-in outlasts the opponent's skill", 1.5, IsCutInLate),
            new("the course stays dark after the player's skill", 2, () => HasStarted && IsCourseDark()),
            new("the player is in a wrong pose", .6, () => IsPoseWrong(Own)),
            new("the opponent is in a wrong pose", .6, () => IsPoseWrong(Rival)),
            new("the player is invisible", 2.5, () => IsInvisible(Own)),
            new("the opponent is invisible", 2.5, () => IsInvisible(Rival)),
            new("the heights are wrong", .1, () => HasStarted && AreHeightsWrong()),
            new("the arrow to the opponent is wrong", 1, () => IsRacing && IsArrowWrong()),
            new("the clock is wrong", .1, IsClockWrong),
            new("the countdown goes on after the match", .1, () => Ui.aIsMatchOver && Ui.vGameStartCount.Active),
            new("the final poses contradict the result", 1, IsFinalPoseWrong),
            new("the platform under the player does not react", .1, IsPlatformDead),
        ];
    }

    private StageUi_UGUI Ui => _stage.vUi;

    private StagePlayer? Own => _stage.aControlPlayer;

    private StagePlayer? Rival => _stage.aRivalPlayer;

    private bool IsTimed => _stage.aServerStartTime != default;

    private bool HasStarted => IsTimed && _stage.aServerPlayTime > EntranceMilliseconds;

    private bool IsRacing =>
        HasStarted && Ui.aIsRacing && Own?.aVuzaPlayer is { aIsPlaying: true, aGameOverState: GameOverState.None };

    /// <summary>Watches every online match of the current client.</summary>
    public static void Install() => Scenes.Loaded += scene =>
    {
        if (scene == "BattleStage"
            && Scenes.FindOfType<Stage>() is { vNetwork.vProtocolType: StageNetwork.ProtocolType.Vozer } stage)
            stage.Object.Add(new RaceCheck(stage));
    };

    protected override void OnLateUpdate()
    {
        foreach (var rule in _rules)
            if (rule.Fails())
                throw CreateException(rule.Fault);
        if (HostTime.Frame % FramesPerTextCheck == 0 && IsRacing)
            CheckTexts();
    }

    private InvalidOperationException CreateException(string fault) => new(
        $"{fault}, {_stage.aServerPlayTime} ms after the start\nplayer: {Describe(Own)}\nopponent: {Describe(Rival)}");

    private static string Describe(StagePlayer? view)
    {
        if (view is null)
            return "none";
        var (player, body) = (view.aVuzaPlayer, view.aVuzaObject);
        return $"{player.aCharacterSpec.aSpecName} at {view.aVuzaRoom.aSyncTime} ms, {player.aRecordHeight} m, "
            + $"pose {view.vAnimator.CurrentState}, {(body.aIsBottomLanding ? "on a platform" : $"{body.aJumpState}")}, "
            + $"skill {body.aPlayingSkillSpec?.aVisualHandlerName}, combo {player.aComboCount}, "
            + $"next skill {player.aReadyToSkillIdx}, game over {player.aGameOverState}, out {view.aUserOutType}";
    }

    /// <summary>
    /// Face B is up while skill B comes next, but not yet at the combo at which skill A has fired.
    /// </summary>
    private bool IsFaceWrong()
    {
        var player = Own!.aVuzaPlayer;
        var skills = player.aCharacterSpec.aComboSkillSpecs;
        bool hasFiredA = player.aComboCount % skills[0]!.aComboCount == 0;
        bool hasFiredB = player.aComboCount % skills[1]!.aComboCount == 0;
        bool isB = player.aReadyToSkillIdx == 1 && (!hasFiredA || hasFiredB);

        var hud = Own.aHud;
        float up = Vector3.Transform(Vector3.UnitY, hud.vGaugeRoot.LocalRotation).Y;
        return hud.vSkillGaugeA.Active == isB || hud.vSkillGaugeB.Active != isB || (isB ? up > -.99f : up < .99f);
    }

    private bool IsComboWrong()
    {
        var hud = Own!.aHud;
        var skills = Own.aVuzaPlayer.aCharacterSpec.aComboSkillSpecs;
        int combo = Own.aVuzaPlayer.aComboCount;
        return hud.vSkillGaugeB.Active
            ? ReadNumber(hud.vComboBCountLabel) != combo || IsFillWrong(hud.vComboBSliderB, skills[1]!)
            : ReadNumber(hud.vComboACountLabel) != combo || IsFillWrong(hud.vComboASliderA, skills[0]!)
                || IsFillWrong(hud.vComboASliderB, skills[1]!);

        bool IsFillWrong(Slider bar, VuzaSkillSpec skill) =>
            Math.Abs(bar.Value - combo % skill.aComboCount / (float)skill.aComboCount) > .01f;
    }

    private bool IsGaugeMissing() =>
        !Own!.aHud.vGaugeRoot.Object.ActiveInHierarchy && !Own.aVuzaPlayer.aIsInComboSkill;

    private bool IsCutInLate()
    {
        bool isOpen = _stage.stagePlayerSkillControl.isTrackOppCam || !_stage.vView.vTopLight.Object.Active;
        return isOpen && Rival is not { aVuzaPlayer.aIsInComboSkill: true };
    }

    /// <summary>The player's own skill also hides the opponent.</summary>
    private bool IsCourseDark()
    {
        bool isHidden = Rival is not null && !_stage.vView.aMainCamera.Sees(Rival.vCharacterRenderers[0].Object);
        return Own is not { aVuzaPlayer.aIsInComboSkill: true }
            && (isHidden || _stage.stagePlayerSkillControl.isTrackPlayer);
    }

    private bool IsPoseWrong(StagePlayer? view)
    {
        // While the connection is down, the opponent's room stands still.
        if (view is null || view.aVuzaRoom.aSyncTime < 0 || !_stage.aVuzaProtocol.aIsNetworkOK
            || !HasStarted || view.aVuzaPlayer.aIsInComboSkill)
            return false;
        string pose = view.vAnimator.CurrentState;
        if (view.isDead)
            return pose != "Die" && view.vCharacterRoot.Object.Active; // the tombstone replaces the character
        // A remote player's death counts only once it is reported. After the match the others show the outcome.
        return !Ui.aIsMatchOver && view.aVuzaPlayer.aGameOverState == GameOverState.None
            && !(view.aVuzaObject.aIsBottomLanding ? GroundPoses : AirPoses).Contains(pose);
    }

    private bool IsInvisible(StagePlayer? view)
    {
        if (view is null or { isDead: true } || view.aVuzaPlayer.aIsInComboSkill || !HasStarted && !Ui.aIsMatchOver
            || view.aVuzaPlayer.aGameOverState is GameOverState.Falling or GameOverState.FlameTouch)
            return false;
        return !view.aIsShowCharacter || !view.vCharacterRoot.Object.ActiveInHierarchy
            || view.vCharacterRenderers[0].SharedMaterial?.GetFloat("_SliceAmount") > 0;
    }

    private bool AreHeightsWrong()
    {
        if (Own?.aHeightSlider is not { } own || Rival?.aHeightSlider is not { } rival)
            return false;

        // The texts follow a climbing player one frame later.
        var last = _heights;
        _heights = (Own.aVuzaPlayer.aMaxJumpHeight, Rival.aVuzaPlayer.aMaxJumpHeight);
        if (_heights != last)
            return false;

        bool isOwnFirst = own.Transform.Parent == Ui.vHeightLightOrder[0].Transform;
        return _heights.Own != _heights.Rival && isOwnFirst != _heights.Own > _heights.Rival
            || ReadNumber(own.vHeightLabel) != GameConfig.get.GetRecordHeight(_heights.Own)
            || ReadNumber(rival.vHeightLabel) != GameConfig.get.GetRecordHeight(_heights.Rival)
            || IsRacing && ReadNumber(Ui.vCurrentHeightLabel) != GameConfig.get.GetRecordHeight(_heights.Own);
    }

    /// <summary>The windows that share the arrow's position replace it.</summary>
    private bool IsArrowWrong()
    {
        if (Rival is not { isDead: false, aVuzaPlayer.aIsInComboSkill: false, aIndicator: { } arrow }
            || Ui.aIsOpponentWindowBelow || Ui.vTouchInputPanel.Active)
            return false;

        int lead = Rival.aVuzaPlayer.aRecordHeight - Own!.aVuzaPlayer.aRecordHeight;
        bool isAbove = Rival.Transform.Position.Y > _stage.vView.aViewAreaTop + ArrowMargin;
        bool isBelow = Rival.Transform.Position.Y < _stage.vView.aViewAreaBottom - ArrowMargin;
        if (lead == 0 || !isAbove && !isBelow)
            return false;
        return isAbove != arrow.vUpperDirectionObject.ActiveInHierarchy
            || isBelow != arrow.vLowerDirectionObject.ActiveInHierarchy
            || ReadNumber(isAbove ? arrow.vUpperDistanceLabel : arrow.vLowerDistanceLabel) != Math.Abs(lead);
    }

    /// <summary>The clock shows the whole time until the race starts, and stops with the match.</summary>
    private bool IsClockWrong()
    {
        int timeLeft = GameConfig.get.aTimeAttackModeTimeLimit - (IsTimed ? _stage.aServerPlayTime : 0);
        return (!IsTimed || !Ui.aIsMatchOver)
            && Math.Abs(ReadNumber(Ui.vLapTimeLabel) - Math.Max(timeLeft, 0) / 1000) > (IsTimed ? 1 : 0);
    }

    /// <summary>Until the server's result arrives, the client's own verdict counts.</summary>
    private bool IsFinalPoseWrong()
    {
        if (!Ui.aIsMatchOver || GameManager.main.aMatchMode == MatchMode.Ranking)
            return false;
        if (_stage.aIsReceiveGameOver)
            _official ??= MatchResult.Read(GameSocketNetwork.main?.vResultInfo)?.aVerdict; // reading it allocates
        var verdict = _official ?? _stage.GetVerdict();
        return IsMissing(Own, verdict == MatchVerdict.Lose ? "Lose" : "Win")
            || IsMissing(Rival, verdict == MatchVerdict.Win ? "Lose" : "Win");

        static bool IsMissing(StagePlayer? view, string pose) =>
            view is { isDead: false, vCharacterRoot.Object.Active: true } && view.vAnimator.CurrentState != pose;
    }

    /// <summary>A rewind builds platforms again, which then need their views again.</summary>
    private bool IsPlatformDead()
    {
        if (!HasStarted || Ui.aIsMatchOver || !_stage.vMap.aIsScrolled || _stage.aViewPlayer is not { } view
            || !view.aVuzaObject.aIsBottomLanding || view.aVuzaPlayer.aGameOverState != GameOverState.None)
            return false;
        var platform = view.aVuzaObject.aBottomPlatform;
        return platform.aOnObjectLandTile is null
            || _stage.vMap.aPlatformList.ElementAtOrDefault(platform.aIdx)?.aVuzaMapPlatform != platform;
    }

    /// <summary>Something may pass over the clock, the height or the combo, but not stay there.</summary>
    private void CheckTexts()
    {
        var issue = ScreenCheck.RunOnTexts(IsNeeded)
            .Find(issue => issue.Kind is IssueKind.TextCovered or IssueKind.TextOverlap);
        if (issue is not null && _wasTextCovered)
            throw CreateException($"the HUD is covered: {issue}");
        _wasTextCovered = issue is not null;
    }

    private bool IsNeeded(Text text) =>
        text.Transform.IsWithin(Ui.vTimeAttackModeObject.Transform) // the clock consists of several texts
        || text == Ui.vCurrentHeightLabel
        || text == Own!.aHud.vComboACountLabel || text == Own.aHud.vComboBCountLabel;

    /// <summary>The first number of a text, which may have separators.</summary>
    private static int ReadNumber(Text text)
    {
        int number = 0;
        foreach (char character in text.Value)
        {
            if (char.IsAsciiDigit(character))
                number = number * 10 + character - '0';
            else if (character != ',')
                break;
        }
        return number;
    }
}
