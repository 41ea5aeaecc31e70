namespace Climbrace.Game.Economy;

/// <summary>The badge that shows, during a race, which kind of accessory took effect.</summary>
public sealed class AccEffectFx : Component
{
    public SpriteRenderer vIcon = null!;
    public Sprite? vSpriteNecklace;
    public Sprite? vSpriteRing;

    /// <summary>Shown only for the highest grade.</summary>
    public SceneObject vLegendFx = null!;

    protected override void OnCreate() => this.CheckLinks([vIcon, vSpriteNecklace, vSpriteRing, vLegendFx]);

    public void UpdateFx(VuzaAccSpec pAccSpec)
    {
        vIcon.Sprite = pAccSpec.aPart == VuzaAccSpec.Parts.Necklace ? vSpriteNecklace : vSpriteRing;
        vLegendFx.Active = pAccSpec.aGrade == VuzaAccSpec.Grade.Grade_4;
    }
}
