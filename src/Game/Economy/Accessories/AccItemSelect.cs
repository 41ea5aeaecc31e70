/*
 * Shows a tooltip and up to two action buttons around a chosen accessory entry. SetAccItem
 * releases the previous entry, takes the new one and clears the buttons, so SetButtons must be
 * called after it. From then on the menu copies the entry's position in every late update, until
 * OnClickClose releases the entry and hides the menu.
 */
namespace Climbrace.Game.Economy;

/// <summary>The menu that surrounds the selected entry of an accessory grid and follows it while it scrolls.</summary>
public sealed class AccItemSelect : Component
{
    // The height of the menu, indexed by its number of buttons.
    private static readonly float[] cHeights = [194, 248, 316];

    public UiRect vBgTran = null!;
    public Button vCraftButton = null!;
    public Button vActionButton = null!;
    public Text vActionText = null!;
    public Transform vInfoTran = null!;
    public AccItemTooltip vResourceTooltip = null!;

    /// <summary>Repeats the selected entry, which the menu's background covers.</summary>
    public AccessorySlot vIcon = null!;

    public AccItem? aLastSelectedAccItem { get; private set; }

    private AccItemTooltip? mTooltip;
    private Action? mClickCraftDelegate;
    private Action? mClickActionDelegate;

    protected override void OnCreate() =>
        this.CheckLinks([vBgTran, vCraftButton, vActionButton, vActionText, vInfoTran, vResourceTooltip, vIcon]);

    protected override void OnLateUpdate() => _FollowItem();

    /// <param name="pRightInfo">Whether the tooltip is on the right of the entry.</param>
    public void SetAccItem(AccItem pAccItem, bool pRightInfo)
    {
        var spec = pAccItem.aAccSpec!;
        bool isOwned = pAccItem.aAccSN != 0;
        // Must come before the new entry is stored and lit. When the same entry is selected again,
        // its effect is switched off here and on again below.
        _ReleaseItem();
        aLastSelectedAccItem = pAccItem;
        if (isOwned)
            pAccItem.ShowGradeEffect();
        vIcon.Show((int)spec.aGrade, pAccItem.vAccIcon.Sprite, pIsDimmed: !isOwned).PlayMovement(UiMovement.Bump(1.12f));

        mTooltip ??= Scenes.Instantiate(vResourceTooltip, vInfoTran);
        mTooltip.SetAccSpec(spec);
        var position = vInfoTran.LocalPosition;
        // Keeps the distance and sets only the side: an X of -120 becomes 120 for the right and
        // stays -120 for the left.
        vInfoTran.LocalPosition = position with { X = MathF.CopySign(position.X, pRightInfo ? 1 : -1) };
        SetButtons(null);
        // Moves the menu at once, without waiting for the next late update.
        _FollowItem();
    }

    /// <summary>Shows a button for each action that is given.</summary>
    public void SetButtons(
        Action? pClickCraftDelegate, Action? pClickActionDelegate = null, Func<string>? pActionText = null)
    {
        mClickCraftDelegate = pClickCraftDelegate;
        mClickActionDelegate = pClickActionDelegate;
        vCraftButton.Object.Active = pClickCraftDelegate is not null;
        vActionButton.Object.Active = pClickActionDelegate is not null;
        // Without a text the button keeps its earlier caption.
        if (pActionText is not null)
            vActionText.Localize(pActionText);
        // Counts the visible buttons: none gives 194, one gives 248 and both give 316.
        vBgTran.Height = cHeights[(vCraftButton.Object.Active ? 1 : 0) + (vActionButton.Object.Active ? 1 : 0)];
    }

    public void OnClickAction() => mClickActionDelegate?.Invoke();

    public void OnClickCraft() => mClickCraftDelegate?.Invoke();

    public void OnClickClose()
    {
        _ReleaseItem();
        mClickActionDelegate = null;
        Object.Active = false;
    }

    private void _ReleaseItem()
    {
        // An entry whose spec always shows its effect keeps it after release. The pattern also
        // fails for no entry or an entry without a spec, and then nothing is hidden.
        if (aLastSelectedAccItem is { aAccSpec.aAlwaysGradeEffect: false } item)
            item.HideGradeEffect();
        aLastSelectedAccItem = null;
    }

    private void _FollowItem()
    {
        if (aLastSelectedAccItem is { } item)
            Transform.Position = item.Transform.Position;
    }
}
