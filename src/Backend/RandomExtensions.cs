/*
 * Picks evenly or by weight from a list, which must not be empty.
 */
namespace Climbrace.Backend;

internal static class RandomExtensions
{
    extension(Random random)
    {
        public T Pick<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];

        public T PickWeighted<T>(IReadOnlyList<T> items, Func<T, int> weightOf)
        {
            int roll = random.Next(items.Sum(weightOf));
            // With weights 2 and 3, a roll of 2 drops to 0, then to -3: the second item.
            return items.First(item => (roll -= weightOf(item)) < 0);
        }
    }
}
