/*
 * Runs one reusable popup in which an accessory is crafted or dismantled. Show stores the
 * accessory and the callbacks and resets the view; a click then leads through a confirmation to a
 * server request. A successful reply updates the user data, records the result and starts a timed
 * sequence on the workbench, which ends by closing the popup. Input stays blocked from the request
 * until that close, or until the request fails. Quest updates wait for the popup to be disabled,
 * and the close callback is called only if a result was recorded.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Crafts an accessory for craft points or dismantles it into them. Closing only hides it.</summary>
public sealed class AccCraftDismantlePopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Accessory/Popup_AccCraft";

    // What the close callback gets instead of the serial of a crafted accessory.
    public const long cDismantledOne = 0;
    public const long cDismantledMany = -1;

    private const float cButtonFxSeconds = .5f;

    // The outline of the dismantle button's texts while it is disabled and enabled.
    private static readonly Color[] sTextColor = [Color.Parse("#363636"), Color.Parse("#553823")];
    /// <summary>
    /// The one instance that Show creates on first use and then reuses, so state from the last use
    /// must be reset there or in _ShowDetails.
    /// </summary>
    private static readonly Global<AccCraftDismantlePopup?> sPopup = new();

    public Text vTitle = null!;
    public Transform vInfoTran = null!;
    public NumberAction vCurCraftPointNumberAction = null!;
    public Text vCraftPoint = null!;
    public Text vDismantlePoint = null!;
    public Button vCraftButton = null!;
    public Button vDismantleButton = null!;
    public SceneObject vCraftButtonFx = null!;
    public SceneObject vDismantleButtonFx = null!;
    public SceneObject vCraftSuccessFx = null!;
    public SceneObject vDismantleSuccessFx = null!;
    public Material vAccIconMaterial = null!;

    // Shown behind an accessory of the highest grade, in addition to the effects above.
    public SceneObject vCraftSuccessLegendFx = null!;
    public SceneObject vDismantleSuccessLegendFx = null!;

    /// <summary>The description and the buttons. The workbench replaces them during a success sequence.</summary>
    public SceneObject vDetails = null!;

    public SceneObject vWorkbench = null!;
    public Transform vWorkbenchItem = null!;
    public Text vWorkbenchName = null!;

    private static GameUserData aUser => GameManager.main.vUserData;

    private bool aIsLegend => mAccSpec.aGrade == VuzaAccSpec.Grade.Grade_4;

    private CanvasGroup mCanvasGroup = null!;
    private AccInfoPanel mAccInfoPanel = null!;
    private VuzaAccSpec mAccSpec = null!;
    /// <summary>
    /// Holds the serial of the shown accessory until _SetResult overwrites it with the value for
    /// the close callback.
    /// </summary>
    private long mAccSN;
    private int mCharNumberEquipped;
    /// <summary>
    /// The balance last put on display, which lags behind the user data until _CountPoints runs.
    /// </summary>
    private int mCurrentCraftPoint;
    private Action<long>? mOnDismantleDelegate;
    private Action<long>? mOnPopupCloseDelegate;
    private bool mNoticePopupClosed;

    // Held back until the sequence ends, so that a quest's notice does not interrupt it.
    private JsonArray? mUpdateQuestInfo;

    /// <param name="pAccSN">0 if the player does not own the accessory.</param>
    /// <param name="pCharNumberEquipped">The wearer's number, or 0.</param>
    /// <param name="pDismantleDelegate">Gets the serial as soon as the accessory is gone.</param>
    /// <param name="pPopupCloseDelegate">
    /// Called only if the accessories changed, with the crafted accessory's serial, <see cref="cDismantledOne"/> or
    /// <see cref="cDismantledMany"/>.
    /// </param>
    public static AccCraftDismantlePopup Show(
        VuzaAccSpec pAccSpec, long pAccSN, int pCharNumberEquipped,
        Action<long>? pDismantleDelegate, Action<long>? pPopupCloseDelegate)
    {
        var popup = sPopup.Value ??= ObjectUtil.InstantiateComponentObject<AccCraftDismantlePopup>(cPath)!;
        popup.mAccSpec = pAccSpec;
        popup.mAccSN = pAccSN;
        popup.mCharNumberEquipped = pCharNumberEquipped;
        popup.mOnDismantleDelegate = pDismantleDelegate;
        popup.mOnPopupCloseDelegate = pPopupCloseDelegate;
        // Without this reset, a result from the last use would trigger the new close callback even
        // if nothing changed.
        popup.mNoticePopupClosed = false;
        popup.Object.Active = true;
        // Comes last because it reads the fields set above and needs the info panel that OnCreate
        // makes.
        popup._ShowDetails();
        return popup;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vTitle, vInfoTran, vCurCraftPointNumberAction, vCraftPoint, vDismantlePoint, vCraftButton,
            vDismantleButton, vAccIconMaterial, vDetails, vWorkbench, vWorkbenchItem, vWorkbenchName]);
        mCanvasGroup = Object.Add<CanvasGroup>();
        mAccInfoPanel = AccInfoPanel.CreateObject(vInfoTran);
    }

    /// <summary>
    /// Applies waiting quests however the popup gets disabled, even if that cuts a sequence short.
    /// </summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        _ApplyQuests();
    }

    /// <summary>
    /// Gives 0 until the first Show; after closing it still gives the last accessory's id.
    /// </summary>
    public int GetCraftSpecID() => mAccSpec?.aId ?? 0;

    /// <summary>Applies and shows a craft that the tutorial requested.</summary>
    public void TutorialCraftEffect(JsonObject pInfo) => _OnCrafted(pInfo, pQuests: null);

    public void OnClickCraft()
    {
        // Matches only when a tutorial manager exists, crafting is not cleared and no tutorial is
        // active. While a tutorial is running, the click goes on to the normal checks below.
        if (GameManager.main.vTutorialMgr is { aIsClearCraft: false, aActiveTutorial: null } tutorials)
        {
            // The player has postponed the tutorial, which needs the points that a new account starts with.
            OnClickDestroy();
            tutorials.CreateTutorial();
        }
        else if (aUser.aCraftPoint < mAccSpec.aCraftPoint)
            CommonPopup.MessageBox("", "AccCraftPoint_NotEnough", UIPopupState.OK);
        else
            _Confirm("AccCraft", _GetText("Acc_Popup_Craft"), "AccCraftPoint_Consumption", -mAccSpec.aCraftPoint,
                _RequestCraft);
    }

    public void OnClickDismantle()
    {
        if (mAccSN == 0)
            return;
        // Being worn takes precedence: a worn accessory of the highest grade shows only the
        // warning about its wearer.
        string message =
            mCharNumberEquipped != 0
                ? _GetText("AccDismantle_Warning_Equip", AccScrollViewPanel.GetCharacterName(mCharNumberEquipped))
            : aIsLegend ? _GetText("AccDismantle_Warning_Grade", mAccSpec.GetGradeBraceString())
            : _GetText("Acc_Popup_Dismantle");
        _Confirm("AccDismantle", message, "AccCraftPoint_Acquisition", mAccSpec.aDismantlePoint, _RequestDismantle);
    }

    /// <summary>
    /// Skips the workbench sequence and the dismantle callback; the close callback alone reports
    /// the change.
    /// </summary>
    public void OnClickDismantleAll() => AccDismantleMultiPopup.Show(() =>
    {
        _SetResult(cDismantledMany);
        OnClickDestroy();
    });

    public override void OnClickDestroy()
    {
        ClosePopUp();
        if (mNoticePopupClosed)
            mOnPopupCloseDelegate?.Invoke(mAccSN);
    }

    /// <summary>
    /// Also undoes what a finished sequence leaves behind, as that closes the popup with the
    /// workbench shown and input blocked.
    /// </summary>
    private void _ShowDetails()
    {
        foreach (var effect in (ReadOnlySpan<SceneObject>)[vCraftButtonFx, vDismantleButtonFx, vCraftSuccessFx,
            vCraftSuccessLegendFx, vDismantleSuccessFx, vDismantleSuccessLegendFx])
            effect.Active = false;
        _ShowWorkbench(false);
        _SetBusy(false);
        vTitle.Localize("AccCraft");
        mAccInfoPanel.SetAccSpec(mAccSpec);
        mAccInfoPanel.aAccItem.ShowMask(mAccSN == 0);
        vWorkbenchName.Localize(mAccSpec.GetAccNameLocalizingKey());

        // Set before _CountPoints so that both ends of the count are equal and the number does not
        // run from an older balance.
        mCurrentCraftPoint = aUser.aCraftPoint;
        _CountPoints();
        vCraftPoint.Write($"-{mAccSpec.aCraftPoint:N0}");
        vDismantlePoint.Write($"+{mAccSpec.aDismantlePoint:N0}");
        vDismantleButton.Enabled = mAccSN != 0;
        vDismantleButton.SetOutlineColor(sTextColor[mAccSN != 0 ? 1 : 0]);
    }

    /// <summary>
    /// The amount is the signed change in points: minus the cost for a craft, plus the yield for a
    /// dismantle.
    /// </summary>
    private static void _Confirm(string pActionKey, string pMessage, string pAmountKey, int pAmount, Action pAction) =>
        PayPopup.PayMessageBox(
            _GetText(pActionKey), pMessage, _GetText("AccCraftPoint_Current"), _GetText(pAmountKey),
            _GetText(pActionKey), GIFT_TYPE.ACCESSARY, aUser.aCraftPoint, pAmount, pAction, null);

    /// <summary>
    /// After an error only the input is released; the popup stays open, so the player can try
    /// again.
    /// </summary>
    private void _RequestCraft()
    {
        _BeginRequest(vCraftButtonFx);
        GameManager.main.vHttpNetwork.Request_AccCraft(mAccSpec.aId, (error, reply) =>
        {
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
                _OnCrafted(reply.GetObject("acc"), reply.GetArrayOrNull("updateQuests"));
            else
                _SetBusy(false);
        });
    }

    private void _RequestDismantle()
    {
        _BeginRequest(vDismantleButtonFx);
        GameManager.main.vHttpNetwork.Request_AccDismantle([$"{mAccSN}"], (error, reply) =>
        {
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
                _OnDismantled(reply);
            else
                _SetBusy(false);
        });
    }

    private void _BeginRequest(SceneObject pButtonFx)
    {
        _SetBusy(true);
        pButtonFx.Active = true;
        // The effect ends after its own time, whether or not the reply has arrived.
        RunLater(() => pButtonFx.Active = false, cButtonFxSeconds);
    }

    private void _OnCrafted(JsonObject pCrafted, JsonArray? pQuests)
    {
        // The user data is updated first, so that the sequence can count to the new balance.
        _SetResult(aUser.OnRecvAccCraft(pCrafted)?.aAccSN ?? 0);
        _StartSequence(_PlayCraft, pQuests);
    }

    private void _OnDismantled(JsonObject pReply)
    {
        aUser.OnRecvAccDismantle(pReply);
        // Must come before _SetResult, which replaces the serial that this callback needs.
        mOnDismantleDelegate?.Invoke(mAccSN);
        _SetResult(cDismantledOne);
        _StartSequence(_PlayDismantle, pReply.GetArrayOrNull("updateQuests"));
    }

    private void _SetResult(long pAccSN)
    {
        mAccSN = pAccSN;
        mNoticePopupClosed = true;
    }

    private void _StartSequence(Func<IEnumerator> pSequence, JsonArray? pQuests)
    {
        mUpdateQuestInfo = pQuests;
        // The popup was disabled before the reply, so OnDisable has already run and would not pick
        // up these quests.
        if (!IsActiveAndEnabled)
        {
            _ApplyQuests(); // the scene changed before the reply arrived
            return;
        }

        // A request has already blocked input, but a craft from the tutorial gets here without
        // one.
        _SetBusy(true);
        _ShowWorkbench(true);
        Run(pSequence);
    }

    /// <summary>
    /// The points count after 0.5 seconds, the item is revealed after 2, and the popup closes after
    /// 3.5.
    /// </summary>
    private IEnumerator _PlayCraft()
    {
        var item = mAccInfoPanel.aAccItem;
        // Masks the item even if the player already had one, so that there is something to reveal
        // later.
        item.ShowMask(true);
        item.HideGradeEffect();
        SoundManager.main?.PlayFxResource("Sounds0/ITEM_ASSEMBLE");
        vCraftSuccessFx.Active = true;
        vCraftSuccessLegendFx.Active = aIsLegend;
        yield return new Wait(.5f);
        _CountPoints();
        yield return new Wait(1.5f);
        item.ShowMask(false);
        item.ShowGradeEffect();
        item.PlayMovement(UiMovement.Hop(pHeight: 40));
        yield return new Wait(1.5f);
        OnClickDestroy();
    }

    private IEnumerator _PlayDismantle()
    {
        var item = mAccInfoPanel.aAccItem;
        vTitle.Localize("AccDismantle");
        SoundManager.main?.PlayFxResource("Sounds0/ITEM_DISASSEMBLE");
        item.HideGradeEffect();
        item.PlayMovement(UiMovement.Shake(pDistance: 8, pSeconds: 1));
        // Runs alongside this sequence, which does not wait for it; the popup closes 3 seconds
        // after the start.
        Run(item.PlayDismantalEffect(vAccIconMaterial));
        vDismantleSuccessFx.Active = true;
        vDismantleSuccessLegendFx.Active = aIsLegend;
        yield return new Wait(1.5f);
        _CountPoints();
        yield return new Wait(1.5f);
        OnClickDestroy();
    }

    private void _ShowWorkbench(bool pIsShown)
    {
        vDetails.Active = !pIsShown;
        vWorkbench.Active = pIsShown;
        vCloseBtn?.Object.Active = !pIsShown;
        // The panel's own item is moved rather than copied, so it must be put back before the
        // details are shown again.
        mAccInfoPanel.aAccItem.Transform.SetParent(pIsShown ? vWorkbenchItem : mAccInfoPanel.innerTran, keepWorld: false);
    }

    // Closing between the request and the end of its sequence would leave the grid out of date.
    private void _SetBusy(bool pIsBusy)
    {
        mCanvasGroup.IsInteractable = !pIsBusy;
        vIgnoreBackBtn = pIsBusy;
    }

    /// <summary>
    /// Counts from the displayed balance to the current one, then remembers the latter. With 500
    /// shown and 380 left after a craft, it counts from 500 to 380, and a second call would start
    /// and end at 380.
    /// </summary>
    private void _CountPoints()
    {
        vCurCraftPointNumberAction.Init(mCurrentCraftPoint, aUser.aCraftPoint);
        mCurrentCraftPoint = aUser.aCraftPoint;
    }

    private void _ApplyQuests()
    {
        if (mUpdateQuestInfo is not { } quests)
            return;
        // Cleared before the update, so that a further call finds nothing and the same quests are
        // not applied twice.
        mUpdateQuestInfo = null;
        aUser.UpdateQuest(quests);
    }

    private static string _GetText(string pKey, params object[] pArguments) =>
        LocalizingTable.get.FormatLocalizingText(pKey, pArguments);
}
