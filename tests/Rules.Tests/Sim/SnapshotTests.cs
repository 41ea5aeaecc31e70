/*
 * Plays generated races, rewinds them at random times and compares RoomTrace dumps.
 * RepeatFromSnapshots does the rewinding: it plays the same stretch twice from one snapshot and
 * expects equal traces. One test covers maps, characters and accessories, and also compares a
 * rewound race with the one its jumps came from. The other changes the skill table so that skills
 * follow each other closely.
 */
using Climbrace.Host;
using Climbrace.Rules.Sim;
using CsCheck;

namespace Climbrace.Rules.Tests.Sim;

/// <summary>After a late event rewinds a room to its snapshot, the room must continue exactly as before.</summary>
public class SnapshotTests
{
    /// <summary>
    /// Milliseconds that are played twice after each snapshot.
    /// </summary>
    private const int SnapshotLength = 3000;

    /// <summary>
    /// Sorted, because each replay continues from where the one before it left the race.
    /// </summary>
    private static readonly Gen<int[]> SnapshotTimes =
        Gen.Int[0, 57_000].Array[3].Select(times => times.Order().ToArray());

    [Fact]
    public void ARaceContinuesIdenticallyFromAnySnapshot()
    {
        using var host = TestHost.Start();
        // The 0 stands beside the real keys so that a slot without a listed accessory is generated
        // too.
        var accessory = Gen.OneOf([0, .. VuzaAccSpecTable.get.aAccSpecDic.Keys]);
        var characters =
            from spec in Gen.OneOf([.. VuzaCharacterSpecTable.get.aSpecs])
            from level in Gen.Int[0, 2].Array[5]
            from worn in accessory.Array[3]
            select (Spec: spec, Level: level, Worn: worn);

        var maps = Gen.OneOf([.. VuzaMapSpecTable.get.aSpecs]);
        Gen.Select(maps, Gen.Int[0, 200], characters, SnapshotTimes).Sample((map, seed, loadout, times) =>
        {
            // Called twice per sample. Each race gets a character of its own, so the two have
            // nothing in common but the generated inputs.
            SoloRace NewRace()
            {
                var character = VuzaCharacter.NewIntance(loadout.Spec);
                character.Bind(
                    loadout.Level[0], loadout.Level[1], loadout.Level[2], loadout.Level[3], loadout.Level[4],
                    loadout.Worn[0], loadout.Worn[1], loadout.Worn[2]);
                return new(map, seed, character, pPlayerIdx: seed % 2);
            }

            // The look-ahead player restores hundreds of snapshots and uses skills and items.
            using var played = NewRace();
            var skill = LookAheadPlayer.cCasual with { aTapCount = LookAheadPlayer.cAllTaps };
            var jumps = new LookAheadPlayer(played, skill, seed).Play();
            using var repeated = NewRace();
            // The rewinds must leave no mark: after them the race is played to its end and has to
            // match the race that first produced these jumps.
            RepeatFromSnapshots(repeated, jumps, times);
            repeated.Play(jumps);
            Assert.Equal(RoomTrace.Of(played.aRoom), RoomTrace.Of(repeated.aRoom));
        }, iter: 50, threads: 1);
    }

    // Skills fire on nearly every landing, often while the previous skill still holds the body.
    [Theory]
    [InlineData("Accelerated"), InlineData("AcceleratedLanding"), InlineData("Constant"), InlineData("ConstantLanding")]
    public void BackToBackSkillsAreRestoredFromSnapshots(string movement)
    {
        using var host = TestHost.Start();
        // Row 2 is set to fire at combo 1 and row 3 at combo 3. Both rise 4 m and then 2 m, up to
        // three times, with a pause of 100 ms.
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

        var jumpPauses = Gen.Int[1, 60].Array[200];
        Gen.Select(Gen.Int[0, 15], Gen.Int[0, 3], jumpPauses, SnapshotTimes).Sample((seed, taps, pauses, times) =>
        {
            int time = 0;
            // Turns pauses into rising times on the 16 ms grid by adding them up: pauses of 2, 5
            // and 1 give jumps at 32, 112 and 128.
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
            // Computed once and before the rewind, because LoadBackup also sets the clock back and
            // both runs have to stop at the same moment.
            int end = race.aRoom.aSyncTime + SnapshotLength;
            race.Play(jumps, end);
            // The trace is text, so it keeps the first result while the same room is rewound and
            // played again.
            var firstRun = RoomTrace.Of(race.aRoom);
            race.aRoom.LoadBackup();
            race.Play(jumps, end);
            Assert.Equal(firstRun, RoomTrace.Of(race.aRoom));
        }
    }
}
