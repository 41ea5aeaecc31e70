using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Tutorial;

/// <summary>Shows the tutorials and blocks all other input while one is open.</summary>
public sealed partial class TutorialManager : Component
{
    /// <summary>The path prefix of all tutorial templates.</summary>
    public const string cPrefabPath = "Prefabs0/Tutorial/Tutorial_Prefab_";

    // Large enough to cover any screen.
    private const float cClickLockSize = 5000;

    /// <summary>The open tutorial, or null.</summary>
    public TutorialUIControl? aActiveTutorial { get => field.Alive(); set; }

    public TutorialVersion aVersion => (TutorialVersion)GameConfig.get.aUseBETutorialVersion2;

    private static GameUserData aUserData => GameManager.main.vUserData;

    private SceneObject? mClickLock;

    /// <summary>Whether this is the first tutorial match and the given version is configured.</summary>
    public bool IsFirstMatchOf(TutorialVersion pVersion) =>
        aVersion == pVersion && GameManager.main.vUserData.IsFirstTutorial();

    /// <summary>The opponent of the next tutorial match; an offset of -1 gives the previous one.</summary>
    public TutorialOpponent GetTutorialOpponent(int pAddIdx = 0)
    {
        var opponents = TutorialOpponent.cOpponents;
        int idx = Math.Clamp(GameManager.main.vUserData.aTutorialWinCount + pAddIdx, 0, opponents.Length - 1);
        return idx == 0 && aVersion == TutorialVersion.Guided ? TutorialOpponent.cGuidedOpponent : opponents[idx];
    }

    /// <summary>The step that winning the next tutorial match clears; 0 after the last one.</summary>
    public int GetTutorialV2ClearID() => aUserData.aTutorialWinCount switch
    {
        0 => (int)TUTORIAL_ID.TUTORIAL_V2_BE_CLEAR_1,
        1 => (int)TUTORIAL_ID.TUTORIAL_V2_BE_CLEAR_2,
        2 => (int)TUTORIAL_ID.TUTORIAL_V2_BE_CLEAR_3,
        _ => 0,
    };

    /// <summary>Opens a tutorial above all other UI and blocks touches outside it.</summary>
    /// <param name="pName">The template's path after <see cref="cPrefabPath"/>.</param>
    /// <param name="pIsMatch">True on the matching screen.</param>
    public void CreateTutorialPrefab(string pName, bool pIsMatch)
    {
        CreateClickLockObject();
        var layer = Scenes.Find(pIsMatch ? Theme.MainCanvas : Theme.PopupLayer)!;
        var tutorial = _Add(pName, layer);
        // The popup layer is inset on tall screens, but a tutorial must reach the screen's edges.
        var low = pIsMatch ? default : layer.Transform.Rect!.LowerLeftOffset;
        var high = pIsMatch ? default : layer.Transform.Rect!.UpperRightOffset;
        tutorial.Transform.Rect!.SetCorners(-low, -high);
        if (pIsMatch)
            tutorial.Layer = RenderLayer.cMatchUi;
        if (tutorial.Get<TutorialUIControl>() is { } control)
            aActiveTutorial = control;
        _BringToFront();
    }

    /// <summary>Shows a hint that neither pauses the match nor blocks input.</summary>
    public static SceneObject AddHint(string pName) => _Add(pName, Scenes.Find(Theme.PopupLayer));

    private static SceneObject _Add(string pName, SceneObject? pLayer) =>
        ObjectUtil.AddChild(pLayer, Resources.Load<SceneObject>(cPrefabPath + pName)!);

    public void CreateClickLockObject()
    {
        if (mClickLock.Alive() is not null || Scenes.Find(Theme.PopupLayer) is not { } root)
            return;
        mClickLock = Scenes.Place(Ui.TouchArea("aClickLock", cClickLockSize, cClickLockSize), root.Transform).Object;
    }

    /// <summary>Does nothing while a tutorial is open, because the lock then belongs to the tutorial.</summary>
    public void DestroyClickLockObject()
    {
        if (aActiveTutorial is not null)
            return;
        if (mClickLock.Alive() is { } clickLock)
            Scenes.Destroy(clickLock);
        mClickLock = null;
    }

    /// <summary>Removes the open tutorial and the click lock.</summary>
    public void EndTutorial()
    {
        if (aActiveTutorial is { } tutorial)
            Scenes.Destroy(tutorial.Object);
        aActiveTutorial = null;
        DestroyClickLockObject();
    }

    /// <summary>The lock moves too, or a popup that a step opened would take taps until the next phase appears.</summary>
    private void _BringToFront()
    {
        if (aActiveTutorial is not { } tutorial)
            return;
        mClickLock.Alive()?.Transform.SiblingIndex = int.MaxValue;
        tutorial.Transform.SiblingIndex = int.MaxValue;
    }
}
