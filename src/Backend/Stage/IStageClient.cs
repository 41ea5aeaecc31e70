namespace Climbrace.Backend.Stage;

/// <summary>A client's connection, as the stage rooms use it.</summary>
public interface IStageClient
{
    void Send(byte[] packet);
    void Close(string reason);
}
