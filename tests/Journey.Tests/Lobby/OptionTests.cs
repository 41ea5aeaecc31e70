/*
 * Drives the options popup through the UI and compares what it shows with the client, the stored
 * account and the host's process calls. xUnit builds a new instance for each case, so the
 * constructor's work, entering the lobby and opening the popup, precedes every test. A test that
 * restarts the client or closes the popup has to open it again before using its rows.
 * ChooseLanguage does this itself, while DeleteAccount leaves the client on its way out.
 */
using Climbrace.Game.Lobby;
using Climbrace.Game.Services;
using Climbrace.Rules.Protocol;

namespace Climbrace.Journey.Tests.Lobby;

/// <summary>Every row of the options popup.</summary>
public sealed class OptionTests : LobbyTest
{
    public OptionTests()
    {
        Client.EnterLobby();
        Driver.Tap("TopSection/Options");
    }

    /// <summary>
    /// Looked up on each access, because a restart or a reopening replaces the popup and a kept
    /// reference would point to the old one. It may be read only while the popup is open.
    /// </summary>
    private static OptionManager Popup => Scenes.FindOfType<OptionManager>()!;

    /// <summary>The stored consents, after a check that the toggles show them.</summary>
    private (bool Push, bool Night) Consents
    {
        get
        {
            // Reading this property asserts too: the popup has to be open, and a toggle that
            // disagrees with the stored value fails the test here rather than in the caller.
            var manager = Client.Manager.vLocalNotificationMgr;
            var stored = (manager.aIsPushAllow, manager.aIsNightPush);
            Assert.Equal(stored, (Popup.vPushToogleOn.IsChecked, Popup.vNightPushToggleOn.IsChecked));
            return stored;
        }
    }

    [Fact]
    public void TheSlidersSetTheVolumesAndDimTheirIconsAtZero()
    {
        Driver.Tap("Volume/Slider");
        var music = Driver.PositionOf("Music/Slider");
        // X = 0 lies beyond the slider's left end, so the exact 0 expected below also shows that
        // the value stops at its minimum.
        Driver.Drag(music, music with { X = 0 });

        Assert.Equal(.5, SoundManager.main!.aMasterVolume, tolerance: .02);
        Assert.Equal(0, SoundManager.main.vBgmAudio.Volume);
        Assert.Equal((true, false), (Popup.vVol.Color == Color.White, Popup.vMusic.Color == Color.White));
    }

    [Fact]
    public void ACouponsGiftsCanBeTakenFromTheMailboxAtOnce()
    {
        Driver.Tap("Popup_Option/Coupon");
        // The blanks around the code are deliberate: redeeming has to succeed in spite of them.
        Driver.Type("Popup_Coupon/Code", " welcome ");
        Driver.Tap("Popup_Coupon/Redeem");
        Driver.Tap("TempPanel_Ok");
        Driver.WaitUntilGone("Popup_Coupon");
        // Closes the options, which would otherwise cover the lobby's mailbox button.
        Driver.PressBack();

        Driver.Tap("LobbyButtons/MailBox");
        Driver.Tap("TakeAll");
        Driver.Tap("TempPanel_Ok");
        Assert.Empty(Client.ReadAccount(account => account.Mailbox.Gifts));
    }

    [Fact]
    public void TheMusicVolumeReachesTheRace()
    {
        Driver.Tap("Music/Slider");

        User.SetTutorialWinCount(0); // a tutorial race needs no stage server
        Driver.LoadScene("BattleStage");

        Assert.Equal(.5, Scenes.FindOfType<Game.Battle.Stage>()!.vBgmAudioSource.Volume, tolerance: .02);
    }

    [Theory]
    [InlineData("Effect", false, true)]
    [InlineData("Light", true, false)]
    public void AGraphicsOptionSurvivesACrash(string row, bool isEffectOn, bool isLightOn)
    {
        // The second tap on the same side must change nothing. If Off merely flipped the setting,
        // two taps would leave it on.
        Driver.Tap($"{row}/Off");
        Driver.Tap($"{row}/Off");

        // Killing gives the client no orderly exit, so the choice must have been stored when it
        // was tapped.
        Client.Kill();
        Client.Launch();
        Client.DismissLobbyPopups();
        Driver.Tap("TopSection/Options");

        Assert.Equal((isEffectOn, isLightOn), (Client.Manager.aIsEffectOn, Client.Manager.aIsLightOn));
        Assert.Equal((isEffectOn, isLightOn), (Popup.vEffectToggleOn.IsChecked, Popup.vLightToggleOn.IsChecked));
    }

