namespace Climbrace.Toolkit;

/// <summary>Obfuscates integers by XOR with a key.</summary>
public sealed class XORConvert(int pKey)
{
    public int XOREncode(int pValue) => pValue ^ pKey;
    public int XORDecode(int pValue) => pValue ^ pKey;
}
