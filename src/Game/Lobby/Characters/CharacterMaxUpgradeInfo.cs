using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Lobby;

/// <summary>Shows what ten upgrades bring: the special costume and, the first time, a free draw.</summary>
public sealed class CharacterMaxUpgradeInfo : Component
{
    public SceneObject vRewardBG = null!;
    public Image vCostumeIcon = null!;
    public SceneObject vUpgradeReward = null!;

    protected override void OnCreate() => this.CheckLinks([vRewardBG, vCostumeIcon, vUpgradeReward]);

    public void Init(VuzaCharacter pCharacter)
    {
        vCostumeIcon.Sprite = Spawner.sGetCharacterIcon(pCharacter.aVuzaCharacterSpec.aSpecialCostumeSpec?.aIconName);
        vUpgradeReward.Active = !GameManager.main.vUserData.HasMaxLvCharacter();
    }

    public void SetMaxInfoActive(bool pActive) => vRewardBG.Active = pActive;
}
