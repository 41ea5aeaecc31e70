using System.Runtime.CompilerServices;

namespace Climbrace.Host;

public sealed class Text : Graphic
{
    private char[] _value = [];

    public ReadOnlySpan<char> Value => _value.AsSpan(0, Length);
    public int Length { get; private set; }
    public float FontSize { get; set; }

    /// <summary>Takes a text, or an interpolated one without making a string: <c>label.Write($"{seconds:D3}")</c>. The same text costs nothing more.</summary>
    public void Write(DefaultInterpolatedStringHandler text)
    {
        Write(text.Text);
        text.Clear();
    }

    public void Write(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Value))
            return;
        if (_value.Length < text.Length)
            _value = new char[text.Length + 8];
        text.CopyTo(_value);
        Length = text.Length; // here the real one also measures itself again
    }

    protected internal override void Draw(Painter painter) { }
}
