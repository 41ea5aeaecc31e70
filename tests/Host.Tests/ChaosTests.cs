/*
 * Stresses the life cycle with trees of components that change the world at random from inside
 * their own callbacks and routines. Each component checks that its callbacks come in a permitted
 * order, and after every frame the test compares its IsActiveAndEnabled with a value worked out
 * from the separate flags. The components of one seed share a Random, the list of all components
 * and the list of errors.
 */
namespace Climbrace.Host.Tests;

public class ChaosTests
{
    /// <summary>
    /// Makes random changes to the world from inside its callbacks, and checks the order of those callbacks.
    /// </summary>
    private sealed class Chaos(Random random, List<Chaos> all, List<string> errors) : Component
    {
        /// <summary>
        /// One letter per callback, with successive updates as a single u: create, enable, start
        /// and three updates give "cesu".
        /// </summary>
        public string History { get; private set; } = "";

        /// <summary>
        /// Each level has up to two children per object, so a tree of depth 3 has at most 1 + 2 + 4
        /// + 8 = 15 objects.
        /// </summary>
        public static Chaos CreateTree(Random random, List<Chaos> all, List<string> errors, int depth)
        {
            var chaos = new Chaos(random, all, errors);
            all.Add(chaos);
            return Ui.Group("Chaos",
                Ui.Repeat(depth == 0 ? 0 : random.Next(3), _ => CreateTree(random, all, errors, depth - 1))).With(chaos);
        }

        public void Act()
        {
            var other = all[random.Next(all.Count)];
            // Destroyed components stay in the list, so once it exceeds 500 nothing more happens
            // for this seed. This bounds the growth by case 6.
            if (other.Object.IsDestroyed || all.Count > 500)
                return;
            switch (random.Next(10))
            {
                case 0: other.Object.Active = false; break;
                // Activating is twice as likely as deactivating, which keeps enough objects
                // running.
                case 1 or 2: other.Object.Active = true; break;
                case 3: other.Enabled = !other.Enabled; break;
                case 4: Scenes.Destroy(other.Object); break;
                case 5: Scenes.Destroy(other); break;
                case 6: Scenes.Place(CreateTree(random, all, errors, depth: 1), other.Transform); break;
                // An object must not become a child of its own descendant, as that would close a
                // cycle.
                case 7 when !Object.IsDestroyed && !other.Transform.IsWithin(Transform):
                    Transform.SetParent(other.Transform, keepWorld: true);
                    break;
                case 8 when other.Object.ActiveInHierarchy: other.Run(Steps(other)); break;
                case 9 when other.Transform.Parent is not null: other.Transform.SiblingIndex = random.Next(3); break;
            }
        }

        /// <summary>
        /// The owner runs the routine, but this component, which started it, does the acting.
        /// </summary>
        private IEnumerator Steps(Chaos owner)
        {
            try
            {
                for (int i = 0; i < 3; i++)
                {
                    if (!owner.Object.ActiveInHierarchy)
                        errors.Add($"a routine of {owner.History} runs while its object is inactive");
                    Act();
                    yield return null;
                }
            }
            finally
            {
                // Also runs if the enumerator is disposed before its end, so the world can change
                // while a routine is being stopped.
                Act();
            }
        }

        /// <summary>
        /// The second argument lists the letters that may come directly before this one, with '-'
        /// for an empty history. An 'x' right after 'e', for example, is an error, since a disable
        /// has to come between them.
        /// </summary>
        private void Record(char callback, string after)
        {
            if (!after.Contains(History.Length == 0 ? '-' : History[^1]))
                errors.Add($"{callback} after {History}");
            if (callback != 'u' || History[^1] != 'u')
                History += callback;
            // Comes after the history is updated, because the change may call back into this
            // component at once.
            if (random.Next(6) == 0)
                Act();
        }

        protected override void OnCreate() => Record('c', "-");
        protected override void OnEnable() => Record('e', "cd");
        protected override void OnStart() => Record('s', "e");
        /// <summary>
        /// The 'e' is allowed for a component that has been enabled again after its start.
        /// </summary>
        protected override void OnUpdate() => Record('u', "seu");
        protected override void OnDisable() => Record('d', "esu");
        protected override void OnDestroy() => Record('x', "cd");
    }

    [Fact]
    public void CallbacksKeepTheirOrderWhateverTheyDoToEachOther()
    {
        var errors = new List<string>();
        for (int seed = 0; seed < 1000; seed++)
        {
            using var host = TestHost.Start();
            var random = new Random(seed);
            var all = new List<Chaos>();
            for (int i = 0; i < 5; i++)
                Scenes.Place(Chaos.CreateTree(random, all, errors, depth: 3));

            for (int frame = 0; frame < 40; frame++)
            {
                for (int i = 0; i < 3; i++)
                    all[random.Next(all.Count)].Act();
                host.Step();
                // Alive is tested first so that the transform of a destroyed component is not
                // examined.
                foreach (var chaos in all)
                    if (chaos.IsActiveAndEnabled != (chaos.Alive() is not null && chaos.Enabled
                        && IsActive(chaos.Transform)))
                        errors.Add($"seed {seed}, frame {frame}: {chaos.History} is {(chaos.IsActiveAndEnabled ? "on" : "off")}");
            }
        }
        Assert.Empty(errors.Take(5));
    }

    /// <summary>
    /// Walks up the parents' own flags instead of asking ActiveInHierarchy, so the check does not
    /// depend on the state under test.
    /// </summary>
    private static bool IsActive(Transform item) => item.Object.Active && (item.Parent is null || IsActive(item.Parent));
}
