using System.Text.Json.Nodes;
using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>The game's wrapper of the platform SDK, whose members are the game's accounts.</summary>
public sealed class GameDuduPlus : Component
{
    /// <summary>The member record of an SDK login.</summary>
    public sealed class DuduLoginInfo
    {
        public IGamePlatformProtocol aGamePlatformProtocol { get; private set; } = null!;

        /// <summary>The account's id on the game server, by which other players find it.</summary>
        public string aMemberId { get; private set; } = "";

        public string aRegNation { get; private set; } = "";

        /// <summary>The device's other member when the player must choose between two; otherwise empty.</summary>
        public string aConflictMemberId { get; private set; } = "";

        public void Init(IGamePlatformProtocol pPlatform, JsonObject pMember)
        {
            aGamePlatformProtocol = pPlatform;
            aMemberId = _ReadText(pMember, "member_id");
            aConflictMemberId = _ReadText(pMember, "conflict_member_id");
            aRegNation = _ReadText(pMember, "reg_nation");
        }

        private static string _ReadText(JsonObject pMember, string pKey) => pMember.GetNode(pKey)?.ToString() ?? "";
    }

    /// <summary>Null until the first successful SDK login.</summary>
    public DuduLoginInfo? aDuduLoginInfo { get; set; }
}
