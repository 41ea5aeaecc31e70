using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Match;

public class VozerNetworkManagerTests
{
    private readonly Wire _wire = new();
    private readonly List<bool> _reports = [];

    [Fact]
    public void AnAttemptIsMadeEachSecondOfGameTimeUntilOneSucceeds()
    {
        using var host = TestHost.Start();
        var manager = Place();
        _wire.IsRefused = true;
        manager.Run(manager.ConnectGameServer());

        host.Run(seconds: 2.5);
        Assert.Equal(3, _wire.Attempts);
        HostTime.Scale = 0;
        host.Run(seconds: 5);
        Assert.Equal(3, _wire.Attempts);
        Assert.DoesNotContain(true, _reports);

        HostTime.Scale = 1;
        _wire.IsRefused = false;
        _reports.Clear();
        host.Run(seconds: 3);
        Assert.Equal(4, _wire.Attempts);
        Assert.Single(_reports, true);
        Assert.True(_reports[^1]);
    }

    [Fact]
    public void ALostConnectionIsMadeAgainByOneLoopOnly()
    {
        using var host = TestHost.Start();
        var manager = Place();
        manager.Run(manager.ConnectGameServer());
        host.Run(seconds: 1);

        _wire.State = SocketThreadState.Disconnected;
        _wire.IsRefused = true;
        host.Step();
        var second = manager.Run(manager.ConnectGameServer());
        Assert.True(second.IsDone);
        host.Run(seconds: .5);
        _wire.IsRefused = false;
        host.Run(seconds: 2);
        Assert.Equal(3, _wire.Attempts);
        Assert.Equal(SocketThreadState.Connected, _wire.State);
    }

    [Fact]
    public void PacketsAreHandedOutOnlyWhileConnectedAndTheEndClosesTheWire()
    {
        using var host = TestHost.Start();
        var manager = Place();
        host.Run(seconds: 1);
        Assert.Equal(0, _wire.Updates);

        manager.Run(manager.ConnectGameServer());
        host.Run(seconds: 1);
        Assert.InRange(_wire.Updates, 57, 60);

        Scenes.Destroy(manager.Object);
        host.Step();
        Assert.Equal(SocketThreadState.None, _wire.State);
    }

    private VozerNetworkManager Place()
    {
        VozerNetworkManager.aNewSocket = () => _wire;
        var manager = Scenes.Place(new SceneObject(nameof(VozerNetworkManager))).Add(new VozerNetworkManager());
        manager.SetConnectStateDelegate(_reports.Add);
        return manager;
    }

    /// <summary>Answers an attempt one frame later.</summary>
    private sealed class Wire : IStageSocket
    {
        public SocketThreadState State;
        public bool IsRefused;
        public int Attempts, Updates;
        private int _asked;

        public bool aIsConnected => CheckSocketThreadState(SocketThreadState.Connected);

        public bool CheckSocketThreadState(SocketThreadState pState)
        {
            if (State == SocketThreadState.WaitConnect && HostTime.Frame > _asked)
                State = IsRefused ? SocketThreadState.Disconnected : SocketThreadState.Connected;
            return State == pState;
        }

        public void TryConnectSocket()
        {
            Attempts++;
            (State, _asked) = (SocketThreadState.WaitConnect, HostTime.Frame);
        }

        public void TryDestorySocket() => State = SocketThreadState.None;
        public void Update() => Updates++;
        public void SetAddressInfo(string pIP, int pPort) { }
        public void AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) { }
        public bool SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited) => true;
    }
}
