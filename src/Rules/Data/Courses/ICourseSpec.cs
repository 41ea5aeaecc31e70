namespace Climbrace.Rules.Data;

/// <summary>A row that tells how a course goes on from one height on.</summary>
public interface ICourseSpec
{
    /// <summary>Its place in its table.</summary>
    int aIdx { get; }
    int aHeight { get; }
}
