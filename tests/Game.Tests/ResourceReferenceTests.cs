/*
 * Searches the game's source and its built object trees for references that lead nowhere. One half
 * reads source lines and has ResourceIndex compare the image and sound names in them with the
 * content files. The other builds the templates and scenes and uses reflection to list required
 * links left null. Each half also has a test that feeds it known mistakes, which shows that the
 * search itself works. Findings are gathered before the assertion, so one run lists them together.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Climbrace.Game.App;

namespace Climbrace.Game.Tests;

/// <summary>Finds broken references in code that no other test may happen to run.</summary>
public partial class ResourceReferenceTests
{
    [Fact]
    public void EverySpriteAndSoundThatTheSourceNamesExists()
    {
        using var host = TestHost.Start();
        var resources = new ResourceIndex();

        // The query is lazy and runs twice: Any stops at the first hit, while Join, evaluated even
        // on success, goes through all files. Index counts from 0, hence the + 1 for the reported
        // line.
        var broken =
            from file in Directory.EnumerateFiles(GameSourceFolder(), "*.cs", SearchOption.AllDirectories)
            from line in File.ReadLines(file).Index()
            from path in resources.FindBrokenPaths(line.Item)
            select $"{Path.GetFileName(file)}:{line.Index + 1}: {path}";

        Assert.True(!broken.Any(), string.Join('\n', broken));
    }

    /// <summary>
    /// In the interpolated rows the literal is cut at the brace: no known path begins with
    /// RankingIcons/leage_ under the images, but at least one begins with RankingIcons/league_.
    /// </summary>
    [Theory]
    [InlineData("""Ui.Image("Bell", "Common/icon-bel")""", true)]
    [InlineData("""Ui.Image("Wing", "Loading/helper/wnig")""", true)]
    [InlineData("""PlayFxResource("Sounds0/FX_REWAD")""", true)]
    [InlineData("""button.WithSound("CLICK_ENTR")""", true)]
    [InlineData("""new AssetInfo("BGM_LOBY", "Sounds0")""", true)]
    [InlineData("""Ui.SpriteAt($"RankingIcons/leage_{n}")""", true)]
    [InlineData("""Ui.SpriteAt($"RankingIcons/league_{n}")""", false)]
    [InlineData("""Ui.Image("Wing", "Loading/helper/wing").WithSound("CLICK_ENTER")""", false)]
    public void AMisspelledPathIsFound(string code, bool isBroken)
    {
        using var host = TestHost.Start();

        Assert.Equal(isBroken, new ResourceIndex().FindBrokenPaths(code).Any());
    }

    [Fact]
    public void TemplatesAndScenesAssignEveryRequiredLink()
    {
        using var host = TestHost.Start();
        Scenes.Place(AppTemplates.Managers());
        // Activating everything at once is not a state of the game, so exceptions prove nothing here.
        Scenes.OnException = (_, _) => { };

        // A set, because several components of one type in the same source can give the same text.
        var unassigned = new SortedSet<string>();
        foreach (string path in Templates.Paths)
            Check(path, [Templates.Build(Templates.Load(path)!.Source!)]);
        foreach (string name in Scenes.Names)
            Check(name, Scenes.Build(name));

        Assert.True(unassigned.Count == 0, string.Join('\n', unassigned));

        // Components may fill in links when they are created, so even the hidden ones are activated.
        void Check(string source, INode[] roots)
        {
            Scenes.Place(roots);
            foreach (var component in roots.SelectMany(root => root.Object.AllInChildren<Component>(includeInactive: true)))
                component.Object.Active = true;
            unassigned.UnionWith(
                roots.SelectMany(root => FindNullLinks(root.Object)).Select(link => $"{source}: {link}"));
        }
    }

    [Fact]
    public void ANullLinkIsFoundEvenOnAnInactiveChild()
    {
        using var host = TestHost.Start();
        // Only vHand is set, so vOpening alone must be reported, which also shows that filled
        // links are passed over.
        var root = Ui.Group("Root", Ui.Group("Child").Inactive().With(new Spotlight { vHand = Ui.Hand() }));

        Assert.Equal(["Spotlight.vOpening"], FindNullLinks(root));
    }

    /// <summary>A link is a public "v" field. It is required unless its type is nullable.</summary>
    private static IEnumerable<string> FindNullLinks(SceneObject root)
    {
        // Reads the nullable annotations stored with a field, which its plain type does not show
        // for reference types. The name test below wants a v and then a capital, so vHand is a
        // link and value is not.
        var nullability = new NullabilityInfoContext();
        return
            from component in root.AllInChildren<Component>(includeInactive: true)
            from link in component.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
            where link.Name is ['v', >= 'A' and <= 'Z', ..] && link.GetValue(component) is null
            where nullability.Create(link).ReadState == NullabilityState.NotNull
            select $"{component.GetType().Name}.{link.Name}";
    }

    /// <summary>
    /// The compiler fills in thisFile with the path of this source file, because the caller omits
    /// it. The search therefore needs the sources where they were compiled, and moving this file to
    /// another depth means changing the two steps up.
    /// </summary>
    private static string GameSourceFolder([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..", "src", "Game");

    private sealed partial class ResourceIndex
    {
        private const string Images = "Images0/";
        private const string Sounds = "Sounds0/";

        private readonly HashSet<string> _paths = [];
        private readonly HashSet<string> _imageFolders = [];

        public ResourceIndex()
        {
            _paths.UnionWith(ContentFiles.Current.Paths);
            foreach (string image in ContentFiles.Current.Paths.Where(path => path.StartsWith(Images)))
            {
                // For a path under Images0/Common this adds Common, the first part of the short
                // form that code uses.
                _imageFolders.Add(image.Split('/')[1]);
                // A symbol with the id x in the file Images0/Common is indexed as
                // Images0/Common/x, so a sprite can be looked up just like a file.
                var symbols = SymbolId().Matches(ContentFiles.Current.ReadText(image)!);
                _paths.UnionWith(symbols.Select(symbol => $"{image}/{symbol.Groups[1]}"));
            }
        }

        public IEnumerable<string> FindBrokenPaths(string code)
        {
            // Paths of scene objects may begin like an image folder.
            if (code.TrimStart().StartsWith("//") || code.Contains("Find("))
                yield break;

            // Sounds given by bare name get the Sounds0/ prefix for the lookup, but are reported
            // as written.
            foreach (var match in SoundName().Matches(code).AsEnumerable())
                if (!_paths.Contains(Sounds + match.Groups["name"].Value))
                    yield return match.Groups["name"].Value;

            foreach (var match in PathLiteral().Matches(code).AsEnumerable())
            {
                string path = match.Groups["path"].Value;
                string folder = path.Split('/')[0];
                // Set when the literal runs on with a brace, or with a plus after its closing
                // quote, so that only its start is known.
                bool isPrefix = match.Groups["more"].Success;
                // A full path is looked up as it stands, unless it contains Atlas_. A short one
                // such as Common/icon-bel counts only if its first folder holds images; it is then
                // tried as Images0/Common/icon-bel and as a template. Other literals with a slash
                // are passed over, since they may be no resource at all.
                bool isBroken = path.StartsWith(Sounds) || path.StartsWith(Images)
                    ? !path.Contains("Atlas_") && !Exists(path, isPrefix)
                    : _imageFolders.Contains(folder) && !Exists(Images + path, isPrefix) && !IsTemplate(path);
                if (isBroken)
                    yield return path;
            }
        }

        /// <summary>
        /// A path that ends in a slash, underscore or hyphen counts as a prefix even if the literal
        /// is closed there. One indexed path that begins with it is enough. PathLiteral demands a
        /// slash, so there is a last character to read.
        /// </summary>
        private bool Exists(string path, bool isPrefix) =>
            _paths.Contains(path)
            || ((isPrefix || path[^1] is '/' or '_' or '-') && _paths.Any(other => other.StartsWith(path)));

        /// <summary>
        /// The added slash makes the match start at a folder name. The end is left open, so a
        /// prefix fits too.
        /// </summary>
        private static bool IsTemplate(string path) => Templates.Paths.Any(template => template.Contains("/" + path));

        // A literal that is interpolated or concatenated counts as a prefix.
        [GeneratedRegex("""
            "(?<path>[A-Z]\w*/[\w/-]*)(?:(?<more>\{|" \+)|")
            """)]
        private static partial Regex PathLiteral();

        /// <summary>
        /// Both alternatives fill the same group, so the caller need not know which form matched.
        /// </summary>
        [GeneratedRegex("""
            WithSound\("(?<name>\w+)"\)|\("(?<name>\w+)", "Sounds0"\)
            """)]
        private static partial Regex SoundName();

        /// <summary>
        /// The id may follow other attributes, as long as the tag has not closed.
        /// </summary>
        [GeneratedRegex("""<symbol[^>]*\bid="([^"]+)""")]
        private static partial Regex SymbolId();
    }
}
