/*
 * Checks how LocalizingTable picks its language and how it looks up and formats texts. Each test
 * starts a host, sets the device, the preference or the content, and only then touches
 * LocalizingTable.get, so that the table sees that setup. Problems surface as host log lines
 * rather than exceptions, which is why the tests compare or count them.
 */
namespace Climbrace.Game.Tests.Data;

public class LocalizingTableTests
{
    private const string Preference = "LocalizingLanguage";

    /// <summary>
    /// An empty saved value leaves the preference unset. Hindi is accepted when saved, although the
    /// device tag hi-IN gives English. A saved 7 is rejected like an unknown name, so numeric enum
    /// text does not count as a language.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "", "German", 0)]
    [InlineData("zh-TW", "", "ChineseTraditional", 0)]
    [InlineData("zh-Hans-CN", "", "ChineseSimplified", 0)]
    [InlineData("hi-IN", "", "English", 0)]
    [InlineData("de", "Hindi", "Hindi", 0)]
    [InlineData("de", "Elvish", "German", 1)]
    [InlineData("de", "7", "German", 1)]
    public void TheSavedLanguageOverridesTheDeviceLanguage(string device, string saved, string expected, int errorCount)
    {
        using var host = TestHost.Start();
        Device.Language = device;
        if (saved.Length > 0)
            Preferences.SetText(Preference, saved);

        Assert.Equal(expected, $"{LocalizingTable.get.aLanguage}");
        // The outcome is written back, so a rejected value such as Elvish is replaced by German.
        Assert.Equal(expected, Preferences.GetText(Preference));
        Assert.Equal(errorCount, host.Lines.Count);
    }

    [Fact]
    public void TheFirstTextOfAKeyWinsAndAMissingTextShowsItsKey()
    {
        using var host = TestHost.Start();
        // Take the real header before the content is replaced below; Row then repeats one text in
        // each language column, so results do not depend on the language.
        string header = Resources.Load<string>("Tables0/LocalizingTableCSV")!.Split("\r\n")[0];
        string Row(string key, string text) =>
            $"{key},{string.Join(',', Enumerable.Repeat(text, LocalizingTable.cLocalizingLanguageCount))}\r\n";
        // The verbatim string holds a backslash and an n, which the table must turn into a line
        // break.
        ContentFiles.Current = new ContentFiles()
            .With("Tables0/LocalizingTableCSV", $"{header}\r\n{Row("Hello", @"one\ntwo")}")
            .With("Tables0/LocalizingShopCSV", $"{header}\r\n{Row("Hello", "three")}{Row("Bye", "four")}");
        LocalizingTable.get.LoadTable(LocalizingTable.cCSVShopTablePath);

        Assert.Equal("one\ntwo", LocalizingTable.get.GetLocalizingText("Hello"));
        Assert.Equal("four", LocalizingTable.get.GetLocalizingText("Bye", LocalizingLanguage.Thai));
        // An empty key gives an empty text without a log line, unlike the unknown ABC.
        Assert.Equal("", LocalizingTable.get.GetLocalizingText(""));
        Assert.Equal("ABC", LocalizingTable.get.GetLocalizingText("ABC"));
        Assert.Equal(
            ["duplicate localizing text key:Hello", "can't find localizing text key:ABC"],
            host.Lines.Select(line => line.Text));
    }

    /// <summary>
    /// With one argument, {1} is as malformed as an unclosed brace.
    /// </summary>
    [Theory]
    [InlineData("Draw {0}?", "Draw 10?", 0)]
    [InlineData("Draw {0?", "Draw {0?", 1)]
    [InlineData("Draw {1}?", "Draw {1}?", 1)]
    public void ATextWithAMalformedPlaceholderIsShownUnformatted(string text, string shown, int errors)
    {
        using var host = TestHost.Start();
        string header = Resources.Load<string>("Tables0/LocalizingTableCSV")!.Split("\r\n")[0];
        string texts = string.Join(',', Enumerable.Repeat(text, LocalizingTable.cLocalizingLanguageCount));
        ContentFiles.Current = new ContentFiles().With("Tables0/LocalizingTableCSV", $"{header}\r\nAsk,{texts}\r\n");

        Assert.Equal(shown, LocalizingTable.get.FormatLocalizingText("Ask", 10));
        Assert.Equal(errors, host.Lines.Count());
    }
}
