using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>Shows the odds of each grade on a gacha page.</summary>
public sealed class GachaProbabilityPopup : PopUpManagerObject
{
    /// <summary>The kinds of page, by page index.</summary>
    public enum GACHA_PROB_TYPE { NORMAL = 1, SPECIAL }

    public const string cPath = "Prefabs0/Popup/Popup_GachaProbability";

    // The single draws. The tenfold draws have the same odds, and each follows its single draw in the sheet.
    private const int cNormalGachaIndex = 1;
    private const int cSpecialGachaIndex = 3;

    // One for each kind of page.
    public Text[] vGachaTypeName = [];
    public Text[] vGachaDetermineMsg = [];

    /// <summary>The probability of each grade, indexed by grade.</summary>
    public Text[] vArrGradeProbs = [];

    public void Init(int pPageIndex)
    {
        int gachaIndex = pPageIndex == (int)GACHA_PROB_TYPE.NORMAL ? cNormalGachaIndex : cSpecialGachaIndex;
        for (int i = 0; i < vGachaTypeName.Length; i++)
        {
            vGachaTypeName[i].Object.Active = vGachaDetermineMsg[i].Object.Active = pPageIndex == i + 1;
            _ShowGuarantee(vGachaDetermineMsg[i], VuzaAccGachaSpecTable.get.GetSpec(gachaIndex + 1));
        }

        if (VuzaAccGachaSpecTable.get.GetSpec(gachaIndex) is { } gacha)
            foreach (var (text, permille) in vArrGradeProbs.Zip(gacha.aGachaProb))
                text.Write($"{permille / 10.0:0.#}%");
    }

    public static void OnClickDetailProbBtn() => ServerAddress.OpenInBrowser(GameConfig.get.aProbabilityDetailURL);

    private static void _ShowGuarantee(Text pText, VuzaAccGachaSpec? pGacha)
    {
        if (pGacha is null)
            return;
        var grade = new TextKey(VuzaAccSpec.GetGradeLocalizingKey((VuzaAccSpec.Grade)pGacha.aMinGrade));
        pText.Localize(() => LocalizingTable.get.FormatLocalizingText("AccGachaCount", pGacha.aGachaCount) + ": "
            + LocalizingTable.get.FormatLocalizingText("AccGachaMinGrade", grade));
    }
}
