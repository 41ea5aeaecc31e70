namespace Climbrace.Toolkit;

/// <summary>
/// Sets the scene's ambient light and the colour of its object's light, both scaled by one brightness.
/// </summary>
public sealed class RenderLight : Component
{
    public float vBrightness = 1;
    public Color vAmbientLight = new(.5f, .5f, .5f);
    public Color vDiffuseLight = Color.White;

    public Light aMainLight => field ??= Object.Get<Light>()!;

    protected override void OnCreate() => UpdateLight();

    public void UpdateLight()
    {
        var brightness = new Color(vBrightness, vBrightness, vBrightness, vBrightness);
        RenderSettings.Ambient = vAmbientLight * brightness;
        aMainLight.Color = vDiffuseLight * brightness;
    }
}
