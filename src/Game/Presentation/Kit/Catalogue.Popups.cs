/*
 * Builds the popups that the catalogue's buttons open: one with items, one with players and one
 * that guides the player to a button. Each call makes a new tree from literal sample values and
 * returns its PopUpManagerObject, which the caller hands to Scenes.Place. The first two get their
 * frame, ribbon and shade from Ui.Popup, while the guide attaches the component to a plain group.
 */
namespace Climbrace.Game.Presentation;

// The catalogue's popups, which show the builders for items, players and tutorials.
public sealed partial class Catalogue
{
    private static PopUpManagerObject _ItemsPopup()
    {
        var box = Ui.Image("Box", "TreasureBoxIcons/item_treasurebox_front_02").Animated(UiMovement.Hop().Every(2));
        var necklace = Ui.SpriteAt("AccessoryItem/neck_02");
        var ring = Ui.SpriteAt("AccessoryItem/ring_06");
        // Covers the states of a slot. Grades 3 and 4 glow and grade 2 does not; the unowned one
        // is dimmed as well. The last slot gets no Show call because the builder leaves it locked.
        AccessorySlot[] slots =
        [
            Ui.AccessorySlot("Legend").Show(pGrade: 4, necklace),
            Ui.AccessorySlot("Rare").Show(pGrade: 2, ring),
            Ui.AccessorySlot("Unowned").Show(pGrade: 3, ring, pIsDimmed: true),
            Ui.AccessorySlot("Empty").ShowEmpty(pIsNecklace: true),
            Ui.AccessorySlot("Locked"),
        ];
        // Five slots of the default size 92 with four gaps of 16 take 524 units.
        var slotRow = Ui.Row("Slots", spacing: 16, slots);
        // With a step of .06, the fifth slot starts .24 seconds after the first.
        slotRow.PlayStaggered(UiMovement.PopIn().After(.2f), pStepSeconds: .06f);

        var prize = Ui.Text("Amount", "+500", size: 56).Tinted(Theme.Gold);
        var range = Ui.Text("Amount", "1~3", Theme.Label).Tinted(Theme.Diamond);
        // Positions count from the frame's centre, so the lower edge is at -502.5 and the clock at
        // -425 lies 77.5 above it. The chest's origin is the centre of its plate, which puts the
        // time badge 56 below that.
        return Ui.Popup("ItemsPopup", new PopUpManagerObject(), Ui.Title("Ui_Gift"), height: 1005,
            Ui.Panel("Panel", width: 530, height: 430,
                    Ui.Reward("Reward", Ui.Image("Icon", "ShopIcons/item_shop_gold_03").Scaled(1.4f), prize))
                .At(0, 200),
            Ui.BoxOnPlate("Chest", box).At(-180, -170),
            Ui.TimeBadge("Wait", width: 176, Ui.Text("Time", "02:41:07", Theme.Label)).At(-180, -226),
            Ui.RewardCard("Diamonds", 168, 156, Ui.Image("Icon", "AccessoryItem/Items_crystal"), range).At(10, -140),
            Ui.Stamp("Stamp").At(190, -140),
            slotRow.At(0, -320),
            Ui.Amount("Clock", Ui.Image("Icon", "Common/icon-clock", 48, 48), Ui.Text("Time", "18:42:07", Theme.Heading))
                .At(0, -425));
    }

    private static PopUpManagerObject _PlayersPopup()
    {
        var skill = Ui.SkillCard("Skill", width: 300, Ui.Image("Icon", "SkillIcons/skill_10011"),
            Ui.Label("Name", "Ui_NewRecord", Theme.Small),
            Ui.Text("Combo", "x 10", Theme.Small),
            Ui.Text("Height", "30m", Theme.Label));
        var nameTag = Ui.NameTag("NameTag", width: 300, Ui.Label("Name", "Name_Char_1001"), style: 1);
        // The ledge and the character share the point (-160, 10) and must be moved together.
        // FrameAt has to come after Ui.Popup, which creates the frame that it moves.
        return Ui.Popup("PlayersPopup", new PopUpManagerObject(), Ui.Title("Ui_Friends"), Theme.ContentWidth, height: 900,
                Ui.Rays("Rays", scale: .6f).At(-160, 190),
                Ui.Ledge("Ledge").Scaled(.7f).At(-160, 10),
                Ui.Character("Character", scale: 1.2f, skin: "Runner_1").At(-160, 10),
                nameTag.At(150, 310),
                skill.At(150, 210),
                Ui.LeagueEmblem("League").Show(3).At(150, 50),
                Ui.Column("Ranking", spacing: 6,
                        _RankRow(pRank: 1, "Bot Pebble 60", "412m"),
                        _RankRow(pRank: 2, "Mirabel", "388m").AsOwnRow(),
                        _RankRow(pRank: 3, "WWWWWWWWWWWWWWWWWW", "351m"))
                    .At(0, -250))
            .FrameAt(0, -60);
    }

    /// <summary>
    /// The rank also picks the sprites: 2 loads rank_2 and portrait_2, so a new rank needs both.
    /// The name starts at -104 and is 261 wide, so it ends at 157, just where the record's 104
    /// units up to 261 begin.
    /// </summary>
    private static Image _RankRow(int pRank, string pName, string pRecord) =>
        Ui.ListRow($"Rank{pRank}", width: 562, height: 88,
            Ui.Image("Rank", $"RankingIcons/rank_{pRank}").Scaled(.66f).At(-236, 4),
            Ui.Portrait("Portrait", Ui.Image("Face", $"Profile/portrait_{pRank}"), Ui.Image("Flag", "CountryIcons/6"))
                .Scaled(.73f).At(-154, 4),
            Ui.PlayerName("Name", Theme.Body, width: 261, pName).LeftAligned().At(-104, 4),
            Ui.Text("Record", pRecord).RightAligned(104).At(261, 4));

    /// <summary>A tutorial step that points at a button. The back key ends it.</summary>
    private static PopUpManagerObject _Guide(INode pTarget)
    {
        var spotlight = Ui.Spotlight("Spotlight");
        spotlight.aTarget = pTarget;
        // Ui.Popup is not used, so there is no frame, ribbon or close button. Stretch fills
        // whatever parent the guide is placed under.
        return Ui.Group("Guide", spotlight, Ui.BirdSpeech("Speech", Ui.Label("Text", "Ui_League_Remind")).At(0, 120))
            .Stretch()
            .With(new PopUpManagerObject());
    }
}
