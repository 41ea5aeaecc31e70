using System.Text.RegularExpressions;

namespace Climbrace.Kit.Screens;

/// <summary>Properties of scene objects and UI elements that only tests need.</summary>
public static partial class UiExtensions
{
    extension(SceneObject item)
    {
        /// <summary>The names from the root of the scene down to this object, separated by slashes.</summary>
        public string Path => item.Transform.Parent is { } parent ? $"{parent.Object.Path}/{item.Name}" : item.Name;
    }

    extension(UiElement element)
    {
        /// <summary>The text as the player reads it, on one line and without colour tags. Empty for images.</summary>
        public string DisplayText
        {
            get
            {
                if (element.Graphic is not Text text)
                    return "";
                string value = text.Value.ToString().Replace('\n', ' ');
                return text.IsPlain ? value : ColorTag().Replace(value, "");
            }
        }

        /// <summary>The nearest scroll view that contains the element, or null.</summary>
        public ScrollView? ParentScrollView => element.Object.Transform.Parent?.Object.InParents<ScrollView>();
    }

    [GeneratedRegex(@"<color=#\w+>|</color>")]
    private static partial Regex ColorTag();
}
