using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// The small pictures that players send each other. Their list opens by itself while climbers pass each other; bots answer
/// with some of their own. A league's match has none.
/// </summary>
public sealed class StageEmoticonMgr : Component
{
    private const int cPlayerCount = 2;

    // So long the list stays open after a pass, in seconds.
    private const double cEventSlowDelay = 1.5;

    public StageUi_UGUI vStageUi = null!;
    public Animator vListAnim = null!;

    /// <summary>Templates; their numbers are what is sent.</summary>
    public StageEmoticonItem[] vArrEmoticonPrefab = [];

    /// <summary>The list and its button.</summary>
    public SceneObject onOffTarget = null!;

    public bool aIsOpen { get; private set; }

    /// <summary>By player and emoticon: one over his head, one beside his place on the ladder.</summary>
    public Dictionary<(int Player, int Emoticon), StageEmoticonItem[]> aDictEmotionPool { get; } = [];

    private bool mIsEventSlowOpened;

    private static bool aIsRanking => GameManager.main.aMatchMode == MatchMode.Ranking;

    protected override void OnCreate()
    {
        this.CheckLinks([vStageUi, vListAnim, onOffTarget]);
        if (aIsRanking)
            onOffTarget.Active = false;
    }

    /// <summary>Called once before the race, when the views of all players are there.</summary>
    public void PreCreatePrefabs()
    {
        if (aIsRanking)
            return;
        for (int player = 0; player < cPlayerCount; player++)
            for (int emoticon = 0; emoticon < vArrEmoticonPrefab.Length; emoticon++)
                aDictEmotionPool[(player, emoticon)] =
                [
                    _Create(emoticon, vStageUi.vPlayerHuds[player].vEmoticonRoot),
                    _Create(emoticon, vStageUi.vPlayerHeightSliders[player].vEmoticonRoot),
                ];
    }

    private StageEmoticonItem _Create(int pEmoticonIdx, Transform pParent)
    {
        var item = Scenes.Instantiate(vArrEmoticonPrefab[pEmoticonIdx], pParent);
        item.Transform.Place(Vector3.Zero, Quaternion.Identity, Vector3.One);
        item.Object.Active = false;
        return item;
    }

    public void OnClickOpenEmoticonList()
    {
        aIsOpen = !aIsOpen;
        vListAnim.SetTrigger(aIsOpen ? "OpenEmoticon" : "CloseEmoticon");
    }

    /// <summary>Sends one, which closes the list.</summary>
    public void OnClickEmoticon(int pIdx)
    {
        vStageUi.vStage.aVuzaProtocol.Input_Emoticon(pIdx);
        OnClickOpenEmoticonList();
        if (vStageUi.vStage.aControlPlayer is { } player)
            ShowEmoticon(player.aVuzaPlayer.aPlayerIdx, pIdx);
    }

    /// <summary>Also called when one of another player arrives. Both numbers come from the network then.</summary>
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

    /// <summary>Climbers pass each other in slow motion; or the player has landed after it.</summary>
    public void OnEventSlow(bool pIsOn)
    {
        if (!aIsRanking)
            Run(_OnEventSlow(pIsOn));
    }

    private IEnumerator _OnEventSlow(bool pIsOn)
    {
        if (!pIsOn)
            yield return new Wait(cEventSlowDelay);
        if (!pIsOn && !mIsEventSlowOpened)
            yield break;
        mIsEventSlowOpened = pIsOn;
        if (aIsOpen != pIsOn)
            OnClickOpenEmoticonList();
    }

    /// <summary>Called for each bot when something has happened that it may answer. Other clients draw their own answers.</summary>
    public void CheckInvokeEmoticon(VuzaMatchingEmoticonSpec.InvokeType pType, VuzaPlayer pVuzaPlayer, VuzaPlayer? pControlPlayer)
    {
        if (aIsRanking || !pVuzaPlayer.aIsBot || !vStageUi.vStage.aVuzaProtocol.aIsNetworkOK || !GameManager.main.vUserData.IsClearTutorial())
            return;
        if (VuzaMatchingEmoticonTable.get.GetSpec(pType) is not { } spec)
            return;

        // Nobody laughs at whoever is out, nor from beyond.
        if (pType == VuzaMatchingEmoticonSpec.InvokeType.BotGameOver && pControlPlayer is { aGameOverState: not VuzaPlayer.GameOverState.None })
            return;
        if (pType == VuzaMatchingEmoticonSpec.InvokeType.UserGameOver && pVuzaPlayer.aGameOverState != VuzaPlayer.GameOverState.None)
            return;
        if (_Draw100() <= spec.aInvokePercent && _DrawEmoticon(spec) is >= 0 and var emoticon)
            Run(_ShowLater(spec, pVuzaPlayer.aPlayerIdx, emoticon));
    }

    private static int _Draw100() => HostRandom.Range(0, 100);

    /// <summary>A new draw for each: with the chances 30, 30 and 40 the last one is not missed. -1 when none was hit.</summary>
    private static int _DrawEmoticon(VuzaMatchingEmoticonSpec pSpec)
    {
        int sum = 0;
        for (int i = 0; i < pSpec.aEmoticonPercent.Length; i++)
        {
            sum += pSpec.aEmoticonPercent[i];
            if (pSpec.aEmoticonPercent[i] != 0 && _Draw100() < sum)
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
