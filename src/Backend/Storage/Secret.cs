using System.Security.Cryptography;
using System.Text;

namespace Climbrace.Backend.Storage;

/// <summary>Tokens and device ids. They are random and long, so a plain hash protects them in the database.</summary>
public static class Secret
{
    private const int HexDigits = 32;

    /// <summary>128 random bits as hex digits.</summary>
    public static string Create() => RandomNumberGenerator.GetHexString(HexDigits, lowercase: true);

    public static bool IsWellFormed(string text) => text.Length == HexDigits && text.All(char.IsAsciiHexDigit);

    public static byte[] Hash(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
