/*
 * Turns a tap into a call on the main SoundManager, with the type choosing the channel. The tap
 * handler first checks that the object's button or toggle is enabled; OnClickPlaySound can also be
 * called directly and skips that check.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Plays a sound when its object is tapped.</summary>
public sealed class SoundRelayInspector : Component, IClickable
{
    public enum SOUND_PLAY_TYPE { UI, FX, BGM }

    private const string cClickSoundPath = "Sounds0/CLICK_NORM";

    public SOUND_PLAY_TYPE vType;

    /// <summary>If empty, a UI sound defaults to the standard click.</summary>
    public AssetInfo? vAssetInfo;

    void IClickable.OnPointerClick(Pointer pPointer)
    {
        // The negated pattern also accepts a missing component, so an object with neither a button
        // nor a toggle still sounds.
        if (Object.Get<Button>() is not { Enabled: false } && Object.Get<Toggle>() is not { Enabled: false })
            OnClickPlaySound();
    }

    public void OnClickPlaySound()
    {
        if (SoundManager.main is not { } manager)
            return;
        switch (vType, vAssetInfo)
        {
            // Must come before the general UI case, which would also match an info with an empty
            // path or bundle. Effects and music have no default: without an info, no case matches
            // and nothing plays.
            case (SOUND_PLAY_TYPE.UI, null or { vAssetPath: "" } or { vBundleName: "" }):
                manager.PlayUiResource(cClickSoundPath); break;
            case (SOUND_PLAY_TYPE.UI, { } info): manager.PlayUi(info); break;
            case (SOUND_PLAY_TYPE.FX, { } info): manager.PlayFx(info); break;
            case (SOUND_PLAY_TYPE.BGM, { } info): manager.PlayBgm(info, pIsReset: false); break;
        }
    }
}
