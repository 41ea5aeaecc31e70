using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The typefaces of all texts: chosen by the language, then by what a character needs.</summary>
public static class Fonts
{
    // The same Chinese character has other strokes in each of these languages.
    private static readonly (string Language, string Family)[] FamilyByLanguage =
        [("ja", "Noto Sans CJK JP"), ("ko", "Noto Sans CJK KR"), ("zh-Hans", "Noto Sans CJK SC"), ("zh-Hant", "Noto Sans CJK TC")];
    private static readonly string[] Families = ["Noto Sans", "Noto Sans Thai", "Noto Sans Devanagari", "Noto Sans CJK JP"];

    private sealed class State
    {
        public readonly Dictionary<string, FontFace?> Faces = [];
        public string Language = "en";
        public string[] Order = Families;
        public Language Shaping = new("en");
    }

    private static readonly Global<State> Current = new(() => new());

    /// <summary>Of the texts on the screen: "en", "ja", "zh-Hans", "zh-Hant" and so on.</summary>
    public static string Language
    {
        get => Current.Value.Language;
        set
        {
            var state = Current.Value;
            if (state.Language == value)
                return;
            string? own = Array.Find(FamilyByLanguage, one => value.StartsWith(one.Language)).Family;
            state.Language = value;
            state.Order = own is null ? Families : [Families[0], own, .. Families[1..]];
            state.Shaping = new(value);
        }
    }

    /// <summary>How much more room lines need than those of Latin letters: marks stand above and below the letters of some scripts.</summary>
    internal static float LineHeightScale => Language is "hi" or "th" ? 1.2f : 1;

    internal static Language ShapingLanguage => Current.Value.Shaping;

    /// <summary>The first typeface that has the character; that of Latin letters when none has it.</summary>
    internal static FontFace Find(int character)
    {
        var state = Current.Value;
        foreach (string family in state.Order)
            if (Load(state, family) is { } face && face.Has(character))
                return face;
        return Load(state, Families[0]) ?? (state.Faces[Families[0]] = new(SKTypeface.Default));
    }

    private static FontFace? Load(State state, string family)
    {
        if (state.Faces.TryGetValue(family, out var face))
            return face;
        var typeface = SKTypeface.FromFamilyName(family, SKFontStyle.Bold);
        if (typeface.FamilyName != family)
            Log.Warning($"font {family} is missing: some texts will lack letters");
        return state.Faces[family] = typeface.FamilyName == family ? new(typeface) : null;
    }
}

/// <summary>One typeface: HarfBuzz chooses and places its glyphs, Skia draws them.</summary>
internal sealed class FontFace
{
    /// <summary>Shaped once for all sizes: units of the shaper to one of the font's size.</summary>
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
        : _sizes[size] = new(_typeface, size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };

    /// <summary>Only the tables that shaping asks for: the outlines of a Chinese font are many megabytes.</summary>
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
