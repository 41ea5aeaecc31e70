namespace Climbrace.Game.Battle;

/// <summary>Dissolves a gate in and out. An opponent's entrance skips the fade-out, and its exit the fade-in.</summary>
public sealed class VFX_ObjDissolveController : Component
{
    private const int cSteps = 20;
    private const float cStepSeconds = .015f;

    /// <summary>The gate's owner.</summary>
    public StagePlayer? vPlayer;

    // The gate, and the decoration that is only active while the gate is fully visible.
    public SceneObject? TargetObj;
    public SceneObject? VFXObj;

    /// <summary>Whether this is the exit gate.</summary>
    public bool isExit;

    public Material? TargetMat;

    /// <summary>Dissolve amount: 0 is fully visible, 1 invisible.</summary>
    public float DisVol;

    private bool aIsOwn => vPlayer is { aIsControlPlayer: true };

    protected override void OnEnable()
    {
        TargetMat = TargetObj?.Get<Renderer>()?.OwnMaterial;
        TargetMat?.SetFloat("_dissolve", 1);
        VFXObj?.Active = false;
    }

    public void ObjFadeOut()
    {
        TargetMat?.SetFloat("_dissolve", 0);
        if (aIsOwn || isExit)
            Run(_Dissolve(pIsFadeOut: true));
        Logger.Log($"isExit =={isExit}fadeOut");
    }

    public void ObjFadeIn()
    {
        bool isAnimated = aIsOwn || !isExit;
        TargetMat?.SetFloat("_dissolve", isAnimated ? 1 : 0);
        if (isAnimated)
            Run(_Dissolve(pIsFadeOut: false));
    }

    private IEnumerator _Dissolve(bool pIsFadeOut)
    {
        if (pIsFadeOut)
            VFXObj?.Active = false;
        for (int i = 1; i <= cSteps; i++)
        {
            yield return new Wait(cStepSeconds);
            DisVol = pIsFadeOut ? i / (float)cSteps : 1 - i / (float)cSteps;
            TargetMat?.SetFloat("_dissolve", DisVol);
        }
        if (!pIsFadeOut)
            VFXObj?.Active = true;
    }
}
