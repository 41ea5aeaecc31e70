namespace Climbrace.Game.Battle;

/// <summary>Plays a rising note for each combo step. The combo number's bump clip calls <see cref="Ring"/>.</summary>
internal sealed class ComboChime(StagePlayerHudEx_UGUI pHud) : Component
{
    private readonly AudioClip[] mNotes = Ui.Repeat(10, i => Resources.Load<AudioClip>($"Sounds0/FX_COMBO_{i + 1:00}")!);

    public void Ring()
    {
        if (pHud.aVuzaPlayer?.aComboCount is > 0 and var count)
            SoundManager.main?.PlayFx(mNotes[(count - 1) % mNotes.Length]);
    }
}
