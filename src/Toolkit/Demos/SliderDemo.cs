/*
 * Builds a demo screen with three independent examples, each made by its own method and placed by
 * Scene. The first links a slider to a percentage label, the second binds a slider to a masked
 * column of rows, and the third nests a vertical list in a horizontal one. The wiring is done
 * once, here; the attached components do the work afterwards.
 */
namespace Climbrace.Toolkit;

/// <summary>A slider that springs back, a list that a slider scrolls, and a list that drags push.</summary>
public static class SliderDemo
{
    public const string cScene = "ToolkitSliders";

    private const float cListWidth = 320;
    private const float cListHeight = 480;

    public static INode[] Scene()
    {
        var background = Ui.Solid("Background", Theme.MenuBackground);
        return
        [
            DemoUi.Screen("Sliders and lists",
                background.With(new FEBackground { vBackground = background }),
                _SpringSlider().At(0, 400),
                _SliderList().At(-172, 0),
                _NestedList().At(172, 0),
                DemoUi.ButtonRow(0, ("Movie", () => Scenes.Place(new SceneObject("Movie").With(new MoviePlayer()))))),
        ];
    }

    private static SceneObject _SpringSlider()
    {
        var percentage = new SliderUpdate { progress = Ui.Text("Percentage", "50%").At(0, 70) };
        var slider = Ui.Slider("Spring", width: 500);
        slider.Value = .5f;
        // Attached after the value is set, so the label's literal 50% has to agree with the .5
        // above.
        slider.Changed += _ => percentage.SetProgress();
        slider.With(percentage).With(new SliderSpring());
        return Ui.Group("SpringSlider", percentage.progress, slider);
    }

    private static SceneObject _SliderList()
    {
        var rows = _Rows("SlidRows").Pivot(.5f, 1);
        // The window hangs from its top edge, so this is 60 below its bottom: -480 - 60 = -540.
        // The group's shift of 240 then centres the window on the group's origin.
        var slider = Ui.Slider("Position", cListWidth).At(0, -cListHeight - 60);
        slider.Value = 1;
        var window = Ui.TouchArea("Window", cListWidth, cListHeight, rows).Pivot(.5f, 1).With(new Mask())
            .With(new SliderTouchInput { targetScroll = slider, dragSpeed = .25f });
        slider.With(new SliderRectTransform { maskArea = window.Transform.Rect!, transArea = rows.Transform.Rect! });
        return Ui.Group("SliderList", Ui.Group("Top", window, slider).At(0, cListHeight / 2));
    }

    private static ScrollView _NestedList()
    {
        var list = Ui.ScrollView("Inner", cListWidth, cListHeight, _Rows("PushedRows"));
        var outer = Ui.ScrollView("Outer", cListWidth, cListHeight,
            Ui.Group("Strip", list).Sized(cListWidth, cListHeight));
        outer.IsHorizontal = true;
        outer.IsVertical = false;
        // A child of the outer view beside the strip, 60 above the bottom edge: -240 + 60 = -180.
        // It needs both views, so it is made last.
        var handle = Ui.Image("Handle", "Common/round-gold").Touchable().At(0, -cListHeight / 2 + 60)
            .With(new ChkDragDelta { scrollRect = list, horizontalRect = outer, scrollSpeed = 60 });
        return outer.WithChildren(handle);
    }

    /// <summary>
    /// Twelve rows of 72 with eleven gaps of 8 make 952, which exceeds the 480 high window and so
    /// leaves something to scroll.
    /// </summary>
    private static VerticalLayout _Rows(string pName) => Ui.Column(pName, spacing: 8,
        Ui.Repeat<INode>(12, i => Ui.ListRow("Row", cListWidth, 72, Ui.Text("Number", $"Row {i + 1}"))));
}
