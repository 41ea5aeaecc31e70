namespace Climbrace.Rules.Sim;

/// <summary>A player's identity for display. It does not affect the simulation.</summary>
public sealed record VuzaPlayerProfile(
    string aDuduID = "",
    string aCountry = "",
    string aPlayerName = "",
    string aPlatform = "",
    string aPlatformID = "",
    string aProfileUrl = "");
