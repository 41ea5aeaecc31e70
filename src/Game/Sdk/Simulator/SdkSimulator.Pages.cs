/*
 * Opens a page of the default server in a simulated panel and reports onViewClose, with the kind
 * of view, once the panel has been closed.
 */
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;

namespace Climbrace.Game.Sdk;

// The SDK's web views.
public sealed partial class SdkSimulator
{
    private bool _OpenCustomerCenter()
    {
        Run(_ShowPage("Ui_Opt_Support", "Common/icon-support", "help", Constants.ViewKind.CUSTOMER_CENTER));
        // A non-null result keeps Call from going on to _Execute, which would throw for this
        // method.
        return true;
    }

    private void _OpenTermsAndPolicy() =>
        Run(_ShowPage("Ui_Terms_Service", "Common/icon-document", "terms", Constants.ViewKind.NONE));

    private IEnumerator _ShowPage(string pTitleKey, string pIcon, string pPage, Constants.ViewKind pView)
    {
        var page = DeviceTemplates.Page(pTitleKey, pIcon, $"{ServerAddress.cDefault}pages/{pPage}");
        yield return SimulatedPanel.Open(page).UntilClosed();
        _Succeed(LXPlugController.cMainKey, Constants.Callbacks.onViewClose, $"{pView}");
    }
}
