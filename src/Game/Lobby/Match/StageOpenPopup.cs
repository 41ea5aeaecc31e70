/*
 * Presents an opened stage and claims its reward when the player closes it. Init must run before
 * the first tap, since the claim reads the map spec stored there. OnClickDestroy only sends the
 * request. The reply updates gold and channel data, plays the reward effect and closes the popup
 * after a delay, while an error closes it at once.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Protocol;

namespace Climbrace.Game.Lobby;

/// <summary>
/// Announces a newly opened stage. Closing it claims the opening reward and resumes the alarm bus, which its opener
/// has paused.
/// </summary>
public sealed class StageOpenPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_StageOpen";

    /// <summary>
    /// Limits only the count given to the effect. For a reward of 500 the effect gets 30, while the
    /// player's gold still rises by 500.
    /// </summary>
    private const int cMaxShownReward = 30;
    private const double cRewardTime = 1.4;

    public Text vTextGoldAmount = null!;
    public Text vTextChannel = null!;
    public Transform vModelRoot = null!;

    public VuzaMapSpec aVuzaMapSpec { get; private set; } = null!;

    /// <summary>Whether the claim has been sent.</summary>
    public bool aReceived { get; private set; }

    /// <summary>The matching scene that opened the popup; null if the lobby did.</summary>
    public MatchingMgr? aMatchingMgr { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vTextGoldAmount, vTextChannel, vModelRoot]);

    public void Init(VuzaMapSpec pVuzaMapSpec)
    {
        aReceived = false;
        aVuzaMapSpec = pVuzaMapSpec;
        vTextGoldAmount.Write($"{pVuzaMapSpec.aOpenRewardValue:N0}");
        vTextChannel.Localize("Popup_Channel_Open_Desc", new TextKey(pVuzaMapSpec.aLabelKey));
        Spawner.sSpawnObject(pVuzaMapSpec.aLobbyStageKey, vModelRoot);
        aMatchingMgr = Scenes.FindOfType<MatchingMgr>();
        // Comes after the model has been spawned, so that the recursive change reaches the model
        // too.
        if (aMatchingMgr is not null)
            ObjectUtil.ChangeLayersRecursively(Transform, RenderLayer.cMatchUi);
    }

    public override void OnClickDestroy()
    {
        Logger.Log($"OnClickDestroy - {this}");
        // The popup stays open until the reply arrives, so further taps are possible and must not
        // send a second claim.
        if (aReceived)
            return;
        aReceived = true;
        GameManager.main.vHttpNetwork.Request_ChannelOpen(aVuzaMapSpec.aSpecNo - 1, _OnReply);
    }

    private void _OnReply(ERRCODE pError, JsonObject pReply)
    {
        if (pError != GameNetworkProtocol.cERROR_SUCCESS)
        {
            _Close();
            return;
        }

        var user = GameManager.main.vUserData;
        int reward = pReply.GetInt("addgold");
        Logger.Log($"Request_ChannelOpen - reward gold -{reward} - {pReply.GetInt("gold")}");
        int startCount = user.aGold;
        user.ChangeGold(reward);
        user.UpdateChannelData(pReply.GetObject("channel"));
        user.SetPlayerVuzaMapOpenChannel(aVuzaMapSpec);
        // The user data is updated before this check, so the reward and the opened channel are
        // kept even if the popup is gone by now.
        if (IsDestroyed)
            return;

        RewardEffect.ShowRewardffect(startCount, Math.Min(cMaxShownReward, reward), GIFT_TYPE.GOLD);
        RunLater(_Close, cRewardTime);
    }

    private void _Close()
    {
        GameManager.main.vGameAlarm.ExecutePause(false);
        // Calls the base method, because this class's own override would return early once the
        // claim has been sent.
        base.OnClickDestroy();
        aMatchingMgr.Alive()?.CloseStageOpenPopup();
    }
}
