/*
 * Turns the ticked grades into a list of accessory serials, has the server dismantle them and
 * shows the points gained. UpdateSelectedAcc rebuilds the list together with the labels and the
 * button that depend on it, so it has to run again whenever a toggle changes; OnClickDismantleAll
 * sends the list as it then stands. A successful reply goes to _OnDismantled, which applies it to
 * the user data, closes this popup and opens the result box.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;
using static Climbrace.Game.Presentation.Spawner;

namespace Climbrace.Game.Economy;

/// <summary>Dismantles the unworn accessories of the ticked grades in one request.</summary>
public sealed class AccDismantleMultiPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Accessory/Popup_AccDismantleMulti";

    private const float cCountDelaySeconds = .4f;

    public Toggle vNormal = null!;
    public Toggle vEnchanted = null!;
    public Toggle vRare = null!;
    public Text vSelectedCount = null!;
    public Text vCurrentPoint = null!;
    public Text vAcquirePoint = null!;
    public Button vActionBtn = null!;

    /// <summary>Called when the player confirms the result.</summary>
    public Action? aOnDismantleAllDelegate { get; set; }

    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>
    /// Replaced by a new list on each UpdateSelectedAcc and not edited in place, so a list already
    /// handed to a request keeps its content.
    /// </summary>
    private List<string> mSelectedAccSrlList = [];

    public static void Show(Action? pOnDismantleAllDelegate) =>
        ObjectUtil.InstantiateComponentObject<AccDismantleMultiPopup>(cPath)!.aOnDismantleAllDelegate =
            pOnDismantleAllDelegate;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vNormal, vEnchanted, vRare, vSelectedCount, vCurrentPoint, vAcquirePoint, vActionBtn]);
        vCurrentPoint.Write($"{aUser.aCraftPoint:N0}");
        UpdateSelectedAcc();
    }

    public void UpdateSelectedAcc()
    {
        // The limit comes after both filters, so worn or unticked accessories use up no places in
        // the request. The count and the points below cover just what is left after the limit.
        var selected = aUser.aAccDic.Values
            .Where(acc => _IsTicked(acc.aSpec.aGrade) && !aUser.aAccDicEquipped.ContainsKey(acc.aAccSN))
            .Take(RequestLimits.cMaxDismantleCount)
            .ToList();
        mSelectedAccSrlList = selected.ConvertAll(acc => $"{acc.aAccSN}");
        vSelectedCount.Write($"{selected.Count}");
        int points = selected.Sum(acc => acc.aSpec.aDismantlePoint);
        vAcquirePoint.Write(points == 0 ? "" : $"+{points:N0}");
        // The button follows the points and not the count, so it stays disabled for an empty
        // selection, whose sum is 0.
        vActionBtn.Enabled = points != 0;
        vActionBtn.SetOutlineColor(
            sGetFontColor(points != 0 ? E_FONT_COLOR.E_BTN_OUTLINE_BLUE : E_FONT_COLOR.E_OUTLINE_GRAY));
    }

    public void OnClickDismantleAll()
    {
        if (mSelectedAccSrlList.Count == 0)
            return;
        // Read before the request, because _OnDismantled applies the reply to the user data before
        // the result is shown. With 1,200 points here and 1,350 afterwards, the result box counts
        // from 1,200 to 1,350.
        int pointsBefore = aUser.aCraftPoint;
        int count = mSelectedAccSrlList.Count;
        _SetBusy(true);
        GameManager.main.vHttpNetwork.Request_AccDismantle(mSelectedAccSrlList, (error, reply) =>
        {
            // Success is handled even when the popup is gone, since the user data must still take
            // in the reply. A failure only gives the controls back, so it needs a living popup.
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
                _OnDismantled(reply, pointsBefore, count);
            else if (!IsDestroyed)
                _SetBusy(false);
        });
    }

    private bool _IsTicked(VuzaAccSpec.Grade pGrade) => pGrade switch
    {
        VuzaAccSpec.Grade.Grade_0 => vNormal.IsChecked,
        VuzaAccSpec.Grade.Grade_1 => vEnchanted.IsChecked,
        VuzaAccSpec.Grade.Grade_2 => vRare.IsChecked,
        _ => false,
    };

    private void _SetBusy(bool pIsBusy)
    {
        Object.Get<CanvasGroup>()!.IsInteractable = !pIsBusy;
        vIgnoreBackBtn = pIsBusy;
    }

    private void _OnDismantled(JsonObject pReply, int pPointsBefore, int pCount)
    {
        aUser.OnRecvAccDismantle(pReply);
        var quests = pReply.GetArrayOrNull("updateQuests");
        if (IsDestroyed)
        {
            aUser.UpdateQuest(quests); // the scene changed before the reply arrived
            return;
        }

        // Puts the quest update off until the result is confirmed, and after the caller's own
        // callback. This must precede _ShowResult, which passes on the delegate as it is at that
        // moment.
        aOnDismantleAllDelegate += () => aUser.UpdateQuest(quests);
        OnClickDestroy();
        _ShowResult(pPointsBefore, pCount);
    }

    private void _ShowResult(int pPointsBefore, int pCount)
    {
        var result = PayPopup.PayMessageBox(
            Text("AccDismantleMulti"), Text("AccDismantleMultiResult"), Text("AccCraftPoint_Current"),
            Text("AccDismantleMultiCount"), Text("TempPanel_Ok"), GIFT_TYPE.ACCESSARY, pPointsBefore, pCount,
            aOnDismantleAllDelegate, aOnDismantleAllDelegate);
        result.ShowAsResult();
        result.StartNumberAction(
            result.vCurrentValue, pPointsBefore, aUser.aCraftPoint, cCountDelaySeconds, "ITEM_DISASSEMBLE_PROGRESS");
        result.vPayValue.Write($"{pCount:N0}");
        result.vPayValue.Color = sGetFontColor(E_FONT_COLOR.E_WHITE);
        result.vIcons[1].Object.Active = false;

        static string Text(string key) => LocalizingTable.get.GetLocalizingText(key);
    }
}
