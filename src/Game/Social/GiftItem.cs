using Climbrace.Host;

namespace Climbrace.Game.Social;

/// <summary>One gift in the mailbox.</summary>
public sealed class GiftItem : Component
{
    /// <summary>What is given, and what is paid with.</summary>
    public enum GIFT_TYPE { GOLD, DIAMOND, ACCESSARY, PACKAGE, CHARACTER, BOX, Cash }
}
