using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Social;
using Climbrace.Kit.Screens;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// Now and then presses a control of the lobby or its popups once. If it looks usable, the press must change something on
/// the screen or ask something of a server or the system.
/// </summary>
internal sealed class PressCheck(MonkeyPlayer player) : MonkeyCheck(player)
{
    private readonly record struct Look(object? Content, Vector2 Center, Vector2 Size, int Opacity);

    private const int MovesPerPress = 3;
    private const double SettleSeconds = 1.2; // a new page turns and then pops in its parts
    private const double CompareSeconds = .4;

    /// <summary>The pauses between looks at the effect. The short ones catch a tile that only shakes.</summary>
    private static readonly double[] EffectSeconds = [.07, .1, .5, .7];

    private bool IsSteady => Client.IsInLobby && Client.IsLobbyIdle && Client.Wire.IsIdle;

    private int CallCount => Client.Wire.Calls.Count + Client.Host.ProcessCalls.Count;

    public override void AfterMove()
    {
        if (!IsSteady || Player.Random.Next(MovesPerPress) > 0)
            return;
        Player.Tester.Wait(SettleSeconds);
        var earlier = GetLooks();
        Player.Tester.Wait(CompareSeconds);
        var foreground = UiInspector.GetForegroundElements();
        var controls = UiControl.FindAll(foreground)
            .FindAll(control => control.GetUnusableReason(foreground) is null && !IsInert(control));
        if (IsSteady && controls.Count > 0)
            Press(Player.Tester.Choose(controls), earlier);
    }

    private void Press(UiControl control, Dictionary<Graphic, Look> earlier)
    {
        string path = control.Object.Path;
        int calls = CallCount;
        var before = GetLooks();
        // The effect may be a movement, which cannot be told from that of a list that is still scrolling.
        if (control.Object.Get<Graphic>() is { } graphic
            && earlier.TryGetValue(graphic, out var previous) && previous.Center != before.GetValueOrDefault(graphic).Center)
        {
            return;
        }
        Client.Driver.Tap(control.FindTapPosition()!.Value);

        foreach (double seconds in EffectSeconds)
        {
            Player.Tester.Wait(seconds);
            var after = GetLooks();
            if (CallCount != calls || Input.Keyboard is not null || after.Count != before.Count
                || before.Any(entry => earlier.TryGetValue(entry.Key, out var look)
                    && HasChanged(look, entry.Value, after.GetValueOrDefault(entry.Key))))
                return;
        }
        throw Player.CreateFailure($"{path} looks usable, but pressing it does nothing");
    }

    /// <summary>Compares only what was steady before the press. A mark that pulsates can still move.</summary>
    private static bool HasChanged(Look earlier, Look before, Look after) =>
        Equals(earlier.Content, before.Content) && !Equals(before.Content, after.Content)
        || earlier.Center == before.Center && before.Center != after.Center
        || earlier.Size == before.Size && before.Size != after.Size
        || earlier.Opacity == before.Opacity && before.Opacity != after.Opacity;

    /// <summary>Whether a press rightly changes nothing, mostly because the control's choice is selected already.</summary>
    private static bool IsInert(UiControl control) => control.Handler switch
    {
        Toggle toggle => toggle.Group is not null && toggle.IsChecked,
        PvpButtonUnder tab => tab.index == PVPLobbyMgr.sMain!.aCurrentActiveUnderButton,
        ScrollBar or Slider => true,
        _ when control.Object.Get<LobbyCharacterSelectItem>() is { } icon => icon.vSelectEffect.Object.Active,
        // A guide and a reward stay until they can have been seen.
        _ when control.Object.InParents<FriendCounsel>() is not null
            || control.Object.InParents<BoxRewardOpenMgr>() is not null => true,
        _ => control.Object.Name switch
        {
            "GoldField" or "CashField" => PVPLobbyMgr.sMain!.GetCurrentMenuName() == "Shop",
            "Reset" => true, // the accessory filter may be at its defaults
            "Share" => control.Object.InParents<FriendListPopup>() is { vCopiedNotice.Active: true },
            "Side" or "Explain" => true, // invisible, with nothing to show if there is no such character or accessory
            _ => false,
        },
    };

    private static Dictionary<Graphic, Look> GetLooks() =>
        UiInspector.GetElements().Where(element => element.IsVisible).ToDictionary(
            element => element.Graphic,
            element => new Look(
                element.Graphic is Image image ? image.Sprite : element.DisplayText,
                Vector2.Round(element.Bounds.Center),
                Vector2.Round(element.Bounds.Size),
                (int)(element.Opacity * 10)));
}
