namespace Climbrace.Game.App;

/// <summary>The loading scene's logo. It skips its intro once, when the story leads into the scene.</summary>
public sealed class StoryLoadingActor : Component
{
    public Animator loadingAnim = null!;

    /// <summary>
    /// The parts of the logo that have lettering, with their Chinese variants at the same indices. All three lists are
    /// empty as long as the logo looks the same in every language.
    /// </summary>
    public Image[] vLogoImages = [];

    public Sprite[] vChineseSimplifiedSprites = [];
    public Sprite[] vChineseTraditionalSprites = [];

    protected override void OnCreate() => this.CheckLinks([loadingAnim]);

    protected override void OnStart()
    {
        _LocalizeLogo();
        if (!Preferences.Has(StoryMgr.cIsEndStoryKey))
        {
            Preferences.SetInt(StoryMgr.cIsEndStoryKey, 1);
            return;
        }
        Logger.Log("Play");
        loadingAnim.SetTrigger("Play");
    }

    private void _LocalizeLogo()
    {
        var sprites = LocalizingTable.GetLocalizingLanguage() switch
        {
            nameof(LocalizingLanguage.ChineseSimplified) => vChineseSimplifiedSprites,
            nameof(LocalizingLanguage.ChineseTraditional) => vChineseTraditionalSprites,
            _ => [],
        };
        foreach (var (image, sprite) in vLogoImages.Zip(sprites))
        {
            image.Sprite = sprite;
            image.SetNativeSize();
        }
    }
}
