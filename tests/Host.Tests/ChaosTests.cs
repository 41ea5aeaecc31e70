namespace Climbrace.Host.Tests;

public class ChaosTests
{
    /// <summary>Changes the world at random from its own callbacks, and checks the order of its life.</summary>
    private sealed class Chaos(Random random, List<Chaos> all, List<string> faults) : Component
    {
        public string Life { get; private set; } = "";

        public static Chaos Grow(Random random, List<Chaos> all, List<string> faults, int depth)
        {
            var one = new Chaos(random, all, faults);
            all.Add(one);
            return Ui.Group("Chaos", Ui.Repeat(depth == 0 ? 0 : random.Next(3), _ => Grow(random, all, faults, depth - 1))).With(one);
        }

        public void Act()
        {
            var other = all[random.Next(all.Count)];
            if (other.Object.IsDestroyed || all.Count > 500)
                return;
            switch (random.Next(10))
            {
                case 0: other.Object.Active = false; break;
                case 1 or 2: other.Object.Active = true; break;
                case 3: other.Enabled = !other.Enabled; break;
                case 4: Scenes.Destroy(other.Object); break;
                case 5: Scenes.Destroy(other); break;
                case 6: Scenes.Place(Grow(random, all, faults, depth: 1), other.Transform); break;
                case 7 when !Object.IsDestroyed && !other.Transform.IsWithin(Transform): Transform.SetParent(other.Transform, keepWorld: true); break;
                case 8 when other.Object.ActiveInHierarchy: other.Run(Steps(other)); break;
                case 9 when other.Transform.Parent is not null: other.Transform.SiblingIndex = random.Next(3); break;
            }
        }

        private IEnumerator Steps(Chaos owner)
        {
            try
            {
                for (int i = 0; i < 3; i++)
                {
                    if (!owner.Object.ActiveInHierarchy)
                        faults.Add($"a routine of {owner.Life} runs while its object is off");
                    Act();
                    yield return null;
                }
            }
            finally
            {
                Act();
            }
        }

        private void Live(char callback, string after)
        {
            if (!after.Contains(Life.Length == 0 ? '-' : Life[^1]))
                faults.Add($"{callback} after {Life}");
            if (callback != 'u' || Life[^1] != 'u')
                Life += callback;
            if (random.Next(6) == 0)
                Act();
        }

        protected override void OnCreate() => Live('c', "-");
        protected override void OnEnable() => Live('e', "cd");
        protected override void OnStart() => Live('s', "e");
        protected override void OnUpdate() => Live('u', "seu");
        protected override void OnDisable() => Live('d', "esu");
        protected override void OnDestroy() => Live('x', "cd");
    }

    [Fact]
    public void CallbacksKeepTheirOrderWhateverTheyDoToEachOther()
    {
        var faults = new List<string>();
        for (int seed = 0; seed < 1000; seed++)
        {
            using var host = TestHost.Start();
            var random = new Random(seed);
            var all = new List<Chaos>();
            for (int i = 0; i < 5; i++)
                Scenes.Place(Chaos.Grow(random, all, faults, depth: 3));

            for (int frame = 0; frame < 40; frame++)
            {
                for (int i = 0; i < 3; i++)
                    all[random.Next(all.Count)].Act();
                host.Step();
                foreach (var one in all)
                    if (one.IsActiveAndEnabled != (one.Alive() is not null && one.Enabled && IsActive(one.Transform)))
                        faults.Add($"seed {seed}, frame {frame}: {one.Life} is {(one.IsActiveAndEnabled ? "on" : "off")}");
            }
        }
        Assert.Empty(faults.Take(5));
    }

    private static bool IsActive(Transform item) => item.Object.Active && (item.Parent is null || IsActive(item.Parent));
}
