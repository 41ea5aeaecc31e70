using System.Security.Cryptography;
using System.Text;

namespace Climbrace.Game.Foundation;

/// <summary>Texts enciphered with a password, as Base64. Without a password both ways leave the text as it is.</summary>
public static class StringEncryption
{
    private const string cSaltSetting = "CLIMBRACE_CIPHER_SALT";
    private const int cSaltLength = 13, cIterations = 1000, cKeyLength = 32, cBlockLength = 16;

    public static string Encrypt(string pClearText, string? pEncryptionKey)
    {
        if (string.IsNullOrEmpty(pEncryptionKey))
            return pClearText;
        using var cipher = _MakeCipher(pEncryptionKey, out byte[] start);
        return Convert.ToBase64String(cipher.EncryptCbc(Encoding.Unicode.GetBytes(pClearText), start));
    }

    public static string Decrypt(string pCipherText, string? pEncryptionKey)
    {
        if (string.IsNullOrEmpty(pEncryptionKey))
            return pCipherText;
        using var cipher = _MakeCipher(pEncryptionKey, out byte[] start);
        // A text that came through a web form has blanks in place of its plus signs.
        return Encoding.Unicode.GetString(cipher.DecryptCbc(Convert.FromBase64String(pCipherText.Replace(' ', '+')), start));
    }

    private static Aes _MakeCipher(string pEncryptionKey, out byte[] oStart)
    {
        byte[] derived = Rfc2898DeriveBytes.Pbkdf2(pEncryptionKey, _ReadSalt(), cIterations, HashAlgorithmName.SHA1, cKeyLength + cBlockLength);
        oStart = derived[cKeyLength..];
        var cipher = Aes.Create();
        cipher.Key = derived[..cKeyLength];
        return cipher;
    }

    /// <summary>The salt belongs to the texts, not to the program, and comes from outside.</summary>
    private static byte[] _ReadSalt()
    {
        string digits = Environment.GetEnvironmentVariable(cSaltSetting) ?? "";
        return digits.Length == 2 * cSaltLength
            ? Convert.FromHexString(digits)
            : throw new InvalidOperationException($"{cSaltSetting} has to give {cSaltLength} bytes in hexadecimal digits");
    }
}
