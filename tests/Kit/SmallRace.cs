/*
 * Builds a race by rewriting balance sheets cell by cell and then constructing a solo race with
 * seed 0 on map spec 1. Start does all the setup, and the sheets are edited before the runner and
 * race are created. The instance then owns both host and race until Dispose.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>
/// A race on a predictable course without items: identical platforms, centred above each other, 2.5 m apart. The player
/// starts at x = 260 and walks 12 units to the right in each 16 ms step.
/// </summary>
public sealed class SmallRace : RaceFixture
{
    /// <summary>
    /// Start indexes this by the numeric value of the platform type, so the order must match that
    /// enum; each name also prefixes sheet columns.
    /// </summary>
    private static readonly string[] Kinds =
        ["기본 발판", "스프링", "진흙", "왼쪽 컨베이어", "오른쪽 컨베이어", "막힘 발판", "회전판", "슈퍼 스프링"];

    private readonly TestHost _host;
    private readonly SoloRace _race;

    public override VuzaRoom Room => _race.aRoom;
    public override VuzaPlayer Player => _race.aPlayer;

    private SmallRace(TestHost host, SoloRace race)
    {
        _host = host;
        _race = race;
    }

    public static SmallRace Start(
        VuzaMapPlatformType kind = VuzaMapPlatformType.Normal,
        int tiles = 4,
        int accessory = 0,
        GameMode mode = GameMode.TimeAttack,
        params (string Sheet, int Row, string Column, string Cell)[] cells)
    {
        var host = TestHost.Start();
        foreach (string name in Kinds)
        {
            bool isBuilt = name == Kinds[(int)kind];
            SetPlatform($"{name} 확률", isBuilt ? 100 : 0);
            // Only the chosen kind gets its width columns set: tiles = 4 writes 0, 1, 0 for widths
            // 3, 4, 5. A value outside 3 to 5 leaves all three at 0.
            for (int count = 3; isBuilt && count <= 5; count++)
                SetPlatform($"{name} {count}칸 확률", count == tiles ? 1 : 0);
        }
        SetPlatform("가까운 높이", 2.5);
        SetPlatform("먼 높이", 2.5);
        SetPlatform("발판 X축 거리 최소", 0);
        SetPlatform("발판 X축 거리 최대", 0);
        Sheets.Set("BalanceItemTableCSV", 0, "아이템 드랍 확률", "0");
        // Applied last, so a caller's cell overrides a setting made above.
        foreach (var (sheet, row, column, cell) in cells)
            Sheets.Set(sheet, row, column, cell);

        var runner = VuzaCharacter.NewIntance(1001);
        runner.Bind(0, 0, 0, 0, 0, accessory, 0, 0);
        return new(host, new(VuzaMapSpecTable.get.FindSpec(1)!, pSeed: 0, runner, pGameMode: mode));

        static void SetPlatform(string column, double value) =>
            Sheets.Set("BalancePlatformTableCSV", 0, column, $"{value}");
    }

    /// <summary>
    /// Play takes an end time, not a duration: at 1000, Run(160) passes 1160.
    /// </summary>
    public override void Run(int milliseconds) => _race.Play([], Room.aSyncTime + milliseconds);

    public override void Dispose()
    {
        _race.Dispose();
        _host.Dispose();
    }
}
