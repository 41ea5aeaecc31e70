using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Selects typefaces: first by the UI language, then by the character.</summary>
public static class Fonts
{
    // The same Han character is drawn differently in each of these languages.
    private static readonly (string Language, string Family)[] FamilyByLanguage =
    [
        ("ja", "Noto Sans CJK JP"),
        ("ko", "Noto Sans CJK KR"),
        ("zh-Hans", "Noto Sans CJK SC"),
        ("zh-Hant", "Noto Sans CJK TC"),
    ];
    private static readonly string[] Families =
        ["Noto Sans", "Noto Sans Thai", "Noto Sans Devanagari", "Noto Sans CJK JP"];

    // By family. A face never changes, and HarfBuzz never frees it, so all clients in a process share it.
    private static readonly Dictionary<string, FontFace?> Faces = [];

    private sealed class State
    {
        public readonly Dictionary<int, FontFace?> Fallbacks = []; // by code point; null if no font has it
        public string Language = "en";
        public string[] Order = Families;
        public Language Shaping = new("en");
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>The UI language: "en", "ja", "zh-Hans", "zh-Hant" and so on.</summary>
    public static string Language
    {
        get => Current.Value.Language;
        set
        {
            var state = Current.Value;
            if (state.Language == value)
                return;
            string? preferred = Array.Find(FamilyByLanguage, entry => value.StartsWith(entry.Language)).Family;
            state.Language = value;
            state.Order = preferred is null ? Families : [Families[0], preferred, .. Families[1..]];
            state.Shaping = new(value);
        }
    }

    /// <summary>Extra line height for scripts that stack marks above and below their letters.</summary>
    internal static float LineHeightScale => Language is "hi" or "th" ? 1.2f : 1;

    internal static Language ShapingLanguage => Current.Value.Shaping;

    /// <summary>
    /// The first preferred typeface that has the character, else any system font that has it, else the Latin typeface.
    /// </summary>
    internal static FontFace Find(int character)
    {
        var state = Current.Value;
        foreach (string family in state.Order)
            if (Load(family) is { } face && face.Has(character))
                return face;
        return FindSystemFace(state, character)
            ?? Load(Families[0])
            ?? (Faces[Families[0]] = new(SKTypeface.Default));
    }

    private static FontFace? FindSystemFace(State state, int character)
    {
        if (state.Fallbacks.TryGetValue(character, out var face))
            return face;

        // Reusing a face keeps a word in one run, which joined scripts need.
        face = state.Fallbacks.Values.FirstOrDefault(known => known?.Has(character) == true);
        if (face is null
            && SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, [state.Language], character) is { } match)
            face = new(match);
        return state.Fallbacks[character] = face;
    }

    private static FontFace? Load(string family)
    {
        if (Faces.TryGetValue(family, out var face))
            return face;
        var typeface = ContentFiles.Current.GetFilePath($"Fonts/{family}") is { } file
            ? SKTypeface.FromFile(file)
            : SKTypeface.FromFamilyName(family, SKFontStyle.Bold);
        return Faces[family] = typeface.FamilyName == family ? new(typeface) : null;
    }
}

/// <summary>A typeface: HarfBuzz shapes its glyphs, Skia draws them.</summary>
internal sealed class FontFace
{
    /// <summary>HarfBuzz units per em. Text is shaped at this scale and then scaled to the font size.</summary>
    public const int Units = 65536;

    private readonly Dictionary<float, SKFont> _sizes = [];
    private readonly SKTypeface _typeface;

    public FontFace(SKTypeface typeface)
    {
        _typeface = typeface;
        Shaper = new(new Face((_, tag) => ReadTable(tag)));
        Shaper.SetScale(Units, Units);
        Shaper.SetFunctionsOpenType();
    }

    public Font Shaper { get; }

    public bool Has(int character) => Shaper.TryGetGlyph(character, out _);

    public SKFont Sized(float size) => _sizes.TryGetValue(size, out var font) ? font
        : _sizes[size] = new(_typeface, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };

    /// <summary>Loads tables on demand, because the outlines of a CJK font take many megabytes.</summary>
    private Blob ReadTable(Tag tag)
    {
        int size = _typeface.GetTableSize(tag);
        if (size == 0)
            return Blob.Empty;
        nint memory = Marshal.AllocHGlobal(size);
        _typeface.TryGetTableData(tag, 0, size, memory);
        return new(memory, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
    }
}
