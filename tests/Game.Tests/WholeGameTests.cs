using System.Reflection;
using System.Runtime.CompilerServices;

namespace Climbrace.Game.Tests;

public class WholeGameTests
{
    [Fact]
    public void NoStaticCarriesStateFromTestToTest()
    {
        var changeable =
            from type in typeof(GameTemplates).Assembly.GetTypes()
            where !type.IsDefined(typeof(CompilerGeneratedAttribute), false)
            from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            where !field.IsLiteral && (!field.IsInitOnly || field.FieldType.Namespace == typeof(List<>).Namespace)
            select $"{type.Name}.{field.Name}";
        Assert.Empty(changeable);
    }

    [Fact]
    public void EveryTemplateAndEverySceneWakesWithoutAnError()
    {
        using var host = TestHost.Start();
        var errors = new List<string>();
        foreach (string path in Templates.Paths)
            Wake(path, () => Scenes.Instantiate(Templates.Load(path)!));
        foreach (string name in Scenes.Names)
            Wake(name, () => Scenes.Load(name));
        Assert.Empty(errors);

        void Wake(string what, Action begin)
        {
            int seen = host.Lines.Count;
            begin();
            host.Run(.1);
            errors.AddRange(host.Lines.Skip(seen).Where(line => line.Level >= LogSeverity.Error).Select(line => $"{what}: {line.Text}"));
        }
    }

    [Fact]
    public void EveryTextFitsItsPlaceInEveryLanguage()
    {
        using var host = TestHost.Start();
        var misfits = new List<string>();
        foreach (string path in Templates.Paths)
            Measure(path, Scenes.Instantiate(Templates.Load(path)!));
        foreach (string name in Scenes.Names)
        {
            Scenes.Load(name);
            host.Step();
            Measure(name, Scenes.FindOfType<Canvas>()?.Object);
        }
        Assert.Empty(misfits);

        void Measure(string what, SceneObject? root)
        {
            var labels = root?.AllInChildren<LocalizingText>(includeInactive: true) ?? [];
            foreach (var language in labels.Count > 0 ? Enum.GetValues<LocalizingLanguage>() : [])
            {
                LocalizingTable.get.SetLanguage(language);
                foreach (var label in labels)
                {
                    label.UpdateText();
                    if (label.Object.Get<Text>() is { Fits: false } text)
                        misfits.Add($"{what}, {language}: {text.Value}");
                }
            }
        }
    }
}
