using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Rules.Data.VuzaAccOptionCondition;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Economy;

/// <summary>The accessory grid: the owned accessories that pass a filter, then the kinds that can be crafted.</summary>
public sealed partial class AccScrollViewPanel : ScrollViewRecycleList
{
    /// <summary>What the grid lists. The defaults let everything pass.</summary>
    public sealed record AccFilter
    {
        public int aCharNumber { get; init; }
        public Parts aParts { get; init; }
        public Grade aGrade { get; init; } = Grade.Num;

        /// <summary>The lowest grade of the kinds that the player does not own.</summary>
        public Grade aMinGrade { get; init; } = Grade.Num;

        /// <summary>The effect group, as in <see cref="VuzaAccSpec.aEffectFilter"/>.</summary>
        public int aEffectTypeExpand { get; init; }

        public ConditionType aConditionType { get; init; } = ConditionType.Num;

        /// <summary>The wearer's number by serial. These accessories get a badge and come first.</summary>
        public Dictionary<long, int>? aEquippedSerialDic { get; init; }

        /// <summary>Owned accessories to leave out, by serial.</summary>
        public Dictionary<long, int>? aExceptSerialDic { get; init; }

        /// <summary>Whether the kinds that the player does not own are dimmed.</summary>
        public bool aOtherAccMaskOn { get; init; }

        public bool Accepts(VuzaAccSpec pSpec) =>
            (aCharNumber == 0 || pSpec.Suits(aCharNumber))
            && (aEffectTypeExpand == 0 || pSpec.aEffectFilter == aEffectTypeExpand)
            && (aParts == Parts.None || pSpec.aPart == (aParts == Parts.Ring_Right ? Parts.Ring : aParts))
            && (aGrade == Grade.Num || pSpec.aGrade == aGrade)
            && (aConditionType == ConditionType.Num || pSpec.aCondition.aConditionFilter == aConditionType);
    }

    public const string cPath = "Prefabs0/Accessory/AccScrollView";

    public float vAccItemScale = .7f;
    public AccItemSelect vResourceAccSelect = null!;
    public SceneObject vNoticeEmpty = null!;

    /// <summary>Asks the owner to rebuild the grid, after crafting or dismantling.</summary>
    public Action? aUpdateListDelegate { get; set; }

    /// <summary>The kind of every entry, in display order.</summary>
    public IReadOnlyList<VuzaAccSpec> aAccSpecList => mAccSpecList;

    private static GameUserData aUser => GameManager.main.vUserData;

    private readonly List<VuzaAccSpec> mAccSpecList = [];

    // The serials of the first entries, which are the owned ones.
    private readonly List<long> mUserAccSerials = [];
    private readonly HashSet<int> mUserHaveAccIds = [];
    private AccFilter mFilter = new();

    public AccScrollViewPanel()
    {
        aOnCreateListItemDelegate = _AllocateAccItem;
        aOnDestroyListItemDelegate = _DeallocateAccItem;
        aOnItemLoadedDelegate = _OnAccItemLoaded;
    }

