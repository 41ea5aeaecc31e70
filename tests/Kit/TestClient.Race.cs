using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>How a <see cref="TestClient"/> plays its races.</summary>
public enum RaceStyle
{
    /// <summary>Never jumps: loses to anyone who does, and draws with another idle player.</summary>
    Idle,

    /// <summary>Plays like the game's own autoplay, with a few mistakes.</summary>
    Casual,

    /// <summary>Makes no mistakes: beats a casual player and the bots of the first channels.</summary>
    Skilled,
}

// Playing races. An outcome is forced by playing it, since the server judges by replay.
public sealed partial class TestClient
{
    private const double MaxRaceSeconds = 120;

    /// <summary>Applies to the races that load from now on.</summary>
    public RaceStyle RaceStyle { get; set; }

    /// <summary>The name of the active scene.</summary>
    public string Scene
    {
        get
        {
            using var scope = Enter();
            return Scenes.ActiveName;
        }
    }

    /// <summary>Whether a race is past its countdown and has not ended.</summary>
    public bool IsRacing
    {
        get
        {
            using var scope = Enter();
            return StageProtocol.main is { aGameState: StageProtocol.GameState.Play };
        }
    }

    public void WaitForRace() => Driver.WaitUntil(() => IsRacing, timeoutSeconds: 30);

    /// <summary>Steps until the client has left the race's scene, normally for the result.</summary>
    public void WaitForRaceEnd() => Driver.WaitUntil(() => Scene != "BattleStage", MaxRaceSeconds);

    /// <summary>Waits for the race to start and leaves it through the exit button: the quickest way to lose.</summary>
    public void GiveUp()
    {
        WaitForRace();
        Driver.Tap("PauseButton");
        Driver.Tap("Popup_PVP_GiveUp_Ok_Button");
    }

    private void AddAutoPlayer(string scene)
    {
        if (scene != "BattleStage" || RaceStyle == RaceStyle.Idle)
            return;
        var stage = Scenes.FindOfType<Stage>()!;
        var skill = RaceStyle == RaceStyle.Skilled ? LookAheadPlayer.cSkilled : LookAheadPlayer.cCasual;
        stage.Object.Add(new StageAutoPlayer { vStage = stage, vSkill = skill });
    }
}
