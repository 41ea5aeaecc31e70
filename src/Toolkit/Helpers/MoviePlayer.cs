using Climbrace.Game.Services;

namespace Climbrace.Toolkit;

/// <summary>Opens the sample movie in the device's full-screen player, in its first frame.</summary>
public sealed class MoviePlayer : Component
{
    private const string cFile = "/DodoRuvaSrc/DodoRuva_Movie_Sample.avi";

    protected override void OnStart() => PlayMovie();

    public void PlayMovie() => DeviceSimulator.get.PlayMovie(cFile, pOnClosed: () => Logger.Log($"closed {cFile}"));
}
