/*
 * Checks the connect loop of VozerNetworkManager against a fake socket and simulated time, so
 * retries, reconnection and cleanup need no network. A test starts the host, gets a manager from
 * CreateManager, hands ConnectGameServer to its Run method and then lets time pass. The fake
 * counts attempts and updates, and the list of reports collects what the manager passes to its
 * connect state delegate. xUnit creates a new instance of the class for each test, so neither
 * carries over.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Match;

public class VozerNetworkManagerTests
{
    private readonly FakeSocket _socket = new();
    private readonly List<bool> _reports = [];

    [Fact]
    public void AnAttemptIsMadeEachSecondOfGameTimeUntilOneSucceeds()
    {
        using var host = TestHost.Start();
        var manager = CreateManager();
        _socket.IsRefused = true;
        manager.Run(manager.ConnectGameServer());

        // Attempts fall at about 0, 1 and 2 seconds, which makes three. The wait for the fourth is
        // then still pending when the time scale drops to zero, so five more seconds must not
        // complete it.
        host.Run(seconds: 2.5);
        Assert.Equal(3, _socket.Attempts);
        HostTime.Scale = 0;
        host.Run(seconds: 5);
        Assert.Equal(3, _socket.Attempts);
        Assert.DoesNotContain(true, _reports);

        HostTime.Scale = 1;
        _socket.IsRefused = false;
        _reports.Clear();
        host.Run(seconds: 3);
        Assert.Equal(4, _socket.Attempts);
        Assert.Single(_reports, true);
        Assert.True(_reports[^1]);
    }

    [Fact]
    public void OnlyOneLoopReconnectsAfterALostConnection()
    {
        using var host = TestHost.Start();
        var manager = CreateManager();
        manager.Run(manager.ConnectGameServer());
        host.Run(seconds: 1);

        // Loses the connection by writing the state directly. The step lets the manager begin
        // reconnecting by itself (attempt 2), so the loop started by hand has to end at once.
        // Attempt 3 succeeds; a second loop would raise the count.
        _socket.State = SocketThreadState.Disconnected;
        _socket.IsRefused = true;
        host.Step();
        var second = manager.Run(manager.ConnectGameServer());
        Assert.True(second.IsDone);
        host.Run(seconds: .5);
        _socket.IsRefused = false;
        host.Run(seconds: 2);
        Assert.Equal(3, _socket.Attempts);
        Assert.Equal(SocketThreadState.Connected, _socket.State);
    }

    [Fact]
    public void PacketsAreDispatchedOnlyWhileConnectedAndDestroyingClosesTheSocket()
    {
        using var host = TestHost.Start();
        var manager = CreateManager();
        host.Run(seconds: 1);
        Assert.Equal(0, _socket.Updates);

        manager.Run(manager.ConnectGameServer());
        host.Run(seconds: 1);
        Assert.InRange(_socket.Updates, 57, 60);

        Scenes.Destroy(manager.Object);
        host.Step();
        Assert.Equal(SocketThreadState.None, _socket.State);
    }

    private VozerNetworkManager CreateManager()
    {
        VozerNetworkManager.aNewSocket = () => _socket;
        var manager = Scenes.Place(new SceneObject(nameof(VozerNetworkManager))).Add(new VozerNetworkManager());
        manager.SetConnectStateDelegate(_reports.Add);
        return manager;
    }

    /// <summary>Completes a connection attempt one frame later.</summary>
    private sealed class FakeSocket : IStageSocket
    {
        public SocketThreadState State;
        public bool IsRefused;
        public int Attempts;
        public int Updates;
        private int _attemptFrame;

        public bool aIsConnected => CheckSocketThreadState(SocketThreadState.Connected);

        /// <summary>
        /// Polling is what completes an attempt: one made in frame 10 stays in WaitConnect for that
        /// frame and is settled by the first check from frame 11 on. IsRefused is read at that
        /// check, not when the attempt is made.
        /// </summary>
        public bool CheckSocketThreadState(SocketThreadState pState)
        {
            if (State == SocketThreadState.WaitConnect && HostTime.Frame > _attemptFrame)
                State = IsRefused ? SocketThreadState.Disconnected : SocketThreadState.Connected;
            return State == pState;
        }

        public void TryConnectSocket()
        {
            Attempts++;
            State = SocketThreadState.WaitConnect;
            _attemptFrame = HostTime.Frame;
        }

        public void TryDestorySocket() => State = SocketThreadState.None;
        public void Update() => Updates++;
        public void SetAddressInfo(string pIP, int pPort) { }
        public void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) { }
        public bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited) => true;
    }
}
