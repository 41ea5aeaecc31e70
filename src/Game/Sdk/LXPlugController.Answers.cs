using static Climbrace.Game.Sdk.Constants.Callbacks;

namespace Climbrace.Game.Sdk;

// Receives the SDK's answers and hands them to the registered callbacks.
public sealed partial class LXPlugController
{
    /// <summary>The key of answers that belong to no single call.</summary>
    public const string cMainKey = "main";

    private static readonly Global<Dictionary<string, LXEventHandler>> sHandlerMap = new(() => []);
    private static readonly Global<Dictionary<string, Dictionary<int, string>>> sSplitMsgsMap = new(() => []);

    public event Action<string>? OnViewClose;
    public event Action<string>? OnViewError;
    public event Action<string>? OnReceiveNotification;

    // Listener slots for answers under the main key. Each keeps its value until the next operation of its kind.
    public LXEventHandler? OnLogin { get; private set; }
    public LXEventHandler? OnLogout { get; private set; }
    public LXEventHandler? OnRequest { get; set; }
    public LXEventHandler? OnCheckPublisherPolicy { get; private set; }
    public LXEventHandler? GetMemberId { get; private set; }
    public LXEventHandler? OnPushGroup { get; private set; }

    /// <summary>The callbacks that await their answer, by key.</summary>
    public static Dictionary<string, LXEventHandler> handlerMap => sHandlerMap.Value;

    /// <summary>The parts of incomplete answers, by key and method, then by index.</summary>
    public static Dictionary<string, Dictionary<int, string>> splitMsgsMap => sSplitMsgsMap.Value;

    /// <summary>Returns the key under which the SDK answers; the empty key asks for no answer.</summary>
    public static string registerCallback(LXEventHandler? pCallback)
    {
        if (pCallback is null)
            return "";
        string key = Guid.NewGuid().ToString();
        handlerMap[key] = pCallback;
        return key;
    }

    public static void invokeCallback(string pMethod, string pParam, LXEventHandler? pCallback) =>
        (pMethod.Contains("Fail") ? pCallback?.Fail : pCallback?.Success)?.Invoke(pParam);

    /// <summary>Receives a whole answer: <c>key|method|param</c>.</summary>
    public void OnEvent(string pMessage)
    {
        if (pMessage.Split('|', 3) is not [var key, var method, var param])
        {
            _LogParseError(pMessage, "a separator is missing");
            return;
        }

        if (handlerMap.TryGetValue(key, out var handler))
        {
            invokeCallback(method, param, handler);
            handlerMap.Remove(key);
            return;
        }

        LXUtils.LogWarning($"Unregistered callback handler: {method}");
        if (key == cMainKey)
            _DispatchMainAnswer(method, param);
    }

    /// <summary>Receives one part of a long answer, in any order: <c>key|method|partNo|partCount|chunk</c>.</summary>
    public void OnEvent2(string pMessage)
    {
        LXUtils.Log($"OnEvent2 Msg : {pMessage}");
        try
        {
            _CollectPart(pMessage);
        }
        catch (Exception ex)
        {
            // Includes whatever the listener throws: nothing may propagate into the SDK.
            _LogParseError(pMessage, ex.Message);
        }
    }

    protected override bool OnMessage(string method, object? argument)
    {
        if (method == nameof(OnEvent))
            OnEvent($"{argument}");
        else if (method == nameof(OnEvent2))
            OnEvent2($"{argument}");
        else
            return false;
        return true;
    }

    private void _CollectPart(string pMessage)
    {
        if (pMessage.Split('|', 5) is not [var key, var method, var partNo, var partCount, var chunk])
            throw new FormatException("a separator is missing");
        int index = int.Parse(partNo) - 1;
        int count = int.Parse(partCount);

        if (!splitMsgsMap.TryGetValue(key + method, out var parts))
            splitMsgsMap[key + method] = parts = [];
        parts.Add(index, chunk);
        if (parts.Count != count)
            return;

        splitMsgsMap.Remove(key + method);
        OnEvent($"{key}|{method}|{string.Concat(Enumerable.Range(0, count).Select(parts.GetValueOrDefault))}");
    }

    private void _DispatchMainAnswer(string pMethod, string pParam)
    {
        switch (pMethod)
        {
            case onLogin or onLoginFail:
                invokeCallback(pMethod, pParam, OnLogin);
                break;
            case onLogout or onLogoutFail:
                invokeCallback(pMethod, pParam, OnLogout);
                break;
            case onRequest or onRequestFail:
                invokeCallback(pMethod, pParam, OnRequest);
                break;
            case onCheckPublisherPolicy or onCheckPublisherPolicyFail:
                invokeCallback(pMethod, pParam, OnCheckPublisherPolicy);
                break;
            case onViewClose:
                OnViewClose?.Invoke(pParam);
                break;
            case onViewError:
                OnViewError?.Invoke(pParam);
                break;
            case onReceiveNotification:
                OnReceiveNotification?.Invoke(pParam);
                break;
            default:
                LXUtils.Log($"Callback handler method : {pMethod}");
                break;
        }
    }

    private static void _LogParseError(string pMessage, string pError) =>
        LXUtils.LogError($"LXListener parse error. source:{pMessage},e:{pError}");
}
