namespace Climbrace.Toolkit;

/// <summary>
/// Scrolls a texture on a renderer. It ignores pauses and acceleration, but follows the normal time scale.
/// </summary>
public sealed class ScrollMaterialObject : Component
{
    private const string cMainTexture = "_MainTex";

    /// <summary>Defaults to the renderer on the same object.</summary>
    public Renderer? vScrollRenderer;

    public Sprite? vScrollTexture;

    /// <summary>The speed of the texture, in texture sizes per second.</summary>
    public Vector2 vScrollSpeed = Vector2.One;

    /// <summary>The renderer's private copy of its material.</summary>
    public Material? aScrollMaterial { get; private set; }

    protected override void OnCreate()
    {
        vScrollRenderer ??= Object.Get<Renderer>();
        this.CheckLinks([vScrollRenderer]);
        aScrollMaterial = vScrollRenderer?.OwnMaterial;
        aScrollMaterial?.SetTexture(cMainTexture, vScrollTexture);
    }

    protected override void OnUpdate() => aScrollMaterial?.SetOffset(cMainTexture,
        aScrollMaterial.GetOffset(cMainTexture) + vScrollSpeed * HostTime.UnscaledDelta * TimeUtil.get.aNormalTimeScale);
}

/// <summary>Shifts the main, mask and bump textures of its object's renderer.</summary>
public sealed class UvPanner : Component
{
    private const int cStepsPerSecond = 60;

    private static readonly string[] cTextures = ["_MainTex", "_MaskTex", "_BumpMap"];

    /// <summary>In texture sizes per 1/60 s. It follows pauses and slow motion, but not acceleration.</summary>
    public Vector2 panningVector;

    protected override void OnEnable() => Run(_Pan);

    protected override void OnDisable() => Stop(_Pan);

    private IEnumerator _Pan()
    {
        var renderer = Object.Get<Renderer>()!;
        while (true)
        {
            var material = renderer.OwnMaterial;
            var offset = panningVector * (Math.Min(HostTime.Scale, 1) * HostTime.UnscaledDelta * cStepsPerSecond);
            foreach (string texture in cTextures)
                material.SetOffset(texture, material.GetOffset(texture) + offset);
            yield return null;
        }
    }
}
