/*
 * Tests the alarms that reach the screen: system notices, buttons switched off by group, and the
 * server's banner. Alarms are posted through EmptyScreen.Alarm and picked up by objects placed in
 * the scene, so a test posts, lets the host run and then looks at the result. Times matter here,
 * since notices wait before they appear and vanish by themselves.
 */
using Climbrace.Game.Lobby;
using System.Text.Json;

namespace Climbrace.Game.Tests.Presentation;

public class NoticeTests
{
    [Fact]
    public void SimultaneousNoticesAreShownInTurn()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        foreach (string text in new[] { "a", "b", "c" })
            EmptyScreen.Alarm.RecvAlarm(SystemNoticeAlarm.NewInstance(text));
        host.Run(1); // queued until a screen can show them
        var notice = Scenes.Place(PresentationTemplates.SystemNotice(), EmptyScreen.Layer);

        // Takes 60 samples, one each tenth of a second, writing the visible text or a dash. In the
        // slice, index 4 is a dash, 5 to 17 are "a" and 18 is a dash again: the first notice
        // appears after about 0.6 seconds and stays for about 1.3.
        var shown = new List<string>();
        for (double time = 0; time < 6; time += .1)
        {
            host.Run(.1);
            shown.Add(notice.vNotice.Active ? $"{notice.vNotice.InChildren<Text>()!.Value}" : "-");
        }
        Assert.Equal("-aaaaaaaaaaaaa-", string.Concat(shown)[4..19]);
        Assert.Equal("abc", string.Concat(shown.Distinct().Except(["-"])));
    }

    [Fact]
    public void AnInterruptedNoticeDoesNotBlockTheNext()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var notice = Scenes.Place(PresentationTemplates.SystemNotice(), EmptyScreen.Layer);
        EmptyScreen.Alarm.RecvAlarm(SystemNoticeAlarm.NewInstance("a"));
        host.Run(1);
        // Switching the object off and on cuts the notice short. It must come back hidden and
        // ready for the next alarm, or the queue would wait for an end that never comes.
        notice.Object.Active = false;
        notice.Object.Active = true;
        Assert.Equal((false, true), (notice.vNotice.Active, notice.aCanExecute));
    }

    [Fact]
    public void ANoticeNeverCoversAPopup()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var notice = Scenes.Place(PresentationTemplates.SystemNotice(), EmptyScreen.Layer);
        EmptyScreen.Alarm.RecvAlarm(SystemNoticeAlarm.NewInstance("a"));
        // The screen is free for only 0.3 seconds before each popup, too short for the notice to
        // appear. After the second popup it stays free for 0.7 seconds, which is enough.
        foreach (string text in new[] { "first", "second" })
        {
            host.Run(.3);
            CommonPopup.MessageBox(text, pKey: null, UIPopupState.OK);
            host.Run(1);
            Assert.False(notice.vNotice.Active);
            host.Press(Key.Escape);
        }

        host.Run(.7);
        Assert.True(notice.vNotice.Active);
        CommonPopup.MessageBox("third", pKey: null, UIPopupState.OK);
        host.Run(.3); // it fades out
        Assert.False(notice.vNotice.Active);
    }

    [Fact]
    public void ButtonsAreDisabledByGroup()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var button = Scenes.Place(Ui.ColorButton("Button", ButtonColor.Green, 200, 94, () => { }), EmptyScreen.Layer);
        var image = button.Object.Get<Image>()!;
        var (normal, disabled) = (Ui.SpriteAt("Common/button"), Ui.SpriteAt("Common/new"));
        button.Object.Get<ButtonMain>()!.vNormalImg = normal;
        button.Object.Get<ButtonMain>()!.vDisableImg = disabled;
        Scenes.Place(Ui.Group("Executor").With(new ButtonAlarmExecutor { vButtons = [button.Object] }));

        void Post(ButtonEnableAlarm.E_ENABLE_TYPE group, bool enabled) =>
            EmptyScreen.Alarm.RecvAlarm(ButtonEnableAlarm.NewInstance(group, enabled));
        // The executor is given no group, so this relies on its default, E_POPUP_FLOW: an alarm
        // for E_END leaves the button alone, while the next one disables it and swaps its sprite.
        Post(ButtonEnableAlarm.E_ENABLE_TYPE.E_END, false);
        host.Step();
        Assert.True(button.Enabled);
        Post(ButtonEnableAlarm.E_ENABLE_TYPE.E_POPUP_FLOW, false);
        host.Step();
        Assert.Equal((false, disabled), (button.Enabled, image.Sprite));
        Post(ButtonEnableAlarm.E_ENABLE_TYPE.E_POPUP_FLOW, true);
        host.Run(.1);
        Assert.Equal((true, normal), (button.Enabled, image.Sprite));
    }

    [Fact]
    public void TheServerBannerIsLocalizedAndExpires()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        // German finds its own text, while Hindi and Indonesian fall back to "Hello". The empty
        // text and the number are there to show that neither is ever displayed.
        using var texts = JsonDocument.Parse("""{"2": "Hello", "4": "Hallo", "5": "", "6": 7}""");

        LocalizingLanguage[] languages =
            [LocalizingLanguage.German, LocalizingLanguage.Hindi, LocalizingLanguage.Indonesian];
        foreach (var language in languages)
        {
            LocalizingTable.get.SetLanguage(language);
            InlineNotice.AddInlineNotice(texts.RootElement, 1);
            Assert.Equal(language == LocalizingLanguage.German ? "Hallo" : "Hello",
                Scenes.FindOfType<InlineNotice>()!.vText.Value);
        }

        // The 1 passed above means one minute: the banner is still there after 59 seconds and gone
        // after 61. A scene load reported later must not bring it back.
        host.Run(59);
        Assert.NotNull(Scenes.FindOfType<InlineNotice>());
        host.Run(2);
        Assert.Null(Scenes.FindOfType<InlineNotice>());
        InlineNotice.SceneLoaded(Scenes.ActiveName);
        Assert.Null(Scenes.FindOfType<InlineNotice>());
    }
}
