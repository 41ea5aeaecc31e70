using System.Runtime.CompilerServices;

namespace Climbrace.Game.Foundation;

public static class TemplateLinks
{
    /// <summary>
    /// Logs an error for each required link that the template left null. Call it first in <c>OnCreate</c>:
    /// <c>this.CheckLinks([vTitle, vOkButton]);</c>
    /// </summary>
    public static void CheckLinks(
        this Component pOwner,
        ReadOnlySpan<object?> pLinks,
        [CallerArgumentExpression(nameof(pLinks))] string pNames = "")
    {
        for (int i = 0; i < pLinks.Length; i++)
            if (pLinks[i] is null)
                Logger.LogError($"{pNames.Trim('[', ']').Split(',')[i].Trim()} is empty - {pOwner}");
    }

    /// <summary>Logs an error if a link array has the wrong length: <c>this.CheckCount(vStars, cStarCount);</c></summary>
    public static void CheckCount(
        this Component pOwner, Array pLinks, int pCount, [CallerArgumentExpression(nameof(pLinks))] string pName = "")
    {
        if (pLinks.Length != pCount)
            Logger.LogError($"{pName}.Length mismatch - {pOwner}");
    }
}
