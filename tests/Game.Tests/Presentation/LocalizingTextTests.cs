/*
 * Tests how LocalizingText fills a label from a key, and when it must leave alone a text that code
 * has written. The language is switched on the shared LocalizingTable; labels already on screen
 * follow only once UpdateText is called on them.
 */
namespace Climbrace.Game.Tests.Presentation;

public class LocalizingTextTests
{
    [Fact]
    public void ALabelFollowsItsKeyAndKeepsWhatCodeWrote()
    {
        using var host = TestHost.Start();
        LocalizingTable.get.SetLanguage(LocalizingLanguage.English);
        var text = Ui.Text("Text");
        var label = text.With(new LocalizingText { vLocalizingKey = "Comm_PopUp_Title" });
        Scenes.Place(text);
        host.Step();
        Assert.Equal("Notice", text.Value);

        text.Write("own words");
        // Assigning the key it already has changes nothing, so the written text stays. UpdateText
        // does overwrite it, and an empty key clears the label.
        label.aKey = "Comm_PopUp_Title";
        Assert.Equal("own words", text.Value);
        LocalizingTable.get.SetLanguage(LocalizingLanguage.German);
        label.UpdateText();
        Assert.Equal("Hinweis", text.Value);
        label.aKey = "";
        Assert.Equal("", text.Value);
    }

    [Fact]
    public void ALabelHasItsTextOnCreationAndNeverOverwritesCode()
    {
        using var host = TestHost.Start();
        var label = Scenes.Place(Ui.Label("Label", "Comm_PopUp_Title"));
        // The inactive label covers the late case: it is first activated after code has written to
        // it, and that must not bring the key's text back.
        var hidden = Scenes.Place(Ui.Label("Hidden", "Comm_PopUp_Title").Inactive());
        Assert.Equal("Notice", label.Value);

        label.Write("first");
        hidden.Write("second");
        hidden.Object.Active = true;
        host.Step();

        Assert.Equal(("first", "second"), ($"{label.Value}", $"{hidden.Value}"));
    }

    [Fact]
    public void ArgumentsFollowTheLanguage()
    {
        using var host = TestHost.Start();
        // The argument is a TextKey rather than a finished string, so UpdateText can translate it
        // along with the sentence. A plain "Notice" would stay English inside the German text.
        var text = Scenes.Place(Ui.Text("Text")).Localize("Connected_Friend_Alarm", new TextKey("Comm_PopUp_Title"));
        Assert.Equal("Notice is online!", text.Value);

        LocalizingTable.get.SetLanguage(LocalizingLanguage.German);
        text.Object.Get<LocalizingText>()!.UpdateText();

        Assert.StartsWith("Hinweis ist", $"{text.Value}");
    }

    /// <summary>
    /// Only left alignment is mirrored, and only for labels that follow the language; centred text
    /// stays centred.
    /// </summary>
    [Theory]
    [InlineData(Alignment.MiddleLeft, true, Alignment.MiddleRight)]
    [InlineData(Alignment.MiddleCenter, true, Alignment.MiddleCenter)]
    [InlineData(Alignment.MiddleLeft, false, Alignment.MiddleLeft)]
    public void LeftAlignmentFlipsInRightToLeftLanguages(Alignment alignment, bool follows, Alignment shown)
    {
        using var host = TestHost.Start();
        LocalizingTable.get.aIsRightAlignment = true;
        var text = Ui.Text("Text", align: alignment);
        text.With(new LocalizingText { vIsLanguageAlignment = follows });
        Scenes.Place(text);
        host.Step();
        Assert.Equal(shown, text.Alignment);
    }
}
