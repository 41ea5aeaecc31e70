namespace Climbrace.Toolkit;

/// <summary>Instantiates cutscenes under its object, and plays the first when T is pressed.</summary>
public sealed class CutsceneTester : Component
{
    /// <summary>Templates, which the first frame replaces with their instances.</summary>
    public List<Director?> vCutscenes = [];

    protected override void OnStart()
    {
        for (int i = 0; i < vCutscenes.Count; i++)
        {
            if (vCutscenes[i] is not { } template)
                continue;
            var cutscene = Scenes.Instantiate(template, Transform);
            cutscene.Transform.Place(default, cutscene.Transform.LocalRotation, Vector3.One);
            vCutscenes[i] = cutscene;
        }
    }

    protected override void OnUpdate()
    {
        if (!Input.IsPressed(Key.T))
            return;
        Log.Info("Play");
        Play();
    }

    public void Play() => vCutscenes.FirstOrDefault()?.Play();
}

/// <summary>A target for an animation event that shows in the log when the event fires.</summary>
public sealed class TestScr : Component
{
    public void CamShake() => Log.Info("Shake~");
}
