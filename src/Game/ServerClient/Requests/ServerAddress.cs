using Climbrace.Game.App;

namespace Climbrace.Game.ServerClient;

/// <summary>Maps the URLs in sheets, settings and replies to the backend that this client uses.</summary>
public static class ServerAddress
{
    /// <summary>The prefix of every URL of ours in the sheets and settings.</summary>
    public const string cDefault = "http://127.0.0.1:38400/";

    /// <summary>
    /// Replaces <see cref="cDefault"/> with the server in use, once that is known. Other URLs are unchanged.
    /// </summary>
    public static string Resolve(string pUrl) =>
        pUrl.StartsWith(cDefault, StringComparison.Ordinal)
        && LaunchOptions.main.aServer is { IsCompletedSuccessfully: true } server
            ? $"{server.Result.GetLeftPart(UriPartial.Authority)}/{pUrl[cDefault.Length..]}"
            : pUrl;

    /// <summary>Shows a page in the player's browser.</summary>
    public static void OpenInBrowser(string pUrl) => Device.OpenUrl(Resolve(pUrl));
}
