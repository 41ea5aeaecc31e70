using Climbrace.Game.App;
using Climbrace.Game.Economy;
using static Climbrace.Game.Lobby.PvpButton;

namespace Climbrace.Game.Lobby;

/// <summary>The lobby's menu for drawing and crafting accessories. It is closed until a character can wear them.</summary>
public sealed class LobbyMenuAccGachaCraft : LobbyMenuPanel
{
    /// <summary>The names are also the animator's triggers.</summary>
    public enum Tab { Gacha, Craft, Closed }

    /// <summary>Shows the view of a tab. It starts closed whenever the menu is enabled.</summary>
    public Animator vAnimator = null!;

    // The contents and buttons of the tabs, indexed by tab. The closed view has neither.
    public SceneObject[] vTabContents = [];
    public Toggle[] vTabToggles = [];

    private Tab mCurrentTab;

    protected override void OnCreate() => this.CheckLinks([vAnimator]);

    protected override void OnEnable()
    {
        var game = GameManager.main;
        mCurrentTab = Tab.Closed;
        if (game.aLoseOffer == PvpButtonType.Accessory)
        {
            game.SetLoseOffer(PvpButtonType.Matching);
            OnSelectTab(Tab.Gacha);
        }
        else if (game.vUserData.HasMaxLvCharacter())
            OnSelectTab(Tab.Craft);
    }

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Accessory;

    /// <summary>The tab is active when this returns, so the caller can go on to set its filter.</summary>
    public void OnSelectTab(Tab pTab)
    {
        if (pTab == mCurrentTab)
            return;
        mCurrentTab = pTab;
        if (pTab != Tab.Closed)
            vTabToggles[(int)pTab].IsChecked = true;
        vAnimator.SetTrigger($"{pTab}");
        vAnimator.Advance(0);
    }

    /// <summary>Shows the craft tab with the accessories of a draw, also if the player went there while waiting.</summary>
    public void ShowDrawnAccessories()
    {
        OnSelectTab(Tab.Craft);
        if (AccCraftContentPanel.aRefreshAccList)
            vTabContents[(int)Tab.Craft].Get<AccCraftContentPanel>()!.FocusCharacter(0);
    }

    public static void OnClickCharUpgrade() => AccCraftContentPanel.GotoCharacterUpgrade(0, pImmediately: true);

    public static void OnEvalPopup() => ObjectUtil.InstantiateComponentObject<EvalPopup>(EvalPopup.cPath);
}
