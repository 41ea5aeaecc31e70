namespace Climbrace.Backend.Stage;

/// <summary>A client as the rooms see it.</summary>
public interface IStageClient
{
    void Send(byte[] packet);
    void Close(string reason);
}
