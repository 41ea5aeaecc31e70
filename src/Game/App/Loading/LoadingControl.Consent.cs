/*
 * Supplies two coroutines that _Load waits on before it loads the data sheets: the Korean terms
 * first, then the GDPR question, which _Load skips if IsCheckGDPR is already true. Each holds up
 * loading until the player agrees, unless it finds that no consent is due. The country arrives by
 * callback, which passes its result to the waiting coroutine through the SDK's aGDPRState.
 */
using Climbrace.Game.Sdk;
using Climbrace.Game.Services;
using static Climbrace.Game.Services.GameDuduPlus;

namespace Climbrace.Game.App;

// The consents that some countries require before play.
public sealed partial class LoadingControl
{
    private const double cCountryTimeoutSeconds = 2;

    public ClauseAgreePopup vClauseAgreePopup = null!;
    public PushStateInfo vPushStateInfo = null!;

    /// <summary>Asks once for the Korean terms. The system's language decides, not the game's.</summary>
    public IEnumerator CheckKoreanClausePopup()
    {
        if (LocalizingTable.GetDefaultLanguage() != LocalizingLanguage.Korean || aManager.GetKoreaPrivacy())
            yield break;

        vClauseAgreePopup.Init();
        yield return new WaitUntil(vClauseAgreePopup.IsAllAgree);

        LXPlugController.Instance.SetAdvertisePolicyLocal(pTermsAgree: true, pNightAgree: true);
        vClauseAgreePopup.Object.Active = false;
        aManager.SetKoreaPrivacy(true);
        aManager.vLocalNotificationMgr.aIsPushAllow = true;
        vPushStateInfo.Init(pPushOnOff: true, "LocalPush_Agreed_Contents", "LocalPush_Refused_Contents");
        yield return new Wait(PushStateInfo.cVisibleSeconds);
        vPushStateInfo.Object.Active = false;
    }

    /// <summary>Asks for consent in the EU, and wherever the country is not known in time.</summary>
    private static IEnumerator _CheckGDPRCountry()
    {
        var sdk = aManager.vDuduPlus;
        // Set before GetLocale, so that even an immediate answer finds its handler.
        sdk.aResultGetGDPRLocale = isSuccess => _OnCountry(sdk, isSuccess);
        sdk.GetLocale();
        double deadline = HostTime.Now + cCountryTimeoutSeconds;
        yield return new WaitUntil(() => sdk.aGDPRState != GDPR_CHECK_STATE.NONE || HostTime.Now >= deadline);
        // _OnCountry replaces NONE whether the lookup succeeds or fails, so NONE here means that 2
        // seconds passed without an answer.
        if (sdk.aGDPRState == GDPR_CHECK_STATE.NONE)
            sdk.aGDPRState = GDPR_CHECK_STATE.EU_YES;
        if (!sdk.IsGDPRCountry())
            yield break;

        var popup = GDPRPopup.Open(GDPRPopup.GDPR_AGREE_POPUP_TYPE.LOADING);
        yield return new WaitUntil(popup.IsAgreeClick);
    }

    private static void _OnCountry(GameDuduPlus pSdk, bool pIsSuccess)
    {
        // A failed lookup counts as outside the EU, whereas one that is merely late counts as
        // inside.
        bool isInEU = pIsSuccess && pSdk.IsEUCountry(pSdk.aGDPRLocale);
        pSdk.aGDPRState = isInEU ? GDPR_CHECK_STATE.EU_YES : GDPR_CHECK_STATE.EU_NO;
        if (!isInEU)
            pSdk.SetGDPRPlayerPref(GDPR_CHECK_TYPE.NO);
    }
}
