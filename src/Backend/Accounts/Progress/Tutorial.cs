namespace Climbrace.Backend.Accounts;

/// <summary>The tutorial steps that the server keeps, by their ids on the wire.</summary>
public enum TutorialStep
{
    FirstMatch = 15,
    SecondMatch = 16,
    ThirdMatch = 17,
    StartBox = 40,
    OpenBox = 50,
    FreeCharacters = 90,
    FreeGacha = 10_000,
    Craft = 20_000,
}

/// <summary>A player's progress in the tutorial.</summary>
public sealed class Tutorial
{
    /// <summary>The number of tutorial matches won.</summary>
    public int Wins { get; set; }

    public HashSet<TutorialStep> Cleared { get; init; } = [];

    /// <summary>Whether all tutorial matches are won. The accessory steps come much later.</summary>
    public bool IsFinished => Wins >= GameConfig.get.aConfigTutorialWinCount;

    /// <summary>Only the next match counts, so that a repeated report changes nothing.</summary>
    public bool TryWin(TutorialStep match)
    {
        if (IsFinished || match != TutorialStep.FirstMatch + Wins)
            return false;
        Wins++;
        Cleared.Add(match);
        return true;
    }

    /// <summary>Clears every step without paying its reward.</summary>
    public void Skip()
    {
        Wins = GameConfig.get.aConfigTutorialWinCount;
        Cleared.UnionWith(Enum.GetValues<TutorialStep>());
    }
}
