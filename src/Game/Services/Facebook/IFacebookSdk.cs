using System.Text.Json.Nodes;

namespace Climbrace.Game.Services;

/// <summary>The social network's SDK. Completions arrive in a later frame, on the main thread.</summary>
public interface IFacebookSdk
{
    bool aIsInitialized { get; }
    bool aIsLoggedIn { get; }
    string? aAccessToken { get; }

    /// <param name="pOnGameShown">Called with false when a dialog covers the game, and with true when it closes.</param>
    void Init(Action pOnComplete, Action<bool> pOnGameShown);

    void ActivateApp();
    void LogInWithReadPermissions(IReadOnlyList<string> pPermissions, Action<FacebookResult> pOnComplete);

    /// <summary>Reads a path of the social graph.</summary>
    void Query(string pPath, Action<FacebookResult> pOnComplete);

    void LogOut();
    void AppInvite(string pAppLink, string pPreviewImageUrl, Action<FacebookResult> pOnComplete);

    /// <summary>Posts to the user's own feed.</summary>
    void FeedShare(FacebookPost pPost, Action<FacebookResult> pOnComplete);

    void SendAppRequest(
        string pMessage, IReadOnlyList<string> pRecipients, string pData, string pTitle,
        Action<FacebookResult> pOnComplete);

    void RefreshAccessToken(Action<FacebookResult> pOnComplete);
}

public sealed record FacebookPost(string aLink, string aName, string aCaption, string aDescription, string aPictureUrl);

public sealed record FacebookResult
{
    public bool aIsCancelled { get; init; }
    public string? aError { get; init; }
    public JsonObject aData { get; init; } = [];

    public bool aIsSuccess => !aIsCancelled && string.IsNullOrEmpty(aError);
}
