/*
 * Stands in for the stage server's socket, so that tests can run a whole match without a network.
 * The constructor makes the client use this object as its socket and loads the stage; Start then
 * plays the server's part of the handshake. Packets to the client are built by Receive and go
 * straight to the handler the client registered, while SendPacket turns the client's packets into
 * lines in Sent. Tests break the connection by setting State or IsSilent.
 */
using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Match;

/// <summary>A match in the battle scene, in which the test plays the server and checks the client's packets.</summary>
internal sealed class OnlineMatch : IStageSocket, IDisposable
{
    public const ushort Own = 0;
    public const ushort Opponent = 1;

    /// <summary>
    /// Keyed by the raw packet id. The client fills it while the stage loads, so Receive may only
    /// be used for ids that have been registered by then.
    /// </summary>
    private readonly Dictionary<ushort, OnPacket> _handlers = [];
    /// <summary>
    /// In real time since the start, not race time. It begins at 0, so the first Update already
    /// sends a keep-alive.
    /// </summary>
    private double _nextKeepAlive;

    private OnlineMatch()
    {
        // The order matters: the client has to run before GameManager is used, and the socket
        // factory must be replaced before LoadStage, or the stage would not get this object as its
        // socket.
        Lobby = OfflineClient.Start(Host, room: "r1");
        VozerNetworkManager.aNewSocket = () => this;
        GameManager.main.SetGamePhase(GamePhase.NewGame);
        GameManager.main.LoadStage();
    }

    public TestHost Host { get; } = TestHost.Start();
    public LobbyWire Lobby { get; }
    public Stage Stage => Scenes.FindOfType<Stage>()!;
    public StageProtocol Protocol => Stage.aVuzaProtocol;
    /// <summary>
    /// A test sets this to Disconnected to cut the connection; the client finds out when it next
    /// asks for the state.
    /// </summary>
    public SocketThreadState State { get; set; }

    /// <summary>Stops the server's keep-alives.</summary>
    public bool IsSilent { get; set; }

    /// <summary>The client's packets as text, without keep-alives.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>Runs until just after the start, or only until the client is ready.</summary>
    /// <param name="botJumps">Makes the opponent a bot with these jump times, each followed by a comma.</param>
    public static OnlineMatch Start(string? botJumps = null, bool isStarted = true, int opponentCharacter = 1001)
    {
        var match = new OnlineMatch();
        // Each answer waits for the client's own packet: the room follows "enter", and the
        // opponent's readiness follows "ready". The start message comes only after another 3.1
        // seconds, and the last tenth of a second lets the client act on it.
        match.Host.RunUntil(() => match.Sent.Contains("enter ann r1"));
        match.EnterRoom(botJumps, opponentCharacter);
        match.Host.RunUntil(() => match.Sent.Contains("ready True"));
        if (!isStarted)
            return match;
        match.ReceiveGame(2, Opponent, true);
        match.Host.Run(3.1);
        match.ReceiveGame(5, new DateTime(2000, 1, 1));
        match.Host.Run(.1);
        return match;
    }

    public void EnterRoom(string? botJumps = null, int opponentCharacter = 1001)
    {
        // The jump record is added only for a bot, as a further property with its own leading
        // comma, so that the profile stays valid JSON with or without it.
        string jumps = botJumps is null ? "" : $",\"jump_record\":\"{botJumps}\"";
        string ann = Profile("ann", 1001, "");
        ReceiveGame(1, 7, (ushort)2, false, ann, botJumps is not null, Profile("bob", opponentCharacter, jumps));

        static string Profile(string account, int character, string more) => $$"""
            {"lumoid":"{{account}}","nickname":"{{account}}","char_selection":"{{character}}","country":"AX",
            "platform":"guest","platform_id":"","profile_image_url":"",
            "jump_factor":"0","spring_factor":"0","skillA_factor":"0","skillB_factor":"0","delay_factor":"0",
            "acc_necklace":"0","acc_left_ring":"0","acc_right_ring":"0"{{more}}}
            """;
    }

