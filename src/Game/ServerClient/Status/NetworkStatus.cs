using Climbrace.Game.App;

namespace Climbrace.Game.ServerClient;

/// <summary>
/// Shows the busy circle and the network error boxes. Every scene that sends requests has one under a canvas.
/// </summary>
public sealed class NetworkStatus : Component
{
    public LoadingCirclePopup vLoadingCircle = null!;
    public Canvas vCanvas = null!;

    public LoadingCirclePopup? aLoadingCircleInstance { get => field.Alive(); private set; }

    protected override void OnCreate()
    {
        vCanvas = Object.InParents<Canvas>()!;
        this.CheckLinks([vLoadingCircle, vCanvas]);
    }

    public IEnumerator EnableLoadingCircle()
    {
        if (aLoadingCircleInstance is null)
        {
            aLoadingCircleInstance = Scenes.Instantiate(vLoadingCircle, vCanvas.Transform);
            PopUpManagerObject.SetTransform(aLoadingCircleInstance.Object, vCanvas.Transform);
        }
        yield return null;
    }

    public void DisableLoadingCircle()
    {
        if (aLoadingCircleInstance is { } circle)
            Scenes.Destroy(circle.Object);
        aLoadingCircleInstance = null;
    }

    /// <summary>Offers to send the packets again or, when there are none, to restart. The back key confirms too.</summary>
    public void ShowNetworkErrorPopup(Queue<HttpPacket> pPackets)
    {
        if (pPackets.Count > 0)
            _ShowBox("Popup_Network_Error_Retry_Status", _ => GameManager.main.vHttpNetwork.RetryRequest(pPackets));
        else
            _ShowBox("Popup_Network_Error_Restart_Status", _ => GameManager.main.RestartLoading());
    }

    private void _ShowBox(string pKey, Action<UIPopupState> pOnClose)
    {
        // A loading tip would cover the box, and nothing continues until the box is answered.
        Scenes.FindOfType<AsyncLoadingTip>()?.UnloadLoadingTip(null);
        CommonPopup.MessageBox("", pKey, UIPopupState.OK, UIPopupImageList.WARNING, vCanvas.Transform,
            pOKCallback: pOnClose, pCancelCallback: pOnClose);
    }
}
