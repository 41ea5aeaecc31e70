/*
 * Changes the look of a scene in stages by writing to shared materials instead of visiting
 * renderers. OnCreate makes one scene material per usable set, and TryApplyTransition swaps it in
 * for a renderer's original material. UpdateTransition maps a factor to a stage index and, when
 * that changes, runs _Transit, which calls _Blend frame by frame on the scene materials and the
 * ambient light. The stage index selects entries in the thresholds, materials, textures and
 * colours alike, so these arrays have to be parallel.
 */
namespace Climbrace.Game.Battle;

/// <summary>Blends materials, sky textures and ambient light between stages that a single factor selects.</summary>
public sealed class MaterialTransitionManager : Component
{
    /// <summary>A material for each stage, and the blended one that renderers use.</summary>
    public sealed class MaterialTransitionSet
    {
        /// <summary>
        /// After _SetUp the entries are copies; the originals remain as dictionary keys.
        /// </summary>
        public Material?[] vLerpMaterials = [];

        public Material? aSceneMaterial { get; internal set; }

        /// <summary>Whether a transition is blending this set.</summary>
        public bool aIsUpdating { get; internal set; }
    }

    /// <summary>A texture for each stage, for a material that blends two of them.</summary>
    public sealed class TextureTransitionSet
    {
        public Material? vTransitionMaterial;
        public Sprite?[] vLerpTextures = [];
        public string vShaderSrcTextureProperty = "_sky0";
        public string vShaderDstTextureProperty = "_sky1";
        public string vShaderLerpProperty = "_blendPow1";
        public float vShaderLerpMin;
        public float vShaderLerpMax = 1;

        /// <summary>
        /// Stays null without a vTransitionMaterial; blending then passes over the set.
        /// </summary>
        public Material? aSceneMaterial { get; internal set; }
    }

    /// <summary>The factor at which each stage ends; the last value is ignored.</summary>
    public float[] vTransitionThresholds = [60, 120, 180];

    /// <summary>
    /// Duration of the blend in seconds, not a wait before it.
    /// </summary>
    public float vTransitionDelay = 5;

    /// <summary>Selects the initial stage.</summary>
    public float vTransitionFactor;

    public MaterialTransitionSet[] vMaterialTransitionSets = [];
    public TextureTransitionSet[] vTextureTransitionSets = [];
    /// <summary>
    /// Indexed by stage without a bounds check, so it needs at least as many entries as
    /// vTransitionThresholds.
    /// </summary>
    public Color[] vAmbientColors = [new(.7f, .7f, .7f), new(.7f, .64f, .69f), new(.66f, .65f, .8f)];

    private static readonly Global<MaterialTransitionManager?> sMain = new();

    public static MaterialTransitionManager? main => sMain.Value;

    // Keyed by the renderers' original materials.
    private readonly Dictionary<Material, MaterialTransitionSet> mMaterialTransitionSetDictionary = [];
    private readonly Dictionary<Material, TextureTransitionSet> mTextureTransitionSetDictionary = [];
    /// <summary>
    /// The stage shown or being blended to: it changes when a transition starts, not when it ends.
    /// </summary>
    private int mLastTransitionIdx;

    protected override void OnCreate()
    {
        // Without the claim the dictionaries stay empty, so this instance's TryApplyTransition
        // leaves renderers as they are.
        if (!sMain.Claim(this))
            return;
        // Has to precede the _SetUp calls, which read the index to choose the initial material and
        // textures.
        mLastTransitionIdx = _GetTransitionIdx(vTransitionFactor);
        for (int i = 0; i < vMaterialTransitionSets.Length; i++)
            _SetUp(vMaterialTransitionSets[i], $"vMaterialTransitionSets[{i}]");
        // Comes after the material sets, because this _SetUp checks its material against their
        // dictionary.
        for (int i = 0; i < vTextureTransitionSets.Length; i++)
            _SetUp(vTextureTransitionSets[i], $"vTextureTransitionSets[{i}]");
        RenderSettings.Ambient = vAmbientColors[mLastTransitionIdx];
    }

