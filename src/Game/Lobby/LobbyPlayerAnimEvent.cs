namespace Climbrace.Game.Lobby;

/// <summary>Varies what the character in the lobby does: each time its idle clip ends, it draws another motion.</summary>
public sealed class LobbyPlayerAnimEvent : Component
{
    private const int cMeshMotionCount = 2;

    /// <summary>The animator has a trigger for each: "Action0", "Action1" and so on.</summary>
    public int idleMotionCount;

    /// <summary>Parts that are shown only with the first two motions.</summary>
    public SceneObject[] hideMesh = [];

    public Animator? lobbyanim;

    /// <summary>Whether a motion was played since all were.</summary>
    public readonly Dictionary<int, bool> idlePlayInfo = [];

    private string[] mTriggerNames = [];

    protected override void OnCreate()
    {
        lobbyanim = Object.Get<Animator>();
        mTriggerNames = [.. Enumerable.Range(0, idleMotionCount).Select(motion => $"Action{motion}")];
        _Reset();
    }

    /// <summary>Called by clips. Every motion is played once before one is played again.</summary>
    public void AnimPlay()
    {
        if (idleMotionCount <= 0)
            return;
        if (!idlePlayInfo.ContainsValue(false))
            _Reset();

        int motion;
        do
            motion = HostRandom.Range(0, idleMotionCount);
        while (idlePlayInfo[motion]);
        idlePlayInfo[motion] = true;
        lobbyanim?.SetTrigger(mTriggerNames[motion]);
        foreach (var part in hideMesh)
            part.Active = motion < cMeshMotionCount;
    }

    private void _Reset()
    {
        for (int i = 0; i < idleMotionCount; i++)
            idlePlayInfo[i] = false;
    }
}
