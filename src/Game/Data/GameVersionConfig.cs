namespace Climbrace.Game.Data;

/// <summary>Which version this is, and the password of the texts that are enciphered for it.</summary>
public sealed class GameVersionConfig : Component
{
    private const string cPasswordSetting = "CLIMBRACE_CIPHER_PASSWORD";
    private const int cPasswordLength = 15;

    public string vVersionStr = "";

    /// <summary>Comes from outside, as no password belongs into the program.</summary>
    public string aEncryptKey => Environment.GetEnvironmentVariable(cPasswordSetting) is { Length: cPasswordLength } password
        ? password
        : throw new InvalidOperationException($"{cPasswordSetting} has to give {cPasswordLength} characters");
}
