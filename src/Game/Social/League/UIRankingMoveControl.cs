using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>Moves the slots of the league board from the previous standings to the current ones.</summary>
public sealed class UIRankingMoveControl : Component
{
    private const double cStartDelay = .7;

    /// <summary>Slot i starts at position i. Its index here stays the same when it moves.</summary>
    public UIRankingSlotMover[] slots = [];

    public LobbyMenuRanking lobbyMenuRanking = null!;

    protected override void OnCreate() => this.CheckLinks([lobbyMenuRanking]);

    protected override void OnEnable() => InitSlotPos();

    public void InitSlotPos()
    {
        for (int i = 0; i < slots.Length; i++)
            slots[i].ResetTo(i);
    }

    /// <param name="pOnDone">Called when the board may be filled in the current order.</param>
    public IEnumerator CompareRankData(Action pOnDone)
    {
        string myId = GameManager.main.aAccountGuid;
        if (lobbyMenuRanking.FetchPreUserByID(myId) is not { } previous
            || lobbyMenuRanking.FetchUserByID(myId) is not { } current)
        {
            pOnDone();
            yield break;
        }

        yield return new Wait(cStartDelay);
        int from = lobbyMenuRanking.FetchRealPreRankIndex(previous);
        int to = lobbyMenuRanking.FetchRealCurrentRankIndex(current);
        slots[from].isMine = true;
        if (from != to)
        {
            _ShadeOpponents(true);
            yield return slots[from].MoveMySlot(from, to);
        }
        pOnDone();
        _ShadeOpponents(false);
    }

    public void ActiveMyPanelVfx() => Array.Find(slots, slot => slot.isMine)?.MyVfxOn();

    /// <summary>Draws lower slots above higher ones, which their tooltips overlap.</summary>
    public void SortSlot()
    {
        foreach (var slot in slots.OrderBy(slot => slot.slotIndex))
            slot.Transform.SiblingIndex = slot.slotIndex;
    }

    private void _ShadeOpponents(bool pIsShaded)
    {
        foreach (var slot in slots)
            slot.vfxShade.Active = pIsShaded && !slot.isMine;
    }
}
