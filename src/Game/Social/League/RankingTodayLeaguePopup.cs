/*
 * Announces the player's current league with its emblem, name and a sound that depends on the
 * grade. Creation fills the popup, and OnStart schedules the OK button to appear after a second.
 * Closing then updates the player's start state and initialises the ranking menu again if the
 * scene has one.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>Announces the league of the current period.</summary>
public sealed class RankingTodayLeaguePopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Ranking/Popup_RankingTodaysRank";

    // Seconds before the popup can be closed.
    private const float cMinShowTime = 1;

    public LeagueEmblem vLeagueIcon = null!;
    public Text vLeagueName = null!;
    public SceneObject vButtonOK = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vLeagueIcon, vLeagueName, vButtonOK]);
        Init();
    }

    protected override void OnStart() => RunLater(() => vButtonOK.Active = true, cMinShowTime);

    public void Init()
    {
        int grade = GameManager.main.vUserData.aCompetitionInfo!.vCurrentGrade;
        if (VuzaLeagueRankSpecTable.get.GetSpec(grade) is not { } league)
            return;
        vLeagueIcon.Show(grade);
        Spawner.sSetRankingLeagueText(vLeagueName, league);
        // Grades 5, 6 and 7 have sounds of their own; the rest share the medal sound.
        string sound = grade switch
        {
            7 => "RANKING_MASTER",
            6 => "RANKING_DIAMOND",
            5 => "RANKING_PLATINUM",
            _ => "RANKING_MEDAL",
        };
        SoundManager.main?.PlayUi(new AssetInfo(sound, "Sounds0"));
    }

    public override void OnClickDestroy()
    {
        // The button's visibility doubles as the permission to close, which also covers closing by
        // other means than the button. The second condition keeps a repeated call from running the
        // steps below again.
        if (!vButtonOK.Active || Object.IsPendingDestroy)
            return;
        GameManager.main.vGameAlarm.ExecutePause(false);
        GameManager.main.vUserData.SetNewStart(0);
        Scenes.FindOfType<LobbyMenuRanking>()?.Init();
        base.OnClickDestroy();
    }
}
