namespace Climbrace.Host;

/// <summary>A pending scene load or unload. A routine can yield it to wait for completion.</summary>
public sealed class SceneChange : WaitCondition
{
    internal readonly Func<INode[]>? Build; // null for an unload
    internal readonly bool Replaces;
    internal readonly bool InSteps;
    internal INode[]? Roots;

    internal SceneChange(string name, Func<INode[]>? build, bool replaces = false, bool inSteps = false)
    {
        Name = name;
        Build = build;
        Replaces = replaces;
        InSteps = inSteps;
    }

    public string Name { get; }

    /// <summary>0 when queued, 0.5 when the objects are built but still inactive, 1 when done.</summary>
    public float Progress { get; internal set; }

    internal override bool IsOver => Progress >= 1;

    public override string ToString() => $"scene {Name}";
}

/// <summary>A loaded scene. Loading the same name twice gives two instances.</summary>
internal sealed class LoadedScene(string name)
{
    public string Name { get; } = name;
}
