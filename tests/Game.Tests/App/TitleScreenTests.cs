/*
 * Plays the title screen as a user would, by taps and by its language dropdown, and checks the
 * character, its name and the stored choice. xUnit creates the class anew for each test, so each
 * one gets a fresh host and a newly loaded scene and disposes of the host afterwards. The
 * constructor runs two seconds before it looks for the screen.
 */
using Climbrace.Game.App;
using Climbrace.Game.Characters;

namespace Climbrace.Game.Tests.App;

public sealed class TitleScreenTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly TitleScreen _screen;

    public TitleScreenTests()
    {
        Scenes.Load("Title");
        _host.Run(2);
        _screen = Scenes.FindOfType<TitleScreen>()!;
    }

    [Fact]
    public void TheCharacterHopsToTheTappedLedgeAndCatchesTheStar()
    {
        var goal = _screen.vStar.aLedge;
        var at = _host.PixelOf(goal);
        // The tap has the ledge's X but lies 300 pixels away from it in Y, so the hop has to find
        // the ledge without a direct hit.
        _host.PointerDown(at.X, at.Y + 300);
        _host.PointerUp(at.X, at.Y + 300);
        _host.Run(1.2);

        Assert.Equal(_host.PixelOf(goal).X, _host.PixelOf(_screen.vHero).X, 1f);
        Assert.Equal(_host.PixelOf(goal).Y, _host.PixelOf(_screen.vHero).Y, 1f);
        // A caught star moves on to another ledge, which is why the goal was remembered before the
        // tap.
        Assert.NotEqual(goal, _screen.vStar.aLedge);
        Assert.Contains(_host.Sounds, sound => sound.Clip == "FX_COMBO_01");
    }

    [Fact]
    public void AChosenCharacterTakesThePlaceOfTheOldAndRaces()
    {
        _host.Tap(_screen.vCards.Object.AllInChildren<CostumeCard>()[3]);
        _host.Run(2);
        IsSuperHopper(_screen);
        var racer = GameManager.main.vUserData.aPlayerCharacter;
        Assert.Equal((2001, true), (racer.aCharNumber, racer.aIsMaxLv));

        Scenes.Load("Matching"); // as after a race
        _host.Step();
        // The Matching scene has a title screen too. It must be looked up again, since _screen
        // belongs to the scene that was left.
        IsSuperHopper(Scenes.FindOfType<TitleScreen>()!);

        static void IsSuperHopper(TitleScreen screen)
        {
            Assert.Equal("Hopper_2", screen.vHero.Object.Get<CharacterRig>()!.aSkin);
            Assert.Equal("Super Hopper", $"{screen.vName.vText!.Value}");
        }
    }

    [Fact]
    public void AnotherLanguageIsSeenAtOnceAndKept()
    {
        // No frame runs before the checks, so setting the value has to change the label and the
        // stored language at once.
        Scenes.FindOfType<LanguageDropdown>()!.vDropdown.Value = (int)LocalizingLanguage.Japanese;
        Assert.Equal("ランナー", $"{_screen.vName.vText!.Value}");
        Assert.Equal("Japanese", LocalizingTable.GetLocalizingLanguage());
    }

    public void Dispose() => _host.Dispose();
}
