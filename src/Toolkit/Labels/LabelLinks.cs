namespace Climbrace.Toolkit;

internal static class LabelLinks
{
    /// <summary>The text on the component's own object; logs an error that names the link if there is none.</summary>
    public static Text? FindOwnText(this Component pOwner, string pLinkName = "vLabel")
    {
        var text = pOwner.Object.Get<Text>();
        if (text is null)
            Logger.LogError($"can't find {pLinkName} - {pOwner}");
        return text;
    }
}