    public static AccScrollViewPanel CreateObject(Transform pParent) =>
        Scenes.Instantiate(Resources.Load<AccScrollViewPanel>(cPath)!, pParent);

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vResourceAccSelect, vNoticeEmpty]);
    }

    /// <summary>A dimension of 0 keeps its current value.</summary>
    public void SetScrollViewSize(Vector2 pSize) =>
        vViewPort.Size = new(pSize.X == 0 ? vViewPort.Width : pSize.X, pSize.Y == 0 ? vViewPort.Height : pSize.Y);

    /// <summary>Rebuilds the grid and shows its top.</summary>
    public void InitList(AccFilter pFilter)
    {
        Clear();
        mFilter = pFilter;
        _AddOwnedEntries();
        _AddUnownedEntries();
        InitRecycleListItems(mAccSpecList.Count);
        vNoticeEmpty.Active = mAccSpecList.Count == 0;
    }

    public void Clear()
    {
        _CloseMenuNow();
        ClearRecycleList();
        mAccSpecList.Clear();
        mUserAccSerials.Clear();
        mUserHaveAccIds.Clear();
        vNoticeEmpty.Active = false;
    }

    /// <summary>Scrolls an owned accessory's row to the top. Returns its index, or -1 if it is not listed.</summary>
    public int ForcusAccItem(long pAccSN)
    {
        int index = mUserAccSerials.IndexOf(pAccSN);
        if (index >= 0)
            FocusListItem(index);
        return index;
    }

    private void _AddOwnedEntries()
    {
        // OrderBy evaluates each key once, which matters because IsNewUserAcc reads a preference.
        var owned = aUser.aAccDic.Values
            .Where(acc => mFilter.Accepts(acc.aSpec) && mFilter.aExceptSerialDic?.ContainsKey(acc.aAccSN) != true)
            .OrderBy(acc => _GetEquippedRank(acc.aAccSN))
            .ThenByDescending(acc => aUser.IsNewUserAcc(acc.aAccSN))
            .ThenBy(acc => _GetSpecOrder(acc.aSpec));
        foreach (var (serial, spec, _) in owned)
        {
            mUserAccSerials.Add(serial);
            mUserHaveAccIds.Add(spec.aId);
            mAccSpecList.Add(spec);
        }
    }

    private void _AddUnownedEntries() =>
        mAccSpecList.AddRange(VuzaAccSpecTable.get.aAccSpecDic.Values
            .Where(spec => mFilter.Accepts(spec) && !mUserHaveAccIds.Contains(spec.aId))
            .Where(spec => mFilter.aMinGrade == Grade.Num || spec.aGrade >= mFilter.aMinGrade)
            .OrderBy(_GetSpecOrder));

    /// <summary>The filter character's accessories in slot order, then those of other wearers, then the rest.</summary>
    private int _GetEquippedRank(long pAccSN) => _GetWearer(pAccSN) switch
    {
        0 => int.MaxValue,
        var wearer when wearer == mFilter.aCharNumber && aUser.GetUnlockedCharacter(wearer) is { } character =>
            (int)character.GetEquippedParts(pAccSN),
        _ => (int)Parts.End,
    };

    private int _GetWearer(long pAccSN) => mFilter.aEquippedSerialDic?.GetValueOrDefault(pAccSN) ?? 0;

    private static (int, int) _GetSpecOrder(VuzaAccSpec pSpec) => (-(int)pSpec.aGrade, pSpec.aId);

    private AccItem _AllocateAccItem(Transform pParent)
    {
        var item = AccItemPool.Allocate(pParent).Scaled(vAccItemScale);
        item.aClickReceiver = Object;
        return item;
    }

    private static void _DeallocateAccItem(ScrollViewRecycleListItem pItem) => AccItemPool.Deallocate((AccItem)pItem);

    private void _OnAccItemLoaded(ScrollViewRecycleListItem pItem)
    {
        var item = (AccItem)pItem;
        int index = item.aRecycleListIndex;
        // The wheel and the scroll bar leave the menu open. It must not follow its view to another accessory.
        if (item == mAccItemSelectMenu?.aLastSelectedAccItem)
            _CloseMenuNow();

        if (index >= mAccSpecList.Count)
            item.Object.Active = false;
        else if (index < mUserAccSerials.Count && aUser.GetAcc(mUserAccSerials[index]) is { } owned)
        {
            int wearer = _GetWearer(owned.aAccSN);
            item.SetUserAcc(owned);
            item.ShowEquipped(wearer != 0, pSelectedChar: mFilter.aCharNumber == 0 || mFilter.aCharNumber == wearer);
        }
        else
        {
            item.SetAccSpec(mAccSpecList[index]);
            item.ShowMask(mFilter.aOtherAccMaskOn);
        }
    }
}
