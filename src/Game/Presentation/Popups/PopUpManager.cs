using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Presentation;

/// <summary>Identifies a popup's button. When opening a message box, the last button to show.</summary>
public enum UIPopupState { OK, CANCEL, THIRD, END }

/// <summary>An entry on the popup stack.</summary>
public interface IPopUpItem
{
    void ClosePopUp();

    /// <summary>Called for the back key. Returns true if the key was handled.</summary>
    bool TryClosePopUp();
}

/// <summary>Keeps the stack of open popups and sends the back key to the topmost one.</summary>
public sealed class PopUpManager : Component
{
    public Key vExitButtonKeyCode2 = Key.Escape;

    private static readonly Global<PopUpManager?> sMain = new();

    public static PopUpManager? main => sMain.Value;

    public int aStackCount => mItemStack.Count;

    /// <summary>Raised by the back key while no popup is open. Screens subscribe while they are shown.</summary>
    public Action? aOnQuitDelegate { get; set; }

    private readonly List<IPopUpItem> mItemStack = [];

    protected override void OnCreate() => sMain.Claim(this);

    protected override void OnUpdate()
    {
        if (!Input.IsReleased(vExitButtonKeyCode2) || GameManager.main.vTutorialMgr.aActiveTutorial is not null)
            return;
        if (Scenes.FindOfType<AsyncLoadingTip>() is not null) // the loading tip would hide a popup that the key opens
            return;
        if (PeekItem() is { } top)
            top.TryClosePopUp();
        else if (aOnQuitDelegate is { } quit)
            quit();
        else
            GameManager.main.vGameAlarm.RecvAlarm(
                LobbyPopupFlowAlarm.NewInstance(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_ESCAPE));
    }

    public void AddItem(IPopUpItem pItem) => mItemStack.Add(pItem);

    /// <summary>
    /// Removes the item wherever it is in the stack: a popup whose callback opens the next one stays below that one
    /// until the frame ends.
    /// </summary>
    public void RemoveItem(IPopUpItem pItem)
    {
        if (!mItemStack.Remove(pItem))
            Logger.LogError("RemoveItem() invalid item");
    }

    /// <summary>
    /// Asks every open popup to close. Popups that their callbacks open stay, since a callback may reopen its popup
    /// indefinitely. A popup that refuses stays open, but the back key no longer reaches it.
    /// </summary>
    public void ClearItem()
    {
        IPopUpItem[] items = [.. mItemStack];
        mItemStack.Clear();
        for (int i = items.Length - 1; i >= 0; i--)
            items[i].TryClosePopUp();
    }

    /// <summary>The topmost popup, or null.</summary>
    public IPopUpItem? PeekItem() => mItemStack.Count > 0 ? mItemStack[^1] : null;
}
