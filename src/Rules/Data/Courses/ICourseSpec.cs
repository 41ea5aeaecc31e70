namespace Climbrace.Rules.Data;

/// <summary>A row that controls course generation from a given height upwards.</summary>
public interface ICourseSpec
{
    /// <summary>The row's index in its table.</summary>
    int aIdx { get; }
    int aHeight { get; }
}
