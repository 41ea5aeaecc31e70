namespace Climbrace.Game.Tutorial;

/// <summary>Shows all characters, one after another. The clip beside it says in which of its pictures the next one appears, and when.</summary>
public sealed class TutorialIconSwitching : Component
{
    public Image targetImageA = null!;
    public Image targetImageB = null!;

    private readonly List<Sprite?> mPlayerSprites = [];
    private int mCurrentIndex;

    protected override void OnCreate()
    {
        this.CheckLinks([targetImageA, targetImageB]);
        foreach (var spec in VuzaCharacterSpecTable.get.aSpecs)
            mPlayerSprites.Add(AssetManager.get.Load<Sprite>(spec.aBaseCostumeSpec?.aIconAssetKey));
    }

    public void SetIcon(Image pTarget)
    {
        mCurrentIndex = (mCurrentIndex + 1) % mPlayerSprites.Count;
        pTarget.Sprite = mPlayerSprites[mCurrentIndex];
    }
}
