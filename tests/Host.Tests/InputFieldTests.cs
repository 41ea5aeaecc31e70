/*
 * Drives an InputField with simulated keys, text, taps and compositions, and compares its value
 * with what its label shows. The constructor places the field and taps it, so a test starts while
 * the field is being edited. Play turns a short script into input, and _ended collects the value
 * reported whenever editing ends.
 */
namespace Climbrace.Host.Tests;

public sealed class InputFieldTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _ended = [];
    private readonly InputField _field;

    public InputFieldTests()
    {
        _field = Widgets.InputField("Name", "", 400, 80, ended: _ended.Add);
        Scenes.Place(Ui.Canvas("Canvas", _field));
        _host.Tap(_field);
    }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Plays key names, prefixed with "^" for Control or "+" for Shift. Other words are typed as text.
    /// </summary>
    private void Play(string script)
    {
        foreach (string word in script.Split(' '))
        {
            // The modifier is held down for this one word and released after it.
            var modifier = word[0] switch { '^' => Key.LeftControl, '+' => Key.LeftShift, _ => Key.None };
            if (modifier != Key.None)
                _host.KeyDown(modifier);
            // The parse is case-sensitive, so "x" is typed although "X" may name a key. Digits
            // would parse as the number of a key, so a script cannot type them.
            if (Enum.TryParse<Key>(word.TrimStart('^', '+'), out var key))
                _host.KeyDown(key);
            else
                _host.Type(word.Replace('_', ' '));
            _host.KeyUp(key);
            _host.KeyUp(modifier);
        }
        // Comes only after the last word, so the field has to keep keys and text in the order in
        // which they arrived.
        _host.Step();
    }

    [Theory]
    [InlineData("abc Left Left x", "axbc")]
    [InlineData("abc Home x End y", "xabcy")]
    [InlineData("abc Backspace Left Delete", "a")]
    [InlineData("abc Backspace Backspace Backspace Backspace Delete x", "x")]
    [InlineData("one_two ^Left x ^Backspace", "one two")]
    [InlineData("one_two ^Backspace", "one ")]
    [InlineData("abcd +Left +Left x", "abx")]
    [InlineData("abcd +Left +Left Left x", "abxcd")] // leaves the selection at its edge
    [InlineData("abcd ^A x", "x")]
    [InlineData("abcd +Home ^X End ^V ^V", "abcdabcd")]
    [InlineData("a👩‍🚀b Left Left x Delete", "axb")] // one text element
    [InlineData("abcdefghijk", "abcdefgh")] // limited to eight
    [InlineData("abcdef ^A 👩‍🚀👩‍🚀", "👩‍🚀")]
    public void KeysEditAsOnEveryDesktop(string script, string expected)
    {
        // Counts UTF-16 units but never splits a text element. The astronaut takes 5 units, so a
        // second one would make 10 and is dropped as a whole.
        _field.MaxLength = 8;
        Play(script);
        Assert.Equal((expected, expected), (_field.Value, _field.Label.Value.ToString()));
    }

    [Fact]
    public void CodeMayReplaceTheTextInEveryFrameWhileItIsTyped()
    {
        foreach (char c in "ab cd")
        {
            _host.Type($"{c}");
            _host.Step();
            // Trimming removes the space just typed, which leaves the caret beyond the end of
            // "AB". It must move back to the end for the next letters to give "ABCD".
            _field.Value = _field.Value.Trim().ToUpperInvariant();
        }
        Play("Left Left x");
        Assert.Equal("ABxCD", _field.Value);
    }

    [Theory]
    [InlineData("Return", "Ann")]
    [InlineData("Escape", "")] // restores the previous value
    [InlineData("tap elsewhere", "Ann")]
    [InlineData("hide", "Ann")]
    public void EditingEndsOnceAndItsKeysNeverReachTheGame(string how, string expected)
    {
        // Deletes and retypes a letter, so there is a change that Escape can undo.
        Play("Ann Backspace n");
        if (how == "tap elsewhere")
            _host.PointerDown(10, 10);
        else if (how == "hide")
            _field.Object.Active = false;
        else
            _host.KeyDown(Enum.Parse<Key>(how));
        _host.Step();
        // Sent in each case. The game sees this release unless the field has used Escape to end
        // the editing.
        _host.KeyUp(Key.Escape);
        _host.Step();
        bool reachedGame = Input.IsReleased(Key.Escape);
        // Typed after the end of editing, so it must change neither the value nor the number of
        // entries in _ended.
        _host.Type("more");
        _host.Step();

        Assert.Equal([expected], _ended);
        Assert.Equal((expected, false, how != "Escape"), (_field.Value, _field.IsEditing, reachedGame));
    }

    [Fact]
    public void EscapeReachesTheGameIfThereIsNothingToUndo()
    {
        // The field was tapped but not changed, so it leaves Escape to the game.
        _host.KeyDown(Key.Escape);
        _host.KeyUp(Key.Escape);
        _host.Step();

        Assert.True(Input.IsReleased(Key.Escape));
    }

    [Fact]
    public void ACompositionIsShownButNotPartOfTheValue()
    {
        Play("ab Left");
        Input.Compose("にほ", 2);
        _host.KeyDown(Key.Backspace); // belongs to the composition
        _host.Step();
        Assert.Equal(("ab", "aにほb"), (_field.Value, _field.Label.Value.ToString()));
        // An empty composition ends the display of the old one. The final text then arrives as if
        // typed, at the caret between a and b.
        Input.Compose("", 0);
        _host.Type("日本");
        _host.Step();
        Assert.Equal(("a日本b", "a日本b"), (_field.Value, _field.Label.Value.ToString()));
    }

    [Fact]
    public void TapsPlaceTheCaretAndSelectWords()
    {
        Play("one_two");
        _host.PointerDown(170, 640); // left of the text
        _host.PointerUp(170, 640);
        Play("x");
        Assert.Equal("xone two", _field.Value);
        // The pause keeps the earlier press from counting towards the double tap below.
        _host.Run(1);
        // The second tap selects the last word, "two", which the y then replaces.
        for (int i = 0; i < 2; i++)
            _host.Tap(_field); // right of the text
        Play("y");
        Assert.Equal("xone y", _field.Value);
    }
}
