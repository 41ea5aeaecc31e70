using Climbrace.Host;
using Climbrace.Rules.Sim;
using CsCheck;

namespace Climbrace.Rules.Tests.Sim;

/// <summary>A late event takes a room back to its snapshot, and from there it must go on exactly as before.</summary>
public class SnapshotTests
{
    private const int SnapshotLength = 3000;

    private static readonly Gen<int[]> SnapshotTimes = Gen.Int[0, 57_000].Array[3].Select(times => times.Order().ToArray());

    [Fact]
    public void ARaceGoesOnAlikeFromAnySnapshot()
    {
        using var host = TestHost.Start();
        var accessory = Gen.OneOf([0, .. VuzaAccSpecTable.get.aAccSpecDic.Keys]);
        var characters =
            from spec in Gen.OneOf([.. VuzaCharacterSpecTable.get.aSpecs])
            from level in Gen.Int[0, 2].Array[5]
            from worn in accessory.Array[3]
            select (Spec: spec, Level: level, Worn: worn);

        Gen.Select(Gen.OneOf([.. VuzaMapSpecTable.get.aSpecs]), Gen.Int[0, 200], characters, SnapshotTimes).Sample((map, seed, one, times) =>
        {
            SoloRace NewRace()
            {
                var character = VuzaCharacter.NewIntance(one.Spec);
                character.Bind(one.Level[0], one.Level[1], one.Level[2], one.Level[3], one.Level[4], one.Worn[0], one.Worn[1], one.Worn[2]);
                return new(map, seed, character, pPlayerIdx: seed % 2);
            }

            // Looks ahead from hundreds of snapshots, and uses skills and items.
            using var played = NewRace();
            var jumps = new LookAheadPlayer(played, LookAheadPlayer.cCasual with { aTapCount = LookAheadPlayer.cAllTaps }, seed).Play();
            using var repeated = NewRace();
            RepeatFromSnapshots(repeated, jumps, times);
            repeated.Play(jumps);
            Assert.Equal(RoomTrace.Of(played.aRoom), RoomTrace.Of(repeated.aRoom));
        }, iter: 50, threads: 1);
    }

    // Skills that fire at nearly every landing, in the middle of which the last one may still hold the body.
    [Theory]
    [InlineData("Accelerated"), InlineData("AcceleratedLanding"), InlineData("Constant"), InlineData("ConstantLanding")]
    public void SkillsInARowLeaveNoTrace(string movement)
    {
        using var host = TestHost.Start();
        foreach (var (row, combo) in new[] { (2, "1"), (3, "3") })
        {
            Sheets.Set("SkillTableCSV", row, "이동 타입", movement);
            Sheets.Set("SkillTableCSV", row, "콤보 개수", combo);
            Sheets.Set("SkillTableCSV", row, "효과 수치 1", "4");
            Sheets.Set("SkillTableCSV", row, "효과 수치 2", "2");
            Sheets.Set("SkillTableCSV", row, "효과 수치 4", "3");
            Sheets.Set("SkillTableCSV", row, "간격 멈춤", "true");
            Sheets.Set("SkillTableCSV", row, "간격 1", "0.1");
        }
        var map = VuzaMapSpecTable.get.FindSpec(8)!;
        var runner = VuzaCharacterSpecTable.get.FindSpec(1001)!;

        Gen.Select(Gen.Int[0, 15], Gen.Int[0, 3], Gen.Int[1, 60].Array[200], SnapshotTimes).Sample((seed, taps, pauses, times) =>
        {
            int time = 0;
            int[] jumps = [.. pauses.Select(pause => time += pause * 16)];
            using var race = new SoloRace(map, seed, VuzaCharacter.NewIntance(runner));
            race.aPlayer.aVuzaObject.aOnGetSkillJumpCountDelegate = _ => taps;
            RepeatFromSnapshots(race, jumps, times);
        }, iter: 50, threads: 1);
    }

    private static void RepeatFromSnapshots(SoloRace race, IReadOnlyList<int> jumps, int[] times)
    {
        foreach (int time in times)
        {
            race.Play(jumps, time);
            race.aRoom.Backup();
            int end = race.aRoom.aSyncTime + SnapshotLength;
            race.Play(jumps, end);
            var once = RoomTrace.Of(race.aRoom);
            race.aRoom.LoadBackup();
            race.Play(jumps, end);
            Assert.Equal(once, RoomTrace.Of(race.aRoom));
        }
    }
}
