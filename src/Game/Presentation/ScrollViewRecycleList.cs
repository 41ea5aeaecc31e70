namespace Climbrace.Game.Presentation;

/// <summary>One object of the list; it shows another entry whenever its row is moved to the other end.</summary>
public class ScrollViewRecycleListItem : Component
{
    public int aRecycleListIndex { get; set; }

    public Vector2 aAnchoredPosition { get => Transform.Rect!.AnchoredPosition; set => Transform.Rect!.AnchoredPosition = value; }
}

/// <summary>
/// A long grid with few objects: rows that scroll out of view at one end come back at the other and are filled anew. The screen
/// says how an item is made, filled and put away. It lies on the object of its scroll view.
/// </summary>
public class ScrollViewRecycleList : Component, IDraggable
{
    // Beyond those in view; half of them lie above it.
    private const int cSpareRows = 4;

    public ScrollView vScrollRect = null!;
    public UiRect vViewPort = null!, vContent = null!;
    public Edges vPadding;
    public Vector2 vCellSize;
    public int vCellCountX = 4;

    /// <summary>Items are copies of it unless <see cref="aOnCreateListItemDelegate"/> makes them.</summary>
    public ScrollViewRecycleListItem? vRecycleListItemPrefab;

    /// <summary>Makes an item under the content.</summary>
    public Func<Transform, ScrollViewRecycleListItem>? aOnCreateListItemDelegate { get; set; }

    public Action<ScrollViewRecycleListItem>? aOnDestroyListItemDelegate { get; set; }

    /// <summary>Fills an item for its index. In the last row that may lie behind the last entry: then it hides the item.</summary>
    public Action<ScrollViewRecycleListItem>? aOnItemLoadedDelegate { get; set; }

    public Action? aOnScrollRectValueChanged { get; set; }

    /// <summary>1 shows the top, 0 the bottom.</summary>
    public float aVerticalNormalizedPosition { get => vScrollRect.VerticalPosition; set => _ForceScroll(value); }

    // Always in the order of the entries that they show.
    private readonly List<ScrollViewRecycleListItem> mRecycleListItems = [];
    private int mTotalRowCount, mCreatedRowCount, mFirstRowIndex;

    protected override void OnCreate() => this.CheckLinks([vScrollRect, vViewPort, vContent]);

    public void InitRecycleListItems(int pTotalItemCount)
    {
        vCellCountX = Math.Max(vCellCountX, 1);
        mTotalRowCount = _RowsOf(pTotalItemCount);
        vContent.Size = new(
            vPadding.Left + vCellCountX * (int)vCellSize.X + vPadding.Right,
            vPadding.Top + mTotalRowCount * (int)vCellSize.Y + vPadding.Bottom);

        int visibleRows = (int)MathF.Ceiling(vViewPort.Height / vCellSize.Y);
        int created = pTotalItemCount < visibleRows * vCellCountX ? pTotalItemCount : (visibleRows + cSpareRows) * vCellCountX;
        mCreatedRowCount = _RowsOf(created);
        mFirstRowIndex = 0;
        for (int i = 0; i < created; i++)
        {
            var item = aOnCreateListItemDelegate?.Invoke(vContent.Transform) ?? Scenes.Instantiate(vRecycleListItemPrefab!, vContent.Transform);
            item.Transform.Rect!.SetAnchors(Vector2.UnitY, Vector2.UnitY);
            mRecycleListItems.Add(item);
            _Place(item, i);
            if (i >= pTotalItemCount)
                item.Object.Active = false;
            else if (aOnItemLoadedDelegate is { } fill)
            {
                item.Object.Active = true;
                fill(item);
            }
        }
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
    }

    /// <summary>The item that shows this entry now.</summary>
    public ScrollViewRecycleListItem? FindRecycleListItem(int pRecycleListIndex)
    {
        foreach (var item in mRecycleListItems)
            if (item.aRecycleListIndex == pRecycleListIndex)
                return item;
        return null;
    }

    /// <summary>Scrolls until the row of this entry is the first in view, or as near as the end of the list lets it come.</summary>
    public void FocusListItem(int pIndex)
    {
        float hidden = vContent.Height - vViewPort.Height;
        _ForceScroll(hidden > 0 ? 1 - Math.Min(1, pIndex / vCellCountX * vCellSize.Y / hidden) : 1);
    }

    void IDraggable.OnBeginDrag(Pointer pPointer) => OnCloseAccItemSelect();

    /// <summary>The player begins to drag: what hangs on one item closes.</summary>
    protected virtual void OnCloseAccItemSelect() { }

    private void _ForceScroll(float pPosition)
    {
        vScrollRect.VerticalPosition = pPosition;
        _UpdateRecycleList();
    }

    private void _UpdateRecycleList()
    {
        aOnScrollRectValueChanged?.Invoke();
        int above = (int)(vContent.AnchoredPosition.Y / vCellSize.Y) - cSpareRows / 2;
        int first = Math.Clamp(above, 0, Math.Max(0, mTotalRowCount - mCreatedRowCount));
        if (first != mFirstRowIndex)
            _ShowRowsFrom(first);
    }

    private void _ShowRowsFrom(int pFirstRow)
    {
        int rows = pFirstRow - mFirstRowIndex;
        if (Math.Abs(rows) < mCreatedRowCount) // else none of them stays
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

    /// <summary>Rows from the top go below the others, for a negative number those from the bottom above them; so they are also drawn.</summary>
    private void _MoveRowsToOtherEnd(int pRows)
    {
        int count = mRecycleListItems.Count, moved = pRows * vCellCountX;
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

    private int _RowsOf(int pItemCount) => (pItemCount + vCellCountX - 1) / vCellCountX;
}
