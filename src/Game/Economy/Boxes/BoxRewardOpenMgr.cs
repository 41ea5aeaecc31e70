using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

/// <summary>One reward of a box opening.</summary>
/// <param name="value">The amount of gold or diamonds, or the id of an accessory.</param>
public sealed record BoxRewardContent(GIFT_TYPE type, int value)
{
    /// <summary>The grade of an accessory; 0 for currencies.</summary>
    public int grade { get; } =
        type == GIFT_TYPE.ACCESSARY && VuzaAccSpecTable.get.GetSpec(value) is { } spec ? (int)spec.aGrade : 0;
}

/// <summary>
/// The full-screen box opening: reveals one reward per tap, then shows all of them together. It only presents, so
/// callers apply the rewards to the player model first.
/// </summary>
public sealed class BoxRewardOpenMgr : Component
{
    public enum BOX_ANIMATION_STATE { STARTING, OPENING, STAY, CLOSE, OUT }

    public const string cItemPath = "Prefabs0/Reward/3dUI_TreasureBox_Item";

    /// <summary>Followed by the one-based number of the box.</summary>
    public const string cBoxPathPrefix = "Prefabs0/Reward/3dUI_TreasureBox";

    // The last two box templates, counted from 0: the capsules of the accessory draws for gold and for diamonds.
    public const int cGoldCapsule = 4;
    public const int cDiamondCapsule = 5;

    public SceneObject[] vActiveObjects = [];
    public SceneObject vDrawSky = null!;
    public Text vTouch = null!;
    public SceneObject vBoxRoot = null!;
    public Transform vItemObjRoot = null!;
    public Text vItemName = null!;
    public Text vItemGrade = null!;
    public SceneObject vCompleteTitle = null!;
    public UGUITweenAlpha vTweenAlphaBG = null!;
    public VerticalLayout vLineRoot = null!;

    /// <summary>The summary's lines, from top to bottom.</summary>
    public HorizontalLayout[] vLinePos = [];

    // The summary's item scales, the spacing between its lines, and the spacing within a line.
    public float vSmallScale = .7f;
    public float vMediumScale = .9f;
    public float vBigScale = 1;
    public int vSmallSpacing = 60;
    public int vMediumSpacing = 50;
    public int vBigSpacing;
    public int vSmallSubSpacing = 120;
    public int vMediumSubSpacing = 100;
    public int vBigSubSpacing = 54;

    /// <summary>The box of the running sequence.</summary>
    public TreasureBoxAnimController? vTreasureBoxAnim;

    /// <summary>Set it before starting. It is called once, after the screen has been cleaned up.</summary>
    public Action? aOnResultDelegate { get; set; }

    public BOX_ANIMATION_STATE aBoxAniState { get; private set; }

    /// <summary>Whether a tap is accepted now.</summary>
    public bool aCanClick { get; private set; }

    /// <summary>The index of the next reward to reveal.</summary>
    public int aBoxRewardIdx { get; private set; }

    private BoxRewardOpenItem aItemObj =>
        field ??= Scenes.Instantiate(Resources.Load<BoxRewardOpenItem>(cItemPath)!, vItemObjRoot);

    private readonly List<BoxRewardContent> mContentsList = [];
    private readonly List<BoxRewardOpenItem> mCreateList = [];

    protected override void OnCreate() => this.CheckLinks(
        [vDrawSky, vTouch, vBoxRoot, vItemObjRoot, vItemName, vItemGrade, vCompleteTitle, vTweenAlphaBG, vLineRoot]);

    // The bells loop on the sound manager, which outlives the lobby.
    protected override void OnDestroy()
    {
        if (vTreasureBoxAnim is not null)
            SoundManager.main?.StopExclusiveFx();
    }

    /// <param name="pBoxPrefab">The zero-based box template.</param>
    /// <param name="pAccList">A reply or a payout whose optional "list" holds the accessories.</param>
    public void StartBoxEffect(int pBoxPrefab, int pGold, int pCrystal, JsonObject? pAccList)
    {
        mContentsList.Clear();
        if (pGold != 0)
            mContentsList.Add(new(GIFT_TYPE.GOLD, pGold));
        if (pCrystal != 0)
            mContentsList.Add(new(GIFT_TYPE.DIAMOND, pCrystal));
        foreach (var accessory in pAccList?.GetArrayOrNull("list")?.Objects() ?? [])
        {
            int id = accessory.GetInt("acc_id");
            if (VuzaAccSpecTable.get.GetSpec(id) is null)
                Logger.LogWarning($"The box opening skips the unknown accessory {id}");
            else
                mContentsList.Add(new(GIFT_TYPE.ACCESSARY, id));
        }
        StartBoxEffect(pBoxPrefab);
    }

    /// <summary>Starts the sequence with the rewards that are already set. A running one is replaced.</summary>
    public void StartBoxEffect(int pBoxPrefab)
    {
        if (mContentsList.Count == 0)
        {
            Clear();
            return;
        }

        _ResetScreen();
        SoundManager.main?.PlayBgm(new AssetInfo("ITEMBOX_BGM", "Sounds0"), pIsReset: false);
        SoundManager.main?.PlayUiResource($"Sounds0/ITEMBOX_0{pBoxPrefab + 1}");
        bool isDraw = pBoxPrefab >= cGoldCapsule;
        BoxTemplates.ArrangeOpening(this, aItemObj, isDraw);
        aItemObj.Object.Active = true;
        vTreasureBoxAnim = Scenes.Instantiate(
            Resources.Load<TreasureBoxAnimController>($"{cBoxPathPrefix}{pBoxPrefab + 1}")!, vBoxRoot.Transform);
        _PreCreateRewardList(pShowsGrades: isDraw);

        vTweenAlphaBG.Transform.SiblingIndex = vTweenAlphaBG.Transform.Parent!.ChildCount - 1;
        vTweenAlphaBG.tweenFactor = 0;
        vTweenAlphaBG.PlayForward();
        foreach (var part in vActiveObjects)
            part.Active = true;
    }

