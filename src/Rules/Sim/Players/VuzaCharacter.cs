/*
 * Combines a character's spec with its five upgrade levels and three accessory slots, and derives
 * its jump speeds, delays and costume from them. The derived properties are computed on each read,
 * so a changed level shows at once. Accessory options are instead built by Bind during a match and
 * grouped by work category for GetAccOptions. The factory methods run Init through the
 * constructor; the one for remote profiles parses all values first and then passes them to Bind.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;

namespace Climbrace.Rules.Sim;

/// <summary>A character owned by a player, with its upgrades, accessories and resulting costume.</summary>
public sealed class VuzaCharacter
{
    /// <summary>The highest upgrade level of each factor.</summary>
    public const int cMaxFactorLevel = 2;

    // The sum of the five factors at their highest level.
    private const int cMaxFactor = 5 * cMaxFactorLevel;

    public VuzaCharacterSpec aVuzaCharacterSpec { get; private set; }
    public int aCharNumber => aVuzaCharacterSpec.aSpecNo;

    public int aJumpFactor { get; set; }
    public int aSpringFactor { get; set; }
    public int aSkillAFactor { get; set; }
    public int aSkillBFactor { get; set; }
    public int aDelayFactor { get; set; }

    /// <summary>
    /// The equipped accessory, or 0 if the slot is empty. This is a serial number in the lobby and a spec ID in a
    /// match.
    /// </summary>
    public int aAccNecklace { get; set; }
    public int aAccLeftRing { get; set; }
    public int aAccRightRing { get; set; }

    public int aAllFactor => aJumpFactor + aSpringFactor + aSkillAFactor + aSkillBFactor + aDelayFactor;
    /// <summary>
    /// True only at a sum of exactly 5 * 2 = 10; levels of 2, 2, 2, 2 and 1 give 9.
    /// </summary>
    public bool aIsMaxLv => aAllFactor == cMaxFactor;

    /// <summary>
    /// Level 1 reads aJumpValue[0] and level 2 reads aJumpValue[1]. Any other level, or a spec
    /// without upgrade values, gives the base speed.
    /// </summary>
    public int aNormalJumpSpeed => _AtLevel(aJumpFactor, aVuzaCharacterSpec.aNormalJumpBaseSpeed, aUpgrades?.aJumpValue);
    public int aSpringJumpSpeed =>
        _AtLevel(aSpringFactor, aVuzaCharacterSpec.aSpringJumpBaseSpeed, aUpgrades?.aSpringValue);
    public VuzaUpgradeCharValueSpec.JumpDelayFactor aJumpDelayFactor =>
        _AtLevel(aDelayFactor, mJumpDelayFactor, aUpgrades?.aDelayValue);

    public AssetKey? aMatchingPrefabAssetKey => aCostumeSpec?.aMatchingPrefabAssetKey;
    public AssetKey? aLobbyPrefabAssetKey => aCostumeSpec?.aLobbyPrefabAssetKey;
    public AssetKey? aStagePrefabAssetKey => aCostumeSpec?.aStagePrefabAssetKey;
    public AssetKey? aIconAssetKey => aCostumeSpec?.aIconAssetKey;
    public string? aIconName => aCostumeSpec?.aIconName;
    public string? aLabelKey => aCostumeSpec?.aLabelKey;

    /// <summary>
    /// The special costume needs the full factor sum, so one missing level keeps the base costume.
    /// Either may be null, which makes the asset properties above null too.
    /// </summary>
    private VuzaUpgradeCostumeSpec? aCostumeSpec =>
        aAllFactor < cMaxFactor ? aVuzaCharacterSpec.aBaseCostumeSpec : aVuzaCharacterSpec.aSpecialCostumeSpec;

    private VuzaUpgradeCharValueSpec? aUpgrades => aVuzaCharacterSpec.aUpgradeValueSpec;

    /// <summary>
    /// The level 0 delays, which Init packs from three spec values so that _AtLevel can swap them
    /// as one unit with an upgrade entry.
    /// </summary>
    private VuzaUpgradeCharValueSpec.JumpDelayFactor mJumpDelayFactor;

    // Null outside a match, where accessories have no effect.
    private Dictionary<VuzaAccSpec.WorkCategory, List<VuzaAccSpec>>? mAccOptionsByWorkCategory;

    private VuzaCharacter(VuzaCharacterSpec pVuzaCharacterSpec) => Init(pVuzaCharacterSpec);

    /// <summary>Creates a character without upgrades or accessories.</summary>
    public static VuzaCharacter NewIntance(VuzaCharacterSpec pVuzaCharacterSpec) => new(pVuzaCharacterSpec);

    /// <summary>Creates a character without upgrades or accessories. Throws if the number is unknown.</summary>
    public static VuzaCharacter NewIntance(int pSpecNo) =>
        new(VuzaCharacterSpecTable.get.FindSpec(pSpecNo)
            ?? throw new InvalidDataException($"there is no character {pSpecNo}"));

    /// <summary>
    /// Creates a character from a remote player's profile. Returns null if the character is unknown or a value is
    /// invalid.
    /// </summary>
    public static VuzaCharacter? NewIntance(int pSpecNo, JsonElement pUpgradeInfo)
    {
        if (VuzaCharacterSpecTable.get.FindSpec(pSpecNo) is not { } spec)
            return null;

        // The order must match Bind's parameters, because the parsed values are passed on by
        // index.
        string[] keys =
        [
            "jump_factor", "spring_factor", "skillA_factor", "skillB_factor", "delay_factor",
            "acc_necklace", "acc_left_ring", "acc_right_ring",
        ];
        int[] values = new int[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            // One missing or malformed value rejects the whole profile, so no partly filled
            // character is returned.
            if (!_TryGetNumber(pUpgradeInfo, keys[i], out values[i]))
            {
                Logger.LogError($"invalid {keys[i]} of character {pSpecNo}");
                return null;
            }
        }

        var character = new VuzaCharacter(spec);
        character.Bind(values[0], values[1], values[2], values[3], values[4], values[5], values[6], values[7]);
        return character;
    }

    private static bool _TryGetNumber(JsonElement pObject, string pKey, out int oNumber)
    {
        oNumber = 0;
        // The kind is checked first because TryGetProperty throws on anything but an object. The
        // value must be a JSON string: "2" and "-1" parse, but a bare 2, " 2" and "1,000" are
        // refused. The range is not checked here.
        return pObject.ValueKind == JsonValueKind.Object
            && pObject.TryGetProperty(pKey, out var value)
            && value.ValueKind == JsonValueKind.String
            && int.TryParse(value.GetString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out oNumber);
    }

    /// <summary>
    /// The attribute tells the compiler that the constructor, which only calls Init, leaves the
    /// spec non-null.
    /// </summary>
    [MemberNotNull(nameof(aVuzaCharacterSpec))]
    public void Init(VuzaCharacterSpec pVuzaCharacterSpec)
    {
        // Replaces the spec and the base delays together, since the delays are copied from it.
        // Levels and accessories keep their values.
        aVuzaCharacterSpec = pVuzaCharacterSpec;
        mJumpDelayFactor = new(
            pVuzaCharacterSpec.aHoldMoveDelayOnJumping,
            pVuzaCharacterSpec.aHoldMoveDelayOnLanding,
            pVuzaCharacterSpec.aLandAnimationSpeedScale);
    }

    public void Bind(
        int pJumpFactor, int pSpringFactor, int pSkillAFactor, int pSkillBFactor, int pDelayFactor,
        int pAccNecklace, int pAccLeftRing, int pAccRightRing)
    {
        aJumpFactor = pJumpFactor;
        aSpringFactor = pSpringFactor;
        aSkillAFactor = pSkillAFactor;
        aSkillBFactor = pSkillBFactor;
        aDelayFactor = pDelayFactor;
        aAccNecklace = pAccNecklace;
        aAccLeftRing = pAccLeftRing;
        aAccRightRing = pAccRightRing;
        // Outside a match the slots hold serial numbers, which must not be looked up as spec IDs.
        if (!SimHost.main.aIsInMatch)
            return;

        // Starting from an empty dictionary keeps a repeated Bind from adding the same options
        // twice.
        mAccOptionsByWorkCategory = [];
        _AddVuzaAccOption(pAccNecklace);
        _AddVuzaAccOption(pAccLeftRing);
        _AddVuzaAccOption(pAccRightRing);
    }

    private void _AddVuzaAccOption(int pAccId)
    {
        // An ID without a spec adds no option.
        if (VuzaAccSpecTable.get.GetSpec(pAccId) is not { } spec)
            return;

        // Bind assigns the dictionary before calling this, hence the null-forgiving operator.
        // Accessories of the same category share a list, in the order necklace, left ring, right
        // ring.
        if (!mAccOptionsByWorkCategory!.TryGetValue(spec.aWorkCatetory, out var options))
            mAccOptionsByWorkCategory[spec.aWorkCatetory] = options = [];
        options.Add(spec);
    }

    /// <summary>
    /// Null means either that no options were built or that no accessory has this category. The
    /// list is the stored one, not a copy.
    /// </summary>
    public List<VuzaAccSpec>? GetAccOptions(VuzaAccSpec.WorkCategory pWorkCategory) =>
        mAccOptionsByWorkCategory?.GetValueOrDefault(pWorkCategory);

    /// <summary>
    /// The upgrade level of a combo skill: skill A's for the first, skill B's for the others. 0 for any other skill.
    /// </summary>
    public int GetUpgradeFactor(VuzaSkillSpec pSkillSpec)
    {
        var skills = aVuzaCharacterSpec.aComboSkillSpecs;
        // Skills are matched by number and empty entries are skipped. A match at index 0 gives
        // aSkillAFactor, one at index 2 gives aSkillBFactor.
        for (int i = 0; i < skills.Length; i++)
            if (skills[i]?.aSpecNo == pSkillSpec.aSpecNo)
                return i == 0 ? aSkillAFactor : aSkillBFactor;
        return 0;
    }

    public long GetPartsAcc(VuzaAccSpec.Parts pParts) => pParts switch
    {
        VuzaAccSpec.Parts.Necklace => aAccNecklace,
        VuzaAccSpec.Parts.Ring => aAccLeftRing,
        VuzaAccSpec.Parts.Ring_Right => aAccRightRing,
        _ => 0,
    };

    /// <summary>
    /// Changes the slot only; the options from GetAccOptions are built in Bind. Other parts are
    /// ignored.
    /// </summary>
    public void SetPartsAcc(VuzaAccSpec.Parts pParts, int pAccSN)
    {
        switch (pParts)
        {
            case VuzaAccSpec.Parts.Necklace:
                aAccNecklace = pAccSN;
                break;
            case VuzaAccSpec.Parts.Ring:
                aAccLeftRing = pAccSN;
                break;
            case VuzaAccSpec.Parts.Ring_Right:
                aAccRightRing = pAccSN;
                break;
        }
    }

    /// <summary>
    /// The first matching slot wins, so 0 returns the first empty slot, and None only if all three
    /// are filled.
    /// </summary>
    public VuzaAccSpec.Parts GetEquippedParts(long pAccSN) =>
        pAccSN == aAccNecklace ? VuzaAccSpec.Parts.Necklace
        : pAccSN == aAccLeftRing ? VuzaAccSpec.Parts.Ring
        : pAccSN == aAccRightRing ? VuzaAccSpec.Parts.Ring_Right
        : VuzaAccSpec.Parts.None;

    /// <summary>The upgraded value at levels 1 and 2, otherwise the base value.</summary>
    private static T _AtLevel<T>(int pLevel, T pBaseValue, T[]? pUpgradeValues) =>
        pLevel is 1 or 2 && pUpgradeValues is not null ? pUpgradeValues[pLevel - 1] : pBaseValue;
}
