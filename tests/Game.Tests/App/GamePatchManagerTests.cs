using Climbrace.Game.App;

namespace Climbrace.Game.Tests.App;

public class GamePatchManagerTests
{
    private static GamePatchManager Place()
    {
        var manager = new GamePatchManager { vVersionConfig = new() };
        Scenes.Place(new SceneObject("Patch").With(manager));
        return manager;
    }

    [Fact]
    public void SheetsLoadOneAfterTheOther()
    {
        using var host = TestHost.Start();
        var reports = new List<(int, int)>();
        Place().StartLoadDataTable((done, count) => reports.Add((done, count)));
        Assert.Single(reports);
        host.Run(seconds: 2);

        int jobs = GamePatchManager.cDataTableJobs.Length;
        Assert.Equal(Enumerable.Range(0, jobs + 1).Select(done => (done, jobs)), reports);
        Assert.Empty(host.ProcessCalls);
    }

    [Fact]
    public void ABrokenSheetEndsTheGameByName()
    {
        using var host = TestHost.Start();
        ContentFiles.Current.With("Tables0/" + GameConfig.cCSVTablePath, "Name,Value0\r\nGravity,1\r\n");
        var reports = new List<int>();
        Place().StartLoadDataTable((done, _) => reports.Add(done));
        host.Run(seconds: 2);

        Assert.Equal([0], reports);
        Assert.Equal(["quit"], host.ProcessCalls);
        Assert.Contains(host.Lines, line => line.Text == "can't load GameConfigTableCSV: GameConfigTableCSV has no row 'JumpHeightScale'");
    }

    public static TheoryData<string> Sheets => [.. GamePatchManager.cDataTableJobs.Select(job => job.vTableName)];

    [Theory]
    [MemberData(nameof(Sheets))]
    public void ASheetThatWasCutOffIsNamedInTheLog(string sheet)
    {
        using var host = TestHost.Start();
        string path = sheet == Config.cCSVTablePath ? sheet : "Tables0/" + sheet, text = Resources.Load<string>(path)!;
        ContentFiles.Current.With(path, text[..(text.Length / 2)]);

        GamePatchManager.LoadDataTable(GamePatchManager.cDataTableJobs.Single(job => job.vTableName == sheet));

        Assert.Contains(host.Lines, line => line.Level >= LogSeverity.Error && line.Text.Contains(sheet));
    }
}
