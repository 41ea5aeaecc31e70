/*
 * Logs a member in by posting the device id and provider data to the backend, and turns the
 * outcome into an onLogin or onLoginFail message for the caller's key. The member id from the
 * reply is stored, so that a later cached login can return it at once. _ForgetLogin clears that id
 * and the simulated Facebook user.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using static Climbrace.Game.Sdk.Constants;
using static Climbrace.Game.Sdk.Constants.Callbacks;

namespace Climbrace.Game.Sdk;

// The member login. The backend registers this device with the member, and the game server accepts no other pair.
public sealed partial class SdkSimulator
{
    private const string cGuestProvider = "GUEST";
    private const string cLastMemberId = "LastMemberId";
    private const double cLoginTimeout = 10;

    private IEnumerator _Login(string pKey, string pProvider, string pSerial = "", string pToken = "")
    {
        var form = new HttpForm
        {
            { "udid", Device.Id },
            { "provider", pProvider },
            { "serial", pSerial },
            { "token", pToken },
            { "country", Device.Region },
        };
        using var request = Http.Post(ServerAddress.Resolve(ServerAddress.cDefault + "sdk/login"), form);
        yield return request.UntilDone(cLoginTimeout);

        if (!request.IsDone)
            _Answer(pKey, onLoginFail, RESPONSE_TIMEOUT);
        else if (request.Error is not null || Json.ParseObject(request.Text) is not { } reply)
            _Answer(pKey, onLoginFail, RESPONSE_HTTP_FAIL);
        else if (_FindMemberId(reply) is not { } memberId)
            _Answer(pKey, onLoginFail, RESPONSE_LOGIC_FAIL);
        else
        {
            _SetText(cLastMemberId, $"{memberId}");
            _Answer(pKey, onLogin, request.Text);
        }
    }

    /// <summary>
    /// Null when a level is missing or not an object, which _Login reports as a logic failure;
    /// {"value":{"member":{"member_id":42}}} gives 42.
    /// </summary>
    private static JsonNode? _FindMemberId(JsonObject pReply) =>
        pReply["value"] is JsonObject value && value["member"] is JsonObject member ? member["member_id"] : null;

    private string _LoginWithCachedId(string pKey)
    {
        Run(_Login(pKey, cGuestProvider));
        // This is the id stored by an earlier login; the one just started reports its own result
        // later by message.
        return _GetText(cLastMemberId);
    }

    /// <summary>The device keeps its guest member, which the backend knows by the device id.</summary>
    private static void _ForgetLogin()
    {
        _SetText(cLastMemberId, "");
        FacebookSimulator.ForgetUser();
    }
}
