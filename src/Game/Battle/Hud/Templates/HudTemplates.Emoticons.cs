/*
 * Builds the emoticon button with its list of choices, and the bubble shown for a chosen emoticon.
 * _Emoticons creates the manager first, because the prefabs, the list's buttons and the open
 * button all refer to it, and attaches it to the finished root last. An emoticon's index links its
 * button, its prefab and its sprite folder.
 */
using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

// The emoticons, their list and its button.
public static partial class HudTemplates
{
    private const int cEmoticonCount = 5;

    private static StageEmoticonMgr _Emoticons(StageUi_UGUI pUi)
    {
        var manager = pUi.vEmoticonMgr = new() { vStageUi = pUi };
        // Prefab i belongs to button i. Both loops run to cEmoticonCount, so a click passes an
        // index from 0 to 4 that exists here.
        manager.vArrEmoticonPrefab = Ui.Repeat(cEmoticonCount, i => Templates.Build(() => Emoticon(i)));
        var list = Ui.Image("List", "Common/toast", 528, 88, Ui.Repeat(cEmoticonCount, i => _EmoticonButton(manager, i)))
            .Touchable().Pivot(0, .5f).Anchor(0, 0).At(24, 202);
        manager.onOffTarget = Ui.Group("Target",
            list,
            Ui.Image("Lit", "Common/highlight-round").Scaled(.8f).Anchor(0, 0).At(68, 112),
            Widgets.Button("Open", "Emoticons/list", manager.OnClickOpenEmoticonList).Anchor(0, 0).At(68, 112));

        // The emoticons are hidden during the close-up of the player's own death.
        manager.onOffTarget.Stretch().With(new HudFader(() =>
            pUi is { aIsGiveUpBoxOpen: false, vTouchInputPanel.Active: false }
            && pUi.vStage is
            {
                // Without a control player the pattern fails and the emoticons stay hidden. A dead
                // player gets them back once aViewPlayer is someone else.
                aVuzaProtocol.aGameState: StageProtocol.GameState.AllReady or StageProtocol.GameState.Play,
                aControlPlayer: { } player,
            }
            && (!player.isDead || pUi.vStage.aViewPlayer != player),
            () => pUi.aIsPlayerAtTheBottom));

        // Real time, because the list opens during slow motion.
        var root = Ui.Group("Emoticons", manager.onOffTarget).Stretch();
        manager.vListAnim = root.With(new Animator(HudClips.EmoticonList) { UsesUnscaledTime = true });
        return root.With(manager);
    }

    /// <summary>
    /// Integer division makes the middle index 2, so the buttons stand at x = -200, -100, 0, 100
    /// and 200.
    /// </summary>
    private static Button _EmoticonButton(StageEmoticonMgr pManager, int pIdx) =>
        Ui.TouchArea($"Emoticon{pIdx}", 100, 88, Ui.Image("Face", _EmoticonSprite(pIdx, "rest")).Scaled(.52f))
            .At((pIdx - cEmoticonCount / 2) * 100, 0).With(new Button(() => pManager.OnClickEmoticon(pIdx)));

    public static StageEmoticonItem Emoticon(int pIdx)
    {
        var item = new StageEmoticonItem();
        var root = Ui.Group($"Emoticon{pIdx}", Ui.Group("Bubble",
            Ui.Image("Back", "Emoticons/bubble"),
            Ui.Image("Rest", _EmoticonSprite(pIdx, "rest")).Scaled(.86f),
            Ui.Group("Act",
                Ui.Image("Face", _EmoticonSprite(pIdx, "act")).Scaled(.86f),
                Ui.Image("Fx", _EmoticonSprite(pIdx, "fx")).Scaled(.86f)).Inactive()));
        item.vEmoticonAnim = root.With(new Animator(HudClips.Emoticon));
        return root.With(item);
    }

    /// <summary>
    /// Index 3 with "act" gives "Emoticons/emoticon_03/act".
    /// </summary>
    private static string _EmoticonSprite(int pIdx, string pPart) => $"Emoticons/emoticon_{pIdx:D2}/{pPart}";
}
