namespace Climbrace.Kit.Screens;

/// <summary>Matches elements against a selector; <see cref="UiDriver"/> describes the syntax.</summary>
internal static class UiSelector
{
    public static IEnumerable<UiElement> Matching(this IEnumerable<UiElement> elements, string selector)
    {
        var table = LocalizingTable.get;
        string text = table.HasText(selector) ? table.GetLocalizingText(selector).Replace('\n', ' ') : selector;
        string[] names = selector.Split('/');
        return elements.Where(element => element.DisplayText == text || MatchesPath(element.Object, names));
    }

    /// <summary>
    /// True for the object that the names lead to and for its descendants, except those that belong to a control of
    /// their own: "Row3" matches the label of that row, but not a button in it.
    /// </summary>
    private static bool MatchesPath(SceneObject item, string[] names)
    {
        int unmatched = names.Length;
        for (var node = item.Transform; node is not null && unmatched > 0; node = node.Parent)
        {
            if (node.Object.Name == names[unmatched - 1])
                unmatched--;
            else if (unmatched == names.Length && IsControl(node.Object))
                return false;
        }
        return unmatched == 0;
    }

    private static bool IsControl(SceneObject item) => UiControl.FindHandler(item)?.Object == item;
}
