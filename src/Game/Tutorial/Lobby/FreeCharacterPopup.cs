/*
 * Presents the characters that the tutorial grants and sends the request for them. The granted
 * list comes from the lobby characters that have a row in the tutorial table, sorted by that row's
 * order. The browsing popup turns the list into one page and one icon for each character, and a
 * page change refreshes the name, skills, ranks, arrows and icon highlight. Icons and arrows only
 * move the pages; the details follow from the page event. Both popups confirm through the same
 * inherited handler.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Tutorial;

/// <summary>Announces the characters that the tutorial grants. Confirming requests all of them.</summary>
public class AllFreeCharacterPopup : PopUpManagerObject
{
    public const string cNoticePath = "Prefabs0/Popup/AllFreeCharacterPopup";

    /// <summary>The characters that the tutorial grants, in display order.</summary>
    public static List<VuzaCharacter> GetFreeCharacters() =>
    [
        .. from entry in Spawner.sGetLobbyCharactersBase()
           let row = VuzaTutorialCharacterSpecTable.get.GetSpec(entry.vVuzaCharacter.aCharNumber)
           where row is not null
           orderby row.aOrder
           select entry.vVuzaCharacter,
    ];

    /// <summary>
    /// The request carries character number 0 whatever page is open, so browsing in the derived
    /// popup has no effect on what is requested.
    /// </summary>
    public void OnClickRequestFreeCharacter()
    {
        // A second click can arrive while the popup is waiting to be destroyed. Without this check
        // it would send the packet again.
        if (Object.IsPendingDestroy)
            return;
        Scenes.Destroy(Object);
        GameManager.main.vUserData.SendTutorialPacket(
            TUTORIAL_ID.SELECT_FREE_CHARACTER, pSelectCharNumber: 0, pContinuation: null);
    }
}

/// <summary>Lets the player browse the free characters before receiving them.</summary>
public sealed class FreeCharacterPopup : AllFreeCharacterPopup
{
    public const string cPath = "Prefabs0/Popup/Popup_FreeCharacter";

    /// <summary>One page for each character.</summary>
    public PageScroller horizontalScrollSnap = null!;
    public UiCharacter vCharacterPrefab = null!;
    public Image vCharImageTag = null!;
    public Text vCharName = null!;
    public readonly MenuCharacterInfoSkill[] vInfoSkill = [new(), new()];
    public readonly MenuCharacterInfoRank vInfoRank = new();
    public SceneObject vPrevButton = null!;
    public SceneObject vNextButton = null!;
    public Transform vIconParent = null!;
    public LobbyCharacterSelectItem vSelectCharacterPrefab = null!;

    public int aSelectCharacterIdx => horizontalScrollSnap.CurrentPage;

    private readonly List<LobbyCharacterSelectItem> mIcons = [];
    private List<VuzaCharacter> mFreeCharacterOrderList = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks(
            [horizontalScrollSnap, vCharacterPrefab, vCharImageTag, vCharName, vPrevButton, vNextButton, vIconParent,
                vSelectCharacterPrefab]);
        mFreeCharacterOrderList = GetFreeCharacters();
        var pages = horizontalScrollSnap.Object.Get<ScrollView>()!.Content.Transform;
        // The page, the icon and the list entry of a character share one index, because all three
        // are added in list order. _ShowInfo and OnClickMoveCharacter rely on that, so an entry
        // must not be skipped here for only one of them.
        foreach (var (index, character) in mFreeCharacterOrderList.Index())
        {
            Scenes.Instantiate(vCharacterPrefab, pages).Show(character.aLobbyPrefabAssetKey);
            var icon = Scenes.Instantiate(vSelectCharacterPrefab, vIconParent);
            icon.Init(index, mFreeCharacterOrderList.Count, Spawner.sGetCharacterIcon(character.aIconName));
            icon.aOnClickDelegate = OnClickMoveCharacter;
            mIcons.Add(icon);
        }
        // The layout is updated once all pages exist. The first page is then shown by a direct
        // call, since the handler is attached only afterwards and so hears just the later page
        // changes.
        horizontalScrollSnap.UpdateLayout();
        _ShowInfo(0);
        horizontalScrollSnap.PageChanged += _ShowInfo;
    }

    /// <summary>Moves by a number of characters, unless the pages are still coasting from a fling.</summary>
    public void OnClickSwitchCharacter(int pStep)
    {
        if (!horizontalScrollSnap.IsInputDrag)
            horizontalScrollSnap.GoTo(aSelectCharacterIdx + pStep);
    }

    public void OnClickMoveCharacter(int pIndex) => horizontalScrollSnap.GoTo(pIndex);

    /// <summary>
    /// Expects an index within the list, which must therefore hold at least one character when the
    /// popup is created.
    /// </summary>
    private void _ShowInfo(int pIndex)
    {
        var character = mFreeCharacterOrderList[pIndex];
        vCharImageTag.Sprite = PvpLobbyCharacter.GetNameTag(character, pIsUsable: true);
        vCharName.Localize(character.aLabelKey!);
        vInfoSkill[0].Show(character, FactorType.SkillA);
        vInfoSkill[1].Show(character, FactorType.SkillB);
        vInfoRank.Show(character);
        // The arrows disappear at the ends, which keeps their steps within the list. With three
        // characters, index 0 shows only the next arrow, index 1 both and index 2 only the
        // previous one. A single character shows neither.
        vPrevButton.Active = pIndex > 0;
        vNextButton.Active = pIndex < mIcons.Count - 1;
        foreach (var icon in mIcons)
            icon.vSelectEffect.Object.Active = icon.aIdx == pIndex;
    }
}

/// <summary>Shows the first free character on the <see cref="UiCharacter"/> of its object.</summary>
public sealed class FreeCharacterPreview : Component
{
    /// <summary>
    /// Takes the same entry that the browsing popup opens with. The list must not be empty, and the
    /// object must carry a UiCharacter.
    /// </summary>
    protected override void OnStart() =>
        Object.Get<UiCharacter>()!.Show(AllFreeCharacterPopup.GetFreeCharacters()[0].aLobbyPrefabAssetKey);
}
