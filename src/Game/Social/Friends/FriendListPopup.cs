namespace Climbrace.Game.Social;

/// <summary>The friend list. It is the only popup over which an invitation may be shown.</summary>
public sealed class FriendListPopup : PopUpManagerObject;
