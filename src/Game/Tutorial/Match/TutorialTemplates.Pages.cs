/*
 * Builds the object trees of the page popup and of the mission panel, and wires their components.
 * _Pages lays the pages side by side and hands their transforms, marks and start button to a
 * TutorialBEPopup, which moves and toggles them, while a TutorialBEPopupInput on the dark area
 * passes it the touches. _Mission likewise fills the two roots that TutorialMission fades. Clips
 * address parts by object name, so names such as Star or Ribbon must agree between clip and tree.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Tutorial;

// The page-based tutorial: its pages and the missions of the following match.
public static partial class TutorialTemplates
{
    /// <summary>
    /// The length sets the number of pages and dots. The index gives a page's place and text key:
    /// page_combo is page 1 and shows Tuto_Page_1. The last entry gets the character icons instead
    /// of the hand.
    /// </summary>
    private static readonly string[] cPages = ["page_jump", "page_combo", "page_skill"];

    /// <summary>
    /// Overshoots to 1.1, then ends on 1 so that the button rests at its normal size.
    /// </summary>
    private static readonly Clip cStartButton = new("Bounce")
    {
        { At,          0, .14, .24, .32 },
        { Width(""),  .3, 1.1, .96,   1 },
        { Height(""), .3, 1.1, .96,   1 },
    };

    private static readonly Clip cPraise = new("Praise")
    {
        { At,               0,  .2, .32, .42 },
        { Width("Star"),    0, 1.3,  .9,   1 },
        { Height("Star"),   0, 1.3,  .9,   1 },
        { Width("Ribbon"), .4,  __,   1,   1 },
    };

    /// <summary>Two icons that take turns popping in with the next character.</summary>
    private static readonly Clip cOthers = new("Others", loop: true)
    {
        { At,            0, .15, .25,  .7, .85, .95, 1.4 },
        { Width("A"),    0,   1,  __,  __,  __,  __,   1 },
        { Height("A"),   0, 1.2,   1,  __,  __,  __,   1 },
        { Width("B"),    1,  __,  __,   0,   1,  __,   1 },
        { Height("B"),   1,  __,  __,   0, 1.2,   1,   1 },
        { 0, static (TutorialIconSwitching icons) => icons.SetIcon(icons.targetImageA) },
        { .7, static (TutorialIconSwitching icons) => icons.SetIcon(icons.targetImageB) },
    };

    private static TutorialBEPopup _Pages()
    {
        var popup = new TutorialBEPopup();
        // The popup takes Length - 2 as its last page. Three pages and Beyond make 4, so page 2 is
        // the last and brings the start button; without Beyond, page 2 could not be reached.
        SceneObject[] pages =
        [
            .. Ui.Repeat(cPages.Length, i => _Page(i).At(i * Theme.ScreenWidth, 0)),
            Ui.Group("Beyond").At(cPages.Length * Theme.ScreenWidth, 0),
        ];
        popup.vPageObjects = [.. from page in pages select page.Transform];
        popup.vPageRoot = Ui.Group("Root", pages).Transform;
        var view = Ui.Group("View", popup.vPageRoot).Sized(654, 730);
        view.With(new Mask());

        popup.vPageMarkObjects = Ui.Repeat(cPages.Length, i => Ui.Image("Mark", "Common/dot-on").Object);
        // The offset centres exactly three dots, at -44, 0 and 44. Each mark is a child of its
        // dot, so hiding the mark leaves the plain dot visible.
        var marks = Ui.Repeat(cPages.Length, i =>
            Ui.Image($"Dot{i}", "Common/dot", popup.vPageMarkObjects[i]).Scaled(1.2f).At((i - 1) * 44, -306));

        popup.vStartButton = Ui.TextButton("Start", ButtonColor.Gold, 360, 116, "Lobby_Enter_Stage_Button",
                popup.OnClickCloseTutorialPopup, "Common/icon-race")
            .WithSound("CLICK_ENTER").At(0, -430).Object;
        popup.vStartButton.With(new ClipPlayer(cStartButton));

        var area = _Dark().Touchable();
        area.With(new TutorialBEPopupInput { aTutorialPopup = popup });
        // The popup is attached last, once the links that its OnCreate checks are set. Its
        // CanvasGroup sits on the outermost group, so closing fades the dark area, frame and
        // button together.
        return Ui.Group("Pages",
                area,
                Ui.Image("Frame", "Common/frame", 680, 760, [view, .. marks]).At(0, 40),
                popup.vStartButton)
            .Stretch().With(popup.vObject = new()).Object.With(popup);
    }

    private static SceneObject _Page(int pIdx)
    {
        bool isLast = pIdx == cPages.Length - 1;
        var page = Ui.Group($"Page{pIdx}",
            Ui.Image("Illustration", "Tutorial/" + cPages[pIdx]).Scaled(1.02f).At(0, 130),
            Ui.Label("Text", $"Tuto_Page_{pIdx}", Theme.Heading).Sized(580, 150).At(0, -180));
        var extra = isLast ? _Others().At(0, 130) : Ui.Hand().Scaled(.8f).At(214, -230);
        extra.Transform.SetParent(page.Transform, keepWorld: false);
        return page;
    }

    private static SceneObject _Others()
    {
        var icons = new TutorialIconSwitching();
        // The pivot at the bottom edge makes the icons grow upwards from where they stand.
        var others = Ui.Group("Others",
            icons.targetImageA = Ui.Image("A", "", 76, 76).Pivot(.5f, 0).At(-200, -66),
            icons.targetImageB = Ui.Image("B", "", 76, 76).Pivot(.5f, 0).At(204, -140));
        others.With(icons);
        return others.With(new ClipPlayer(cOthers)).Object;
    }

    private static TutorialMission _Mission()
    {
        var mission = new TutorialMission();
        // A child's index is its mission's index in TutorialMission, so both groups need as many
        // children as there are missions, in the same order.
        mission.vMissionGaugeRoot = Ui.Group("Tasks", [.. Ui.Repeat(2, i => _Task($"Tuto_Mission_{i}"))])
            .Anchor(.5f, 0).At(0, cAboveGaugeY).With(new CanvasGroup());
        // Keys 0 and 1 are the instructions, 2 and 3 the matching completion messages.
        mission.vMissionCenterRoot = Ui.Group("Praises", [.. Ui.Repeat(2, i => _Praise($"Tuto_Mission_{i + 2}"))])
            .Anchor(.5f, 1).At(0, -228).With(new CanvasGroup());
        return Ui.Group("Mission", mission.vMissionGaugeRoot, mission.vMissionCenterRoot).Stretch().With(mission);
    }

    private static Image _Task(string pKey) => Ui.Image("Task", "Common/row-own", 560, 88,
        Ui.Image("Icon", "Common/icon-flag").Scaled(.62f).At(-232, 6),
        Ui.Label("Text", pKey, 30).OnLightSurface().Stretch(96, 10, 40, 0));

    private static SceneObject _Praise(string pKey) => Ui.Group("Praise",
        Ui.Ribbon("Ribbon", 520, Ui.Label("Text", pKey, 36)).Sized(520, 84),
        Ui.Image("Star", "Common/icon-star").Scaled(.9f).Rotated(12).At(-236, 10))
        .With(new ClipPlayer(cPraise)).Object;
}
