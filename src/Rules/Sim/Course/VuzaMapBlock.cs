namespace Climbrace.Rules.Sim;

/// <summary>A piece of scenery behind the course. It does not affect gameplay and may differ between clients.</summary>
public sealed class VuzaMapBlock : PoolingObject
{
    public int aLayerIdx { get; private set; }
    public int aIdx { get; private set; }

    /// <summary>The block's bottom edge, in the coordinates of its own layer.</summary>
    public int aHeightY { get; private set; }

    public VuzaMapEnvironmentSpec? aEnvironmentSpec { get; private set; }
    public VuzaMapBlockSpec? aBlockSpec { get; private set; }

    public void OnCreateBlock(
        int pLayerIdx, int pIdx, VuzaMapEnvironmentSpec pEnvironmentSpec, VuzaMapBlockSpec? pBlockSpec, int pHeightY)
    {
        aLayerIdx = pLayerIdx;
        aIdx = pIdx;
        aEnvironmentSpec = pEnvironmentSpec;
        aBlockSpec = pBlockSpec;
        aHeightY = pHeightY;
    }

    protected override void OnPoolingDispose()
    {
        aEnvironmentSpec = null;
        aBlockSpec = null;
    }

    public override string ToString() => $"VuzaMapBlock[{aLayerIdx}:{aIdx}]<{aBlockSpec} Y:{aHeightY:0.00}>";
}
