/*
 * Checks whom the simulated Facebook serves, and how it fails when its user file is missing or
 * malformed.
 */
using Climbrace.Backend.Platform;

namespace Climbrace.Backend.Tests.Requests;

public class SimulatedFacebookTests : RequestTests
{
    /// <summary>
    /// The portrait is the one case that succeeds without loopback. The same login gives 404 from
    /// elsewhere and 200 from loopback, where a missing user is 400 and an unknown one 404.
    /// </summary>
    [Theory]
    [InlineData("GET", "users", "", false, 404)]
    [InlineData("POST", "login", "user=9001", false, 404)]
    [InlineData("POST", "login", "user=9001", true, 200)]
    [InlineData("POST", "login", "user=1", true, 404)]
    [InlineData("POST", "login", "", true, 400)]
    [InlineData("POST", "me/friends", "access_token=guessed", true, 400)]
    [InlineData("GET", "9004/picture?type=square", "", false, 200)]
    [InlineData("GET", "../picture", "", true, 404)]
    public void OnlyKnownUsersAreServedAndOtherMachinesOnlyGetPortraits(
        string method, string path, string body, bool isLoopback, int status)
    {
        var reply = Server.Servers.Handle(new(method, $"/facebook/{path}", body) { IsLoopback = isLoopback });

        Assert.Equal(status, reply.Status);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("[{")]
    public void AnUnusableUserFileIsNamed(string? text)
    {
        // A scope of its own keeps the replaced content files away from the globals that the
        // server fixture has entered.
        using var globals = new GlobalSet().Enter();
        ContentFiles.Current = text is null ? new() : new ContentFiles().With("Web/facebook/users", text);

        var ex = Assert.Throws<InvalidDataException>(() => new SimulatedFacebook());

        Assert.Contains("Web/facebook/users.json", ex.Message);
    }
}
