using Climbrace.Game.Characters;

namespace Climbrace.Game.Battle;

// The character's materials.
public sealed partial class StagePlayer
{
    // Timing of the opponent's translucency at the start of the race, in seconds.
    private const float cFadeOutTime = .4f;
    private const float cFadeInStart = .4f;
    private const float cOppStartDelay = 4;

    // In world units: enough to sort in front of the opponent, less than the depth of any effect plane.
    private const float cLocalPlayerDepth = -.001f;

    private static readonly Color cLocalPlayerRimColor = Color.Parse("#ffe66d");

    public Renderer[] vCharacterRenderers = [];
    public CharacterRig? vRig;

    /// <summary>Index of the boost material among a renderer's material slots.</summary>
    public int vBoostMaterialIdx = 1;

    // One opaque and one translucent material for each renderer.
    public Material?[] basicMaterialList = [];
    public Material?[] oppStartMaterials = [];

    /// <summary>Background of this character's cut-in.</summary>
    public Material fadeScreenMat = null!;

    private Material?[] mBoostMaterials = [];

    /// <summary>Sets the local player apart from an opponent with the same character, and from dark skies.</summary>
    private void _HighlightLocalPlayer()
    {
        vRig?.aRimColor = cLocalPlayerRimColor;
        vCharacterRoot.LocalPosition = new(0, 0, cLocalPlayerDepth);
    }

    private void _DetachBoostMaterials()
    {
        mBoostMaterials = new Material?[vCharacterRenderers.Length];
        for (int i = 0; i < vCharacterRenderers.Length; i++)
            if (vCharacterRenderers[i].Materials is var slots && vBoostMaterialIdx < slots.Length)
                (mBoostMaterials[i], slots[vBoostMaterialIdx]) = (slots[vBoostMaterialIdx], null);
    }

    private void _SetBoostMaterials(bool pIsOn)
    {
        for (int i = 0; i < mBoostMaterials.Length; i++)
            if (mBoostMaterials[i] is { } material)
                vCharacterRenderers[i].Materials[vBoostMaterialIdx] = pIsOn ? material : null;
    }

    /// <summary>Makes an opponent translucent for the first seconds of the race.</summary>
    public void DoChangeOppAlphaMaterial() => Run(SetBaseMaterial(cOppStartDelay));

    public IEnumerator SetBaseMaterial(float pDelay)
    {
        _SetMaterials(oppStartMaterials);
        yield return null;

        float value = 0;
        do
        {
            value += HostTime.Delta;
            _SetAlpha(1 - value);
            yield return null;
        }
        while (value < cFadeOutTime);
        yield return new Wait(pDelay);

        value = cFadeInStart;
        yield return null;
        do
        {
            value += HostTime.Delta;
            _SetAlpha(value);
            yield return null;
        }
        while (value < 1);
        _SetMaterials(basicMaterialList);
    }

    /// <summary>Restores the opaque materials. No copy is needed, because each player has its own set.</summary>
    public void SetBasicMaterials()
    {
        for (int i = 0; i < vCharacterRenderers.Length; i++)
            if (_GetMaterial(basicMaterialList, i) is { } material)
                vCharacterRenderers[i].SharedMaterial = material;
    }

    private void _SetAlpha(float pAlpha)
    {
        for (int i = 0; i < vCharacterRenderers.Length; i++)
            if (_GetMaterial(oppStartMaterials, i) is not null)
                vCharacterRenderers[i].SharedMaterial?.SetFloat("_Alpha", pAlpha);
    }

    private void _SetMaterials(Material?[] pMaterials)
    {
        for (int i = 0; i < vCharacterRenderers.Length; i++)
            if (_GetMaterial(pMaterials, i) is { } material)
                vCharacterRenderers[i].SharedMaterial = material.Copy();
    }

    private static Material? _GetMaterial(Material?[] pMaterials, int pIdx) =>
        pIdx < pMaterials.Length ? pMaterials[pIdx] : null;
}
