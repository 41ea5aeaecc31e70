/*
 * Plays a pretend movie against the real-time clock. Creation notes the start time and starts the
 * download as a routine, while each update derives gauge, zoom and clock text from the time
 * passed. The two are independent, so the clock runs on even if no image arrives. Reaching the end
 * does not close the panel.
 */
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

/// <summary>A movie player without a video decoder: it downloads a still image and slowly zooms into it.</summary>
public sealed class SimulatedMovie(string pUrl) : SimulatedPanel
{
    public const int cSeconds = 7;

    private const float cFinalZoom = 1.1f;
    private const int cMaxImageSide = 1280;

    public Image vImage = null!;
    public SceneObject vSpinner = null!;
    public Slider vProgress = null!;
    public Text vElapsed = null!;

    private double mStartTime;
    /// <summary>
    /// Starting at -1 makes the first update write 0:00.
    /// </summary>
    private int mShownSeconds = -1;

    protected override void OnCreate()
    {
        this.CheckLinks([vImage, vSpinner, vProgress, vElapsed]);
        mStartTime = HostTime.RealSinceStart;
        Run(_Load());
    }

    protected override void OnUpdate()
    {
        // The cap holds the final state: after 3.5 s the gauge is at .5 and the zoom at 1.05, and
        // from 7 s on they stay at 1 and 1.1.
        float elapsed = Math.Min(cSeconds, (float)(HostTime.RealSinceStart - mStartTime));
        vProgress.Value = elapsed / cSeconds;
        vImage.Transform.LocalScale = new(float.Lerp(1, cFinalZoom, elapsed / cSeconds));
        if (mShownSeconds == (int)elapsed)
            return;
        mShownSeconds = (int)elapsed;
        vElapsed.Write($"0:{mShownSeconds:00}");
    }

    /// <summary>
    /// The sprite is still null if the panel closes before the image has loaded.
    /// </summary>
    protected override void OnDestroy() => vImage.Sprite?.Release();

    public void OnClickBrowser() => ServerAddress.OpenInBrowser(pUrl);

    private IEnumerator _Load()
    {
        using var request = Http.Get(ServerAddress.Resolve(pUrl));
        yield return request;
        var decoding = Texture.DecodeAsync(request.Bytes, cMaxImageSide);
        yield return decoding;

        using var still = decoding.Result;
        // Hidden before the null check, so that a failed load does not leave the spinner turning.
        vSpinner.Active = false;
        if (still is null)
        {
            Logger.LogWarning($"Device simulator: the movie can't be shown: {request.Error ?? "it is not an image"}");
            yield break;
        }
        vImage.Sprite = still.ToSprite("movie");
        vImage.Object.Active = true;
    }
}