    [Fact]
    public void NightNotificationsImplyNotifications()
    {
        Driver.Tap("NightPush/On");
        Assert.Equal((true, true), Consents);

        // Withdrawing the general consent takes the night consent with it and asks nothing.
        // Granting it again restores only the general one, hence (true, false) at the end.
        Driver.Tap("Push/Off");
        Assert.Equal((false, false), Consents);
        Assert.False(Driver.IsVisible("Popup_Common"));

        Driver.Tap("Push/On");
        Assert.Equal((true, false), Consents);
        Assert.False(Driver.IsVisible("Popup_PushStateInfo"));
    }

    /// <summary>
    /// Only Ok withdraws the night consent, giving (true, false). Cancel and the Back key, which
    /// null stands for, both leave (true, true).
    /// </summary>
    [Theory]
    [InlineData("Popup_Common/Ok", false)]
    [InlineData("Popup_Common/Cancel", true)]
    [InlineData(null, true)]
    public void TurningNightNotificationsOffAsksFirst(string? answer, bool staysOn)
    {
        Driver.Tap("NightPush/On");
        Driver.Tap("NightPush/Off");
        // The start of the night may be any time, but its end must read 08:00.
        Assert.Matches(@"from \d\d:\d\d to 08:00", Driver.TextOf("Popup_Common/Message"));

        TapOrPressBack(answer);

        Assert.Equal((true, staysOn), Consents);
    }

    [Fact]
    public void KoreanPlayersGetADatedConfirmation()
    {
        ChooseLanguage(LocalizingLanguage.Korean);

        Driver.Tap("NightPush/On");

        // Nothing is tapped between the two waits: the confirmation has to disappear by itself.
        Driver.WaitFor("Popup_PushStateInfo");
        Assert.Contains("2026.3.2", Driver.TextOf("Popup_PushStateInfo/Text"));
        Driver.WaitUntilGone("Popup_PushStateInfo");
    }

    [Fact]
    public void EachLanguageRestartsTheClientInThatLanguage()
    {
        // Equal labels collapse in the set, so the count at the end fails if two languages share a
        // label or one is added without adjusting the number.
        var titles = new HashSet<string>();
        foreach (var language in Enum.GetValues<LocalizingLanguage>())
        {
            ChooseLanguage(language);

            Assert.Equal(
                LocalizingTable.get.GetLocalizingText("Ui_Options", language), Driver.TextOf("Popup_Option/Title"));
            titles.Add(Driver.TextOf("Language/Current/Label"));
        }
        Assert.Equal(16, titles.Count);
    }

    /// <summary>
    /// English is the current language here, so choosing it counts as no change, like a tap outside
    /// or the Back key. The second's wait gives an unwanted restart time to show, as it would take
    /// the options popup away.
    /// </summary>
    [Theory]
    [InlineData("Languages/English")]
    [InlineData("Languages/Outside")]
    [InlineData(null)]
    public void TheLanguageListClosesWithoutARestart(string? control)
    {
        Driver.Tap("Language/Current");
        Driver.WaitFor("Languages/English");

        TapOrPressBack(control);
        Driver.Wait(1);

        Assert.Equal((true, false), (Driver.IsVisible("Popup_Option"), Driver.IsVisible("Languages")));
    }

    [Fact]
    public void TheAccountRowsShowTheIdAndOpenTheFanPage()
    {
        Driver.Tap("FanPage");

        Assert.Equal($"ID {Client.Id}", Driver.TextOf("Account/Id"));
        Assert.True(Driver.IsVisible("Account/Guest") && Driver.IsVisible("Account/Latest"));
        Assert.EndsWith("/pages/fan", Assert.Single(Client.Host.ProcessCalls));
    }

    [Fact]
    public void AnOutdatedClientOffersTheUpdatePage()
    {
        // The device's 1.0.0 is below the 1.0.1 in the prepared body. Both have to be set before
        // the language changes, because that reload is what reads them.
        Device.AppVersion = "1.0.0";
        Client.Wire.Next("patch/maintenancever.txt", Fault.Body("2000-01-01,2000-01-02,1.0.1,1"));
        ChooseLanguage(LocalizingLanguage.German); // loads again

        Driver.Tap("Account/Update");

        Assert.EndsWith("/pages/update", Assert.Single(Client.Host.ProcessCalls));
    }

