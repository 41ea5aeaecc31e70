using System.Security.Cryptography;
using System.Text;

namespace Climbrace.Game.Foundation;

/// <summary>
/// Password-based AES encryption of strings to Base64. Without a password the text is returned unchanged.
/// </summary>
public static class StringEncryption
{
    private const string cSaltSetting = "CLIMBRACE_CIPHER_SALT";
    private const int cSaltLength = 13;
    private const int cIterations = 1000;
    private const int cKeyLength = 32;
    private const int cBlockLength = 16;

    public static string Encrypt(string pClearText, string? pEncryptionKey)
    {
        if (string.IsNullOrEmpty(pEncryptionKey))
            return pClearText;
        using var cipher = _CreateCipher(pEncryptionKey, out byte[] iv);
        return Convert.ToBase64String(cipher.EncryptCbc(Encoding.Unicode.GetBytes(pClearText), iv));
    }

    public static string Decrypt(string pCipherText, string? pEncryptionKey)
    {
        if (string.IsNullOrEmpty(pEncryptionKey))
            return pCipherText;
        using var cipher = _CreateCipher(pEncryptionKey, out byte[] iv);
        // URL form encoding turns the plus signs of Base64 into spaces.
        return Encoding.Unicode.GetString(cipher.DecryptCbc(Convert.FromBase64String(pCipherText.Replace(' ', '+')), iv));
    }

    private static Aes _CreateCipher(string pEncryptionKey, out byte[] oIV)
    {
        byte[] derived = Rfc2898DeriveBytes.Pbkdf2(
            pEncryptionKey, _ReadSalt(), cIterations, HashAlgorithmName.SHA1, cKeyLength + cBlockLength);
        oIV = derived[cKeyLength..];
        var cipher = Aes.Create();
        cipher.Key = derived[..cKeyLength];
        return cipher;
    }

    /// <summary>Reads the salt from an environment variable, so that it is not compiled into the program.</summary>
    private static byte[] _ReadSalt()
    {
        string digits = Environment.GetEnvironmentVariable(cSaltSetting) ?? "";
        return digits.Length == 2 * cSaltLength
            ? Convert.FromHexString(digits)
            : throw new InvalidOperationException($"{cSaltSetting} must be {cSaltLength} bytes in hexadecimal");
    }
}
