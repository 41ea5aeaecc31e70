/*
 * Controls the sample's panels and carries typed parameters and answers between the screen and the
 * operations. OnStart subscribes to the bridge, initialises the SDK and shows the main panel;
 * OnDestroy unsubscribes. An operation that needs a parameter is stored in func_name while the
 * input panel is open, and input_ok runs it with the typed text. Answers go through _ShowResult,
 * which keeps the last one for Open.
 */
using Climbrace.Game.Sdk;

namespace Climbrace.Toolkit;

/// <summary>The SDK's panel-based sample: its panels, the parameter input and the message window.</summary>
public partial class LXExampleBase : Component
{
    /// <summary>
    /// SdkSampleTemplates assigns these links while it builds the screen, before it attaches this
    /// component, and OnCreate checks them.
    /// </summary>
    public SceneObject MainPanel = null!;
    public SceneObject MemberShipPanel = null!;
    public SceneObject ETCPanel = null!;
    public SceneObject InputPanel = null!;
    public InputField InputParameter = null!;
    public Text LogResult = null!;
    public SceneObject vWindow = null!;
    public Text vWindowText = null!;

    /// <summary>The text of the message window: the last answer that was shown as a result.</summary>
    public string message = "null";

    /// <summary>The operation that receives the next typed parameter.</summary>
    public Func<string, bool>? func_name;

    protected static LXPlugController aBridge => LXPlugController.Instance;

    protected override void OnCreate() =>
        this.CheckLinks(
            [MainPanel, MemberShipPanel, ETCPanel, InputPanel, InputParameter, LogResult, vWindow, vWindowText]);

    protected override void OnStart()
    {
        // Subscribing before Init means that an event raised during initialisation is handled too.
        aBridge.OnViewClose += _OnViewClose;
        aBridge.OnViewError += _OnViewError;
        aBridge.OnReceiveNotification += _OnReceiveNotification;
        Init();
        MainPanel.Active = true;
        MemberShipPanel.Active = false;
        ETCPanel.Active = false;
        InputPanel.Active = false;
    }

    protected override void OnDestroy()
    {
        aBridge.OnViewClose -= _OnViewClose;
        aBridge.OnViewError -= _OnViewError;
        aBridge.OnReceiveNotification -= _OnReceiveNotification;
    }

    public void Init()
    {
        _LogOperation();
        string properties = PropertyBuilder.FromSettings().ShareUdid(true).ToJSON();
        // The screen and the message window get the properties through WithoutSecrets, while the
        // bridge below needs the complete ones.
        _ShowResult("init Success!! \n", LXUtils.WithoutSecrets(properties));
        aBridge.Initialize(properties);
    }

    public void Membership() => _ShowSubPanel(MemberShipPanel);

    public void ETC() => _ShowSubPanel(ETCPanel);

    /// <summary>
    /// Only one sub-panel is open at a time, so if it is not the membership panel it must be the
    /// other.
    /// </summary>
    public void BacktoMain()
    {
        (MemberShipPanel.Active ? MemberShipPanel : ETCPanel).Active = false;
        MainPanel.Active = true;
    }

    public void loginByProviderSNSDelegate() => _AskForParameter(loginByProviderSNS);

    public void CheckPublisherPolicyDelegate() => _AskForParameter(CheckPublisherPolicyWithNation);

    public void GeoIPRequestDelegate() => _AskForParameter(GeoIPRequest);

    public void input_ok()
    {
        InputPanel.Active = false;
        LXUtils.Log($"LX:: Parameter : {InputParameter.Value}");
        // Needs an earlier _AskForParameter, which is also what opens the panel holding this
        // button. The field is emptied only afterwards, as the operation needs its value.
        func_name!(InputParameter.Value);
        InputParameter.Value = "";
    }

    public void input_cancel()
    {
        InputPanel.Active = false;
        InputParameter.Value = "";
    }

    /// <summary>Opens the message window, with a line break after each comma.</summary>
    public void Open()
    {
        // Formats a copy, so "a,b" shows on two lines while message stays as received. An answer
        // that arrives while the window is open appears at the next Open.
        vWindowText.Write($"{message.Replace(",", ",\n")}");
        vWindow.Active = true;
    }

    public void Exit() => vWindow.Active = false;

    private void _ShowSubPanel(SceneObject pPanel)
    {
        MainPanel.Active = false;
        pPanel.Active = true;
    }

    private void _AskForParameter(Func<string, bool> pOperation)
    {
        InputPanel.Active = true;
        func_name = pOperation;
    }

    private void _ShowResult(string pHeading, string pAnswer)
    {
        message = pAnswer;
        LogResult.Write($"{pHeading}{pAnswer}");
    }

    private static void _OnViewClose(string pAnswer) => LXUtils.Log("OnViewClose", pAnswer);

    private static void _OnViewError(string pAnswer) => LXUtils.Log("OnViewError", pAnswer);

    private static void _OnReceiveNotification(string pAnswer) => LXUtils.Log("OnReceiveNotification", pAnswer);
}