    /// <summary>
    /// Counts the thresholds reached, stopping at the last stage. They must ascend. With 60, 120
    /// and 180, a factor of 59 gives 0, 60 gives 1, and 130 or 500 gives 2.
    /// </summary>
    private int _GetTransitionIdx(float pFactor)
    {
        int idx = 0;
        while (idx < vTransitionThresholds.Length - 1 && vTransitionThresholds[idx] <= pFactor)
            idx++;
        return idx;
    }

    /// <summary>
    /// Problems are logged and setup goes on with what is usable. A material that two sets share
    /// stays with the first.
    /// </summary>
    private void _SetUp(MaterialTransitionSet pSet, string pName)
    {
        var materials = pSet.vLerpMaterials;
        if (materials.Length != vTransitionThresholds.Length)
            _LogError($"{pName}.vLerpMaterials.Length mismatch");
        for (int i = 0; i < materials.Length; i++)
        {
            if (materials[i] is not { } material)
            {
                _LogError($"{pName}.vLerpMaterials[{i}] is empty");
                continue;
            }
            if (i > 0 && material.IsAdditive != materials[0]?.IsAdditive)
                _LogError($"{pName}.vLerpMaterials[{i}] shader mismatch");
            // Registered before the entry is replaced by its copy, since renderers are looked up
            // by the original.
            if (!mMaterialTransitionSetDictionary.TryAdd(material, pSet))
                _LogError($"{pName}.vLerpMaterials[{i}] shares existing one");
            materials[i] = material.Copy();
        }
        // A further copy, because _Blend overwrites it while the stage materials must keep their
        // values as end points.
        if (mLastTransitionIdx < materials.Length && materials[mLastTransitionIdx] is { } current)
            pSet.aSceneMaterial = current.Copy($"{current.Name} (MaterialTransition)");
    }

    private void _SetUp(TextureTransitionSet pSet, string pName)
    {
        var textures = pSet.vLerpTextures;
        if (textures.Length != vTransitionThresholds.Length)
            _LogError($"{pName}.vLerpTextures.Length mismatch");
        if (pSet.vTransitionMaterial is null)
            _LogError($"{pName}.vTransitionMaterial is empty");
        if (pSet.vShaderSrcTextureProperty == "")
            _LogError($"{pName}.vShaderSrcTextureProperty is empty");
        if (pSet.vShaderDstTextureProperty == "")
            _LogError($"{pName}.vShaderDstTextureProperty is empty");
        if (pSet.vShaderLerpProperty == "")
            _LogError($"{pName}.vShaderLerpProperty is empty");
        for (int i = 0; i < textures.Length; i++)
            if (textures[i] is null)
                _LogError($"{pName}.vLerpTextures[{i}] is empty");

        if (pSet.vTransitionMaterial is not { } material)
            return;
        if (!mTextureTransitionSetDictionary.TryAdd(material, pSet))
            _LogError($"{pName}.vTransitionMaterial shares existing one");
        if (mMaterialTransitionSetDictionary.ContainsKey(material))
            _LogError($"{pName}.vTransitionMaterial shares vMaterialTransitionSets[] one");
        pSet.aSceneMaterial = material.Copy($"{material.Name} (TextureTransition)");
        // Both slots get the same stage, so there is no second texture to blend towards until a
        // transition starts.
        _SetTextures(pSet, mLastTransitionIdx, mLastTransitionIdx);
        pSet.aSceneMaterial.SetFloat(pSet.vShaderLerpProperty, 0);
    }

    private void _LogError(string pMessage) => Logger.LogError($"{pMessage} - {Object.Name}");

    private static void _SetTextures(TextureTransitionSet pSet, int pFromIdx, int pToIdx)
    {
        pSet.aSceneMaterial?.SetTexture(pSet.vShaderSrcTextureProperty, _At(pSet.vLerpTextures, pFromIdx));
        pSet.aSceneMaterial?.SetTexture(pSet.vShaderDstTextureProperty, _At(pSet.vLerpTextures, pToIdx));
    }

