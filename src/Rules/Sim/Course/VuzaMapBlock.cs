namespace Climbrace.Rules.Sim;

/// <summary>A piece of scenery behind the course. No rule depends on it, and every client has its own.</summary>
public sealed class VuzaMapBlock : PoolingObject
{
    public int aLayerIdx { get; private set; }
    public int aIdx { get; private set; }

    /// <summary>Where the block begins, measured in the scroll of its own layer.</summary>
    public int aHeightY { get; private set; }

    public VuzaMapEnvironmentSpec? aEnvironmentSpec { get; private set; }
    public VuzaMapBlockSpec? aBlockSpec { get; private set; }

    public void OnCreateBlock(int pLayerIdx, int pIdx, VuzaMapEnvironmentSpec pEnvironmentSpec, VuzaMapBlockSpec? pBlockSpec, int pHeightY) =>
        (aLayerIdx, aIdx, aEnvironmentSpec, aBlockSpec, aHeightY) = (pLayerIdx, pIdx, pEnvironmentSpec, pBlockSpec, pHeightY);

    protected override void OnPoolingDispose() => (aEnvironmentSpec, aBlockSpec) = (null, null);

    public override string ToString() => $"VuzaMapBlock[{aLayerIdx}:{aIdx}]<{aBlockSpec} Y:{aHeightY:0.00}>";
}
