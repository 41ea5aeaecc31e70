/*
 * Tests the bridge between the game and the SDK in both directions. Outgoing calls are caught by
 * RecordingFacade or answered by the simulator. Incoming answers are text messages with a callback
 * key, an event and a parameter, which the bridge turns into calls on an LXEventHandler; Recorder
 * notes these in _answers as ok or fail. The remaining tests cover the JSON, parameters, settings
 * and log output around those calls.
 */
using Climbrace.Game.Sdk;

namespace Climbrace.Game.Tests.Sdk;

public sealed class SdkBridgeTests : IDisposable
{
    private sealed class RecordingFacade : List<string>, ISdkFacade
    {
        public object? Call(string pMethod, params object?[] pArguments)
        {
            // Null arguments are written as nothing, so null, ko and g1 read (, ko, g1).
            Add($"{pMethod}({string.Join(", ", pArguments)})");
            // True only for a call whose single argument is the camera permission, so any other
            // permission counts as refused.
            return pArguments is ["android.permission.CAMERA"];
        }
    }

    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _answers = [];

    private static LXPlugController Bridge => LXPlugController.Instance;

    /// <summary>
    /// Each read makes a new handler, but they write to the same list.
    /// </summary>
    private LXEventHandler Recorder => new(param => _answers.Add($"ok {param}"), param => _answers.Add($"fail {param}"));

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// A message is key|event|parameter. Further bars belong to the parameter, which may be empty.
    /// The first answer uses up the key, so a second is dropped. An unknown key is ignored without
    /// an error, while a missing third field is a parse error.
    /// </summary>
    [Theory]
    [InlineData("KEY|onLogin|", "ok ", 0)]
    [InlineData("KEY|onLoginFail|a|b", "fail a|b", 0)]
    [InlineData("KEY|onLogin|first;KEY|onLogin|second", "ok first", 0)]
    [InlineData("other|onLogin|x", "", 0)]
    [InlineData("KEY|onLogin", "", 1)]
    public void AWholeAnswerReachesItsCallbackOnce(string messages, string expected, int errors) =>
        AssertDelivery(nameof(LXPlugController.OnEvent), messages, expected, errors);

    /// <summary>
    /// Here a part number and a part count precede the text. Parts may arrive in any order, so 2
    /// then 1 gives ab|c. A repeated part is reported and the first one kept, and parts of
    /// different events are not joined. Part 3 of 2 completes the count but adds no text, which
    /// gives ok a.
    /// </summary>
    [Theory]
    [InlineData("KEY|onLogin|2|2|b|c;KEY|onLogin|1|2|a", "ok ab|c", 0)]
    [InlineData("KEY|onLogin|1|2|a;KEY|onLogin|1|2|x;KEY|onLogin|2|2|b", "ok ab", 1)]
    [InlineData("KEY|onLogin|1|2|a;KEY|onLoginFail|2|2|b", "", 0)]
    [InlineData("KEY|onLogin|1|2|a;KEY|onLogin|3|2|c", "ok a", 0)]
    [InlineData("KEY|onLogin|one|1|a;KEY|onLogin|1", "", 2)]
    public void PartsAreJoinedByNumber(string messages, string expected, int errors) =>
        AssertDelivery(nameof(LXPlugController.OnEvent2), messages, expected, errors);

    [Fact]
    public void MainKeyAnswersGoToTheLatestListenerOfTheirKind()
    {
        LXPlugController.lxFacade = new RecordingFacade();
        Bridge.LoginByGamePlayIdGuest(new(_ => _answers.Add("replaced"), null));
        Bridge.LoginByProviderSNS("GUEST", null, null, null, Recorder);
        Bridge.OnViewClose += _answers.Add;

        foreach (string message in "main|onLogin|1 main|onLogout|2 main|onLoginFail|3 main|onViewClose|4".Split(' '))
            Bridge.OnEvent(message);

        // The second login replaced the first listener. Unlike a registered key, main stays in use
        // after an answer, so 3 still arrives after 1. The logout answer finds no listener of its
        // kind.
        Assert.Equal(["ok 1", "fail 3", "4"], _answers);
    }

    [Fact]
    public void ArgumentsReachTheFacadeInItsOwnOrder()
    {
        var facade = new RecordingFacade();
        LXPlugController.lxFacade = facade;

        Bridge.SetPushGroup("g1", "ko", null);
        Bridge.CheckPublisherPolicy(null, null);
        var denied = Bridge.HasPermissions([Constants.Android.Permission.CAMERA, Constants.Android.Permission.SEND_SMS]);

        // The group comes first in the C# call but last at the facade. The slice leaves out the
        // permission queries that follow.
        Assert.Equal(["setPushGroup(, ko, g1)", "checkPublisherPolicy()"], facade[..2]);
        Assert.Equal([Constants.Android.Permission.SEND_SMS], denied);
    }

