namespace Climbrace.Host;

/// <summary>A scene on its way in or out. A routine can wait for its end.</summary>
public sealed class SceneChange : WaitCondition
{
    internal readonly Func<INode[]>? Build; // none: the scene leaves
    internal readonly bool Replaces, InSteps;
    internal INode[]? Roots;

    internal SceneChange(string name, Func<INode[]>? build, bool replaces = false, bool inSteps = false) =>
        (Name, Build, Replaces, InSteps) = (name, build, replaces, inSteps);

    public string Name { get; }

    /// <summary>From 0 to 1; a half when the objects are built and still asleep.</summary>
    public float Progress { get; internal set; }

    internal override bool IsOver => Progress >= 1;

    public override string ToString() => $"scene {Name}";
}

/// <summary>A scene that is there. Two of one name are two.</summary>
internal sealed class LoadedScene(string name)
{
    public string Name { get; } = name;
}