    public void ReceiveEvent(ushort player, SyncEventType type, int time)
    {
        // A jump carries four more numbers after its time; without them the client would read past
        // the end of the packet.
        if (type == SyncEventType.Jump)
            ReceiveGame(6, player, (ushort)type, time, 0, 0, 0, 0);
        else
            ReceiveGame(6, player, (ushort)type, time);
    }

    /// <summary>
    /// The kind is the first word of the body and selects the message within the one packet id that
    /// game messages share.
    /// </summary>
    public void ReceiveGame(ushort kind, params ReadOnlySpan<object> values) =>
        Receive(EINTERCLIENT.IC_GameLibraryRes, [kind, .. values]);

    /// <summary>
    /// The run-time type of a value decides its width: a ushort takes two bytes, an int four.
    /// Callers therefore cast enums and literals to the type the client reads. The handler runs
    /// before this method returns, so a test can check the effect at once.
    /// </summary>
    public void Receive(EINTERCLIENT id, params ReadOnlySpan<object> values)
    {
        var packet = new OutPacket(ECLIENTINTER.CI_EnterRoom);
        packet.EncodeAt2((ushort)id, 0); // OutPacket takes only client ids, so overwrite it
        foreach (object value in values)
            switch (value)
            {
                case ushort number: packet.Encode2(number); break;
                case int number: packet.Encode4(number); break;
                case bool flag: packet.EncodeBoolean(flag); break;
                case string text: packet.EncodeStr(text); break;
                case DateTime time: packet.EncodeDateTime(time); break;
            }
        var received = new InPacket(packet.GetBuffer()[..(int)packet.Offset]);
        // Handlers expect the read position behind the id.
        received.Decode2();
        _handlers[(ushort)id](received);
    }

    bool IStageSocket.aIsConnected => State == SocketThreadState.Connected;
    bool IStageSocket.CheckSocketThreadState(SocketThreadState pState) => State == pState;
    void IStageSocket.SetAddressInfo(string pIP, int pPort) { }
    void IStageSocket.AddPacketHandler(EINTERCLIENT pID, OnPacket pHandler) => _handlers[(ushort)pID] = pHandler;
    void IStageSocket.TryConnectSocket() => State = SocketThreadState.Connected;
    void IStageSocket.TryDestorySocket() => State = SocketThreadState.None;

    void IStageSocket.Update()
    {
        // Silence leaves the next time untouched, so a keep-alive that fell due meanwhile is sent
        // at the first Update afterwards.
        if (IsSilent || HostTime.RealSinceStart < _nextKeepAlive)
            return;
        _nextKeepAlive = HostTime.RealSinceStart + 1;
        Receive(EINTERCLIENT.IC_AliveReq);
    }

    bool IStageSocket.SendPacket(OutPacket pPacket, EINTERCLIENT pAwaited)
    {
        // The packet is read back from its bytes in the order it was written; the holes of an
        // interpolated string are evaluated from left to right, which keeps that order. The cast
        // to int makes the event list's start show as -1 rather than as a large unsigned number.
        var packet = new InPacket(pPacket.GetBuffer()[..(int)pPacket.Offset]);
        var id = (ECLIENTINTER)packet.Decode2();
        if (id != ECLIENTINTER.CI_AliveAck)
            Sent.Add(id switch
            {
                ECLIENTINTER.CI_EnterRoom => $"enter {packet.DecodeStr()} {packet.DecodeStr()}",
                ECLIENTINTER.CI_ReadyToPlay => $"ready {packet.DecodeBoolean()}",
                ECLIENTINTER.CI_ExitRoom => "exit",
                ECLIENTINTER.CI_SyncEvent => $"{(SyncEventType)packet.Decode2()} {packet.Decode4()}",
                ECLIENTINTER.CI_EventList => $"list {packet.Decode2()} {(int)packet.Decode4()}",
                _ => $"{id}",
            });
        // Sending succeeds whatever State is; a lost packet is modelled by the test not answering
        // it.
        return true;
    }

    public void Dispose() => Host.Dispose();
}
