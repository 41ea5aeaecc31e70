/*
 * Fills the profile tab from the entry at the current index. _SetInfoPanel runs when a character
 * is shown, during preload and after an upgrade, and takes the values from the character again on
 * each call. Ownership decides which objects are visible: a locked character shows the buy button
 * and lock icons, an owned one the upgrade button, upgrade count and accessory slots.
 */
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

// The profile tab.
public sealed partial class LobbyMenuCharacter
{
    public sealed class MenuCharacterInfoLockCharacter
    {
        public SceneObject vButtonBuy = null!;
        public SceneObject vIconCharacterLock = null!;
        public SceneObject vIconNameLock = null!;
    }

    public Image vNameTag = null!;
    public Text vCharacterName = null!;
    public Text vCharacterUpgrade = null!;
    public SceneObject vButtonUpgrade = null!;
    public SceneObject vUpgradeBtnAttentionIcon = null!;
    public readonly MenuCharacterInfoLockCharacter vInfoLockCharacter = new();
    public readonly MenuCharacterInfoUpgradeGauge vInfoUpgrade = new();
    public readonly MenuCharacterInfoSkill[] vInfoSkill = [new(), new()];
    public readonly MenuCharacterInfoRank vInfoRank = new();

    /// <summary>The descriptions of both skills.</summary>
    public SceneObject vToolTip = null!;

    public MenuCharacterAccessoryPanel vAccessory = null!;
    public CharacterMaxUpgradeInfo vMaxUpgradeInfo = null!;

    public void OnToolTip()
    {
        // Ignored on the upgrade tab. _SetInfoPanel closes the descriptions again, so they do not
        // stay open across a change of character.
        if (mTabType == TabType.Info)
            vToolTip.Active = !vToolTip.Active;
    }

    private void _SetInfoPanel()
    {
        var (character, isLocked) = aCurrentEntry;
        vToolTip.Active = false;
        vInfoLockCharacter.vButtonBuy.Active = isLocked;
        vInfoLockCharacter.vIconCharacterLock.Active = isLocked;
        vInfoLockCharacter.vIconNameLock.Active = isLocked;
        vButtonUpgrade.Active = !isLocked;

        vNameTag.Sprite = PvpLobbyCharacter.GetNameTag(character, !isLocked);
        vCharacterName.Localize(character.aLabelKey!);
        vCharacterUpgrade.Write($"<color=#FFC000FF>[+{character.aAllFactor}]</color>");
        vCharacterUpgrade.Object.Active = !isLocked;
        vInfoUpgrade.SetAllFactor(character.aAllFactor);
        vInfoSkill[0].Show(character, FactorType.SkillA);
        vInfoSkill[1].Show(character, FactorType.SkillB);
        vInfoRank.Show(character);

        // Activated before SetAccessory, which plays the first unlock effect only if the panel is
        // active in the hierarchy.
        vAccessory.Object.Active = !isLocked;
        vAccessory.SetAccessory(character);
        vMaxUpgradeInfo.Init(character);
        // Shown while an owned character still has upgrades to go.
        vMaxUpgradeInfo.SetMaxInfoActive(!isLocked && !character.aIsMaxLv);
    }
}
