namespace Climbrace.Host;

/// <summary>
/// Named rendering properties. These have an effect: "_Alpha"; "_SliceAmount" and "_dissolve" (1 is invisible); "_Grey"
/// and "_Flash" (1 is fully grey or white); "_TintColor"; "_MainTex" with its offset; and "_sky0", "_sky1" and
/// "_blendPow1" for skies. Other properties are only stored.
/// </summary>
public sealed class Material(string name = "")
{
    private Dictionary<string, float> _floats = [];
    private Dictionary<string, Color> _colors = [];
    private Dictionary<string, Sprite?> _textures = [];
    private Dictionary<string, Vector2> _offsets = [];

    public string Name { get; } = name;

    /// <summary>Uses additive blending instead of alpha blending.</summary>
    public bool IsAdditive { get; init; }

    public float GetFloat(string property, float defaultValue = 0) => _floats.GetValueOrDefault(property, defaultValue);
    public Color GetColor(string property) => _colors.GetValueOrDefault(property, Color.White);
    public Sprite? GetTexture(string property) => _textures.GetValueOrDefault(property);
    public Vector2 GetOffset(string property) => _offsets.GetValueOrDefault(property);

    public void SetFloat(string property, float value) => _floats[property] = value;
    public void SetColor(string property, Color value) => _colors[property] = value;
    public void SetTexture(string property, Sprite? value) => _textures[property] = value;

    /// <summary>Sets a texture's scroll offset as a fraction of its size. It wraps at 1.</summary>
    public void SetOffset(string property, Vector2 value) => _offsets[property] = value;

    public Material Copy(string? name = null) => new(name ?? Name)
    {
        IsAdditive = IsAdditive,
        _floats = new(_floats),
        _colors = new(_colors),
        _textures = new(_textures),
        _offsets = new(_offsets),
    };

    /// <summary>Interpolates the floats, colours and offsets of two materials. Textures are left unchanged.</summary>
    public static void Blend(Material into, Material from, Material to, float t)
    {
        foreach (string property in from._floats.Keys)
            into._floats[property] =
                float.Lerp(from._floats[property], to.GetFloat(property, from._floats[property]), t);
        foreach (string property in from._colors.Keys)
            into._colors[property] = Color.Lerp(from._colors[property], to.GetColor(property), t);
        foreach (string property in from._offsets.Keys)
            into._offsets[property] = Vector2.Lerp(from._offsets[property], to.GetOffset(property), t);
    }

    internal QuadStyle Style => new(
        IsAdditive,
        GetByte("_Grey"),
        GetByte("_Flash"),
        Math.Max(GetByte("_dissolve"), GetByte("_SliceAmount")));

    private byte GetByte(string property) => (byte)MathF.Round(255 * Math.Clamp(GetFloat(property), 0, 1));
}
