namespace Climbrace.Game.Tutorial;

/// <summary>Cycles through the character icons. Events of the object's clip choose the image and the timing.</summary>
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
