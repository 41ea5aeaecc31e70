/*
 * Turns what the player does outside a match into analytics events. Each method builds an action
 * string, often around an id, and hands it with a category to _LogEvent. Quest, achievement and
 * first purchase events also carry a play or day count as their value; plays are counted by
 * LogCharacterUsage, among the match events. The only state written here is the preference that
 * marks the first purchase as reported.
 */
namespace Climbrace.Game.Services;

// Events of the lobby: quests, purchases, free rewards and friends.
public sealed partial class GameAnalytics
{
    public void LogStageRepeatClear(int pQuestID) =>
        _LogEvent(vPvPQuest_Clear_Stage_RepeatCount, $"StageRepeatCount_{pQuestID}:");

    /// <summary>
    /// Uses today's plays from the preferences, not the aPlayCount that the achievement and
    /// purchase events send.
    /// </summary>
    public void LogQuestClearTodayPlayCount(int pQuestID)
    {
        string action = $"Quest_Clear_PlayCount_{pQuestID}";
        int plays = Preferences.GetInt(cTodayPlayCountPrefKey);
        _LogEvent(vPvPQuest_Clear_Progress_ByPlay, action, plays);
        Logger.Log($"{action} {plays}");
    }

    /// <summary>
    /// Sends the same action under two categories, so that one achievement can be read both against
    /// plays and against days.
    /// </summary>
    public void LogAchievementClear(int pAchievementID)
    {
        _LogEvent(vPvPAchievement_Clear_ID_ByPlay, $"AchievementClear_{pAchievementID}:", aPlayCount);
        _LogEvent(vPvPAchievement_Clear_ID_ByDay, $"AchievementClear_{pAchievementID}:", aDayCount);
    }

    /// <summary>Reports the first purchase, only once per installation.</summary>
    public void LogFirstPurchase()
    {
        if (Preferences.GetInt(cFirstPurchasePrefKey) != 0)
            return;
        _LogEvent(vPvPShop_FirstPurchase_ByPlay, "FirstPurchase:", aPlayCount);
        _LogEvent(vPvPShop_FirstPurchase_ByDay, "FirstPurchase:", aDayCount);
        // Set last, so that if sending either event throws, the next purchase is still reported as
        // the first.
        Preferences.SetInt(cFirstPurchasePrefKey, 1);
    }

    public void LogPurchaseItem(string pItemName) => _LogEvent(vPvPShop_Purchase_ID_Count, $"PurchaseID_{pItemName}:");

    public void LogShopItem(VuzaShopItemSpec pShopItemSpec) =>
        _LogEvent(vShopItemCategory, $"{vShopItemActionPrefix}{pShopItemSpec.aItemIdx}_{pShopItemSpec.aItemType}");

    /// <summary>
    /// Both outcomes go to the one category, whose name mentions only closing; the action tells a
    /// purchase from a dismissal.
    /// </summary>
    public void LogSpecialOfferPopup(bool pIsClose) =>
        _LogEvent(vPvPShop_CloseOfferPopupCount, pIsClose ? "Popup_Close:" : "Popup_Buy:");

    public void LogUseGacha(int pID) => _LogEvent(vPvPAccessory_Gacha_ID_Count, $"GachaID_{pID}");

    public void LogAccEquipPath(string pPath) => _LogEvent(vPvPAccessory_EquipPath, pPath);

    public void LogFreeGoldPathShop() => _LogEvent(vPvPFreeGold_Path, vPvPFreeGold_Path_Shop);

    /// <summary>
    /// Nothing separates the id from the state: id 3 with state "Open" ends in "_3Open", so a
    /// caller that wants a separator puts it into pState.
    /// </summary>
    public void LogFreeGoldPathTreasureBox(int pID, string pState) =>
        _LogEvent(vPvPFreeGold_Path, $"{vPvPFreeGold_Path_TreasureBox}_{pID}{pState}");

    public void LogFreeGoldPathAdReward(string pType) => _LogEvent(vPvPFreeGold_Path, $"{vPvPFreeGold_Path_AdVideo}_{pType}");

    public void LogFreeGoldPathFreeCharge() => _LogEvent(vPvPFreeGold_Path, vPvPFreeGold_Path_FreeCharge);

    public void LogFreeDiamondPathOfferWall() => _LogEvent(vPvPFreeDiamond_Path, vPvPFreeDiamond_Path_Offerwall);

    public void LogFreeDiamondPathRanking() => _LogEvent(vPvPFreeDiamond_Path, vPvPFreeDiamond_Path_Ranking_Reward);

    public void LogFaceBookFirstLogin() => _LogEvent(vPvPFaceBookCategory, vPvPFaceBookFirstLoginAction);

    public void LogFaceBookFeedShare() => _LogEvent(vPvPFaceBookCategory, vPvPFaceBookFeedShareAction);

    public void LogFriendMatch() => _LogEvent(vPvPFriend_FriendlyMatch_Count, "FriendMatchCount:");

    public void LogFriendInvite() => _LogEvent(vPvPFriend_Invite_Count, "FriendInviteCount:");

    public void LogEvalPopupClick() => _LogEvent(vPvPRatePopup_Click_Count, "RatePopupClick:");

    public void LogDodoRuvaButtonEvent() =>
        _LogEvent(vDodoRuvaButtonCategory, $"{vDodoRuvaButtonActionPrefix}_{vDodoRuvaButtonEventPostfix}");

    /// <summary>
    /// Takes the scene that is active at the moment of the call, so call it before any scene
    /// change.
    /// </summary>
    public void LogGameQuitScene() => _LogEvent(vPvPGameQuit_Scene_State, $"SceneName:{_GetLogSceneName(Scenes.ActiveName)}");
}
