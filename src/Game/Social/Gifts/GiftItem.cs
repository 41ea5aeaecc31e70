/*
 * Shows one gift as a row of the mailbox and passes a tap on its button to the popup. GiftPopup
 * creates the row and must call Init before the button can work, since Init stores the popup and
 * the gift. When the gift has been taken, the popup calls Collapse, and the row destroys itself at
 * the end of the animation.
 */
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Social;

/// <summary>One gift in the mailbox.</summary>
public sealed class GiftItem : Component
{
    private const float cCollapseSeconds = .25f;

    /// <summary>The icons of the gifts, indexed by <see cref="GIFT_TYPE"/>.</summary>
    public Sprite?[] vGiftSpriteList = [];

    public Image vRewardIcon = null!;
    public Text vValue = null!;
    public Text vSender = null!;
    public Text vContents = null!;

    private GiftPopup mGiftMgr = null!;
    private GameUserData.GiftData mGiftData = null!;

    protected override void OnCreate() => this.CheckLinks([vRewardIcon, vValue, vSender, vContents]);

    public void Init(GiftPopup pGiftMgr, GameUserData.GiftData pGiftData)
    {
        mGiftMgr = pGiftMgr;
        mGiftData = pGiftData;
        Object.Name = $"Gift{pGiftData.gsn}";
        vSender.Write(pGiftData.senderNickname);
        vContents.Write(pGiftData.gift_msg);
        // The message's box grows with the row.
        Transform.Rect!.Height += Math.Max(0, vContents.PreferredSize.Y - vContents.Rect.Height);
        // Only gold and diamonds show an amount; other gifts are told by their icon.
        vValue.Object.Active = pGiftData.type is GIFT_TYPE.GOLD or GIFT_TYPE.DIAMOND;
        vValue.Tinted(pGiftData.type == GIFT_TYPE.GOLD ? Theme.Gold : Theme.Diamond).Write($"{pGiftData.count:N0}");
        // The enum's numbers are the list's indexes, from GOLD at 0 to BOX at 5. Cash, at 6, has
        // no icon and ends in the error.
        if (pGiftData.type is >= GIFT_TYPE.GOLD and <= GIFT_TYPE.BOX)
            vRewardIcon.Sprite = vGiftSpriteList[(int)pGiftData.type];
        else
            Logger.LogError("GiftItem Invalid Type!");
    }

    /// <summary>Fades the row out, closes its gap in the list and destroys it.</summary>
    public void Collapse() => Run(_Collapse());

    public void OnClickRequestUse() => mGiftMgr.OnClickRequestUseGift(mGiftData.gsn);

    private IEnumerator _Collapse()
    {
        var rect = Transform.Rect!;
        // Blocks further taps on the claim button while the row shrinks.
        var group = Object.Add(new CanvasGroup { IsInteractable = false });
        // Read once, because the animation overwrites the height it scales from. At t = .5 the row
        // has half its height and an alpha of .25.
        float height = rect.Height;
        vRewardIcon.PlayMovement(UiMovement.Bump(1.5f, cCollapseSeconds));
        yield return Sequence.Animate(cCollapseSeconds, t =>
        {
            rect.Height = height * (1 - t);
            group.Alpha = (1 - t) * (1 - t);
        });
        Scenes.Destroy(Object);
    }
}
