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
        // The names come first: few elements have them, and looking for controls is slower.
        var target = FindNamed(item.Transform, names[^1]);
        var ancestor = target;
        for (int i = names.Length - 2; i >= 0; i--)
            ancestor = FindNamed(ancestor?.Parent, names[i]);
        if (ancestor is null)
            return false;

        for (var node = item.Transform; node != target; node = node!.Parent)
            if (UiControl.GetHandler(node!.Object) is not null)
                return false;
        return true;
    }

    /// <summary>The node or its nearest ancestor with that name, or null.</summary>
    private static Transform? FindNamed(Transform? node, string name)
    {
        while (node is not null && node.Object.Name != name)
            node = node.Parent;
        return node;
    }
}
