namespace Climbrace.Game.Battle;

// Sky, lighting and weather. A course can pass through several environments on the way up.
public sealed partial class StageMap
{
    private const float cEnvironmentChangeTime = 4;

    /// <summary>Colour overlays on sky and scenery.</summary>
    public SpriteRenderer vScreenFxRenderer = null!;
    public Renderer vScreenFx2Renderer = null!;

    /// <summary>The sky, whose material blends two textures.</summary>
    public Renderer vSkyRenderer = null!;

    /// <summary>
    /// The kinds of weather, indexed by <see cref="VuzaMapEnvironmentEvent"/>. At most one is active.
    /// </summary>
    public SceneObject[] vWeatherObjects = [];

    /// <summary>The tint of the scenery.</summary>
    public Color aSceneryColor { get; private set; } = Color.White;

    private readonly List<Sprite?> mSkies = [];
    private VuzaMapEnvironmentSpec? mEnvironmentSpec;
    private Material? mPreviousBackdrop;

    /// <summary>
    /// Sets a new course's environment until the first scroll supplies the height. Reloading the same map (the
    /// opponent's course, or a rewind) keeps the current one, to avoid flicker.
    /// </summary>
    private void _LoadEnvironment()
    {
        var specs = aVuzaMap!.aMapSpec.aEnvironmentSpecTable.aSpecs;
        if (specs.Contains(mEnvironmentSpec))
            return;

        // Load all skies now: loading one during the race would stall a frame.
        mSkies.Clear();
        foreach (var spec in specs)
            mSkies.Add(AssetManager.get.Load<Sprite>(spec.aSkyAssetKey));
        _SetEnvironment(aVuzaMap.aNextEnvironmentSpec);
    }

    /// <summary>Advances the environment with the scroll height. Falling does not change it back.</summary>
    private void _UpdateEnvironment(float pWorldScrollViewY)
    {
        var spec = _FindEnvironment(pWorldScrollViewY * CoordXY.cToCoord);
        if (aIsScrolled && spec.aIdx > mEnvironmentSpec!.aIdx)
            Run(_ChangeEnvironment(mEnvironmentSpec, spec));
        else if (!aIsScrolled && spec != mEnvironmentSpec)
            _SetEnvironment(spec);
    }

    private VuzaMapEnvironmentSpec _FindEnvironment(float pHeightY)
    {
        var specs = aVuzaMap!.aMapSpec.aEnvironmentSpecTable.aSpecs;
        int idx = specs.Length - 1;
        while (idx > 0 && specs[idx].aHeight >= pHeightY)
            idx--;
        return specs[idx];
    }

    private void _SetEnvironment(VuzaMapEnvironmentSpec pSpec)
    {
        mEnvironmentSpec = pSpec;
        _Blend(pSpec, pSpec, 0);
        _SetWeather(pSpec);
        mPreviousBackdrop ??= WindowBackdrop.Sky;
        WindowBackdrop.Sky = vSkyRenderer.OwnMaterial;
    }

    protected override void OnDestroy() => WindowBackdrop.Sky = mPreviousBackdrop ?? WindowBackdrop.Sky;

    private IEnumerator _ChangeEnvironment(VuzaMapEnvironmentSpec pFrom, VuzaMapEnvironmentSpec pSpec)
    {
        mEnvironmentSpec = pSpec;
        _SetWeather(pSpec);
        // Stop if another course or environment takes over during the blend.
        for (float time = 0; time < cEnvironmentChangeTime && mEnvironmentSpec == pSpec; time += HostTime.Delta)
        {
            _Blend(pFrom, pSpec, time / cEnvironmentChangeTime);
            yield return null;
        }
        if (mEnvironmentSpec == pSpec)
            _Blend(pSpec, pSpec, 0);
    }

    private void _Blend(VuzaMapEnvironmentSpec pFrom, VuzaMapEnvironmentSpec pTo, float pFactor)
    {
        vSkyRenderer.OwnMaterial.SetTexture("_sky0", mSkies[pFrom.aIdx]);
        vSkyRenderer.OwnMaterial.SetTexture("_sky1", mSkies[pTo.aIdx]);
        vSkyRenderer.OwnMaterial.SetFloat("_blendPow1", pFactor);
        vScreenFxRenderer.Color = Color.Lerp(_ToColor(pFrom.aScreenFXColors), _ToColor(pTo.aScreenFXColors), pFactor);
        vScreenFx2Renderer.OwnMaterial.SetColor(
            "_TintColor", Color.Lerp(_ToColor(pFrom.aScreenFX2Colors), _ToColor(pTo.aScreenFX2Colors), pFactor));
        RenderSettings.Ambient = Color.Lerp(_ToAmbient(pFrom), _ToAmbient(pTo), pFactor);
        aSceneryColor = Color.Lerp(_ToColor(pFrom.aSceneryColors), _ToColor(pTo.aSceneryColors), pFactor);
        foreach (var blocks in aBlockLists)
            foreach (var block in blocks)
                block?.SetColor(aSceneryColor);
    }

    private static Color _ToColor(int[] pColors) =>
        new(pColors[0] / 255f, pColors[1] / 255f, pColors[2] / 255f, pColors is [_, _, _, var alpha] ? alpha / 255f : 1);

    private static Color _ToAmbient(VuzaMapEnvironmentSpec pSpec) =>
        new(pSpec.aAmbientColors[0], pSpec.aAmbientColors[1], pSpec.aAmbientColors[2]);

    /// <summary>Picks the weather at random. It is decoration, so it may differ between clients.</summary>
    private void _SetWeather(VuzaMapEnvironmentSpec pSpec)
    {
        var ratios = new Ratios(pSpec.aEventRatios);
        int weather = ratios.aSum > 0 ? ratios.Find(HostRandom.Range(0, ratios.aSum)) : -1;
        for (int i = 0; i < vWeatherObjects.Length; i++)
            vWeatherObjects[i].Active = i == weather;
    }
}
