/*
 * Checks how DownloadProfileImage loads a portrait over the test wire: sharing, caching, failure,
 * reuse and inactivity. Tests queue a fault before Show starts the request, then run the world
 * until the image reports that it is done. Being done does not mean success, so the outcome is
 * read from the sprite's name.
 */
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.Tests.Services;

public sealed class ProfileImageTests : IDisposable
{
    private const string First = "portrait_bot_1";
    private const string FirstRequest = $"portrait/{First}.png";

    private readonly TestWorld _world = TestWorld.Start();

    public ProfileImageTests() => _world.Client.LogIn();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ImagesOfOnePlayerShareOneDownloadAndLaterOnesUseTheCache()
    {
        DownloadProfileImage[] images = [Show(First), Show(First)];
        // No time has run yet, so both still show the default.
        Assert.DoesNotContain(images, IsDownloaded);

        _world.RunUntil(() => images.All(image => image.aIsDone));

        // The third image is shown here without running the world again, so its portrait has to
        // come from the cache at once.
        Assert.All([.. images, Show(First)], image => Assert.True(IsDownloaded(image)));
        Assert.Equal(1, _world.Wire.Count(FirstRequest));
    }

    [Theory]
    [InlineData("status")]
    [InlineData("garbage")]
    [InlineData("silence")]
    public void AFailedDownloadKeepsTheDefaultAndIsTriedAgainLater(string fault)
    {
        // Must be queued before Show, which starts the request. It applies to one request, so the
        // second image's attempt goes through.
        _world.Wire.Next(FirstRequest, fault switch { "status" => Fault.Status(500), "garbage" => Fault.Body("x"), _ => Fault.Silence });

        var failed = Show(First);
        _world.RunUntil(() => failed.aIsDone);
        var second = Show(First);
        _world.RunUntil(() => second.aIsDone);

        Assert.Equal((false, true), (IsDownloaded(failed), IsDownloaded(second)));
    }

    [Fact]
    public void AFailureThatNoImageWaitedForIsNotPassedOnToTheNext()
    {
        _world.Wire.Next(FirstRequest, Fault.Status(500));
        // The image gives up at once, and the run below lets the failure arrive while nobody waits
        // for it.
        Show(First).StopProfileData();
        _world.Run(1);

        var second = Show(First);
        _world.RunUntil(() => second.aIsDone);

        Assert.True(IsDownloaded(second));
    }

    [Fact]
    public void AReusedRowNeverShowsTheLatePortraitOfItsFormerPlayer()
    {
        _world.Wire.Next(FirstRequest, Fault.Delay(1));
        var image = Show(First);

        // The row is reassigned to a guest without a profile while the first reply is still under
        // way; the run of 2 outlasts the delay of 1, so that reply has had time to arrive.
        image.SetProfileData("", PLATFORM_TYPE.GUEST, "");
        _world.Run(2);

        Assert.False(IsDownloaded(image));
    }

    [Fact]
    public void ARequestSurvivesTheImageBeingInactive()
    {
        var image = Show(First);
        // Time passes while the object is inactive; the request must still complete once it is
        // active again.
        image.Object.Active = false;
        _world.Run(1);

        image.Object.Active = true;
        _world.RunUntil(() => image.aIsDone);

        Assert.True(IsDownloaded(image));
    }

    private static bool IsDownloaded(DownloadProfileImage image) => image.vPortrait.Sprite!.Name != "portrait_default";

    /// <summary>
    /// Builds a fresh image with the default sprite and places it in the scene before requesting
    /// the bot's portrait.
    /// </summary>
    private static DownloadProfileImage Show(string profile)
    {
        var image = Scenes.Place(Ui.Image("Face", "Profile/portrait_default").With(new DownloadProfileImage()));
        image.SetProfileData("1", PLATFORM_TYPE.BOT, profile);
        return image;
    }
}
