namespace Climbrace.Game.Battle;

/// <summary>Dissolves a gate in and out. An opponent's entrance skips the fade-out, and its exit the fade-in.</summary>
public sealed class VFX_ObjDissolveController : Component
{
    private const float cSeconds = 1 / 3f;

    /// <summary>The player whose skill opened the gate.</summary>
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
            Run(DissoolvePlus());
        Logger.Log($"isExit =={isExit}fadeOut");
    }

    public void ObjFadeIn()
    {
        bool isAnimated = aIsOwn || !isExit;
        TargetMat?.SetFloat("_dissolve", isAnimated ? 1 : 0);
        if (isAnimated)
            Run(DissoolveMinus());
    }

    public IEnumerator DissoolvePlus()
    {
        VFXObj?.Active = false;
        yield return _Dissolve(pFrom: 0, pTo: 1);
    }

    public IEnumerator DissoolveMinus()
    {
        yield return _Dissolve(pFrom: 1, pTo: 0);
        VFXObj?.Active = true;
    }

    private IEnumerator _Dissolve(float pFrom, float pTo) => Sequence.Animate(cSeconds, progress =>
    {
        DisVol = float.Lerp(pFrom, pTo, progress);
        TargetMat?.SetFloat("_dissolve", DisVol);
    });
}
