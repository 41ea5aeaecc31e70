/*
 * Walks a room's object graph by reflection and turns it into text. Add calls itself for fields
 * and collection entries, and FieldsOf chooses and names the fields of a type. One dictionary of
 * seen objects serves a whole walk and keeps cycles from recursing forever.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

/// <summary>
/// Dumps a room's state as one line per value, so that comparing two rooms names the fields that differ.
/// </summary>
internal static class RoomTrace
{
    // Skips the snapshots and the fields that do not affect the simulation.
    private static readonly string[] Skipped =
    [
        "Backup", "BackSyncTime", "SeedState", "mChangedPlatformList", "mTakenItemList", "mLastUpdateTime", "mObjectPool",
        "aRewindState", "aIsConstructed", "aAlarmTime", "aBlockLists", "mNextBlockHeights",
    ];

    /// <summary>
    /// Concurrent, because test classes can run in parallel.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, (string Name, FieldInfo Info)[]> Fields = [];

    public static List<string> Of(VuzaRoom room)
    {
        List<string> lines = [];
        Add("", room, [], lines);
        return lines;
    }

    private static void Add(string path, object? value, Dictionary<object, string> seen, List<string> lines)
    {
        bool isSimulationType = value?.GetType().Namespace == typeof(VuzaRoom).Namespace;
        if (value is null or Delegate)
        {
            // A null writes nothing, so a field that is null in just one room shows up as a
            // missing line.
            return;
        }
        else if (value is ValueType || !isSimulationType && value is not IEnumerable)
        {
            // Other reference types are compared by identity: the hash agrees when both rooms
            // refer to the same instance.
            lines.Add($"{path} = {(value is ValueType ? value : RuntimeHelpers.GetHashCode(value))}");
        }
        else if (!seen.TryAdd(value, path))
        {
            // Naming the first path also reveals rooms whose values agree but whose objects are
            // shared differently.
            lines.Add($"{path} is {seen[value]}");
        }
        else if (isSimulationType)
        {
            foreach (var (name, info) in Fields.GetOrAdd(value.GetType(), FieldsOf))
                Add($"{path}.{name}", info.GetValue(value), seen, lines);
        }
        else
        {
            int i = 0;
            foreach (object? entry in (IEnumerable)value)
                Add($"{path}[{i++}]", entry, seen, lines);
        }
    }

    /// <summary>
    /// A skipped entry matches any part of a field name. Backing fields are written under the name
    /// of their property.
    /// </summary>
    private static (string, FieldInfo)[] FieldsOf(Type type) =>
    [
        .. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(field => !Skipped.Any(field.Name.Contains))
            .Select(field => (field.Name.Replace("<", "").Replace(">k__BackingField", ""), field)),
    ];
}
