namespace Climbrace.Game.Battle;

/// <summary>Lets a gate appear and vanish. The opponent's gates do half of that at once.</summary>
public sealed class VFX_ObjDissolveController : Component
{
    private const int cSteps = 20;
    private const float cStepSeconds = .015f;

    /// <summary>Whose gate it is.</summary>
    public StagePlayer? vPlayer;

    /// <summary>The gate, and what is shown only while it is fully there.</summary>
    public SceneObject? TargetObj, VFXObj;

    /// <summary>The gate through which he comes back.</summary>
    public bool isExit;

    public Material? TargetMat;

    /// <summary>1 is gone.</summary>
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
            Run(_Dissolve(pIsGoing: true));
        Logger.Log($"isExit =={isExit}fadeOut");
    }

    public void ObjFadeIn()
    {
        bool isAnimated = aIsOwn || !isExit;
        TargetMat?.SetFloat("_dissolve", isAnimated ? 1 : 0);
        if (isAnimated)
            Run(_Dissolve(pIsGoing: false));
    }

    /// <summary>What belongs to the whole gate is only there with it.</summary>
    private IEnumerator _Dissolve(bool pIsGoing)
    {
        if (pIsGoing)
            VFXObj?.Active = false;
        for (int i = 1; i <= cSteps; i++)
        {
            yield return new Wait(cStepSeconds);
            DisVol = pIsGoing ? i / (float)cSteps : 1 - i / (float)cSteps;
            TargetMat?.SetFloat("_dissolve", DisVol);
        }
        if (!pIsGoing)
            VFXObj?.Active = true;
    }
}
