/*
 * Checks the whole game at once: static fields that could carry state between tests, errors while
 * templates and scenes start, and localized texts that overflow their labels. The last two tests
 * walk through all template paths and then all scene names in one logged-in world. They collect
 * failures in a list and assert at the end, so a single run reports every one.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Climbrace.Game.Tests;

public class WholeGameTests
{
    [Fact]
    public void NoStaticCarriesStateFromTestToTest()
    {
        // Compiler-generated types are skipped because the compiler caches delegates in their
        // static fields. Constants pass, and so do readonly fields, except those of a type from
        // System.Collections.Generic: a readonly list can still be filled.
        var mutableFields =
            from type in typeof(GameTemplates).Assembly.GetTypes()
            where !type.IsDefined(typeof(CompilerGeneratedAttribute), false)
            from field in type.GetFields(
                BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            where !field.IsLiteral && (!field.IsInitOnly || field.FieldType.Namespace == typeof(List<>).Namespace)
            select $"{type.Name}.{field.Name}";
        Assert.Empty(mutableFields);
    }

    [Fact]
    public void EveryTemplateAndSceneStartsWithoutErrors()
    {
        using var world = StartLoggedIn();
        var host = world.Client.Host;
        var errors = new List<string>();
        foreach (string path in Templates.Paths)
            Start(path, () => Scenes.Instantiate(Templates.Load(path)!));
        foreach (string name in Scenes.Names)
            Start(name, () => Scenes.Load(name));
        Assert.Empty(errors);

        // Looks only at lines logged since the load began, so an error is reported under the name
        // that caused it. The short run includes errors from the first frames.
        void Start(string name, Action load)
        {
            int seen = host.Lines.Count;
            load();
            host.Run(.1);
            errors.AddRange(host.Lines.Skip(seen)
                .Where(line => line.Level >= LogSeverity.Error)
                .Select(line => $"{name}: {line.Text}"));
        }
    }

    [Fact]
    public void EveryTextFitsItsLabelInEveryLanguage()
    {
        using var world = StartLoggedIn();
        var host = world.Client.Host;
        var overflows = new List<string>();
        foreach (string path in Templates.Paths)
            Measure(path, Scenes.Instantiate(Templates.Load(path)!));
        foreach (string name in Scenes.Names)
        {
            Scenes.Load(name);
            host.Step();
            Measure(name, Scenes.FindOfType<Canvas>()?.Object);
        }
        Assert.Empty(overflows);

        void Measure(string name, SceneObject? root)
        {
            // A scene without a canvas gives a null root and thus no labels.
            var labels = root?.AllInChildren<LocalizingText>(includeInactive: true) ?? [];
            labels.RemoveAll(HasWidthOfItsText);
            // Without labels there is nothing to measure, so the language is not switched at all.
            foreach (var language in labels.Count > 0 ? Enum.GetValues<LocalizingLanguage>() : [])
            {
                LocalizingTable.get.SetLanguage(language);
                foreach (var label in labels)
                {
                    label.UpdateText();
                    if (label.Object.Get<Text>() is { Fits: false } text)
                        overflows.Add($"{name}, {language}: {text.Value}");
                }
            }
        }
    }

    /// <summary>True in a layout that adjusts the label's width, which it does only while it is active.</summary>
    private static bool HasWidthOfItsText(LocalizingText label) =>
        label.Transform.Parent?.Object.Get<HorizontalLayout>() is { ControlsWidth: true };

    // As far as the client knows the tutorial has not begun, so the battle scene needs no stage server.
    private static TestWorld StartLoggedIn()
    {
        var world = TestWorld.StartInLobby();
        world.Client.User.SetTutorialWinCount(0);
        return world;
    }
}
