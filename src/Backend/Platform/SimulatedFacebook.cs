namespace Climbrace.Backend.Platform;

/// <summary>
/// The stand-in for the social network. Its users have no passwords, so only loopback callers may use it.
/// </summary>
public sealed class SimulatedFacebook
{
    private readonly Dictionary<string, string> _usersByToken = [];

    public string IssueToken(string user)
    {
        string token = Secret.Create();
        _usersByToken[token] = user;
        return token;
    }

    public bool IsTokenOf(string user, string token) => _usersByToken.GetValueOrDefault(token) == user;
}
