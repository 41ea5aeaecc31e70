using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Presentation;

/// <summary>The button of a popup that was pressed; for a message box also how many it has.</summary>
public enum UIPopupState { OK, CANCEL, THIRD, END }

/// <summary>What lies on the stack of popups.</summary>
public interface IPopUpItem
{
    void ClosePopUp();

    /// <summary>The back key asks it to close. True when that was handled.</summary>
    bool TryClosePopUp();
}

/// <summary>The open popups, the newest on top, and the back key, which asks that one to close.</summary>
public sealed class PopUpManager : Component
{
    public Key vExitButtonKeyCode2 = Key.Escape;

    private static readonly Global<PopUpManager?> sMain = new();

    public static PopUpManager? main => sMain.Value;

    public int aStackCount => mItemStack.Count;

    /// <summary>What the back key does while no popup is open. Screens join it while they are shown.</summary>
    public Action? aOnQuitDelegate { get; set; }

    private readonly List<IPopUpItem> mItemStack = [];

    protected override void OnCreate() => sMain.Claim(this);

    protected override void OnUpdate()
    {
        if (!Input.IsReleased(vExitButtonKeyCode2) || GameManager.main.vTutorialMgr.aActiveTutorial is not null)
            return;
        if (PeekItem() is { } top)
            top.TryClosePopUp();
        else if (aOnQuitDelegate is { } quit)
            quit();
        else
            GameManager.main.vGameAlarm.RecvAlarm(LobbyPopupFlowAlarm.NewInstance(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_ESCAPE));
    }

    public void AddItem(IPopUpItem pItem) => mItemStack.Add(pItem);

    /// <summary>Takes the item away wherever it lies: an answer that opens the next popup leaves the old one below it until the frame ends.</summary>
    public void RemoveItem(IPopUpItem pItem)
    {
        if (PeekItem() != pItem)
            Logger.LogError("RemoveItem() invalid item");
        mItemStack.Remove(pItem);
    }

    /// <summary>
    /// Asks all to close, but not what their answers open: one may ask again for ever. One that refuses stays open, and the back key
    /// no longer reaches it.
    /// </summary>
    public void ClearItem()
    {
        IPopUpItem[] items = [.. mItemStack];
        mItemStack.Clear();
        for (int i = items.Length - 1; i >= 0; i--)
            items[i].TryClosePopUp();
    }

    /// <summary>The popup on top.</summary>
    public IPopUpItem? PeekItem() => mItemStack.Count > 0 ? mItemStack[^1] : null;
}
