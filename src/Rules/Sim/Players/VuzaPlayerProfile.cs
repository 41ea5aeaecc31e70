namespace Climbrace.Rules.Sim;

/// <summary>Who a player is, for those who look at him. No rule depends on it.</summary>
public sealed record VuzaPlayerProfile(
    string aDuduID = "", string aCountry = "", string aPlayerName = "", string aPlatform = "", string aPlatformID = "", string aProfileUrl = "");
