namespace Climbrace.Game.Presentation;

/// <summary>The layers that camera culling masks refer to.</summary>
public static class RenderLayer
{
    public const int cDefault = 0;

    /// <summary>Sky and scenery, which have a camera of their own.</summary>
    public const int cBackground = 8;

    public const int cPlayer = 9;
    public const int cMatchUi = 15;

    /// <summary>Objects that a tutorial highlights. Their camera draws nothing else.</summary>
    public const int cTutorial = 18;

    public const int cOpponent = 20;

    /// <summary>Objects that appear only in the cut-in of the opponent's combo skill.</summary>
    public const int cCutIn = 21;
}