    /// <summary>Lets the next reward rise from the open box.</summary>
    public void ShowRewardItem(bool pFirst)
    {
        if (pFirst)
            SoundManager.main?.PlayExclusiveFxResource("Sounds0/ITEMBOX_BELLTREE", pIsLoop: true);
        aBoxAniState = BOX_ANIMATION_STATE.OPENING;
        aCanClick = false;
        var content = mContentsList[aBoxRewardIdx++];
        aItemObj.SetRewardInfo(content.type, content.grade, content.value);
        aItemObj.PlayItemAnimation();
        vTouch.Object.Active = aBoxRewardIdx == 1;
    }

    /// <summary>Shows or hides the reward's name and, for an accessory, its grade.</summary>
    public void ShowItemText(bool pShow, bool pIsAcc)
    {
        vItemName.Object.Active = pShow;
        vItemGrade.Object.Active = pShow && pIsAcc;
    }

    /// <summary>The reward is fully revealed, so the player may go on.</summary>
    public void OnEndOpenAnimation() => aCanClick = true;

    /// <summary>The closed box has moved away: shows the summary.</summary>
    public void MoveDownEnd()
    {
        const float stepSeconds = .06f;
        SoundManager.main?.PlayUiResource("Sounds0/ITEMBOX_ITEM_CHECK");
        vLineRoot.Object.Active = true;
        foreach (var (index, item) in mCreateList.Index())
        {
            item.ActiveReceiveEffect();
            item.PlayMovement(UiMovement.PopIn().After(index * stepSeconds));
        }
        vTouch.Object.Active = true;
        vCompleteTitle.Active = true;
    }

    /// <summary>Ends the sequence and runs the result action.</summary>
    public void Clear()
    {
        Scenes.FindOfType<PVPLobbyMgr>()?.vSoundBGMRelay.OnClickPlaySound();
        _ResetScreen();

        // Cleared first, because the action may start the next sequence and set its own.
        var onResult = aOnResultDelegate;
        aOnResultDelegate = null;
        onResult?.Invoke();
    }

    public void OnClickNextReward()
    {
        if (!aCanClick)
            return;

        ShowItemText(pShow: false, pIsAcc: false);
        if (aBoxAniState == BOX_ANIMATION_STATE.CLOSE)
            _SendBoxOut();
        else if (aBoxRewardIdx == mContentsList.Count)
            _CloseBox();
        else
        {
            vTreasureBoxAnim!.OnClickNextReward();
            ShowRewardItem(pFirst: false);
        }
    }

    private void _PreCreateRewardList(bool pShowsGrades)
    {
        var (perLine, scale, itemSpacing, lineSpacing) = mContentsList.Count switch
        {
            <= 4 => (2, vBigScale, vSmallSubSpacing, vSmallSpacing),
            <= 6 => (3, vMediumScale, vMediumSubSpacing, vMediumSpacing),
            _ => (4, vSmallScale, vBigSubSpacing, vBigSpacing),
        };
        vLineRoot.Spacing = lineSpacing;
        foreach (var (index, line) in vLinePos.Index())
        {
            line.Spacing = itemSpacing;
            line.Object.Active = index * perLine < mContentsList.Count;
        }

        foreach (var (index, content) in mContentsList.Take(perLine * vLinePos.Length).Index())
        {
            var item = Scenes.Instantiate(aItemObj, vLinePos[index / perLine].Transform).Scaled(scale);
            item.vItemAni.Enabled = false;
            item.SetRewardInfo(content.type, content.grade, content.value);
            item.SetActiveValue();
            item.vGradeCaption.Object.Active = pShowsGrades && content.type == GIFT_TYPE.ACCESSARY;
            mCreateList.Add(item);
        }
    }

    private void _CloseBox()
    {
        aBoxAniState = BOX_ANIMATION_STATE.CLOSE;
        aItemObj.Object.Active = false;
        vTreasureBoxAnim!.CloseItemAnimation();
        SoundManager.main?.PlayUiResource("Sounds0/ITEMBOX_CLOSE");
        SoundManager.main?.StopExclusiveFx();
    }

    private void _SendBoxOut()
    {
        vTouch.Object.Active = false;
        vLineRoot.Object.Active = false;
        vTreasureBoxAnim!.OutItemAnimation();
        vTweenAlphaBG.PlayReverse();
    }

    private void _ResetScreen()
    {
        aBoxRewardIdx = 0;
        aCanClick = false;
        vLineRoot.Object.Active = false;
        vTouch.Object.Active = false;
        vCompleteTitle.Active = false;
        ShowItemText(pShow: false, pIsAcc: false);
        foreach (var part in vActiveObjects)
            part.Active = false;

        foreach (var item in mCreateList)
            Scenes.Destroy(item.Object);
        mCreateList.Clear();
        if (vTreasureBoxAnim is { } box)
            Scenes.Destroy(box.Inactive().Object);
        vTreasureBoxAnim = null;
    }
}
