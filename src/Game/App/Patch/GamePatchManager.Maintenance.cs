using System.Globalization;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.App;

// Holds the client behind a countdown while the server is in maintenance.
public sealed partial class GamePatchManager
{
    // The device's clock may be wrong, and the login, which synchronises the game with the server's, comes later.
    private DateTime aServerTime => HostTime.UtcNow + mServerLead;

    private TimeSpan mServerLead;

    /// <summary>Calls back once the client may go on, and never if it has to stop.</summary>
    public void CheckMaintenanceInfo(Action pCallback)
    {
        if (vUseClientTable)
        {
            pCallback();
            return;
        }

        Run(RequestMaintenanceInfo((hasFailed, isInMaintenance) =>
        {
            if (hasFailed)
                NoticeErrorAppQuit();
            else if (isInMaintenance)
                _RequestAdmission(pCallback);
            else
                pCallback();
        }));
    }

    /// <summary>
    /// Reads the maintenance window and the server's version. Inside the window it opens the countdown, whose Cancel
    /// button completes the request.
    /// </summary>
    /// <param name="pCompleteCallback">Receives whether the file was unreadable, and whether maintenance is on.</param>
    public IEnumerator RequestMaintenanceInfo(Action<bool, bool> pCompleteCallback)
    {
        string text = "";
        yield return _Download("maintenancever.txt", body => text = body);
        if (text.Split(',', StringSplitOptions.TrimEntries) is not [var from, var until, var versionText, ..]
            || _ParseUtc(from) is not { } start
            || _ParseUtc(until) is not { } end
            || !Version.TryParse(versionText, out var version)
            || version.Build < 0)
        {
            pCompleteCallback(true, false);
            yield break;
        }

        mServerVersion = new(version.Major, version.Minor, version.Build);
        if (aServerTime < start || aServerTime > end)
        {
            pCompleteCallback(false, false);
            yield break;
        }

        yield return _Download("maintenance_notice.txt", body => text = body);
        var box = CommonPopup.MessageBox("", pKey: null, UIPopupState.CANCEL, UIPopupImageList.WARNING,
            pOKCallback: _ => Device.Quit(), pCancelCallback: _ => pCompleteCallback(false, aServerTime <= end))!;
        Run(UpdateMaintenanceTimer(box, end, LoadMaintenanceNotice(text)));
    }

    /// <summary>Shows the remaining time while the box is open, and quits when it has run out.</summary>
    public IEnumerator UpdateMaintenanceTimer(CommonPopup pPopup, DateTime pEndTime, List<string> pNoticeList)
    {
        var label = pPopup.vMessageLabel;
        long shownSeconds = -1;
        while (pPopup is { IsActiveAndEnabled: true, Object.IsPendingDestroy: false })
        {
            if (pEndTime < aServerTime)
            {
                Device.Quit();
                yield break;
            }

            long seconds = (long)(pEndTime - aServerTime).TotalSeconds;
            if (seconds != shownSeconds)
            {
                shownSeconds = seconds;
                label.Localize(() => _FormatCountdown(pNoticeList, TimeSpan.FromSeconds(shownSeconds)));
            }
            yield return null;
        }
    }

    /// <summary>Returns the first field of each complete line: one notice per language.</summary>
    public static List<string> LoadMaintenanceNotice(string pText)
    {
        var sheet = new CSVObject();
        sheet.LoadCSV(pText, headerRow: -1);

        // The grid reads an empty quoted field as one escaped quote.
        return [.. Enumerable.Range(0, sheet.RowNum)
            .Select(row => sheet.DataSet[0, row] is { } field and not "\"" ? field.Replace(@"\n", "\n") : "")];
    }

    // The notice comes from the server and may contain any braces, so it is never used as a format string.
    private static string _FormatCountdown(List<string> pNoticeList, TimeSpan pRemaining)
    {
        var texts = LocalizingTable.get;
        string message = pNoticeList.ElementAtOrDefault((int)texts.aLanguage) is { Length: > 0 } notice
            ? $"{notice}\n{texts.GetLocalizingText("Maintenance_Remain")}"
            : texts.GetLocalizingText("Maintenance_Notice");
        return message.Replace("{0}", $@"<color={Theme.Gold}>{pRemaining:hh\:mm\:ss}</color>");
    }

    /// <summary>Asks the game server whether this device may play during maintenance, and quits if not.</summary>
    private void _RequestAdmission(Action pOnAdmitted)
    {
        aNetwork._EnableLoadingCircle();
        Run(aNetwork.vHttpConnector.Request(new() { { "udid", Device.Id } }, "maintenance", (reply, _) =>
        {
            aNetwork._DisableLoadingCircle();
            if (reply?["errcode"]?.ToString() == "0")
                pOnAdmitted();
            else
                Device.Quit();
        }));
    }

    /// <summary>Fetches a file from the patch host. An error or a time-out yields the empty text.</summary>
    private IEnumerator _Download(string pFileName, Action<string> pOnDone)
    {
        string url = ServerAddress.Resolve(mServerPatchRootUrl + pFileName);
        using var request = Http.Get(url);
        yield return request.UntilDone(HttpConnector.cNetworkTimeOut);

        string? error = request.IsDone ? request.Error : "network time out";
        if (error is not null)
            Logger.LogError($"can't download {url}: {error}");
        else if (_ParseUtc(request.GetHeader("Date")) is { } serverTime)
            mServerLead = serverTime - HostTime.UtcNow;
        pOnDone(error is null ? request.Text.TrimStart('\uFEFF') : "");
    }

    private static DateTime? _ParseUtc(string? pText) =>
        DateTimeOffset.TryParse(pText, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
            ? time.UtcDateTime
            : null;
}
