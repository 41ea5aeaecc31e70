namespace Climbrace.Game.App;

/// <summary>Loads the game's data at the start.</summary>
public sealed partial class GamePatchManager : Component
{
    public GameVersionConfig vVersionConfig = null!;

    protected override void OnCreate() => this.CheckLinks([vVersionConfig]);

    /// <summary>The text of a sheet; null if there is no such sheet.</summary>
    public static string? LoadCSVText(string pTableName) => CSVObject.LoadSheetText(pTableName);

    /// <summary>
    /// Loads one sheet a frame, so that a progress bar can move. Reports after each the place of the sheet and their number,
    /// and at the end the number twice. When one fails, the game ends.
    /// </summary>
    public void StartLoadDataTable(Action<int, int> pProgressCallback) => Run(_StartLoadDataTable(pProgressCallback));

    /// <summary>Whatever a broken sheet makes a table throw ends here in the log: otherwise the loading scene would wait for ever.</summary>
    public static bool LoadDataTable(DataTableJob pJob)
    {
        try
        {
            pJob.vOnLoadCSVDelegate();
            return true;
        }
        catch (Exception fault)
        {
            Logger.LogError($"can't load {pJob.vTableName}: {fault.GetBaseException().Message}");
            if (fault is not InvalidDataException)
                Logger.LogException(fault);
            return false;
        }
    }

    public string Decrypt(string pEncryptedStr) => StringEncryption.Decrypt(pEncryptedStr, vVersionConfig.aEncryptKey);

    /// <summary>Ends the game, since it cannot run without its data.</summary>
    public void NoticeErrorAppQuit() => Device.Quit();

    private IEnumerator _StartLoadDataTable(Action<int, int> pProgressCallback)
    {
        var jobs = cDataTableJobs;
        for (int i = 0; i < jobs.Length; i++)
        {
            if (!LoadDataTable(jobs[i]))
            {
                NoticeErrorAppQuit();
                yield break;
            }
            pProgressCallback(i, jobs.Length);
            yield return null;
        }
        pProgressCallback(jobs.Length, jobs.Length);
    }
}
