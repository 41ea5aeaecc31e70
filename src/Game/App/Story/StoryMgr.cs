using System.Globalization;

namespace Climbrace.Game.App;

/// <summary>Plays the boards of the first-run story in order, then opens the loading scene.</summary>
public sealed class StoryMgr : Component
{
    /// <summary>The preference that exists once the story has been seen or skipped.</summary>
    public const string cIsPlayedKey = "isPlayed";

    /// <summary>The preference that exists once the story has handed over to the loading scene.</summary>
    public const string cIsEndStoryKey = "isEndStory";

    private const double cSkipSeconds = .1;
    private const double cBridgeSeconds = 1;

    /// <summary>The parent of the story's boards.</summary>
    public SceneObject storyRoot = null!;

    public SceneObject startScreen = null!;
    public SceneObject fadeScreen = null!;

    /// <summary>Covers the change to the loading scene when the story has played to its end.</summary>
    public SceneObject bridgeTarget = null!;

    public SceneObject skipInput = null!;
    public AudioSource audioSource = null!;

    /// <summary>Plays the story even if it has been seen.</summary>
    public bool isDev;

    private static readonly Global<StoryMgr?> _instance = new();

    public static StoryMgr? Instance => _instance.GetOrLogError();

    private readonly List<StoryBoard> mStoryList = [];

    protected override void OnCreate()
    {
        this.CheckLinks([storyRoot, startScreen, fadeScreen, bridgeTarget, skipInput, audioSource]);
        _instance.Value = this;
        bridgeTarget.Active = false;
        skipInput.Active = false;
        if (isDev)
        {
            Preferences.Delete(cIsPlayedKey);
            Preferences.Delete(cIsEndStoryKey);
        }

        foreach (var board in storyRoot.AllInChildren<StoryBoard>(includeInactive: true))
        {
            board.index = mStoryList.Count;
            board.Object.Active = false;
            mStoryList.Add(board);
        }
    }

    protected override void OnStart()
    {
        if (Preferences.Has(cIsPlayedKey))
        {
            _Leave();
            return;
        }

        startScreen.Active = false;
        mStoryList[0].PlayStoryBoard();
        RunLater(() => skipInput.Active = true, _ReadSkipDelay());
        if (audioSource.Clip is not null)
            audioSource.Play();
    }

    public void SwitchingBoard(int currentIndex) => Run(_SwitchFrom(mStoryList[currentIndex]));

    public void SkipStory()
    {
        Preferences.SetInt(cIsPlayedKey, 1);
        Preferences.SetInt(cIsEndStoryKey, 1);
        _Leave();
    }

    public void StoryEnd()
    {
        skipInput.Active = false;
        bridgeTarget.Active = true;
        _LoadAfter(cBridgeSeconds);
    }

    private IEnumerator _SwitchFrom(StoryBoard pBoard)
    {
        pBoard.StopStoryBoard();
        if (pBoard.trasitionTime > 0)
            yield return new Wait(pBoard.trasitionTime);
        if (pBoard.index + 1 < mStoryList.Count)
        {
            mStoryList[pBoard.index + 1].PlayStoryBoard();
            yield break;
        }
        StoryEnd();
        Preferences.SetInt(cIsPlayedKey, 1);
    }

    private void _Leave()
    {
        skipInput.Active = false;
        bridgeTarget.Active = false;
        fadeScreen.Active = true;
        _LoadAfter(cSkipSeconds);
    }

    private void _LoadAfter(double pSeconds) => RunLater(() => Scenes.Load("Loading"), pSeconds);

    /// <summary>Seconds until the skip button appears. Read from the sheet's text, since the tables load later.</summary>
    private static float _ReadSkipDelay()
    {
        string[] lines = GamePatchManager.LoadCSVText(GameConfig.cCSVTablePath)?.Split('\n') ?? [];
        return Array.Find(lines, line => line.Contains("IntroSkip"))?.Split(',') is [_, var value, ..]
            && float.TryParse(value.Replace("\"", ""), CultureInfo.InvariantCulture, out float seconds)
                ? seconds
                : 0;
    }
}
