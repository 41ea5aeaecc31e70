using Climbrace.Game.Sdk;

namespace Climbrace.Game.Services;

// Finds out whether the player is in a country whose law demands consent before play.
public sealed partial class GameDuduPlus
{
    /// <summary>The result of this run's check.</summary>
    public enum GDPR_CHECK_STATE { NONE, NO_CONNECT, EU_YES, EU_NO }

    /// <summary>The stored outcome: not settled, consent given, or no consent needed.</summary>
    public enum GDPR_CHECK_TYPE { NONE, YES, NO }

    public const string cGDPRCheckPrefKey = "GDPR_Check_Flag";

    public static readonly string[] aArrGDPRCountrys =
    [
        "gr", "nl", "dk", "de", "lv", "ro", "lu", "lt", "mt", "be", "bg", "se", "es", "sk", "si", "ie",
        "ee", "gb", "at", "it", "cz", "hr", "cy", "pt", "pl", "fr", "fi", "hu", "is", "no", "li",
    ];

    public GDPR_CHECK_STATE aGDPRState { get; set; }

    /// <summary>The country of the geo-IP answer; empty before it arrives, and "00" if it is unknown.</summary>
    public string aGDPRLocale { get; private set; } = "";

    /// <summary>Called with whether <see cref="GetLocale"/> succeeded. The caller needs a time limit of its own.</summary>
    public Action<bool>? aResultGetGDPRLocale { get; set; }

    public void GetLocale()
    {
        LXUtils.Log("LX::GetLocale");
        _CallSdk("LX::small getLocale", () => mBridge.Request(
            "/geoip/country/code/info", "", "GET", pRequireAccessToken: false, pExtraInfo: null,
            new(_OnLocale, _OnLocaleFailed)));
    }

    public bool IsGDPRCountry() => aGDPRState != GDPR_CHECK_STATE.EU_NO;

    public bool IsEUCountry(string pCountry) => aArrGDPRCountrys.Contains(pCountry.ToLowerInvariant());

    public void SetGDPRPlayerPref(GDPR_CHECK_TYPE pType) => Preferences.SetInt(cGDPRCheckPrefKey, (int)pType);

    /// <summary>Whether the question has been settled on this installation.</summary>
    public bool IsCheckGDPR() => Preferences.GetInt(cGDPRCheckPrefKey) != 0;

    private void _OnLocale(string pMessage)
    {
        LXUtils.Log($"GEO IP Request succ: {LXUtils.ArrangeJSON(pMessage)}");
        if (Json.ParseObject(pMessage) is not { } answer || !answer.ContainsKey("value"))
        {
            // No result: the caller's time limit then asks for consent, which is the safe side.
            LXUtils.LogError("the geo-IP answer names no country");
            return;
        }

        aGDPRLocale = _ReadText(answer, "value");
        LXUtils.Log("GEO IP aGDPRLocale: ", aGDPRLocale);
        aResultGetGDPRLocale?.Invoke(true);
    }

    private void _OnLocaleFailed(string pMessage)
    {
        LXUtils.Log($"GEO IP Request fail: {LXUtils.ArrangeJSON(pMessage)}");
        aResultGetGDPRLocale?.Invoke(false);
    }
}