    /// <summary>
    /// Tolerates arrays shorter than the thresholds, which _SetUp has reported: a missing entry
    /// reads as null.
    /// </summary>
    private static T? _At<T>(T?[] pItems, int pIdx) where T : class => pIdx < pItems.Length ? pItems[pIdx] : null;

    /// <summary>Starts a transition if the factor belongs to a different stage.</summary>
    public void UpdateTransition(float pTransitionFactor)
    {
        int idx = _GetTransitionIdx(pTransitionFactor);
        if (idx == mLastTransitionIdx)
            return;
        // Goes straight to the target: a jump from 30 to 130 blends stage 0 into 2 without passing
        // through 1.
        Run(_Transit(mLastTransitionIdx, idx));
        // Updated at once, so that further calls for the same stage during the blend don't start
        // it again.
        mLastTransitionIdx = idx;
    }

    private IEnumerator _Transit(int pFromIdx, int pToIdx)
    {
        foreach (var set in vMaterialTransitionSets)
            set.aIsUpdating = true;
        // The slots must hold the old and new textures before _Blend moves the factor between
        // them.
        foreach (var set in vTextureTransitionSets)
            _SetTextures(set, pFromIdx, pToIdx);

        for (float timer = 0; timer < vTransitionDelay;)
        {
            // Hold the blend while the game is paused.
            if (HostTime.Delta > 0)
            {
                // The clamp makes the last blend land exactly on 1: with a delay of 5, 4.99 plus
                // .02 becomes 5, not 5.01.
                timer = Math.Min(timer + HostTime.Delta, vTransitionDelay);
                _Blend(pFromIdx, pToIdx, timer / vTransitionDelay);
            }
            yield return null;
        }

        foreach (var set in vMaterialTransitionSets)
            set.aIsUpdating = false;
    }

    /// <summary>
    /// The factor runs from 0, the old stage, to 1, the new one. Halfway from the first to the
    /// second default colour, the ambient green is .67.
    /// </summary>
    private void _Blend(int pFromIdx, int pToIdx, float pFactor)
    {
        // A set that lacks either end point is skipped and keeps its present look.
        foreach (var set in vMaterialTransitionSets)
            if (set.aSceneMaterial is { } material && _At(set.vLerpMaterials, pFromIdx) is { } from
                && _At(set.vLerpMaterials, pToIdx) is { } to)
                Material.Blend(material, from, to, pFactor);
        // The factor is mapped to the shader's own range: from .2 to .8, a quarter of the way
        // gives .35.
        foreach (var set in vTextureTransitionSets)
            set.aSceneMaterial?.SetFloat(
                set.vShaderLerpProperty, float.Lerp(set.vShaderLerpMin, set.vShaderLerpMax, pFactor));
        RenderSettings.Ambient = Color.Lerp(vAmbientColors[pFromIdx], vAmbientColors[pToIdx], pFactor);
    }

    public MaterialTransitionSet? FindMaterialTransitionSet(Material pMaterial) =>
        mMaterialTransitionSetDictionary.GetValueOrDefault(pMaterial);

    /// <summary>Replaces a renderer's material with the blended one, if it belongs to a set.</summary>
    public void TryApplyTransition(Renderer pRenderer)
    {
        // Material sets are searched first, so they win over a texture set with the same material.
        // A material in neither is left alone.
        if (pRenderer.SharedMaterial is not { } material)
            Logger.LogWarning($"TryApplyTransition : FindingMaterial was null : {Object.Name}");
        else if (FindMaterialTransitionSet(material) is { } materials)
            pRenderer.SharedMaterial = materials.aSceneMaterial;
        else if (mTextureTransitionSetDictionary.TryGetValue(material, out var textures))
            pRenderer.SharedMaterial = textures.aSceneMaterial;
    }
}
