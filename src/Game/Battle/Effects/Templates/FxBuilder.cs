namespace Climbrace.Game.Battle;

/// <summary>
/// Builds effect visuals from particle emitters, in art units. There are three planes: additive, behind the character
/// and in front of it. Keeping additive sprites in one plane lets them be drawn in one batch.
/// </summary>
internal static class FxBuilder
{
    public const float cAdditiveDepth = 3;
    public const float cBackDepth = 2;
    public const float cFrontDepth = -2;

    private static readonly Global<Material> sAdditiveMaterial = new(() => new("Light") { IsAdditive = true });

    public static SceneObject Vfx(params ReadOnlySpan<INode> pPlanes) =>
        new SceneObject("Vfx", pPlanes).Scaled(1 / Sprite.PixelsPerUnit);

    /// <summary>The additive plane, for white sprites whose colour carries no meaning.</summary>
    public static SceneObject Additive(params ReadOnlySpan<INode> pPieces)
    {
        var plane = new SceneObject("Light", pPieces).At(0, 0, cAdditiveDepth);
        _MakeAdditive(plane.Transform);
        return plane;
    }

    private static void _MakeAdditive(Transform pTransform)
    {
        pTransform.Object.Get<Renderer>()?.SharedMaterial = sAdditiveMaterial.Value;
        for (int i = 0; i < pTransform.ChildCount; i++)
            _MakeAdditive(pTransform.Child(i));
    }

    public static SceneObject Behind(params ReadOnlySpan<INode> pPieces) =>
        new SceneObject("Behind", pPieces).At(0, 0, cBackDepth);

    public static SceneObject InFront(params ReadOnlySpan<INode> pPieces) =>
        new SceneObject("InFront", pPieces).At(0, 0, cFrontDepth);

    /// <summary>Keeps planes inside the viewport.</summary>
    /// <param name="pHalfWidth">Half their width.</param>
    /// <param name="pOffsetX">Their offset from the player's centre, applied on the side that has room.</param>
    public static SceneObject KeptOnScreen(float pHalfWidth, float pOffsetX, params ReadOnlySpan<INode> pPlanes) =>
        new SceneObject("KeptOnScreen", pPlanes)
            .With(new KeepOnScreenFx { vHalfWidth = pHalfWidth, vOffsetX = pOffsetX }).Object;

    /// <summary>Flips pieces horizontally.</summary>
    public static SceneObject Mirrored(params ReadOnlySpan<INode> pPieces)
    {
        var side = new SceneObject("Mirrored", pPieces);
        side.Transform.LocalScale = new(-1, 1, 1);
        return side;
    }

    /// <summary>One particle, without random variation.</summary>
    public static Particles Single(string pSprites, Particles pParticles)
    {
        pParticles.Burst = 1;
        pParticles.Variance = 0;
        return Emitter(pSprites, pParticles);
    }

    /// <summary>One particle that lasts as long as the effect.</summary>
    public static Particles Lasting(string pSprites, Particles pParticles)
    {
        pParticles.Lifetime = float.PositiveInfinity;
        return Single(pSprites, pParticles);
    }

    /// <summary>An emitter whose particles vary at random.</summary>
    public static Particles Emitter(string pSprites, Particles pParticles)
    {
        pParticles.Tiles = _LoadSprites(pSprites);
        return new SceneObject(pSprites).Scaled(Sprite.PixelsPerUnit).With(pParticles);
    }

    /// <summary>Adds a clip on top of a piece's particle motion.</summary>
    public static T Animated<T>(this T pPiece, Clip pClip) where T : INode
    {
        pPiece.Object.Add(new ClipPlayer(pClip));
        return pPiece;
    }

    /// <summary>Expands suffixes: "GetSpring/spring 0 1 2" names three sprites.</summary>
    private static Sprite?[] _LoadSprites(string pSprites) => pSprites.Split(' ') is [var name, _, ..] parts
        ? Array.ConvertAll(parts[1..], suffix => LoadSprite(name + suffix))
        : [LoadSprite(pSprites)];

    public static Sprite? LoadSprite(string pName) => Ui.SpriteAt("Fx/Fx_" + pName);
}
