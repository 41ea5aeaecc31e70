namespace Climbrace.Game.Services;

/// <summary>The analytics service, which queues hits until they are dispatched.</summary>
public interface IAnalyticsSink
{
    void Version(string pVersion);
    void StartSession();
    void Event(string pCategory, string pAction, string pLabel, long pValue);
    void Screen(string? pName);
    void Dispatch();
}
