/*
 * Carries the start settings as init-only values, so an option that is not set keeps the default
 * given here, such as listening on loopback only.
 */
using System.Net;
using Climbrace.Backend.Stage;

namespace Climbrace.Backend.Startup;

/// <summary>The values of the command line. <see cref="BackendCommand"/> describes each.</summary>
public sealed record Options
{
    /// <summary>
    /// With 0 the system chooses both ports; otherwise the stage takes the next one, so 8000 also
    /// uses 8001.
    /// </summary>
    public int Port { get; init; }
    public IPAddress Listen { get; init; } = IPAddress.Loopback;
    public string Data { get; init; } = DataFolder.DefaultPath;
    public int? Seed { get; init; }
    public bool IsAudit { get; init; }
    public bool IsAttached { get; init; }
    public bool IsVerbose { get; init; }
    public string? Room { get; init; }
    public int Map { get; init; }
    public string[] Accounts { get; init; } = [];
    public ServerSettings Settings { get; init; } = new();
    public NetworkFaults Faults { get; init; } = new();
}
