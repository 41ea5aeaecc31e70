namespace Climbrace.Game.Services;

/// <summary>The panels of the simulated achievements service.</summary>
public static class AchievementSimulatorTemplates
{
    private const int cColumns = 3;

    public static SimulatedPanel SignIn(Action onAccept)
    {
        var panel = new SimulatedPanel { vActiveCloseBtn = false };
        return _Panel("AchievementSignIn", panel, height: 640,
            Ui.Image("Silver", "RankingIcons/trophy_2").Scaled(.7f).At(-110, -28),
            Ui.Image("Bronze", "RankingIcons/trophy_3").Scaled(.7f).At(110, -28),
            Ui.Image("Gold", "RankingIcons/trophy_1").Scaled(.95f).At(0, -14).Animated(UiMovement.Sway(4, 2)),
            Ui.Label("Question", "Sim_Achievements_SignIn").OnLightSurface().Boxed(SimulatedUi.cCardWidth).At(0, -128),
            Ui.MainButton("Cancel", "Ui_Cancel", panel.OnClickDestroy, ButtonColor.Grey).At(-148, -226),
            Ui.MainButton("OK", "TempPanel_Ok", Accept).At(148, -226));

        void Accept()
        {
            onAccept();
            panel.OnClickDestroy();
        }
    }

    /// <param name="isEarned">Whether the trophy for this many wins has been earned.</param>
    public static SimulatedPanel Shelf(Func<int, bool> isEarned)
    {
        var rows = GameCenter.cWinCounts.Index().Chunk(cColumns).Select(row =>
            Ui.Row("Row", spacing: 4, [.. row.Select(trophy => _Trophy(trophy.Index, trophy.Item, isEarned(trophy.Item)))]));
        return _Panel("AchievementShelf", new(), height: 1080, [.. rows.Select((row, i) => row.At(0, 184 - 184 * i))]);
    }

    public static SimulatedPanel Leaderboard(int bestHeight) =>
        _Panel("AchievementLeaderboard", new(), height: 520,
            SimulatedUi.Card("Best", height: 180,
                    Ui.Image("Icon", "Common/icon-height").At(-160, 4),
                    Ui.Text("Height", $"{bestHeight:N0} m", Theme.Title).OnLightSurface().At(40, 4))
                .At(0, -110));

    private static SimulatedPanel _Panel(
        string pName, SimulatedPanel pPanel, float height, params ReadOnlySpan<INode> pChildren) =>
        SimulatedUi.Panel(pName, pPanel, "Ui_Achievement", "Sim_Achievements_Info", height, pChildren);

    private static INode _Trophy(int pIndex, int pWins, bool pIsEarned)
    {
        const int trophiesPerMetal = 4;
        return Ui.Image($"Wins{pWins}", "Common/card-cream", 184, 180,
                Ui.Image("Trophy", $"RankingIcons/trophy_{3 - pIndex / trophiesPerMetal}", 100, 100)
                    .Tinted(Theme.White, pIsEarned ? 1 : .4f).At(0, 24),
                Ui.Image(pIsEarned ? "Earned" : "Locked", pIsEarned ? "Common/icon-check" : "Common/icon-lock")
                    .Scaled(.42f).At(52, -6),
                Ui.Text("Wins", size: 22).ShrinkToFit().OnLightSurface().Boxed(172)
                    .Localize("Sim_Achievements_Wins", $"{pWins:N0}").At(0, -52))
            .Tinted(Theme.White, pIsEarned ? 1 : .55f)
            .Animated(UiMovement.PopIn().After(.1f + pIndex * .03f));
    }
}
