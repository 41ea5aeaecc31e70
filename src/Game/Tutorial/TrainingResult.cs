namespace Climbrace.Game.Tutorial;

/// <summary>The heights of the last tutorial match in metres, stored on the device for the result screen.</summary>
public sealed record TrainingResult(int aOwnHeight, int aRivalHeight, string aRivalName)
{
    private const string cOwnHeightKey = "Tutorial_MyInfo_Height";
    private const string cOpponentHeightKey = "Tutorial_BotInfo_Height";
    private const string cOpponentNameKey = "Tutorial_BotInfo_Nickname";
    private const string cVerdictKey = "Tutorial_MatchResult";

    /// <summary>A tie counts as a loss.</summary>
    public bool aIsWin => aOwnHeight > aRivalHeight;

    public static TrainingResult Load() =>
        new(Preferences.GetInt(cOwnHeightKey),
            Preferences.GetInt(cOpponentHeightKey),
            Preferences.GetText(cOpponentNameKey));

    public void Save()
    {
        Preferences.SetInt(cOwnHeightKey, aOwnHeight);
        Preferences.SetInt(cOpponentHeightKey, aRivalHeight);
        Preferences.SetText(cOpponentNameKey, aRivalName);
        Preferences.SetText(cVerdictKey, aIsWin ? "Win" : "Lose");
    }
}