    [Theory]
    [InlineData("Coupon", "Popup_Coupon")]
    [InlineData("MoreGames", "Popup_DodoRuva_New")]
    [InlineData("Support", "Page")]
    public void ALinkOpensItsScreenAboveTheOptions(string row, string screen)
    {
        Driver.Tap($"Popup_Option/{row}");
        Driver.WaitFor(screen);

        Driver.PressBack();

        Driver.WaitUntilGone(screen);
        Driver.WaitFor("Popup_Option");
    }

    [Fact]
    public void ThePrivacyRowIsOnlyForPlayersInTheEu()
    {
        Assert.False(Popup.vGDPRObj.Active);
        Driver.Tap("Popup_Option/Close");
        // The state changes while the popup is closed, so the row is checked on a freshly opened
        // one.
        Client.Manager.vDuduPlus.aGDPRState = GameDuduPlus.GDPR_CHECK_STATE.EU_YES;

        Driver.Tap("TopSection/Options");
        Driver.Tap("Gdpr");

        Driver.WaitFor("Popup_GDPR");
    }

    [Fact]
    public void AGuestWhoLogsOutGetsTheSameAccountBack()
    {
        string id = Client.Id;

        Driver.Tap("LogOut");
        Driver.Tap("Ui_Login_Guest");
        Client.DismissLobbyPopups();

        Assert.Equal(id, Client.Id);
    }

    [Fact]
    public void DeletingTheAccountErasesItAndTheNextStartIsANewGuest()
    {
        string id = Client.Id;
        var bob = World.AddClient("bob").LogIn();
        // Puts the account's id into another player's friend list, so that the last assertion can
        // show that deletion clears references held by others as well.
        bob.Ask((network, callback) => network.Request_RequestFriend(id, "request", callback));
        // Marks the old account: a new guest who still had 70,000 gold or more would have
        // inherited the balance.
        Client.Grant(gold: 70_000);

        DeleteAccount();
        Driver.WaitUntil(() => Client.Host.ProcessCalls.Contains("quit"));
        Client.Kill();
        Client.Launch();
        Driver.WaitUntil(() => Client.Manager is { aIsAuthenticated: true }, timeoutSeconds: 20);

        Assert.NotEqual(id, Client.Id);
        Assert.False(User.IsClearTutorial());
        Assert.InRange(User.aGold, 0, 69_999);
        Assert.Empty(bob.Ask((network, callback) => network.Request_FriendList([], callback)).Reply.GetArray("list"));
    }

    [Fact]
    public void ADoubleClickDoesNotDeleteTheAccount()
    {
        Driver.Tap("DeleteAccount");
        Driver.Wait(.5);
        // The position is taken once, so the second tap hits the same spot whatever is there by
        // then. Deletion needs two confirmations, and a double click must not supply both.
        var confirm = Driver.PositionOf("Popup_Common/Ok");

        Driver.Tap(confirm);
        Driver.Wait(.2);
        Driver.Tap(confirm);
        Driver.Wait(1);

        Assert.Equal(0, Client.Wire.Count("unRegist"));
        Assert.False(Driver.IsVisible("Popup_Common"));
    }

    [Theory]
    [InlineData("Popup_Common/Ok")]
    [InlineData(null)]
    public void AFailedDeletionSaysSoAndQuits(string? answer)
    {
        Client.Wire.Next("unRegist", Fault.Refuse((int)ERRCODE.CANNOT_UPDATE_PVP_USER_LOGIN_INFO));
        DeleteAccount();
        Driver.WaitFor("PopupUnRegist_Fail");
        // The client must not quit before the player has answered the failure message.
        Assert.Empty(Client.Host.ProcessCalls);

        TapOrPressBack(answer);

        Assert.Equal(["quit"], Client.Host.ProcessCalls);
    }

    private void DeleteAccount()
    {
        Driver.Tap("DeleteAccount");
        Driver.Tap("Popup_Common/Ok");
        Driver.Tap("Popup_Common/Ok");
    }

    /// <summary>
    /// The language must differ from the current one, since choosing that closes the list without a
    /// restart and the wait below would time out.
    /// </summary>
    private void ChooseLanguage(LocalizingLanguage language)
    {
        Driver.Tap("Language/Current");
        Driver.Tap($"Languages/{language}");
        // Waiting for the old lobby to go comes first. Otherwise the next call could find that
        // lobby still standing and finish before the restart.
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups();
        Driver.Tap("TopSection/Options");
        Driver.Wait(.3);
    }
}
