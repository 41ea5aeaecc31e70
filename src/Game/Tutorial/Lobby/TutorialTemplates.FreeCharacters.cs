/*
 * Builds the two popups that announce the free characters, one with browsable pages and one with
 * fixed portraits. Each builder creates the popup component first, then lays out its controls and
 * wires the confirm button to the component's handler. In the browsable one, the layout also fills
 * the component's fields, which its OnCreate checks and then uses to add the pages and icons.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tutorial;

// The popups that announce the free characters.
public static partial class TutorialTemplates
{
    private static FreeCharacterPopup _FreeCharacterPopup()
    {
        const float width = 596;
        // Both prefabs are templates that OnCreate instantiates once per character, so they are
        // set here and do not appear in the layout below.
        var popup = new FreeCharacterPopup
        {
            vActiveCloseBtn = false,
            vTitleBGSize = new(560, 76),
            vSelectCharacterPrefab = Templates.Of(MatchMenuTemplates.CharacterIcon),
            vCharacterPrefab = Templates.Of(static () => Ui.Character("Character", scale: 1).At(0, -116)),
        };
        // The assignments inside the layout store each control in the popup as it is built. The
        // pages and the icon row start empty. Skill card 0 stands on the left and 1 on the right,
        // matching the A and B skills that _ShowInfo writes into them.
        return Ui.Popup("Popup_FreeCharacter", popup, Ui.Label("Title", "Popup_Char_Purchased", 30),
            width: 656, height: 1005,
            Ui.Panel("Preview", width, height: 464,
                    Ui.Rays("Rays", scale: .8f, alpha: .6f).At(0, 22),
                    Ui.Ledge("Ledge").Scaled(.9f).At(0, -116),
                    popup.horizontalScrollSnap = Ui.Pages("Characters", width - 24, height: 540),
                    popup.vCharImageTag = Ui.NameTag("NameTag", width: 420, popup.vCharName = Ui.Text("Name", size: 30))
                        .At(0, -184),
                    popup.vPrevButton = Arrow("Previous", -1).Mirrored(),
                    popup.vNextButton = Arrow("Next", 1))
                .At(0, 190),
            SkillCard("SkillA", popup.vInfoSkill[0]).At(-150, -102),
            SkillCard("SkillB", popup.vInfoSkill[1]).At(150, -102),
            CharacterMenuTemplates.Ranks(popup.vInfoRank, width).At(0, -212),
            popup.vIconParent = Ui.Row("Icons", spacing: 0).At(0, -326).Transform,
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickRequestFreeCharacter).At(0, -436));

        // A new character's reach has two digits, which leaves the combo more room than usual on this narrow card.
        static Image SkillCard(string name, MenuCharacterInfoSkill skill)
        {
            var card = CharacterMenuTemplates.SkillCard(name, skill, width: 296);
            skill.vTextCombo.Rect.Width = 142;
            return card;
        }

        // The step sets both the page move and the side: -1 goes back one page and puts the arrow
        // at x = -250, 1 goes forward and puts it at 250. The icon is the same for both, which is
        // why the previous arrow is mirrored by its caller.
        SceneObject Arrow(string name, int step) =>
            Ui.RoundButton(name, ButtonColor.Blue, "Common/icon-chevron", () => popup.OnClickSwitchCharacter(step))
                .At(step * 250, 12).Object;
    }

    private static AllFreeCharacterPopup _AllFreeCharacterPopup()
    {
        // The three portraits are fixed sprites and do not come from GetFreeCharacters, so a
        // change to the granted characters has to be repeated here. Their delays of 0, 0.65 and
        // 1.3 make them bob in turn from left to centre to right.
        var popup = new AllFreeCharacterPopup { vActiveCloseBtn = false };
        return Ui.Popup("AllFreeCharacterPopup", popup, Ui.Title("Comm_PopUp_Title"), height: 545,
            Ui.Panel("Panel", width: 530, height: 340,
                    Ui.Rays("Rays", scale: .72f, alpha: .7f).At(0, 30),
                    Head("CharacterIcons/char_3001_1", delay: 0).Scaled(.8f).At(-138, 16),
                    Head("CharacterIcons/char_4001_1", delay: 1.3f).Scaled(.8f).At(138, 16),
                    Head("CharacterIcons/char_2001_1", delay: .65f).Scaled(1.15f).At(0, 48),
                    Ui.Label("Message", "Popup_Char_Purchased", 30).Tinted(Theme.Gold).Boxed(490).At(0, -116))
                .At(0, 12),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickRequestFreeCharacter).At(0, -202));

        static Image Head(string sprite, float delay) => Ui.Image("Head", sprite).Animated(UiMovement.Bob().After(delay));
    }
}
