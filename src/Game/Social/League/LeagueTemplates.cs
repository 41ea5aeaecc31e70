/*
 * Builds the league menu for the lobby and registers the templates of the league's popups and
 * reward row. Menu creates the LobbyMenuRanking and its board, then hands them to helpers that
 * each build one area and store the created controls in the board's or menu's fields. Those fields
 * are the link to the running code, so a control that is built but not stored can't be updated
 * later. The same helpers for rows, portraits, trophies and sparks also serve the popups.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Social;

/// <summary>The league menu and its popups.</summary>
public static partial class LeagueTemplates
{
    /// <summary>
    /// Number of racers in a league group. It sets the rows and slots of the board as well as the
    /// rows of the result popup, whose spacing is laid out for six.
    /// </summary>
    public const int cGroupSize = 6;

    /// <summary>
    /// Height of the entry button above the screen's middle, negative for below. The reminder
    /// switch and the OK button of the today popup follow it.
    /// </summary>
    private const float cEntryY = -370;

    /// <summary>
    /// Grows from nothing to full size and back during a quarter turn: at t = .5 the scale is 1 and
    /// the angle 45 degrees, and at both ends the scale is 0. It is therefore invisible between
    /// repeats. Users derive their own timing from it and leave this shared value unchanged.
    /// </summary>
    private static readonly UiMovement cTwinkle =
        new(.8f, static (pose, t) => pose.Scaled(float.SinPi(t)).Rotated(90 * t));

    /// <summary>
    /// Stores the builders by path without running them here. Each path comes from the class that
    /// the builder returns, so the two must be changed together.
    /// </summary>
    public static void Register()
    {
        Templates.Add(RankingLeagueInfoPopup.cPath, _InfoPopup);
        Templates.Add(RankingLeagueResultPopup.cPath, _ResultPopup);
        Templates.Add(RankingTodayLeaguePopup.cPath, _TodayPopup);
        Templates.Add(LobbyRankRewardPanel.cPath, _RewardRow);
    }

    public static LobbyMenuRanking Menu(LobbyMenuSelectCharacter pCharacterSelection)
    {
        // The board has to exist from the start, because the helpers below write their controls
        // into it.
        var menu = new LobbyMenuRanking { vSelectCharacter = pCharacterSelection, vMainRankingBoard = new() };
        // Built ahead of the tree because it is used twice: it is placed on the board, and
        // _Counsel receives it as well.
        var entry = _EntryButtons(menu);
        // The counsel is a sibling of the board, not its child, so hiding the board doesn't hide
        // it. The calculating view spans y = 351 to -261, which covers the slots' area but leaves
        // the header and the entry button free.
        return Ui.Group("RankingMenu",
                menu.vMainRankingBoard.vRoot = Ui.Group("Board",
                        _Header(menu).At(0, 442),
                        _Slots(menu).At(0, 300),
                        _Calculating(menu.vSlateCalculatingBoard = new()).At(0, 45),
                        entry.At(0, cEntryY),
                        menu.vCheckBox = _Reminder().At(272, cEntryY + 6))
                    .Inactive().Animated(UiMovement.FadeIn(.15f)),
                menu.vRankingCounsel = _Counsel(entry))
            .With(menu);
    }

    private static Image _Header(LobbyMenuRanking pMenu)
    {
        var board = pMenu.vMainRankingBoard;
        // The emblem lies inside a touch area of 140 by 140, so a tap on it opens today's league.
        // The name starts at -146 and may take 280, up to 134, which keeps it clear of the results
        // button at 192.
        return Ui.Image("Header", "Common/frame", Theme.ContentWidth, height: 152,
            Ui.TouchArea("Today", width: 140, height: 140, board.vIconLeague = Ui.LeagueEmblem("Emblem"))
                .At(-246, 8).AsButton(pMenu.OnClickTodayLeague),
            board.vLeagueName = Ui.Text("Name", size: Theme.Title).ShrinkToFit().LeftAligned(280).At(-146, 32),
            Ui.Image("Clock", "Common/icon-clock").Scaled(.5f).At(-126, -26),
            board.vTextRemainLeagueTime = Ui.Text("TimeLeft", size: Theme.Heading).LeftAligned().At(-94, -24),
            board.vResultButton =
                Ui.RoundButton("Results", ButtonColor.Purple, "Common/icon-trophy", pMenu.OnClickLeagueResult).At(192, 2),
            Ui.RoundButton("Info", ButtonColor.Blue, "Common/icon-info", pMenu.OnClickLeagueInfo).At(282, 2));
    }

    private static UIRankingMoveControl _Slots(LobbyMenuRanking pMenu)
    {
        // The control and the menu refer to each other, and each slot below gets the control, so a
        // slot can reach the menu through it.
        var control = pMenu.uIRankingMoveControl = new() { lobbyMenuRanking = pMenu };
        // The same array serves the board, which fills in the rows, and the slots, which carry
        // them: row i starts as a child of slot i. The delays run from 0 to .2 s, so the rows
        // slide in from top to bottom.
        var rows = pMenu.vMainRankingBoard.vRankerInfos =
            Ui.Repeat(cGroupSize, i => _BoardRow().Animated(UiMovement.SlideIn(0, -40).After(i * .04f)));
        // Each slot stacks its row, a shade and two highlights, all three effects inactive at
        // first. The first highlight fades away once after .3 s; the other bumps and then keeps
        // pulsing. No slot gets an offset here, so all six begin at the group's origin.
        control.slots = Ui.Repeat(cGroupSize, i =>
        {
            var slot = new UIRankingSlotMover { uIRankingMoveControl = control };
            return Ui.Group($"Slot{i}",
                    rows[i],
                    slot.vfxShade = Ui.ListRow("Shade", Theme.ContentWidth, height: 96).Tinted(Theme.White, .5f)
                        .Animated(UiMovement.FadeIn(.1f)).Inactive().Object,
                    slot.myCharacterVfx = Highlight().Animated(UiMovement.FadeOut(.8f, pEndScale: 1.02f).After(.3f)),
                    slot.myCharacterVfxHigh = Highlight().Animated(UiMovement.Bump(1.02f), UiMovement.Pulse(pSeconds: 2)))
                .With(slot);
        });
        return Ui.Group("Slots", control.slots).With(control);

        // A new image on each call, because every slot needs two of its own.
        static SceneObject Highlight() =>
            Ui.Image("Highlight", "Common/highlight", width: 700, height: 118).At(0, 4).Inactive().Object;
    }

    private static RankerInfo _BoardRow()
    {
        var row = new RankerInfo();
        // The name is raised to y = 20 so that the accessories fit below it at -20. Both arrows
        // share one spot and start inactive, as does the count of places, so at most one arrow
        // should be activated at a time.
        return Ui.Group("Row",
                _RowPanels(row, Theme.ContentWidth, pHeight: 96, pName: new(-116, 20),
                    pNameWidth: 186, pRecordRight: 314),
                row.vRank = Ui.Image("Rank", "RankingIcons/rank_1").Scaled(.7f).At(-286, 4),
                row.rankUpArrow = Arrow("Up", "RankingIcons/arrow_up", fromY: -20),
                row.rankDownArrow = Arrow("Down", "RankingIcons/arrow_down", fromY: 20),
                row.rankUpDownCount = Ui.Text("Change", size: 22).At(-228, -18).Animated(UiMovement.FadeIn()).Inactive(),
                _Portrait(row).Scaled(.8f).At(-166, 4),
                row.vCharIcon = Ui.Image("Character", "CharacterIcons/char_1001_1", width: 78, height: 78).At(116, 6),
                _Accessories(row).At(-60, -20))
            .With(row);

        // The arrow slides in along the way it points: up starts 20 below its place, down 20
        // above.
        static Image Arrow(string name, string sprite, float fromY) =>
            Ui.Image(name, sprite).Scaled(.44f).At(-228, 18).Animated(UiMovement.SlideIn(0, fromY)).Inactive();
    }

    /// <summary>A row's background, name and record, once in the player's own style and once in the others'.</summary>
    private static SceneObject _RowPanels(
        RankerInfo pRow, float pWidth, float pHeight, Vector2 pName, float pNameWidth, float pRecordRight)
    {
        // Both versions lie on top of each other with the same layout, and the others' style is
        // the one visible at first. Switching to the player's own style means activating one panel
        // and hiding the other. Each has its own name and height texts, so the visible pair has to
        // be filled. The texts are passed as out arguments, which C# allows for fields but not for
        // properties.
        pRow.vOppPanel = Panel("Other", out pRow.vOppNickname, out pRow.vOppHeight).Object;
        pRow.vMyPanel = Panel("Mine", out pRow.vMyNickname, out pRow.vMyHeight).AsOwnRow().Inactive().Object;
        return Ui.Group("Panels", pRow.vOppPanel, pRow.vMyPanel);

        Image Panel(string name, out Text nickname, out Text record) =>
            Ui.ListRow(name, pWidth, pHeight,
                nickname = Ui.PlayerName("Name", size: 26, pNameWidth).LeftAligned().At(pName.X, pName.Y),
                record = Ui.Text("Height", size: 30).ShrinkToFit().RightAligned(110).At(pRecordRight, 4));
    }

    private static PortraitFrame _Portrait(RankerInfo pRow)
    {
        var face = Ui.Image("Face", "Profile/portrait_1");
        // With returns the component it attaches, so vPortrait is the downloader on the face image
        // and not the image itself. The same face then goes into the frame.
        pRow.vPortrait = face.With(new DownloadProfileImage());
        return pRow.vPortraitFrame = Ui.Portrait("Portrait", face, pRow.vFlag = Ui.Image("Flag", "CountryIcons/0"));
    }

    private static SceneObject _Accessories(RankerInfo pRow)
    {
        // The slots sit at (i - 1) * 40, that is -40, 0 and 40, and the touch area is 3 * 40 = 120
        // wide. Both figures assume three entries in cSlots, so another count needs new ones.
        const float spacing = 40;
        var panel = pRow.vAccSlots = new()
        {
            vGroup = MenuCharacterAccessoryPanel.GroupType.Ranking,
            vTooltips = new() { vShowActionButton = false, vTooltipPosOffset = new(0, 112, 0) },
            vImgSelected = Ui.Image("Selected", "Common/card-selected", width: 92, height: 92).Scaled(.44f).Inactive(),
            vCharAccButtons =
            [
                .. MenuCharacterAccessoryPanel.cSlots.Select((part, i) =>
                    Ui.Group($"{part}", Ui.Image("Empty", "Common/checkbox").Scaled(.52f).Tinted(Theme.White, .45f))
                        .At((i - 1) * spacing, 0)
                        .With(new CharAccButton { vParts = part, vAccItemScale = .2f })),
            ],
        };
        // A single touch area lies over the whole strip, so a tap explains the accessories
        // together and doesn't pick one. The selection mark is created inactive, and the tooltip
        // has a group of its own beside the slots.
        return Ui.Group("Accessories",
            Ui.TouchArea("Explain", width: 3 * spacing, height: Theme.TouchTarget).At(0, 20)
                .AsButton(pRow.OnClickAccessories),
            Ui.Group("Slots", [panel.vImgSelected, .. panel.vCharAccButtons]).With(panel),
            Ui.Group("Tooltip").With(panel.vTooltips));
    }

    private static SceneObject _EntryButtons(LobbyMenuRanking pMenu)
    {
        const float width = 360;
        const float height = 112;
        var board = pMenu.vMainRankingBoard;
        // Two buttons of equal size lie in the same place: Race is active at first and Cooldown is
        // not, so showing one must go with hiding the other. Both call the same handler without
        // saying which was tapped, so the handler has to find out by itself. The group gets the
        // buttons' size because it is also handed on as a whole.
        return Ui.Group("Entry",
                board.vRankingStartButton = Ui.ColorButton("Race", ButtonColor.Gold, width, height,
                    pMenu.OnClickRankingStartButton,
                    Ui.IconLabel(width,
                        Ui.Image("Swords", "Common/icon-swords", width: 82, height: 82)
                            .Animated(UiMovement.Swing().Every(4)),
                        board.vTextStart = Ui.Label("Label", "Lobby_Enter_Stage_Button", size: 42)),
                    board.vFXStart = Ui.Group("Sparks",
                        _Spark(.5f, pDelay: .2f).At(160, 42),
                        _Spark(.4f, pDelay: 1.4f).At(-84, 36))),
                board.vRankingEnterTimerButton = Ui.ColorButton("Cooldown", ButtonColor.Purple, width, height,
                        pMenu.OnClickRankingStartButton,
                        Ui.Image("Clock", "Common/icon-clock").Scaled(.72f).At(-120, 7),
                        board.vTextTimer = Ui.Text("Time", size: Theme.Title).At(18, 7),
                        Ui.Image("Fee", "Common/diamond").Scaled(.7f).At(144, 7))
                    .Inactive())
            .Sized(width, height);
    }

    /// <summary>
    /// The delay differs per caller, so that sparks shown together don't twinkle in step.
    /// </summary>
    private static Image _Spark(float pScale, float pDelay) =>
        Ui.Image("Spark", "Fx/Fx_Shapes/spark").Scaled(pScale).Animated(cTwinkle.After(pDelay).Every(2));

    private static RankingFreeEnterCheckBox _Reminder()
    {
        var reminder = new RankingFreeEnterCheckBox();
        // The tail sits at .79 of the bubble's width, which puts it at -108 + (.79 - .5) * 372, or
        // about 0, right below the bell. Moving or resizing the bubble needs a new fraction. The
        // bubble starts inactive and pops in .3 s after it is shown.
        return Ui.Group("Reminder",
                Ui.TouchArea("Toggle", width: 110, height: 130,
                        reminder.vBell = Ui.Image("Bell", "Common/icon-bell").Scaled(.6f).At(0, 30),
                        reminder.vFreeEnterPushCheckBox = Ui.Image("Switch", "Common/toggle-on").Scaled(.9f).At(0, -30))
                    .AsButton(reminder.OnClickFreeEnterNotiCheck),
                reminder.vExplainMsg = Ui.Bubble("Explanation", width: 372, height: 76, tail: new(.79f, 1),
                        Ui.Label("Text", "Ui_League_Remind", Theme.Label))
                    .At(-108, -106).Animated(UiMovement.PopIn().After(.3f)).Inactive().Object)
            .With(reminder);
    }

    private static SceneObject _Calculating(SlateCalculatingBoard pBoard)
    {
        // One full turn that starts and stops gently: t = .25 gives about 56 degrees, t = .5 gives
        // 180 and t = 1 gives 360. It ends in the pose in which it began, so the repeat shows no
        // jump.
        var turn = new UiMovement(.7f, static (pose, t) => pose.Rotated(-360 * t * t * (3 - 2 * t)));
        // The winner's trophy is added after the other two, which stand lower and smaller at its
        // sides.
        return pBoard.vRoot = Ui.Image("Calculating", "Common/frame", Theme.ContentWidth, height: 612,
                Ui.Panel("Panel", width: 612, height: 552),
                Ui.Image("Hourglass", "Common/icon-hourglass").Scaled(1.5f).At(0, 175).Animated(turn.Every(3)),
                Ui.Label("Label", "Ui_League_Next", size: 30).Boxed(400, lines: 2).At(0, 45),
                pBoard.vTextRemainNextLeagueTime = Ui.Text("Time", size: 56).Tinted(Theme.Gold).At(0, -45),
                Trophy(2).Scaled(.9f).At(-134, -187),
                Trophy(3).Scaled(.82f).At(134, -191),
                Trophy(1).Scaled(1.2f).At(0, -173))
            .Animated(UiMovement.FadeIn()).Inactive().Object;

        // The delay grows with the rank, so the trophies hop in turn after .4, .8 and 1.2 s.
        static Image Trophy(int rank) =>
            _Trophy(rank).Animated(UiMovement.Hop(18).After(rank * .4f).Every(3));
    }

    /// <summary>
    /// The rank is part of the sprite's name, and callers pass 1 to 3.
    /// </summary>
    private static Image _Trophy(int pRank) => Ui.Image($"Trophy{pRank}", $"RankingIcons/trophy_{pRank}");

    private static RankingCounsel _Counsel(SceneObject pEntry)
    {
        // The text is created first because the counsel component keeps it for later changes,
        // while FriendTemplates.Counsel receives the same object to build with.
        var counsel = new RankingCounsel { vRankingEnterText = Ui.Text("Text") };
        return FriendTemplates.Counsel("RankingCounsel", counsel, pEntry, counsel.vRankingEnterText, pSpeechY: -150);
    }
}
