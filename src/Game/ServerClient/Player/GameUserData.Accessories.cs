using System.Text.Json.Nodes;
using Climbrace.Game.Economy;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>One owned accessory.</summary>
    /// <param name="aAccSN">Its serial. Characters hold serials in 32 bits, so the server keeps them below 2^31.</param>
    /// <param name="aCreateDate">In UTC.</param>
    public sealed record GameUserAcc(long aAccSN, VuzaAccSpec aSpec, DateTime aCreateDate)
    {
        public int aAccId => aSpec.aId;
    }

    private static readonly TimeSpan cNewAccDuration = TimeSpan.FromHours(24);

    /// <summary>The owned accessories by serial, in the order in which they arrived.</summary>
    public OrderedDictionary<long, GameUserAcc> aAccDic { get; private set; } = [];

    /// <summary>
    /// The number of the wearing character, by serial. The screens that equip and dismantle keep it current.
    /// </summary>
    public Dictionary<long, int> aAccDicEquipped { get; private set; } = [];

    public GameUserAcc? GetAcc(long pAccSN) => aAccDic.GetValueOrDefault(pAccSN);

    /// <summary>Replaces all accessories. Call <see cref="LoadAccEquipped"/> afterwards.</summary>
    public void OnRecvAccListData(JsonObject pAccessories)
    {
        aAccDic = [];
        aAccDicEquipped = [];
        AddUserAccList(pAccessories, pIsNew: false);
    }

    /// <summary>Adds the accessories of the object's "list", if it has one.</summary>
    public void AddUserAccList(JsonObject pReply, bool pIsNew)
    {
        foreach (var info in pReply.GetArrayOrNull("list")?.Objects() ?? [])
            AddUserAcc(info, pIsNew);
    }

    /// <summary>Null, and nothing is added, when the sheets have no such accessory.</summary>
    public GameUserAcc? AddUserAcc(JsonObject pInfo, bool pIsNew)
    {
        long serial = pInfo.GetLong(AccInfo.cACC_SN);
        int id = pInfo.GetInt(AccInfo.cACC_ID);
        if (VuzaAccSpecTable.get.GetSpec(id) is not { } spec)
        {
            Logger.LogError($"Invalid AccSpec, SN = {serial}, Id = {id}");
            return null;
        }

        var accessory = aAccDic[serial] = new(serial, spec, pInfo.GetDate(AccInfo.cCREATE_DATE));
        if (pIsNew)
        {
            AddPlayerPrefNewAcc(serial);
            AccCraftContentPanel.aRefreshAccList = true;
        }
        return accessory;
    }

    /// <summary>Applies the reply of "accGacha", whose currencies are balances rather than changes.</summary>
    public void OnRecvAccGacha(JsonObject pReply)
    {
        AddUserAccList(pReply, pIsNew: true);
        aGold = pReply.GetInt(UserInfo.cGOLD, aGold);
        aCash = pReply.GetInt(UserInfo.cDIAMOND, aCash);
        aPayCash = pReply.GetInt(UserInfo.cPAY_DIAMOND, aPayCash);
    }

    /// <summary>Applies the reply of "charAcc" to the characters' slots.</summary>
    public void OnRecvCharacterAcc(JsonObject pReply)
    {
        _SetWornAcc(pReply.GetInt(CharacterInfo.cCHAR_NUMBER), pReply.GetInt("parts"), pReply.GetInt(AccInfo.cACC_SN));
        if (pReply.ContainsKey("prev_char_number"))
            _SetWornAcc(pReply.GetInt("prev_char_number"), pReply.GetInt("prev_parts"), pAccSN: 0);
        AccCraftContentPanel.aRefreshAccList = true;
    }

    public void OnRecvAccDismantle(JsonObject pReply)
    {
        foreach (var info in pReply.GetObjects(AccInfo.cACC_LIST))
        {
            long serial = info.GetLong(AccInfo.cACC_SN);
            aAccDic.Remove(serial);
            RemovePlayerPrefNewAcc(serial);
            aCraftPoint = info.GetInt(UserInfo.cCRAFT_POINT);
            _SetWornAcc(info.GetInt(CharacterInfo.cCHAR_NUMBER), info.GetInt("parts"), pAccSN: 0);
        }
        AccCraftContentPanel.aRefreshAccList = true;
    }

    /// <param name="pCrafted">The "acc" object of the reply.</param>
    public GameUserAcc? OnRecvAccCraft(JsonObject pCrafted)
    {
        var accessory = AddUserAcc(pCrafted, pIsNew: true);
        aCraftPoint = pCrafted.GetInt(UserInfo.cCRAFT_POINT);
        return accessory;
    }

    /// <summary>Whether the accessory is shown as new. Removes a mark that has expired.</summary>
    public bool IsNewUserAcc(long pAccSN)
    {
        if (!Preferences.Has(_GetNewAccKey(pAccSN)))
            return false;
        if (GetAcc(pAccSN) is { } accessory && aServerUTCTime - accessory.aCreateDate <= cNewAccDuration)
            return true;
        RemovePlayerPrefNewAcc(pAccSN);
        return false;
    }

    public void AddPlayerPrefNewAcc(long pAccSN) => Preferences.SetText(_GetNewAccKey(pAccSN), "");

    public void RemovePlayerPrefNewAcc(long pAccSN)
    {
        AccCraftContentPanel.aRefreshAccList = true;
        Preferences.Delete(_GetNewAccKey(pAccSN));
    }

    /// <summary>Rebuilds <see cref="aAccDicEquipped"/> from the characters' slots.</summary>
    public void LoadAccEquipped()
    {
        aAccDicEquipped = [];
        foreach (var (number, record) in aPlayerCharacterDict)
        {
            if (record.vVuzaCharacter is not { } character)
                continue;
            foreach (int serial in (ReadOnlySpan<int>)[character.aAccNecklace, character.aAccLeftRing, character.aAccRightRing])
                if (serial != 0)
                    UpdateAccEquipped(serial, number);
        }
    }

    public void UpdateAccEquipped(long pAccSN, int pCharNumber) => aAccDicEquipped[pAccSN] = pCharNumber;

    public void RemoveAccEquipped(long pAccSN) => aAccDicEquipped.Remove(pAccSN);

    /// <summary>0 when no character wears the accessory.</summary>
    public int GetCharNumberEquipped(long pAccSN) => aAccDicEquipped.GetValueOrDefault(pAccSN);

    /// <summary>Whether an unworn accessory fits this slot of this character. A ring fits either hand.</summary>
    public bool HasEquippableAcc(VuzaAccSpec.Parts pParts, int pCharNumberPrefix)
    {
        var part = pParts == VuzaAccSpec.Parts.Ring_Right ? VuzaAccSpec.Parts.Ring : pParts;
        foreach (var (serial, spec, _) in aAccDic.Values)
        {
            if (spec.aPart == part && spec.Suits(pCharNumberPrefix) && !aAccDicEquipped.ContainsKey(serial))
                return true;
        }
        return false;
    }

    private void _SetWornAcc(int pCharNumber, int pParts, int pAccSN) =>
        GetUnlockedCharacter(pCharNumber)?.SetPartsAcc((VuzaAccSpec.Parts)pParts, pAccSN);

    private static string _GetNewAccKey(long pAccSN) => $"ASN_{pAccSN}";
}
