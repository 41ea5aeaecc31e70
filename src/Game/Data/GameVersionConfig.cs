namespace Climbrace.Game.Data;

/// <summary>The game's version and the password for encrypted strings.</summary>
public sealed class GameVersionConfig : Component
{
    private const string cPasswordSetting = "CLIMBRACE_CIPHER_PASSWORD";
    private const int cPasswordLength = 15;

    public string vVersionStr = "";

    /// <summary>Read from an environment variable, so that no password is compiled into the program.</summary>
    public string aEncryptKey =>
        Environment.GetEnvironmentVariable(cPasswordSetting) is { Length: cPasswordLength } password
            ? password
            : throw new InvalidOperationException($"{cPasswordSetting} must be {cPasswordLength} characters long");
}
