/*
 * Fills the tip once, on creation: the stage from the selected map, then both cards from the
 * opponent's JSON, whose "startpos" is the opponent's seat. Later, UpdateReadyStatus passes
 * readiness on to the card of a seat and ignores an index that has no card.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;

namespace Climbrace.Game.Matching;

/// <summary>The loading tip before an online match. It shows who plays whom, and who is ready.</summary>
public sealed class AsyncMatchReadyTip : AsyncLoadingTip
{
    /// <summary>The players' panels, by seat.</summary>
    public MatchReadyUserInfo[] vUserInfo = [];

    public Image vBackground = null!;
    public Text vStageName = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vBackground, vStageName]);
        var map = GameManager.main.vUserData.aStageVuzaMapSpec;
        vBackground.Sprite = AssetManager.get.Load<Sprite>(map.aMatchBGKey);
        vStageName.Localize(map.aLabelKey);

        var opponent = Json.ParseObject(GameSocketNetwork.main?.vOtherInfo ?? "");
        // Without opponent data or "startpos" the opponent gets seat 0 and the local player card 1
        // - 0 = 1.
        int seat = opponent?.GetInt("startpos", defaultValue: 0) ?? 0;
        // Another number would index outside the two cards below.
        if (seat is not (0 or 1))
        {
            Logger.LogError($"there is no seat {seat}");
            seat = 0;
        }
        vUserInfo[1 - seat].SetUserInfo(PlayerIdentity.aLocalPlayer);
        vUserInfo[seat].SetUserInfo(PlayerIdentity.OfOpponent(opponent));
    }

    public override void UpdateReadyStatus(int pIndex, bool pIsReady) =>
        vUserInfo.ElementAtOrDefault(pIndex)?.UpdateReadyStatus(pIsReady);
}
