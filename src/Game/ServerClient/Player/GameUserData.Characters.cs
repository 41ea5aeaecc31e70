using System.Text.Json.Nodes;
using Climbrace.Rules.Sim;
using static Climbrace.Game.ServerClient.ReplyColumns;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>One owned character.</summary>
    public sealed class GameUserCharacter
    {
        public long vGSN;
        public string? vUserID;
        public DateTime vCreateDate;
        public DateTime vCreateDateLocal;

        /// <summary>Null when the sheets have no such character.</summary>
        public VuzaCharacter? vVuzaCharacter;
    }

    /// <summary>The owned characters by number.</summary>
    public OrderedDictionary<int, GameUserCharacter> aPlayerCharacterDict { get; } = [];

    /// <summary>
    /// Sorted by number, without the characters that the sheets lack. Rebuilt by <see cref="SortCharacter"/>.
    /// </summary>
    public List<GameUserCharacter> aPlayerCharacterList { get; private set; } = [];

    /// <summary>The character that the player races with.</summary>
    public VuzaCharacter aPlayerCharacter { get; private set; } = null!;

    public VuzaCharacter aPrevPlayerCharacter { get; private set; } = null!;

    public void SetServerCharData(JsonObject pCharacters)
    {
        aPlayerCharacterDict.Clear();
        foreach (var character in pCharacters.GetObjects("list"))
            AddCharacter(character);

        int number = GetPlayerCharacter();
        var chosen = GetUnlockedCharacter(number);
        if (chosen is null)
            Logger.LogWarning($"GameUserData : SetServerCharData : Not Found Character : {number}");
        aPlayerCharacter = aPrevPlayerCharacter = chosen ?? _NewUnownedCharacter(number);
        SortCharacter();
    }

    /// <summary>Call <see cref="SortCharacter"/> afterwards.</summary>
    public void AddCharacter(JsonObject pInfo)
    {
        int number = pInfo.GetInt(CharacterInfo.cCHAR_NUMBER);
        if (aPlayerCharacterDict.ContainsKey(number))
        {
            Logger.LogError($"Duplicated character - AddCharacter() - {number} - {this}");
            return;
        }

        var record = new GameUserCharacter
        {
            vGSN = pInfo.ContainsKey(CharacterInfo.cGSN) ? pInfo.GetLong(CharacterInfo.cGSN) : 0,
            vUserID = pInfo[CharacterInfo.cUSER_ID]?.ToString(),
        };
        if (pInfo.ContainsKey(CharacterInfo.cCREATE_DATE))
        {
            record.vCreateDate = pInfo.GetDate(CharacterInfo.cCREATE_DATE);
            record.vCreateDateLocal = pInfo.GetDate(CharacterInfo.cCREATE_DATE_LOCAL);
        }
        if (VuzaCharacterSpecTable.get.FindSpec(number) is { } spec)
        {
            record.vVuzaCharacter = VuzaCharacter.NewIntance(spec);
            UpateCharFactorData(pInfo, record);
        }
        aPlayerCharacterDict.Add(number, record);
    }

    /// <summary>
    /// Applies upgrade levels and worn accessories to the record, by default the owned one of that number.
    /// </summary>
    public void UpateCharFactorData(JsonObject pInfo, GameUserCharacter? pRecord = null)
    {
        var character = pRecord?.vVuzaCharacter ?? GetUnlockedCharacter(pInfo.GetInt(CharacterInfo.cCHAR_NUMBER));
        character?.Bind(
            pInfo.GetInt(CharacterInfo.cJUMP_FACTOR),
            pInfo.GetInt(CharacterInfo.cSPRING_FACTOR),
            pInfo.GetInt(CharacterInfo.cSKILLA_FACTOR),
            pInfo.GetInt(CharacterInfo.cSKILLB_FACTOR),
            pInfo.GetInt(CharacterInfo.cDELAY_FACTOR),
            pInfo.GetInt(CharacterInfo.cACC_NECKLACE),
            pInfo.GetInt(CharacterInfo.cACC_LEFT_RING),
            pInfo.GetInt(CharacterInfo.cACC_RIGHT_RING));
    }

    public void SortCharacter() => aPlayerCharacterList =
    [
        .. from entry in aPlayerCharacterDict
           where entry.Value.vVuzaCharacter is not null
           orderby entry.Key
           select entry.Value,
    ];

    /// <summary>Null when the player does not own the character.</summary>
    public VuzaCharacter? GetUnlockedCharacter(int pCharNumber) =>
        aPlayerCharacterDict.GetValueOrDefault(pCharNumber)?.vVuzaCharacter;

    /// <summary>The character to enter a match with. The chosen one always counts as unlocked.</summary>
    public VuzaCharacter GetUnlockedCharacterRandom() => aPlayerCharacter;

    public bool HasMaxLvCharacter() =>
        aPlayerCharacterList.Exists(static record => record.vVuzaCharacter!.aAllFactor >= VuzaAccSpec.UnlockCharUpgrade);

    public void SetPlayerCharacter(VuzaCharacter pCharacter)
    {
        aPrevPlayerCharacter = aPlayerCharacter;
        aPlayerCharacter = pCharacter;
        SetPrefInt(cPlayerCharacterPrefKey, pCharacter.aCharNumber);
    }

    /// <summary>The number of the character that this account chose last on this device.</summary>
    public int GetPlayerCharacter() => GetPrefInt(cPlayerCharacterPrefKey, vDefaultPlayerCharacter);

    /// <summary>Rebinds the characters to the reloaded sheets. Levels and accessories stay.</summary>
    public void OnLoadBalance()
    {
        // The chosen character need not be an owned one: the tutorial lends its own.
        foreach (var character in aPlayerCharacterDict.Values.Select(record => record.vVuzaCharacter).Append(aPlayerCharacter))
            if (character is not null && VuzaCharacterSpecTable.get.FindSpec(character.aCharNumber) is { } spec)
                character.Init(spec);
    }

    /// <summary>1 once the character's accessory panel has been opened.</summary>
    public int GetCharacterAccOpen(int pSpecNo) => GetPrefInt($"{cCharAccOpenPrefKey}{pSpecNo}", 0);

    public void SetCharacterAccOpen(int pSpecNo) => SetPrefInt($"{cCharAccOpenPrefKey}{pSpecNo}", 1);

    // A stored number may be one that the sheets no longer have.
    private VuzaCharacter _NewUnownedCharacter(int pCharNumber) => VuzaCharacterSpecTable.get.FindSpec(pCharNumber) is { } spec
        ? VuzaCharacter.NewIntance(spec)
        : VuzaCharacter.NewIntance(vDefaultPlayerCharacter);
}
