using System.Runtime.CompilerServices;

namespace Climbrace.Game.Lobby;

/// <summary>The server's notice, which the lobby requests once after each loading.</summary>
public sealed class LobbyNoticePopup : PopUpManagerObject
{
    private static readonly Global<StrongBox<bool>> sIsDue = new(() => new(true));

    public static bool sMustShow { get => sIsDue.Value.Value; set => sIsDue.Value.Value = value; }
}
