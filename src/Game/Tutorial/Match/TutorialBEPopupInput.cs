namespace Climbrace.Game.Tutorial;

/// <summary>Turns the pages: a drag to the right goes back, any other touch goes forward.</summary>
public sealed class TutorialBEPopupInput : Component, IClickable, IDraggable
{
    // On the first page, a drag to the right of up to this many pixels counts as a tap.
    private const float cShortDrag = 100;

    public TutorialBEPopup aTutorialPopup = null!;

    public void OnPointerClick(Pointer pPointer)
    {
        if (!pPointer.IsDragging)
            aTutorialPopup.ShowNextPage();
    }

    public void OnDrag(Pointer pPointer) =>
        aTutorialPopup.DragPage((pPointer.Position.X - pPointer.DragStart.X) * Theme.ScreenWidth / Screen.Width);

    public void OnEndDrag(Pointer pPointer)
    {
        var drag = pPointer.Position - pPointer.DragStart;
        bool isBack = drag.X > Math.Abs(drag.Y);
        if (!isBack || aTutorialPopup.aIsFirstPage && drag.X <= cShortDrag)
            aTutorialPopup.ShowNextPage();
        else
            aTutorialPopup.ShowPrevPage();
    }
}
