using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameHttpNetwork;

namespace Climbrace.Game.App;

/// <summary>Decides whether the client may start (maintenance, version), and loads the game's data.</summary>
public sealed partial class GamePatchManager : Component
{
    private const string cDevelopPatchFolderUrl = ServerAddress.cDefault + "patch/";
    private const string cLivePatchFolderUrl = ServerAddress.cDefault + "patch/";

    public GameVersionConfig vVersionConfig = null!;

    /// <summary>Skips the maintenance and version checks. It only applies to the two local servers.</summary>
    public bool vUseClientTable;

    private static GameHttpNetwork aNetwork => GameManager.main.vHttpNetwork;

    private string mServerPatchRootUrl = "";
    private Version mServerVersion = new(0, 0, 0);
    private bool mIsLatestApp;

    protected override void OnCreate()
    {
        this.CheckLinks([vVersionConfig]);
        var server = aNetwork.vConnectionServer;
        vUseClientTable &= server is ConnectionServer.PVPLocal or ConnectionServer.PVPLocalDev;
        if (Http.Handler is SocketsHttpHandler handler)
            handler.SslOptions.RemoteCertificateValidationCallback = _ServerCertificateValidationCallback;

        if (server == ConnectionServer.PVPReview)
            Logger.LogError("Invalid Version URL");
        else
            mServerPatchRootUrl = server == ConnectionServer.PVPLive ? cLivePatchFolderUrl : cDevelopPatchFolderUrl;
    }

    /// <summary>Whether the application is at least as new as the server's client version.</summary>
    public bool IsLatestApp() => mIsLatestApp;

    /// <summary>Calls back unless an update is forced. It uses the version that the maintenance check has read.</summary>
    public void CheckVersionInfo(Action pCallback)
    {
        if (vUseClientTable)
        {
            pCallback();
            return;
        }

        var app = Version.Parse(Device.AppVersion);
        if (new Version(app.Major, app.Minor) < new Version(mServerVersion.Major, mServerVersion.Minor))
        {
            NoticeForceUpdate();
            return;
        }

        mIsLatestApp = app >= mServerVersion;
        if (app > mServerVersion && aNetwork.vConnectionServer == ConnectionServer.PVPLive)
            aNetwork.ChangeConnectionServer(ConnectionServer.PVPReview);
        pCallback();
    }

    public static void NoticeForceUpdate() => CommonPopup.Alert("PopUp_UpdateCompulsory_Info", () =>
    {
        ServerAddress.OpenInBrowser(GameConfig.get.aUpdateUrlAndroid);
        Device.Quit();
    });

    /// <summary>Tells the player that the game cannot start, and quits.</summary>
    public static void NoticeErrorAppQuit() => CommonPopup.Alert("PopUp_Login_Fail", Device.Quit);

    public string Decrypt(string pEncryptedStr) => StringEncryption.Decrypt(pEncryptedStr, vVersionConfig.aEncryptKey);

    /// <summary>Accepts a valid certificate, also when its revocation status cannot be determined.</summary>
    public static bool _ServerCertificateValidationCallback(
        object pSender, X509Certificate? pCertificate, X509Chain? pChain, SslPolicyErrors pErrors)
    {
        if (pErrors == SslPolicyErrors.None)
            return true;
        if (pErrors != SslPolicyErrors.RemoteCertificateChainErrors
            || pChain is null
            || pCertificate is not X509Certificate2 leaf)
            return false;

        var policy = pChain.ChainPolicy;
        policy.RevocationMode = X509RevocationMode.Online;
        policy.RevocationFlag = X509RevocationFlag.EntireChain;
        policy.UrlRetrievalTimeout = TimeSpan.FromMinutes(1);
        policy.VerificationFlags = X509VerificationFlags.IgnoreEndRevocationUnknown
            | X509VerificationFlags.IgnoreCertificateAuthorityRevocationUnknown
            | X509VerificationFlags.IgnoreRootRevocationUnknown;
        return pChain.Build(leaf);
    }
}
