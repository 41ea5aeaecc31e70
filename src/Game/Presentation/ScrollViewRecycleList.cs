namespace Climbrace.Game.Presentation;

/// <summary>A reusable cell of a <see cref="ScrollViewRecycleList"/>.</summary>
public class ScrollViewRecycleListItem : Component
{
    public int aRecycleListIndex { get; set; }

    public Vector2 aAnchoredPosition
    {
        get => Transform.Rect!.AnchoredPosition;
        set => Transform.Rect!.AnchoredPosition = value;
    }
}

/// <summary>
/// A virtualised grid: rows that scroll out of view at one end are reused at the other. The screen supplies delegates
/// that create, fill and release items. It must be on the same object as its scroll view.
/// </summary>
public class ScrollViewRecycleList : Component, IDraggable
{
    // Rows in addition to the visible ones; half of them are above the viewport.
    private const int cSpareRows = 4;

    public ScrollView vScrollRect = null!;
    public UiRect vViewPort = null!;
    public UiRect vContent = null!;
    public Edges vPadding;
    public Vector2 vCellSize;
    public int vCellCountX = 4;

    /// <summary>The item template, used unless <see cref="aOnCreateListItemDelegate"/> is set.</summary>
    public ScrollViewRecycleListItem? vRecycleListItemPrefab;

    /// <summary>Creates an item as a child of the given content.</summary>
    public Func<Transform, ScrollViewRecycleListItem>? aOnCreateListItemDelegate { get; set; }

    public Action<ScrollViewRecycleListItem>? aOnDestroyListItemDelegate { get; set; }

    /// <summary>
    /// Fills an item for its index. In the last row the index may be past the end: hide the item then.
    /// </summary>
    public Action<ScrollViewRecycleListItem>? aOnItemLoadedDelegate { get; set; }

    public Action? aOnScrollRectValueChanged { get; set; }

    /// <summary>1 shows the top, 0 the bottom.</summary>
    public float aVerticalNormalizedPosition { get => vScrollRect.VerticalPosition; set => _ForceScroll(value); }

    // Sorted by the index that each item shows.
    private readonly List<ScrollViewRecycleListItem> mRecycleListItems = [];
    private int mTotalItemCount;
    private int mFirstRowIndex;

    protected override void OnCreate() => this.CheckLinks([vScrollRect, vViewPort, vContent]);

    public void InitRecycleListItems(int pTotalItemCount)
    {
        vCellCountX = Math.Max(vCellCountX, 1);
        mTotalItemCount = pTotalItemCount;
        vContent.Size = new(
            vPadding.Left + vCellCountX * (int)vCellSize.X + vPadding.Right,
            vPadding.Top + _RowsOf(pTotalItemCount) * (int)vCellSize.Y + vPadding.Bottom);
        mFirstRowIndex = 0;
        _CreateMissingItems();
        vScrollRect.Changed += _UpdateRecycleList;
    }

    public void ClearRecycleList()
    {
        vScrollRect.Changed -= _UpdateRecycleList;
        vScrollRect.VerticalPosition = 1;
        foreach (var item in mRecycleListItems)
            if (aOnDestroyListItemDelegate is { } destroy)
                destroy(item);
            else
                Scenes.Destroy(item.Object);
        mRecycleListItems.Clear();
        mTotalItemCount = 0;
    }

    /// <summary>The item that currently shows this index, or null.</summary>
    public ScrollViewRecycleListItem? FindRecycleListItem(int pRecycleListIndex)
    {
        foreach (var item in mRecycleListItems)
            if (item.aRecycleListIndex == pRecycleListIndex)
                return item;
        return null;
    }

    /// <summary>
    /// Scrolls the row of this index to the top of the viewport, or as close as the list's end allows.
    /// </summary>
    public void FocusListItem(int pIndex)
    {
        float hidden = vContent.Height - vViewPort.Height;
        _ForceScroll(hidden > 0 ? 1 - Math.Min(1, pIndex / vCellCountX * vCellSize.Y / hidden) : 1);
    }

    void IDraggable.OnBeginDrag(Pointer pPointer) => OnCloseAccItemSelect();

    /// <summary>Called when a drag begins, to close any menu that is attached to an item.</summary>
    public virtual void OnCloseAccItemSelect() { }

