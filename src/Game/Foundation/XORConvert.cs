namespace Climbrace.Game.Foundation;

/// <summary>Masks whole numbers with a key; the same key brings them back.</summary>
public sealed class XORConvert(int pKey)
{
    public int XOREncode(int pValue) => pValue ^ pKey;
    public int XORDecode(int pValue) => pValue ^ pKey;
}
