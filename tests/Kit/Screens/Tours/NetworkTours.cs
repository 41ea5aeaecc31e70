namespace Climbrace.Kit.Screens;

/// <summary>Tours of what a slow or broken connection to the game server shows.</summary>
internal static class NetworkTours
{
    [Tour]
    public static void SlowAndBrokenConnection(Tour tour)
    {
        var network = tour.Client.LogIn().Manager.vHttpNetwork;

        tour.Client.Wire.Next("userinfo", Fault.Silence);
        network.Request_UserInfo(pCallback: null);
        tour.Capture("NetworkStatus-busy");

        tour.World.RunUntil(() => !network.aIsBusy);
        tour.Capture("NetworkStatus-retry");

        tour.Client.Wire.Next("userinfo", Fault.Body("[]"));
        tour.Driver.Tap("Ok");
        tour.Capture("NetworkStatus-restart");
    }
}
