using Climbrace.Game.Battle;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Matching;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

/// <summary>
/// Taps its way through every screen between the races, with real pointer events: it follows the tutorials, closes
/// popups, starts matches and asks for rematches. <see cref="StageAutoPlayer"/> plays the races.
/// </summary>
public sealed class MenuAutoPlayer : Component
{
    // Times in seconds.
    private const float cTapInterval = .6f;
    private const float cPressTime = .08f;
    private const float cRematchPatience = 10;

    /// <summary>The names of the buttons to tap, in order of preference.</summary>
    private static readonly string[] cWantedButtons = ["Agree", "Guest", "Claim", "Close", "Ok", "Enter"];

    private float mRematchTime;
    private bool mHasLoggedResult;

    protected override void OnStart() => Run(_Play());

    private IEnumerator _Play()
    {
        while (true)
        {
            yield return new WaitReal(cTapInterval);
            var matching = Scenes.FindOfType<MatchingMgr>();
            _LogResult(matching);
            mRematchTime = matching?.matchingState == MatchingMgr.MatchingState.Rematch ? mRematchTime + cTapInterval : 0;
            if (_ChooseTap() is not { } position)
                continue;
            Input.PointerDown(position);
            yield return new WaitReal(cPressTime);
            Input.PointerUp(position);
        }
    }

    /// <summary>Null if the screen needs no tap now.</summary>
    private Vector2? _ChooseTap()
    {
        if (PopUpManager.main?.PeekItem() is WaitResultPopup) // closing it would quit the game
            return null;
        if (Scenes.FindOfType<Spotlight>() is { aTarget: not null } spotlight)
            return UiInspector.GetBounds(spotlight.vOpening).Center;

        var buttons = _FindReachableButtons();
        if (GameManager.main?.vTutorialMgr.aActiveTutorial is not null
            || Scenes.FindOfType<Stage>() is { aTutorialPopup: true })
            return buttons.Count > 0 ? buttons[^1].Position : Screen.Size / 2;

        bool wantsRematch = mRematchTime < cRematchPatience && buttons.Exists(button => button.Name == "Rematch");
        // The last two help if the start button is disabled: the first stage and the first character are the cheapest, and
        // a free box may hold enough gold.
        string[] names = [.. cWantedButtons, wantsRematch ? "Rematch" : "Find", "Previous", "FreeCharge"];
        foreach (string name in names)
            if (buttons.FindLast(button => button.Name == name) is { Name: not null } wanted)
                return wanted.Position;

        // A reward sequence covers the lobby. It continues on any tap, which its only button, "Next", receives.
        bool isInLobby = Scenes.ActiveName == GameManager.main?.vBattleLobbySceneName;
        return isInLobby && buttons.TrueForAll(button => button.Name == "Next") ? Screen.Size / 2 : null;
    }

    /// <summary>The enabled buttons that nothing covers, in drawing order.</summary>
    private static List<(string Name, Vector2 Position)> _FindReachableButtons() =>
    [
        .. from element in UiInspector.GetForegroundElements()
           let button = element.Object.InParents<Button>()
           let position = element.ClippedBounds.Center
           where element.Graphic.IsTouchable && button is { Enabled: true }
               && UiInspector.HitTest(position) == element.Object
           select (button.Object.Name, position),
    ];

    /// <summary>Logs the server's verdict once for each match, for the process that launched this client.</summary>
    private void _LogResult(MatchingMgr? pMatching)
    {
        bool isShown = pMatching?.matchingState == MatchingMgr.MatchingState.GameEndEvent
            && GameManager.main.aGameMode != GameMode.Tutorial;
        if (isShown && !mHasLoggedResult
            && MatchResult.Read(GameSocketNetwork.main?.vResultInfo) is var (_, winner, loser))
            Logger.Log($"result: {winner.aAccountGuid} {winner.aHeight}m, {loser.aAccountGuid} {loser.aHeight}m");
        mHasLoggedResult = isShown;
    }
}