    [Fact]
    public void CredentialsStayOutOfTheLog()
    {
        // Each hush number marks another place to mask, among them a field nested in an array and
        // a text that is not JSON.
        Bridge.Initialize(new PropertyBuilder(5, "hush1", "hush2").ExternalAccessToken("hush3").ToJSON());
        Bridge.Request("/x", JSON.ToJson(new ParamBuilder("hush4").Password("hush5").Nickname("Ann").Build()), "POST", true, null, null);
        Bridge.SendELK("type", """{"nested":[{"passwd":"hush6"}]}""");
        Bridge.SendELK("type", "passwd=hush7");

        Assert.DoesNotContain(_host.Lines, line => line.Text.Contains("hush"));
        // The nickname must remain, so logging nothing at all would not pass.
        Assert.Contains(_host.Lines, line => line.Text.Contains("Ann"));
    }

    [Fact]
    public void TheSimulatorAnswersLaterAndSplitsLongAnswersBetweenCharacters()
    {
        // The x moves the two-unit emoji to odd positions, so a cut at an even length would fall
        // inside a pair. The text has 1 + 2 * 500 = 1001 UTF-16 units.
        string group = "x" + string.Concat(Enumerable.Repeat("\U0001F600", 500));
        SdkSimulator.get.aAnswerFilter = answer => answer with { aParam = group };

        Bridge.GetPushGroup(Recorder);
        // The answer must not arrive within the call itself; it needs host time.
        Assert.Empty(_answers);
        _host.Run(1);

        Assert.Equal([$"ok {group}"], _answers);
        string[] parts = [.. _host.Lines.Select(line => line.Text).Where(text => text.StartsWith("OnEvent2"))];
        Assert.Equal(3, parts.Length);
        // A high surrogate at the end of a part would mean that its other half went into the next
        // one.
        Assert.DoesNotContain(parts, part => char.IsHighSurrogate(part[^1]));
    }

    [Fact]
    public void InitPropertiesHoldOnlyWhatWasSetInAFixedOrder()
    {
        var builder = new PropertyBuilder(5, "k", "s").AndroidUseImei(true).ShareUdid(false).ExtraSessionInfo("")
            .ExternalPlatformCode(Constants.PlatformCode.NONE).TargetServer(Constants.TargetServer.PARTNER_QA).WsaAppVersion("1");

        // use_imei is set first but written last, and false is kept while the empty session info
        // is dropped. Trim applies to the second literal alone: its leading space only keeps the
        // JSON quote apart from the raw string's own quotes.
        Assert.Equal(
            """{"app_id":5,"app_key":"k","app_secret":"s","share_udid":false,"target_server":3,"log_level":0,"""
            + """ "android_target_market":0,"android_screen_orientation":0,"android_csboard_orientation":0,"use_imei":true}""".Trim(),
            builder.ToJSON());
    }

    [Fact]
    public void RequestParametersUseTheTextFormOfTheirKey()
    {
        var bag = new LXParams { useYn = false, ad = true, appFriendOnly = false, score = -5, appKey = "", appId = 0, itemTitle = "x" };
        var builder = new ParamBuilder("1", "k", "s").Provider(Constants.ServiceProvider.lumoplus).Size(20);

        // The text for false depends on the key: 0 for app_friend_only but False for use_yn. A
        // zero appId is kept, while an empty appKey is left out.
        Assert.Equal(
            """{"app_id":"0","app_friend_only":"0","score":"-5","ad_yn":"Y","use_yn":"False"}""", JSON.ToJson(bag.ToDictionary()));
        // IPHONE and KR are not passed in here but come from the builder, and the size precedes
        // the provider although it is set after it.
        Assert.Equal(["1", "k", "s", "IPHONE", "KR", "20", "lumoplus"], builder.Build().Values);
    }

    [Fact]
    public void TheShippedSettingsNameTheAppButHoldNoCredentials()
    {
        Assert.Equal((77, 640), (DuduPlusSettings.DuduAppId, DuduPlusSettings.WindowsBrowserHeight));
        Assert.False(DuduPlusSettings.IsValid());
        Assert.Equal("You didn't specify a DuduPlus App Key.", Assert.Single(_host.Lines).Text);
    }

    /// <summary>
    /// A closing brace without an opening one must not push the indent below zero, and null gives
    /// an empty text.
    /// </summary>
    [Theory]
    [InlineData("""{"a":[1,2]}""", "{\n   \"a\":[\n      1,\n      2\n   ]\n}")]
    [InlineData("}", "\n}")]
    [InlineData(null, "")]
    public void JsonIsIndentedForTheLog(string? json, string expected) => Assert.Equal(expected, LXUtils.ArrangeJSON(json));

    private void AssertDelivery(string method, string messages, string expected, int errors)
    {
        // Read only for its effect: the bridge has to exist before messages are posted to its
        // object by name.
        _ = Bridge;
        // The key is known only at run time, so the rows write KEY and the loop below puts the
        // real one in.
        string key = LXPlugController.registerCallback(Recorder);

        foreach (string message in messages.Split(';'))
            Scenes.Post(Constants.BRIDGE_OBJECT, method, message.Replace("KEY", key));
        // Posted messages are delivered by the time this step ends, so the assertions must come
        // after it.
        _host.Step();

        Assert.Equal(expected, string.Join(';', _answers));
        Assert.Equal(errors, _host.Lines.Count(line => line.Text.StartsWith("LXListener parse error")));
    }
}
