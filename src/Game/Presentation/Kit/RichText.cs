namespace Climbrace.Game.Presentation;

/// <summary>Builds the parts of texts that contain colour tags.</summary>
public static class RichText
{
    /// <summary>A player's name in colour, to be inserted into a sentence. Tags in the name are shown literally.</summary>
    public static string PlayerName(string pName, string pColor = "#BC9880FF")
    {
        // A tag right after each "<" changes nothing on screen, but keeps the "<" from starting a tag of its own.
        string tag = $"<color={pColor}>";
        return $"{tag}{pName.Replace("<", "<" + tag)}</color>";
    }
}
