using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.ServerClient;

/// <summary>What the client knows of its player.</summary>
public sealed class GameUserData : Component
{
    /// <summary>The device's clock; it is the one that all waiting times are measured by.</summary>
    public DateTime aServerUTCTime => HostTime.UtcNow;

    public string aDisplayName { get; private set; } = "";

    /// <summary>The one that the player races with.</summary>
    public VuzaCharacter aPlayerCharacter { get; private set; } = null!;

    /// <summary>The map of the match that is being entered.</summary>
    public VuzaMapSpec aStageVuzaMapSpec { get; private set; } = null!;

    /// <summary>Training matches won so far.</summary>
    public int aTutorialWinCount { get; private set; }

    public void SetDisplayName(string pDisplayName) => aDisplayName = pDisplayName;

    public void SetPlayerCharacter(VuzaCharacter pCharacter) => aPlayerCharacter = pCharacter;

    /// <summary>The characters were read again: the player's own takes its new values.</summary>
    public void OnLoadBalance()
    {
        if (aPlayerCharacter is not null && VuzaCharacterSpecTable.get.FindSpec(aPlayerCharacter.aCharNumber) is { } spec)
            aPlayerCharacter.Init(spec);
    }

    public void SetStageVuzaMap(VuzaMapSpec pMapSpec) => aStageVuzaMapSpec = pMapSpec;

    public void SetTutorialWinCount(int pCount) => aTutorialWinCount = pCount;

    public bool IsFirstTutorial() => aTutorialWinCount == 0;

    public bool IsClearTutorial() => aTutorialWinCount >= GameConfig.get.aConfigTutorialWinCount;

    /// <summary>Whether something has been shown or done on this device, whoever played.</summary>
    public static bool TutorialClear(TUTORIAL_ID pId) => Preferences.GetInt($"{pId}") != 0;

    public static void SetTempClearTutorialID(TUTORIAL_ID pId, bool pIsClear) => Preferences.SetInt($"{pId}", pIsClear ? 1 : 0);
}
