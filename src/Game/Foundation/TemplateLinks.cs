using System.Runtime.CompilerServices;
using Climbrace.Host;

namespace Climbrace.Game.Foundation;

public static class TemplateLinks
{
    /// <summary>
    /// Reports every required link that the template left empty. A component calls it first when it is created:
    /// <c>this.CheckLinks([vTitle, vOkButton]);</c>
    /// </summary>
    public static void CheckLinks(this Component pOwner, ReadOnlySpan<object?> pLinks, [CallerArgumentExpression(nameof(pLinks))] string pNames = "")
    {
        for (int i = 0; i < pLinks.Length; i++)
            if (pLinks[i] is null)
                Logger.LogError($"{pNames.Trim('[', ']').Split(',')[i].Trim()} is empty - {pOwner}");
    }
}
