/*
 * Checks how a room steps, rewinds and ends by running races and comparing the state they leave.
 * The smaller tests drive one race from SmallRace, while the tests of ended races start a TestHost
 * and build SoloRace objects under it. Pooled objects outlive their race, so those tests dispose a
 * race and then look for what it left behind. The last test runs no race and searches the
 * simulation's source text instead.
 */
using System.Linq.Expressions;
using System.Reflection;
using Climbrace.Host;
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

public class RoomTests
{
    [Fact]
    public void FractionsOfAMillisecondAddUpOverTheFrames()
    {
        // Ten frames of 62.5 ms make 625 ms, which holds 39 whole steps of 16 ms and puts the
        // room's clock at 624. The float .0625 is exactly 1/16, so the increments add no rounding
        // of their own.
        using var race = SmallRace.Start();
        int steps = 0;
        race.Room.aOnPlayEventOnSyncTimeDelegate = _ => steps++;
        for (int frame = 0; frame < 10; frame++)
        {
            SimHost.main.aSceneTime += .0625f;
            race.Room.UpdatePlay(race.Player);
        }
        Assert.Equal((625 / 16, 624), (steps, race.Room.aSyncTime)); // 10 x 62 ms would lose a step
    }

    [Fact]
    public void AfterTheRunEndsOnlyTheClockAdvances()
    {
        using var race = SmallRace.Start();
        race.Player.SetGameOverState(VuzaPlayer.GameOverState.GiveUp);
        var before = race.Body.aCoord;
        race.Room.RewindPlay(race.Player, 16);
        Assert.Equal((16, before), (race.Room.aSyncTime, race.Body.aCoord));
    }

    [Fact]
    public void ViewsAreNotifiedWhenARewindUndoesABuff()
    {
        using var race = SmallRace.Start();
        List<string> removed = [];
        race.Player.aOnBuffRemoveDelegate = (type, reason) => removed.Add($"{type} {reason}");
        VuzaBuff.CreateBarrierBuff(race.Room, race.Player, 5000);
        race.Room.Backup();
        // Barrier is in the snapshot and JumpBoost is not, so LoadBackup has to bring back the
        // first and drop the second. The first entry in the removed list comes from the explicit
        // removal below, the second from LoadBackup, which reports JustRemove.
        VuzaBuff.CreateJumpBoostBuff(race.Room, race.Player, 5000, 1300);
        race.Room.RemovePlayerBuffs(VuzaBuffType.Barrier, race.Player, VuzaPlayer.BuffRemoveType.BuffInvoke);

        race.Room.LoadBackup();
        Assert.Equal(["Barrier BuffInvoke", "JumpBoost JustRemove"], removed);
        Assert.Equal([VuzaBuffType.Barrier], race.Room.aBuffList.Select(buff => buff.aType));
    }

    // Rooms share their pools, so an object that is returned twice would end up in both of the next races.
    [Fact]
    public void AnEndedRaceLeavesNothingBehind()
    {
        using var host = TestHost.Start();
        using (var ended = NewRace())
        {
            // Each round takes a snapshot and then adds a 10 ms barrier, which is shorter than the
            // 32 ms played, so objects come and go on both sides of a snapshot before the race
            // ends.
            for (int i = 0; i < 4; i++)
            {
                ended.aRoom.Backup();
                if (ended.aRoom.aMap.aItemList.FirstOrDefault(item => item is not null) is { } item)
                    ended.aPlayer.UseItem(item);
                VuzaBuff.CreateBarrierBuff(ended.aRoom, ended.aPlayer, 10);
                ended.Play([], ended.aRoom.aSyncTime + 32);
            }
        }

        using var first = NewRace();
        using var second = NewRace();
        // The two races take turns of 1600 ms with the same seed and jumps. An object in both of
        // them would be changed by both, and their traces would differ.
        for (int time = 0; time < 20_000; time += 1600)
        {
            int[] jumps = [time, time + 800];
            first.Play(jumps, time + 1600);
            second.Play(jumps, time + 1600);
        }
        Assert.Equal(RoomTrace.Of(first.aRoom), RoomTrace.Of(second.aRoom));

        static SoloRace NewRace() => new(VuzaMapSpecTable.get.FindSpec(8)!, 3, VuzaCharacter.NewIntance(1001));
    }

    [Fact]
    public void AnEndedRaceKeepsNoSubscribers()
    {
        using var host = TestHost.Start();
        object[] pooled;
        using (var race = new SoloRace(VuzaMapSpecTable.get.FindSpec(1)!, 3, VuzaCharacter.NewIntance(1001)))
        {
            var map = race.aRoom.aMap;
            // The references are collected while the race is alive, because the same objects are
            // inspected again after it is disposed.
            pooled = [race.aRoom, map, map.aBottomFlame, map.aPlatformList[0], race.aPlayer, race.aPlayer.aVuzaObject];
            foreach (var (owner, property) in DelegatesOf(pooled))
                property.SetValue(owner, NewSubscriber(property.PropertyType));
        }

        var kept = DelegatesOf(pooled).Where(each => each.Property.GetValue(each.Owner) is not null);
        Assert.Empty(kept.Select(each => each.Property.Name));

        static IEnumerable<(object Owner, PropertyInfo Property)> DelegatesOf(object[] owners) =>
            from owner in owners
            from property in owner.GetType().GetProperties()
            where property.PropertyType.IsSubclassOf(typeof(Delegate))
            select (owner, property);

        // Builds a delegate of whatever type a property has. The lambda takes the parameters of
        // Invoke and returns the default of its return type, which works for void as well.
        static Delegate NewSubscriber(Type type)
        {
            var invoke = type.GetMethod("Invoke")!;
            var parameters = invoke.GetParameters().Select(each => Expression.Parameter(each.ParameterType));
            return Expression.Lambda(type, Expression.Default(invoke.ReturnType), parameters).Compile();
        }
    }

    // Servers and clients must compute the same result.
    [Fact]
    public void TheSimulationUsesNoClockOrFloatingPointMaths()
    {
        // Climbs from the test binaries to the folder that holds the solution file, so the result
        // does not depend on the current directory.
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root!.FullName, "Climbrace.slnx")))
            root = root.Parent;
        string folder = Path.Combine(root.FullName, "src/Rules/Sim");
        string[] files = Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories);
        // These are matched as plain, case-sensitive text, so a name also counts inside a comment
        // or a longer identifier.
        string[] banned = ["HostRandom", "DateTime", "Stopwatch", "Environment.", "MathF", "Math.Sqrt", "Math.Round"];

        // With no files to search, the next check would pass without having tested anything.
        Assert.NotEmpty(files);
        Assert.Empty(
            from file in files
            from name in banned
            where File.ReadAllText(file).Contains(name)
            select $"{Path.GetFileName(file)}: {name}");
    }
}
