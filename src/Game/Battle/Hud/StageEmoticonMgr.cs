using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// Sends and shows emoticons. The list opens automatically during a slow-motion pass, and bots react with
/// emoticons of their own. League matches have no emoticons.
/// </summary>
public sealed class StageEmoticonMgr : Component
{
    private const int cPlayerCount = 2;

    // Seconds from the landing after a pass until the list closes.
    private const double cEventSlowDelay = 1.5;

    // How far the controls move up for a player who is out, to clear the advertising banner.
    private const float cAboveBanner = 36;

    public StageUi_UGUI vStageUi = null!;
    public Animator vListAnim = null!;

    /// <summary>The templates. Their index is the value sent over the network.</summary>
    public StageEmoticonItem[] vArrEmoticonPrefab = [];

    /// <summary>The list and its button.</summary>
    public SceneObject onOffTarget = null!;

    public bool aIsOpen { get; private set; }

    /// <summary>Two views per player and emoticon: one above the character, one on the standings row.</summary>
    public Dictionary<(int Player, int Emoticon), StageEmoticonItem[]> aDictEmotionPool { get; } = [];

    private bool mIsEventSlowOpened;

    // The game time at which a list that a pass has opened closes; null until the player lands.
    private double? mEventSlowEndTime;

    private static bool aIsRanking => GameManager.main.aMatchMode == MatchMode.Ranking;

    protected override void OnCreate()
    {
        this.CheckLinks([vStageUi, vListAnim, onOffTarget]);
        if (aIsRanking)
            onOffTarget.Active = false;
    }

    /// <summary>Called once before the race, after all player views exist.</summary>
    public void PreCreatePrefabs()
    {
        if (aIsRanking)
            return;
        for (int player = 0; player < cPlayerCount; player++)
            for (int emoticon = 0; emoticon < vArrEmoticonPrefab.Length; emoticon++)
                aDictEmotionPool[(player, emoticon)] =
                [
                    SetTransformEmoticon(vStageUi.vPlayerHuds[player].vEmoticonRoot, emoticon),
                    SetTransformEmoticon(vStageUi.vPlayerHeightSliders[player].vEmoticonRoot, emoticon),
                ];
    }

    /// <summary>Creates a hidden view of an emoticon under a parent.</summary>
    public StageEmoticonItem SetTransformEmoticon(Transform pTrans, int pEmoticonIdx)
    {
        var item = Scenes.Instantiate(vArrEmoticonPrefab[pEmoticonIdx], pTrans);
        item.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        item.Object.Active = false;
        return item;
    }

    public void OnClickOpenEmoticonList()
    {
        aIsOpen = !aIsOpen;
        vListAnim.SetTrigger(aIsOpen ? "OpenEmoticon" : "CloseEmoticon");
    }

    public void MoveAboveBanner() => onOffTarget.Transform.Rect!.AnchoredPosition = new(0, cAboveBanner);

    /// <summary>Sends an emoticon and closes the list.</summary>
    public void OnClickEmoticon(int pIdx)
    {
        vStageUi.vStage.aVuzaProtocol.Input_Emoticon(pIdx);
        OnClickOpenEmoticonList();
        if (vStageUi.vStage.aControlPlayer is { } player)
            ShowEmoticon(player.aVuzaPlayer.aPlayerIdx, pIdx);
    }

    /// <summary>The indices may come from the network, so they are validated.</summary>
    public void ShowEmoticon(int pPlayerIdx, int pEmoticonIdx)
    {
        if (aIsRanking)
            return;
        if (!aDictEmotionPool.TryGetValue((pPlayerIdx, pEmoticonIdx), out var items))
        {
            Logger.LogError("Emoticon Error");
            return;
        }
        foreach (var item in items)
        {
            item.Object.Active = true;
            item.PlayEmoticon();
        }
    }

    protected override void OnUpdate()
    {
        if (HostTime.Now >= mEventSlowEndTime)
            _SetEventSlow(false);
    }

    /// <summary>Called with true when a slow-motion pass begins, and with false when the player lands.</summary>
    public void OnEventSlow(bool pIsOn)
    {
        if (aIsRanking)
            return;
        if (pIsOn)
            _SetEventSlow(true);
        else if (mIsEventSlowOpened)
            mEventSlowEndTime ??= HostTime.Now + cEventSlowDelay;
    }

    private void _SetEventSlow(bool pIsOn)
    {
        mIsEventSlowOpened = pIsOn;
        mEventSlowEndTime = null;
        if (aIsOpen != pIsOn)
            OnClickOpenEmoticonList();
    }

    /// <summary>Rolls a bot's reaction to an event. The result is local: each client rolls its own.</summary>
    public void CheckInvokeEmoticon(
        VuzaMatchingEmoticonSpec.InvokeType pType, VuzaPlayer pVuzaPlayer, VuzaPlayer? pControlPlayer)
    {
        if (aIsRanking || !pVuzaPlayer.aIsBot || !vStageUi.vStage.aVuzaProtocol.aIsNetworkOK)
            return;
        if (!GameManager.main.vUserData.IsClearTutorial())
            return;
        if (VuzaMatchingEmoticonTable.get.GetSpec(pType) is not { } spec)
            return;

        // A bot does not taunt a player who is out, and does not react once it is out itself.
        var mustBeRacing = pType switch
        {
            VuzaMatchingEmoticonSpec.InvokeType.BotGameOver => pControlPlayer,
            VuzaMatchingEmoticonSpec.InvokeType.UserGameOver => pVuzaPlayer,
            _ => null,
        };
        if (mustBeRacing is { aGameOverState: not VuzaPlayer.GameOverState.None })
            return;
        if (_RollPercent() <= spec.aInvokePercent && _RollEmoticon(spec) is >= 0 and var emoticon)
            Run(_ShowLater(spec, pVuzaPlayer.aPlayerIdx, emoticon));
    }

    private static int _RollPercent() => HostRandom.Range(0, 100);

    /// <summary>Tests each running sum of the weights with a fresh roll. Returns -1 if every roll misses.</summary>
    private static int _RollEmoticon(VuzaMatchingEmoticonSpec pSpec)
    {
        int sum = 0;
        for (int i = 0; i < pSpec.aEmoticonPercent.Length; i++)
        {
            sum += pSpec.aEmoticonPercent[i];
            if (pSpec.aEmoticonPercent[i] != 0 && _RollPercent() < sum)
                return i;
        }
        return -1;
    }

    private IEnumerator _ShowLater(VuzaMatchingEmoticonSpec pSpec, int pPlayerIdx, int pEmoticonIdx)
    {
        yield return new WaitReal(HostRandom.Range(pSpec.aMinTime, pSpec.aMaxTime) / 1000d);
        ShowEmoticon(pPlayerIdx, pEmoticonIdx);
    }
}
