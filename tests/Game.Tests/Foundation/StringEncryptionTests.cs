/*
 * Checks StringEncryption against fixed cipher texts in both directions, and that a missing
 * password leaves the text alone.
 */
namespace Climbrace.Game.Tests.Foundation;

public class StringEncryptionTests
{
    private const string Password = "abcdefghij12345";

    /// <summary>
    /// The salt comes from the environment and must be set before the first call; the fixed cipher
    /// texts depend on it.
    /// </summary>
    public StringEncryptionTests() =>
        Environment.SetEnvironmentVariable("CLIMBRACE_CIPHER_SALT", "000102030405060708090A0B0C");

    [Theory]
    [InlineData("Climb 山 10", "0bR3F9s2tLpw20e/SigSNCUgtzQnObb1Ad+OdHjs0k0="), InlineData("", "7pP2UrlNKL3BskUDXtCcIw==")]
    public void EncryptionMatchesKnownCipherTexts(string text, string cipherText)
    {
        Assert.Equal(cipherText, StringEncryption.Encrypt(text, Password));
        // Decrypt must accept spaces for plus signs, which is what URL form decoding makes of
        // them.
        Assert.Equal(text, StringEncryption.Decrypt(cipherText.Replace('+', ' '), Password));
    }

    [Fact]
    public void WithoutAPasswordTheTextIsUnchanged()
    {
        Assert.Equal("text", StringEncryption.Encrypt("text", ""));
        Assert.Equal("text", StringEncryption.Decrypt("text", null));
    }
}
