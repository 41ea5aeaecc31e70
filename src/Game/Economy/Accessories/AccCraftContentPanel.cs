using System.Runtime.CompilerServices;

namespace Climbrace.Game.Economy;

/// <summary>The inventory tab of the accessory screen.</summary>
public sealed class AccCraftContentPanel : Component
{
    private static readonly Global<StrongBox<bool>> sRefreshAccList = new(() => new());

    /// <summary>Whether the grid must be rebuilt when the tab is next shown.</summary>
    public static bool aRefreshAccList { get => sRefreshAccList.Value.Value; set => sRefreshAccList.Value.Value = value; }
}
