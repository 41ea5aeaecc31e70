namespace Climbrace.Game.Tutorial;

/// <summary>How the last training match ended, in meters. The device keeps it for the screen that shows it.</summary>
public sealed record TrainingResult(int aOwnHeight, int aRivalHeight, string aRivalName)
{
    private const string cOwnHeightKey = "Tutorial_MyInfo_Height";
    private const string cRivalHeightKey = "Tutorial_BotInfo_Height";
    private const string cRivalNameKey = "Tutorial_BotInfo_Nickname";
    private const string cVerdictKey = "Tutorial_MatchResult";

    /// <summary>Who has only come as high as his rival has lost.</summary>
    public bool aIsWin => aOwnHeight > aRivalHeight;

    public static TrainingResult Load() =>
        new(Preferences.GetInt(cOwnHeightKey), Preferences.GetInt(cRivalHeightKey), Preferences.GetText(cRivalNameKey));

    public void Save()
    {
        Preferences.SetInt(cOwnHeightKey, aOwnHeight);
        Preferences.SetInt(cRivalHeightKey, aRivalHeight);
        Preferences.SetText(cRivalNameKey, aRivalName);
        Preferences.SetText(cVerdictKey, aIsWin ? "Win" : "Lose");
    }
}
