namespace Climbrace.Game.App;

/// <summary>The scene that ends the game when a screen finds the data sheets damaged after they have loaded.</summary>
public sealed class DataErrorControl : Component
{
    public const string cSceneName = "DataError";

    protected override void OnStart()
    {
        GameManager.DestroyGameSocketNetwork(); // an invitation or a reconnect would lead out of this scene
        CommonPopup.Alert("Ui_Data_Damaged", Device.Quit);
    }

    /// <summary>
    /// The game's <see cref="Scenes.OnException"/>. The game survives an exception in one screen, but not damaged data.
    /// </summary>
    public static void Report(string pOwner, Exception pException)
    {
        Log.Error($"{pOwner}: {pException}");
        if (pException.GetBaseException() is InvalidDataException && Scenes.ActiveName != cSceneName)
            Scenes.Load(cSceneName);
    }
}
