using System.Reflection;

namespace Climbrace.Kit.Screens;

/// <summary>Marks a static method that takes a <see cref="Tour"/> as part of the gallery.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TourAttribute : Attribute
{
    /// <summary>The seed of the tour's world.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>For screens that only Korean players see: the tour runs and is checked in Korean only.</summary>
    public bool KoreanOnly { get; init; }
}

/// <summary>The tours that together reach every designed screen state.</summary>
public static class Gallery
{
    private static readonly Dictionary<string, MethodInfo> Tours = typeof(Gallery).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(method => method.IsDefined(typeof(TourAttribute)))
        .ToDictionary(method => $"{method.DeclaringType!.Name}.{method.Name}");

    /// <summary>In the form "Class.Method".</summary>
    public static IEnumerable<string> TourNames => Tours.Keys.Order();

    /// <summary>Runs a tour in a new world and returns the issues found.</summary>
    public static List<string> Check(string tourName, TourOptions options)
    {
        var method = Tours[tourName];
        var settings = method.GetCustomAttribute<TourAttribute>()!;
        options = options with { Seed = settings.Seed };
        if (settings.KoreanOnly)
            options = options with { Language = LocalizingLanguage.Korean, Locale = "ko-KR", ChecksAllLanguages = false };
        return Tour.Run(method.CreateDelegate<Action<Tour>>(), options);
    }
}
