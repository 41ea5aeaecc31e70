/*
 * Plays the social network with a fixed array of users, loaded at construction, and a dictionary
 * of the tokens issued since. Handle chooses the answer by method and path: its login route calls
 * IssueToken, and the routes for the profile and the friends find their user again through
 * Authenticate. IsTokenOf lets a caller check a token against a user id. Tokens live only in
 * memory, so a restart invalidates them.
 */
using System.Text.Json;

namespace Climbrace.Backend.Platform;

/// <summary>
/// The stand-in for the social network, with the fictional users of a content file. They have no passwords, so other
/// machines only get their portraits.
/// </summary>
public sealed class SimulatedFacebook
{
    private sealed record User(string Id, string Name, string Locale, string Portrait, string[] Friends);

    private const string UsersFile = "Web/facebook/users";

    /// <summary>
    /// Maps a token to a user id. Each login adds an entry and leaves earlier ones valid, so one
    /// user can hold several.
    /// </summary>
    private readonly Dictionary<string, string> _usersByToken = [];
    private readonly User[] _users = LoadUsers();

    public string IssueToken(string user)
    {
        string token = Secret.Create();
        _usersByToken[token] = user;
        return token;
    }

    public bool IsTokenOf(string user, string token) => _usersByToken.GetValueOrDefault(token) == user;

    /// <summary>Queries are posted, so that their token is never part of an address.</summary>
    internal HttpReply Handle(HttpCall call, StaticFiles files)
    {
        try
        {
            // Drops the empty part before the first slash and the prefix, so "/x/me/friends"
            // becomes ["me", "friends"]. The order of the arms matters: below the loopback check,
            // the portraits would be denied to other machines too. An unknown user fails the guard
            // and ends as NotFound.
            return (call.Method, call.Path.Split('/')[2..]) switch
            {
                ("GET", [var id, "picture"]) when Find(id) is { } user => files.ReadImage($"portrait/{user.Portrait}.png"),
                _ when !call.IsLoopback => HttpReply.NotFound,
                ("GET", ["users"]) => List(_users),
                ("POST", ["login"]) when Find(new Form(call.Body).Text("user")) is { } user =>
                    HttpReply.Json(new { access_token = IssueToken(user.Id) }),
                ("POST", ["me"]) => Profile(Authenticate(call)),
                ("POST", ["me", "friends"]) => List(Authenticate(call).Friends.Select(Find).OfType<User>()),
                _ => HttpReply.NotFound,
            };
        }
        catch (Refusal)
        {
            return HttpReply.BadRequest("a field is missing, or the token is not valid");
        }
    }

    private static User[] LoadUsers()
    {
        string json = ContentFiles.Current.ReadText(UsersFile)
            ?? throw new InvalidDataException($"the content file {UsersFile}.json is missing");
        try
        {
            // A file that holds only null counts as an empty list of users. The Web options match
            // property names regardless of case.
            return JsonSerializer.Deserialize<User[]>(json, JsonSerializerOptions.Web) ?? [];
        }
        catch (JsonException ex)
        {
            throw new InvalidDataException($"the content file {UsersFile}.json is damaged: {ex.Message}", ex);
        }
    }

    /// <summary>
    /// Null for an unknown id, which the friends route filters out with OfType.
    /// </summary>
    private User? Find(string? id) => Array.Find(_users, user => user.Id == id);

    /// <summary>
    /// An unknown token leads to a lookup of null, and finding no user becomes a Refusal, which
    /// Handle answers with BadRequest.
    /// </summary>
    private User Authenticate(HttpCall call) =>
        Find(_usersByToken.GetValueOrDefault(new Form(call.Body).Text("access_token"))) ?? throw Refusal.Malformed();

    private static HttpReply Profile(User user) =>
        HttpReply.Json(new { id = user.Id, short_name = user.Name, locale = user.Locale });

    private static HttpReply List(IEnumerable<User> users) =>
        HttpReply.Json(new { data = users.Select(user => new { name = user.Name, id = user.Id }) });
}
