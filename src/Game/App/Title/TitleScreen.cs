/*
 * Runs the title screen. Taps go to the hero as hops to the nearest ledge, and its landing comes
 * back through _OnLand, which moves the star on if both are on the same ledge. A click on a card
 * goes through _OnChoose, which updates the strip and name, sends the hero off to change its skin
 * and stores the character for the race. mChosen holds the marked card, and mHasHopped remembers
 * the first tap, which ends the hint.
 */
using Climbrace.Game.Characters;

namespace Climbrace.Game.App;

/// <summary>The first screen: a character to play with, all others to choose from, language and sound. It is the area that the player taps.</summary>
public sealed class TitleScreen : Component, IPressable
{
    public const string cFoldState = "Fold";

    private const string cMusic = "Sounds0/BGM_LOADING";
    /// <summary>
    /// Integer division by this gives the number of the name tag: 30012 leads to name-tag-3.
    /// </summary>
    private const int cCostumesOfCharacter = 10_000; // numbers that a character's costumes share
    private const float cPanoramaWay = .25f, cPanoramaTime = .5f, cPanoramaHeight = 1280;

    public TitleHero vHero = null!;
    public TitleStar vStar = null!;
    public TitleLedge[] vLedges = [];
    public Image vPanorama = null!, vNameTag = null!;
    public LocalizingText vName = null!;
    public Animator vHint = null!;
    public ScrollView vStrip = null!;
    public RowList<CostumeCard> vCards = null!;
    public Image vMusicIcon = null!, vSoundIcon = null!;

    private CostumeCard? mChosen;
    private bool mHasHopped;

    /// <summary>
    /// The order matters: the cards must exist before _ShowChosen searches them, and that sets the
    /// skin from which Enter takes the voice. The star starts on the third ledge, so there must be
    /// at least three.
    /// </summary>
    protected override void OnCreate()
    {
        this.CheckLinks([vHero, vStar, vPanorama, vHint, vNameTag, vName, vStrip, vCards, vMusicIcon, vSoundIcon]);
        vStar.aLedge = vLedges[2];
        vHero.aOnLandDelegate = _OnLand;
        vStar.aOnCompleteDelegate = _OnComplete;
        vCards.Show(VuzaUpgradeCostumeSpecTable.get.aSpecs, (card, spec) => card.Show(spec, _OnChoose));
        _ShowChosen();
        vHero.Enter(vLedges[1]);
        _RefreshSound();
    }

    protected override void OnStart()
    {
        SoundManager.main?.PlayBgmResource(cMusic);
        // Nothing is chosen if no card has the stored character's label.
        if (mChosen is not null)
            vStrip.CenterOn(mChosen.Transform);
    }

    protected override void OnUpdate()
    {
        // It fills the tallest screen, and slides a little against the character.
        float scale = Math.Max(1, Transform.Rect!.Height / cPanoramaHeight), x = vPanorama.Transform.LocalPosition.X;
        // Heads for a quarter of the hero's offset on the other side: with the hero at 200, the
        // picture drifts towards -50. On a screen 1600 high it is scaled by 1.25.
        x += (vHero.Transform.LocalPosition.X * -cPanoramaWay - x) * (1 - MathF.Exp(-HostTime.Delta / cPanoramaTime));
        vPanorama.Transform.Place(new(x, 0, 0), Quaternion.Identity, new(scale));
    }

    void IPressable.OnPointerDown(Pointer pointer)
    {
        // The tap is converted into the space of the hero's parent, where the ledges' aTop can be
        // compared with it.
        if (!pointer.TryIntersect(vHero.Transform.Parent!, out var at))
            return;
        // Only the sideways distance counts; at equal distance the earlier ledge is kept.
        var nearest = vLedges[0];
        foreach (var ledge in vLedges)
            if (Math.Abs(ledge.aTop.X - at.X) < Math.Abs(nearest.aTop.X - at.X))
                nearest = ledge;
        vHero.Hop(nearest);
        if (mHasHopped)
            return;
        // From now on _OnLand no longer shows the hint.
        mHasHopped = true;
        vHint.Play(cFoldState);
    }

    public void OnClickMusic()
    {
        var sound = SoundManager.main!;
        // Switching back on restores the default volume, not the one set before.
        sound.SetMusicVolume(sound.aMusicVolume > 0 ? 0 : sound.vDefaultMusicVolume);
        _RefreshSound();
    }

    public void OnClickSound()
    {
        var sound = SoundManager.main!;
        sound.SetMasterVolume(sound.aMasterVolume > 0 ? 0 : sound.vDefaultMasterVolume);
        _RefreshSound();
    }

    private void _RefreshSound()
    {
        // Without a SoundManager the pattern fails and both icons show "off".
        vMusicIcon.Sprite = _Picture(SoundManager.main is { aMusicVolume: > 0 } ? "icon-music" : "icon-music-off");
        vSoundIcon.Sprite = _Picture(SoundManager.main is { aMasterVolume: > 0 } ? "icon-speaker" : "icon-speaker-off");
    }

    private static Sprite? _Picture(string pName) => Ui.SpriteAt("Common/" + pName);

    /// <summary>Whom the player has raced with before, or else the first one.</summary>
    private void _ShowChosen()
    {
        // Compares label keys, so the first card with the same label is taken, whatever its
        // costume. It bypasses _OnChoose, so the hero does not fly off and the stored character
        // stays as it is.
        string? label = GameManager.main.vUserData.aPlayerCharacter?.aLabelKey;
        foreach (var card in vCards.Object.AllInChildren<CostumeCard>())
            if (label is null || label == card.aSpec.aLabelKey)
            {
                _Choose(card);
                vHero.vFigure.aSkin = _SkinOf(card);
                return;
            }
    }

    /// <summary>
    /// Unmarks the old card before marking the new one, so that one frame at most is lit. At the
    /// first call there is no old card.
    /// </summary>
    private void _Choose(CostumeCard pCard)
    {
        mChosen?.aIsChosen = false;
        mChosen = pCard;
        mChosen.aIsChosen = true;
        vName.aKey = pCard.aSpec.aLabelKey;
        vNameTag.Sprite = _Picture($"name-tag-{pCard.aSpec.aSpecNo / cCostumesOfCharacter}");
    }

    /// <summary>
    /// Loads the costume's lobby prefab just to read the skin name from its rig.
    /// </summary>
    private static string _SkinOf(CostumeCard pCard) => AssetManager.get.Load<SceneObject>(pCard.aSpec.aLobbyPrefabAssetKey)!.Get<CharacterRig>()!.aSkin;

    private void _OnChoose(CostumeCard pCard)
    {
        // A click on the chosen card would otherwise send the hero up to change into the same
        // skin.
        if (pCard == mChosen)
            return;
        _Choose(pCard);
        vStrip.CenterOn(pCard.Transform);
        vHero.Become(_SkinOf(pCard));
        RaceLauncher.ChooseCharacter(pCard.aSpec);
    }

    private void _OnLand()
    {
        if (!mHasHopped)
            vHint.Object.Active = true;
        // The offset is at least 1 and the remainder wraps it round: with three ledges, the star
        // at index 2 and an offset of 1 give index 0.
        if (vHero.aLedge == vStar.aLedge)
            vStar.Catch(vLedges[(Array.IndexOf(vLedges, vStar.aLedge) + HostRandom.Range(1, vLedges.Length)) % vLedges.Length]);
    }

    private void _OnComplete()
    {
        vHero.vAnimator.SetTrigger("Action1");
        SoundManager.main?.PlayFxResource("Sounds0/FX_REWARD");
    }
}
