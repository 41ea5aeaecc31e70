namespace Climbrace.Game.Tutorial;

/// <summary>The heights of the last tutorial match in metres, stored on the device for the result screen.</summary>
public sealed record TutorialResult(int aOwnHeight, int aOpponentHeight, string aOpponentName)
{
    private const string cOwnHeightKey = "Tutorial_MyInfo_Height";
    private const string cOpponentHeightKey = "Tutorial_BotInfo_Height";
    private const string cOpponentNameKey = "Tutorial_BotInfo_Nickname";
    private const string cVerdictKey = "Tutorial_MatchResult";

    /// <summary>A tie counts as a loss.</summary>
    public bool aIsWin => aOwnHeight > aOpponentHeight;

    public static TutorialResult Load() =>
        new(Preferences.GetInt(cOwnHeightKey),
            Preferences.GetInt(cOpponentHeightKey),
            Preferences.GetText(cOpponentNameKey));

    public void Save()
    {
        Preferences.SetInt(cOwnHeightKey, aOwnHeight);
        Preferences.SetInt(cOpponentHeightKey, aOpponentHeight);
        Preferences.SetText(cOpponentNameKey, aOpponentName);
        Preferences.SetText(cVerdictKey, aIsWin ? "Win" : "Lose");
    }
}
