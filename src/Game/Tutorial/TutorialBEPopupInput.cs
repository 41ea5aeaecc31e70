namespace Climbrace.Game.Tutorial;

/// <summary>Leafs through the pages: a drag to the right goes back, every other touch goes on.</summary>
public sealed class TutorialBEPopupInput : Component, IClickable, IDraggable
{
    // A drag this short to the right is a touch where there is nothing to go back to.
    private const float cShortDrag = 100;

    public TutorialBEPopup aTutorialPopup = null!;

    public void OnPointerClick(Pointer pPointer)
    {
        if (!pPointer.IsDragging)
            aTutorialPopup.ShowNextPage();
    }

    public void OnEndDrag(Pointer pPointer)
    {
        var way = pPointer.Position - pPointer.DragStart;
        bool isBack = way.X > Math.Abs(way.Y);
        if (!isBack || aTutorialPopup.aIsFirstPage && way.X <= cShortDrag)
            aTutorialPopup.ShowNextPage();
        else
            aTutorialPopup.ShowPrevPage();
    }
}
