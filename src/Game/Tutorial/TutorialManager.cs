using Climbrace.Game.App;

namespace Climbrace.Game.Tutorial;

/// <summary>Leads new players through the game: shows what explains it, and keeps their touches to that meanwhile.</summary>
public sealed partial class TutorialManager : Component
{
    /// <summary>Where all templates of the training lie; their names follow.</summary>
    public const string cPrefabPath = "Prefabs0/Tutorial/Tutorial_Prefab_";

    // Covers every screen from its middle.
    private const float cClickLockSize = 5000;

    /// <summary>What guides the player now.</summary>
    public TutorialUIControl? aActiveTutorial { get => field.Alive(); set; }

    public TutorialVersion aVersion => (TutorialVersion)GameConfig.get.aUseBETutorialVersion2;

    private SceneObject? mClickLock;

    /// <summary>The player has not won a training match yet, and is taught in this way.</summary>
    public bool IsFirstMatchOf(TutorialVersion pVersion) => aVersion == pVersion && GameManager.main.vUserData.IsFirstTutorial();

    /// <summary>The rival of the next training match; -1 gives the one before him.</summary>
    public TutorialRival GetTutorialRival(int pAddIdx = 0)
    {
        int idx = Math.Clamp(GameManager.main.vUserData.aTutorialWinCount + pAddIdx, 0, TutorialRival.cRivals.Length - 1);
        return idx == 0 && aVersion == TutorialVersion.Guided ? TutorialRival.cGentleRival : TutorialRival.cRivals[idx];
    }

    /// <summary>Shows a tutorial over everything else. Only what it shows can be touched.</summary>
    /// <param name="pIsMatch">On the screen where rivals meet, which has a camera of its own for this.</param>
    public void CreateTutorialPrefab(string pName, bool pIsMatch)
    {
        CreateClickLockObject();
        var layer = Scenes.Find(pIsMatch ? "MainCanvas_Depth0" : "CanvasTransRoot")!;
        var tutorial = _Add(pName, layer);
        // The layer of popups leaves the ends of long screens free, but a tutorial points at what lies there, too.
        var (low, high) = pIsMatch ? default : (layer.Transform.Rect!.LowerLeftOffset, layer.Transform.Rect.UpperRightOffset);
        tutorial.Transform.Rect!.SetCorners(-low, -high);
        if (pIsMatch)
            tutorial.Layer = RenderLayer.cMatchUi;
        if (tutorial.Get<TutorialUIControl>() is { } control)
            aActiveTutorial = control;
    }

    /// <summary>Shows something beside the match, which goes on.</summary>
    public static SceneObject AddHint(string pName) => _Add(pName, Scenes.Find("CanvasTransRoot"));

    private static SceneObject _Add(string pName, SceneObject? pLayer) => ObjectUtil.AddChild(pLayer, Resources.Load<SceneObject>(cPrefabPath + pName)!);

    public void CreateClickLockObject()
    {
        if (mClickLock.Alive() is null && Scenes.Find("CanvasTransRoot") is { } root)
            mClickLock = Scenes.Place(Ui.TouchArea("aClickLock", cClickLockSize, cClickLockSize), root.Transform).Object;
    }

    public void DestroyClickLockObject()
    {
        if (mClickLock.Alive() is { } clickLock)
            Scenes.Destroy(clickLock);
        mClickLock = null;
    }

    /// <summary>Called by the tutorial itself, after its last phase.</summary>
    public void EndTutorial()
    {
        DestroyClickLockObject();
        if (aActiveTutorial is { } tutorial)
            Scenes.Destroy(tutorial.Object);
        aActiveTutorial = null;
    }
}