    private void _ForceScroll(float pPosition)
    {
        vScrollRect.VerticalPosition = pPosition;
        _UpdateRecycleList();
    }

    private void _UpdateRecycleList()
    {
        aOnScrollRectValueChanged?.Invoke();
        _CreateMissingItems();
        int above = (int)(vContent.AnchoredPosition.Y / vCellSize.Y) - cSpareRows / 2;
        _ShowRowsFrom(Math.Clamp(above, 0, _LastFirstRow(mRecycleListItems.Count)));
    }

    /// <summary>Creates as many items as the viewport needs, which may have grown since the last call.</summary>
    private void _CreateMissingItems()
    {
        int visible = (int)MathF.Ceiling(vViewPort.Height / vCellSize.Y) * vCellCountX;
        int needed = mTotalItemCount < visible ? mTotalItemCount : visible + cSpareRows * vCellCountX;
        if (mRecycleListItems.Count >= Math.Min(needed, mTotalItemCount))
            return;

        // Near the end of the list, there are not enough rows left below the existing ones.
        _ShowRowsFrom(Math.Min(mFirstRowIndex, _LastFirstRow(needed)));
        while (mRecycleListItems.Count < needed)
            _CreateItem(mFirstRowIndex * vCellCountX + mRecycleListItems.Count);
    }

    private void _CreateItem(int pIndex)
    {
        var item = aOnCreateListItemDelegate?.Invoke(vContent.Transform)
            ?? Scenes.Instantiate(vRecycleListItemPrefab!, vContent.Transform);
        item.Transform.Rect!.SetAnchors(Vector2.UnitY, Vector2.UnitY);
        mRecycleListItems.Add(item);
        _Place(item, pIndex);
        if (pIndex >= mTotalItemCount)
            item.Object.Active = false;
        else if (aOnItemLoadedDelegate is { } fill)
        {
            item.Object.Active = true;
            fill(item);
        }
    }

    private void _ShowRowsFrom(int pFirstRow)
    {
        int rows = pFirstRow - mFirstRowIndex;
        if (rows == 0)
            return;
        if (Math.Abs(rows) < _RowsOf(mRecycleListItems.Count)) // after a longer jump, every row is refilled anyway
            _MoveRowsToOtherEnd(rows);
        mFirstRowIndex = pFirstRow;

        for (int i = 0; i < mRecycleListItems.Count; i++)
        {
            var item = mRecycleListItems[i];
            int index = pFirstRow * vCellCountX + i;
            if (item.aRecycleListIndex == index)
                continue;
            _Place(item, index);
            aOnItemLoadedDelegate?.Invoke(item);
        }
    }

    /// <summary>
    /// Moves rows from the top to the bottom, or the other way if negative, in list and drawing order.
    /// </summary>
    private void _MoveRowsToOtherEnd(int pRows)
    {
        int count = mRecycleListItems.Count;
        int moved = pRows * vCellCountX;
        for (int i = 0; i < moved; i++)
            mRecycleListItems[i].Transform.SiblingIndex = int.MaxValue;
        for (int i = count - 1; i >= count + moved; i--)
            mRecycleListItems[i].Transform.SiblingIndex = 0;

        int split = moved > 0 ? moved : count + moved;
        mRecycleListItems.Reverse(0, split);
        mRecycleListItems.Reverse(split, count - split);
        mRecycleListItems.Reverse();
    }

    private void _Place(ScrollViewRecycleListItem pItem, int pIndex)
    {
        var cell = new Vector2(pIndex % vCellCountX, pIndex / vCellCountX) + new Vector2(.5f);
        pItem.aRecycleListIndex = pIndex;
        pItem.aAnchoredPosition = new(vPadding.Left + vCellSize.X * cell.X, -vPadding.Top - vCellSize.Y * cell.Y);
    }

    /// <summary>The first row that this many items show when the list is scrolled to its end.</summary>
    private int _LastFirstRow(int pItemCount) => Math.Max(0, _RowsOf(mTotalItemCount) - _RowsOf(pItemCount));

    private int _RowsOf(int pItemCount) => (pItemCount + vCellCountX - 1) / vCellCountX;
}
