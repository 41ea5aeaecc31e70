using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>One of a character's three accessory slots.</summary>
public sealed class CharAccButton : Component
{
    public VuzaAccSpec.Parts vParts;
    public float vAccItemScale = .45f;

    /// <summary>Shown on an empty slot while the player owns an unworn accessory that fits it.</summary>
    public SceneObject? vMark;

    /// <summary>True for the player's own slots, which hold serials. Other players' slots hold accessory IDs.</summary>
    public bool vUseAccSerial = true;

    public GameUserData.GameUserAcc? aUserAcc { get; private set; }

    /// <summary>The accessory in the slot; null while the slot is empty.</summary>
    public VuzaAccSpec? aAccSpec => mAccItem?.aAccSpec;

    private AccItem? mAccItem;

    /// <param name="pSerial">A serial or an accessory ID, according to <see cref="vUseAccSerial"/>; 0 if empty.</param>
    public void SetAccInfo(bool pIsLocked, int pSerial, int pCharNumber)
    {
        if (vUseAccSerial)
            SetMyAccInfo(pIsLocked, pSerial, pCharNumber);
        else
            SetOtherAccInfo(pSerial);
    }

    public void SetMyAccInfo(bool pIsLocked, int pSerial, int pCharNumber)
    {
        var user = GameManager.main.vUserData;
        aUserAcc = user.GetAcc(pSerial);
        vMark?.Active = aUserAcc is null && !pIsLocked && user.HasEquippableAcc(vParts, pCharNumber);
        if (aUserAcc is null)
        {
            mAccItem?.SetAccSpec(null);
            return;
        }

        mAccItem ??= _CreateIcon();
        mAccItem.SetUserAcc(aUserAcc);
        mAccItem.ShowGradeEffect();
    }

    public void SetOtherAccInfo(int pAccId)
    {
        vMark?.Active = false;
        if (VuzaAccSpecTable.get.GetSpec(pAccId) is not { } spec)
        {
            mAccItem?.SetAccSpec(null);
            return;
        }

        mAccItem ??= _CreateIcon();
        mAccItem.SetAccSpec(spec);
        mAccItem.ShowGradeEffect();
    }

    private AccItem _CreateIcon()
    {
        var parent = Object.Get<ButtonMain>()?.vTargetButtonImg.Transform ?? Transform;
        var icon = AccItemPool.Allocate(parent).At(0, -1).Scaled(vAccItemScale);
        icon.SetNotClickable();
        return icon;
    }
}
