namespace Climbrace.Game.Economy;

// The selections that the tutorial makes for the player.
public sealed partial class AccScrollViewPanel
{
    // A new account has exactly this many craft points.
    private const int cTutorialCraftPoint = 50;

    /// <summary>Selects the accessory to craft and opens its menu.</summary>
    public IEnumerator AutoCraftItemSelect()
    {
        yield return new Wait(1);
        int index = FocusTutorialCraftItem();
        FocusListItem(index);
        yield return null;
        _TapEntry(index);
    }

    /// <summary>Selects an entry and opens its menu.</summary>
    public IEnumerator AutoEquipItemSelect(int pIdx)
    {
        yield return new Wait(.2f);
        FocusListItem(pIdx);
        yield return null;
        _TapEntry(pIdx);
    }

    /// <summary>The index of an entry that a new account can afford to craft, preferably one that it lacks.</summary>
    public int FocusTutorialCraftItem()
    {
        int index = mAccSpecList.FindIndex(spec =>
            spec.aCraftPoint == cTutorialCraftPoint && !mUserHaveAccIds.Contains(spec.aId));
        if (index >= 0)
            return index;

        int fallbackId = aUser.aPlayerCharacter.aCharNumber switch
        {
            2001 => 1002004,
            3001 => 1003004,
            4001 => 1004004,
            5001 => 1005004,
            6001 => 1006004,
            _ => 1001004,
        };
        index = mAccSpecList.FindIndex(spec => spec.aId == fallbackId);
        return index >= 0 ? index : mAccSpecList.Count - 1;
    }

    public void TutorialFindFirstItem(int pIdx) => _TapEntry(pIdx);
}
