namespace Climbrace.Game.Presentation;

/// <summary>The layers by which cameras choose what they show.</summary>
public static class RenderLayer
{
    public const int cDefault = 0;

    /// <summary>Sky and scenery, which have a camera of their own.</summary>
    public const int cBackground = 8;

    public const int cPlayer = 9;
    public const int cMatchUi = 15;

    /// <summary>What a tutorial points at. Its own camera shows nothing else.</summary>
    public const int cTutorial = 18;

    public const int cOpponent = 20;

    /// <summary>What is seen only in the picture of the rival's great skill.</summary>
    public const int cCutIn = 21;
}
