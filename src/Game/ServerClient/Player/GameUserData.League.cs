/*
 * Holds the league state and remembers the last saved ranking on the device, so that the board can
 * animate from it. SetPrevCompetitionList writes the current group to the preferences, one entry
 * per slot. LoadPrevCompetitionList reads it back whenever league data arrives, and keeps it only
 * if it belongs to this account, parses completely and covers the present group. Otherwise the
 * saved copy and the list in memory are both cleared.
 */
using System.Text.Json.Nodes;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    private const string cPrevCompetitionSavedKey = "PrevCompetitionList_saved";
    private const string cPrevCompetitionOwnerKey = "PrevCompetitionList_guid";
    /// <summary>
    /// Saving, loading and clearing all run over this many slots, so the three stay in step.
    /// </summary>
    private const int cCompetitionGroupSize = 6;

    // All three are null until the first league data arrives.
    public CompetitionInfo? aCompetitionInfo { get; private set; }
    public CompetitionList? aCompetitionList { get; private set; }
    public CompetitionTime? aCompetitionTime { get; private set; }

    /// <summary>Where the ranking board starts its animation; empty when the group or the account has changed.</summary>
    public List<PrevCompetitionUser> aPrevCompetitionList { get; private set; } = [];

    /// <summary>1 between the popup of the last result and the popup of today's league.</summary>
    public int aNewStart { get; private set; }

    public void SetCompetitionInfo(JsonObject pInfo) => aCompetitionInfo = CompetitionInfo.GetInstance(pInfo);

    public void SetCompetitionTime(JsonObject pInfo) => aCompetitionTime = CompetitionTime.GetInstance(pInfo);

    public void SetCompetitionList(JsonObject pInfo) => aCompetitionList = CompetitionList.GetInstance(pInfo);

    /// <summary>
    /// Applies the "competition" object of a login or the reply of "getCompetition", then restores the previous
    /// ranking.
    /// </summary>
    public void OnRecvCompetitionData(JsonObject pCompetition)
    {
        SetCompetitionInfo(pCompetition.GetObject("info"));
        SetCompetitionTime(pCompetition.GetObject("time"));
        SetCompetitionList(pCompetition.GetObject("list"));
        // Must come after SetCompetitionList, because the restored ranking is checked against the
        // members of the new group.
        LoadPrevCompetitionList();
    }

    public void SetNewStart(int pNewStart) => aNewStart = pNewStart;

    /// <summary>Saves the current ranking as the previous one.</summary>
    public void SetPrevCompetitionList()
    {
        // Without any users the ranking saved earlier is left untouched.
        if (aCompetitionList?.vCompetitionUsers is not { Count: > 0 } users)
            return;

        Preferences.SetInt(cPrevCompetitionSavedKey, 1);
        Preferences.SetText(cPrevCompetitionOwnerKey, vManager.aAccountGuid);
        for (int i = 0; i < cCompetitionGroupSize; i++)
        {
            // An entry reads id, height, rank, such as "abc,120,3". A slot without a user is
            // overwritten with an empty text, so no entry of an earlier group survives in it.
            string entry = users.ElementAtOrDefault(i) is { } user ? $"{user.vID},{user.vHeight},{user.vRank}" : "";
            Preferences.SetText(_GetPrevCompetitionKey(i), entry);
        }
    }

    public void LoadPrevCompetitionList()
    {
        aPrevCompetitionList = [];
        if (!_TryReadPrevCompetitionList())
            ClearPrevCompetitionList();
        Logger.Log($"LoadPrevCompetitionList - {aPrevCompetitionList.Count}");
    }

    public void ClearPrevCompetitionList()
    {
        Preferences.Delete(cPrevCompetitionOwnerKey);
        Preferences.Delete(cPrevCompetitionSavedKey);
        for (int i = 0; i < cCompetitionGroupSize; i++)
            Preferences.Delete(_GetPrevCompetitionKey(i));
        // Also discards the entries that a failed read had added before it met a bad one.
        aPrevCompetitionList.Clear();
    }

    private bool _TryReadPrevCompetitionList()
    {
        if (Preferences.GetInt(cPrevCompetitionSavedKey) < 1
            || Preferences.GetText(cPrevCompetitionOwnerKey) != vManager.aAccountGuid)
        {
            Logger.Log("LoadPrevCompetitionList - clear prev");
            return false;
        }

        for (int i = 0; i < cCompetitionGroupSize; i++)
        {
            // One unreadable slot, an empty one included, rejects the whole ranking, since the
            // board needs a starting place for each member.
            if (_ParsePrevCompetitionUser(Preferences.GetText(_GetPrevCompetitionKey(i))) is not { } entry)
            {
                Logger.Log("LoadPrevCompetitionList - invalid data format");
                return false;
            }
            aPrevCompetitionList.Add(entry);
        }
        // Each present member must have a saved entry; the order may differ. With no league list
        // yet, the group is empty and the check passes.
        var group = aCompetitionList?.vCompetitionUsers ?? [];
        return group.TrueForAll(user => aPrevCompetitionList.Exists(entry => entry.vID == user.vID));
    }

    private static PrevCompetitionUser? _ParsePrevCompetitionUser(string pText)
    {
        string[] parts = pText.Split(',');
        int rank = 0;
        // The rank may be missing: "abc,120" gives rank 0, while "abc" or "abc,x" gives null.
        return parts.Length >= 2 && int.TryParse(parts[1], out int height)
            && (parts.Length == 2 || int.TryParse(parts[2], out rank))
            ? new(parts[0], height, rank)
            : null;
    }

    private string _GetPrevCompetitionKey(int pIndex) => $"PrevCompetitionList_{vManager.aAccountGuid}_{pIndex}";
}
