namespace Climbrace.Game.Match;

/// <summary>Ids of packets from the client to the stage server.</summary>
public enum ECLIENTINTER : ushort
{
    CI_EnterRoom,
    CI_ReadyToPlay,
    CI_PlayGame,
    CI_ExitRoom,
    CI_AliveAck,
    CI_Quit,
    CI_SyncEvent,
    CI_EventList,
    CI_Emoticon,
    NUM_CI,
}

/// <summary>Ids of packets from the stage server to the client.</summary>
public enum EINTERCLIENT : ushort
{
    IC_GameLibraryRes,
    IC_ErrorCode,
    IC_AliveReq,
    IC_NetworkStatus,
    IC_Emoticon,

    /// <summary>The number of ids; as the awaited reply it means that no reply is expected.</summary>
    NUM_IC,
}

public enum EPACKET_VERSION : ushort { PACKET_VER = 1 }

public enum StageServerErrorCode
{
    ErrorNone,
    InvalidUserInfo,
    InvalidMatchInfo,
    FailCreateRoom,
    FailEnterRoom,
    TimeoutEnterRoom,
    MatchFinished,
}
