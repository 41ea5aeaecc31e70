using Climbrace.Backend.Accounts;
using Climbrace.Game.Economy;

namespace Climbrace.Kit;

/// <summary>Gives an account accessories, and operates the accessory grid.</summary>
public static class AccessoryActions
{
    public const int Runner = 1001, Hopper = 2001, Climber = 3001, Glider = 4001;

    /// <summary>The ID of a ring. Their effect groups run from 6 to 11.</summary>
    public static int Ring(int grade, int effect = 6) => 2_000_000 + grade * 100_000 + effect;

    /// <summary>The ID of a necklace. Their effect groups run from 1 to 5.</summary>
    public static int Necklace(int character, int grade, int effect = 1) =>
        1_000_000 + grade * 100_000 + character / 1000 * 1000 + effect;

    extension(Account account)
    {
        /// <summary>Gives the account the character, fully upgraded, wearing new accessories with these IDs.</summary>
        public void Dress(int character, int necklace = 0, int leftRing = 0, int rightRing = 0)
        {
            var wearer = account.Characters.Find(character) ?? account.Characters.Add(character);
            Array.Fill(wearer.Factors, 2);
            foreach (var (slot, id) in new[] { necklace, leftRing, rightRing }.Index())
                wearer.Slots[slot] = id == 0 ? 0 : account.Own(id)[0].Serial;
        }

        public List<Accessory> Own(params IEnumerable<int> ids) =>
            account.Accessories.AddRange(ids.Select(id => VuzaAccSpecTable.get.GetSpec(id)!), TestWorld.StartTime);
    }

    extension(TestClient client)
    {
        /// <summary>The grid of the craft tab or of the slot inventory, whichever is open.</summary>
        public AccScrollViewPanel AccessoryGrid
        {
            get
            {
                using var scope = client.Enter();
                return Scenes.FindOfType<AccScrollViewPanel>()!;
            }
        }

        /// <summary>Closes an open menu, scrolls to the first entry with this ID and taps it.</summary>
        public void TapAccessory(int id)
        {
            using var scope = client.Enter();
            if (client.Driver.IsVisible("AccItemSelect/Icon"))
                client.Driver.Tap(client.Driver.PositionOf("AccItemSelect/Icon"));
            var grid = client.AccessoryGrid;
            int index = grid.aAccSpecList.Select(spec => spec.aId).ToList().IndexOf(id);
            Assert.True(index >= 0, $"the grid does not list {id}");
            grid.FocusListItem(index);

            // All views have the same name, and the driver finds controls by name.
            var view = grid.FindRecycleListItem(index)!.Object;
            string name = view.Name;
            view.Name = $"Accessory{id}";
            client.Driver.Tap(view.Name);
            view.Name = name;
        }
    }
}
