using Climbrace.Backend;
using Climbrace.Game.App;
using Climbrace.Game.Services;

namespace Climbrace.Kit;

/// <summary>Prepares a player whose client goes straight to the lobby.</summary>
public static class ReturningPlayer
{
    /// <summary>Creates a trained guest on a backend with test routes, and the preferences for a client process.</summary>
    public static ApiPlayer Create(Func<HttpCall, HttpReply> backend, string preferencesFile)
    {
        using var globals = new GlobalSet().Enter();
        Preferences.Open(preferencesFile);
        var player = new ApiPlayer(backend) { Udid = Device.Id };
        player.SignIn();
        player.LogIn();
        player.Grant(trained: 1);
        SkipFirstRun(player.Id);
        Preferences.Flush();
        return player;
    }

    /// <summary>Stores the preferences of a device that has seen the story, settled its consents and logged in.</summary>
    internal static void SkipFirstRun(string accountId)
    {
        new PPFAccount().SetAccountGuid(accountId);
        Preferences.SetInt(StoryMgr.cIsPlayedKey, 1);
        Preferences.SetInt(StoryMgr.cIsEndStoryKey, 1);
        Preferences.SetInt(GameManager.cKoreaFirstPlay, 1);
        Preferences.SetInt(GameDuduPlus.cGDPRCheckPrefKey, (int)GameDuduPlus.GDPR_CHECK_TYPE.NO);
    }
}
