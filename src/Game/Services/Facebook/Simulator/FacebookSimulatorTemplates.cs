/*
 * Builds the login and share dialogs as panels that the simulator opens and waits for. Each method
 * creates the panel before its content, because the button handlers capture it in order to close
 * it. An answer travels back through the callback, while the cancel button only closes the panel,
 * so the caller recognizes a cancelled dialog by the value it had set beforehand.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>The dialogs of <see cref="FacebookSimulator"/>. Each closes itself; cancelling calls nothing.</summary>
public static class FacebookSimulatorTemplates
{
    public static SimulatedPanel Login(SimulatedUser[] pUsers, Action<SimulatedUser> pOnChoose)
    {
        var panel = new SimulatedPanel { vActiveCloseBtn = false };
        var rows = Ui.Column("Users", spacing: 4, [.. pUsers.Select(user => _UserRow(user, () => Choose(user)))]);
        return SimulatedUi.Panel("SimulatedLogin", panel, "Sim_Login_Title", "Sim_Login_Info", height: 900,
            Ui.ScrollView("List", SimulatedUi.cCardWidth, height: 444, rows).At(0, -40),
            Ui.MainButton("Cancel", "Ui_Cancel", panel.OnClickDestroy, ButtonColor.Grey).At(0, -356));

        void Choose(SimulatedUser user)
        {
            // The choice is handed over before closing, because the simulator's routine resumes
            // once the panel is closed and reads the choice then.
            pOnChoose(user);
            panel.OnClickDestroy();
        }
    }

    /// <summary>
    /// Serves feed posts, invites and app requests alike; the caller decides what stands in the
    /// title and the text. An invite, for example, passes the game's title and the link.
    /// </summary>
    public static SimulatedPanel Share(SimulatedUser pUser, string pTitle, string pText, Action pOnShare)
    {
        var panel = new SimulatedPanel { vActiveCloseBtn = false };
        return SimulatedUi.Panel("SimulatedShare", panel, "Popup_FB_Share", "Sim_Share_Info", height: 860,
            SimulatedUi.Card("Post", height: 420,
                    _Portrait(pUser).Scaled(.68f).At(-224, 158),
                    _Line("Name", pUser.aName, pSize: 26).At(-178, 158),
                    _PostImage().At(0, 10),
                    _Line("LinkName", pTitle, Theme.Body, pWidth: 500).At(-250, -124),
                    _Line("Description", pText, Theme.Label, pWidth: 500).At(-250, -162))
                .At(0, -50),
            Ui.MainButton("Cancel", "Ui_Cancel", panel.OnClickDestroy, ButtonColor.Grey).At(-148, -336),
            Ui.MainButton("Share", "Ui_Friends_Share", Confirm).At(148, -336));

        void Confirm()
        {
            // As with the login, the answer has to be recorded before the panel closes, or the
            // share would be read as cancelled.
            pOnShare();
            panel.OnClickDestroy();
        }
    }

    /// <summary>
    /// The whole card is the button. The id under the name tells apart users who share a name.
    /// </summary>
    private static Button _UserRow(SimulatedUser pUser, Action pOnClick) =>
        SimulatedUi.Card(pUser.aName, height: 108,
                _Portrait(pUser).Scaled(.88f).At(-220, 2),
                _Line("Name", pUser.aName, pSize: 30).At(-160, 18),
                _Line("Id", pUser.aId, Theme.Small).Tinted("#7a5a55").At(-160, -17),
                Ui.Image("Arrow", "Common/round-blue", Ui.Image("Icon", "Common/icon-chevron").Scaled(.6f).At(3, 4))
                    .Scaled(.72f).At(226, 2))
            .AsButton(pOnClick);

    private static PortraitFrame _Portrait(SimulatedUser pUser)
    {
        var face = Ui.Image("Face", "Profile/portrait_default");
        face.With(new DownloadProfileImage()).SetProfileData(pUser.aId, GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK, "");
        return Ui.Portrait("Portrait", face);
    }

    /// <summary>
    /// The values are names, ids and post texts, which are shown as they are, not localization keys
    /// like those of the panels and buttons.
    /// </summary>
    private static Text _Line(string pName, string pValue, float pSize, float pWidth = 340) =>
        Ui.PlayerName(pName, pSize, pWidth, pValue).OnLightSurface().LeftAligned();

    /// <summary>
    /// The mask cuts the scaled layers to 504 by 208. Placed at y 10 in the card, the picture spans
    /// -94 to 114, which keeps it between the user's name at 158 and the link's name at -124.
    /// </summary>
    private static Mask _PostImage() =>
        Ui.Group("Image",
                Ui.Image("Sky", "Loading/background").Scaled(.72f).At(0, 40),
                Ui.Image("Steps", "Loading/racers/steps").Scaled(.42f).At(0, -10),
                Ui.Image("Star", "Loading/racers/star").Scaled(.42f).At(0, -26).Animated(UiMovement.Bob()),
                Ui.Image("Fox", "Loading/racers/fox").Scaled(.42f).At(0, -10),
                Ui.Image("Hare", "Loading/racers/hare").Scaled(.42f).At(0, -38))
            .Sized(504, 208).With(new Mask());
}
