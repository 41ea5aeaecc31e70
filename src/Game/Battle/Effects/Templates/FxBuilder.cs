namespace Climbrace.Game.Battle;

/// <summary>
/// Builds the pictures of effects out of pieces that move by themselves. Lengths are units of the drawings. A climber is drawn
/// between what lies behind him and what lies before him; light has a plane of its own, so that all light is drawn at once.
/// </summary>
internal static class FxBuilder
{
    public const float cAdditiveDepth = 3, cBackDepth = 2, cFrontDepth = -2;

    private static readonly Global<Material> sAdditiveMaterial = new(() => new("Light") { IsAdditive = true });

    public static SceneObject Vfx(params ReadOnlySpan<INode> pPlanes) => new SceneObject("Vfx", pPlanes).Scaled(1 / Sprite.PixelsPerUnit);

    /// <summary>Adds its light to what lies below: for white pictures whose colour tells nothing.</summary>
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

    public static SceneObject Behind(params ReadOnlySpan<INode> pPieces) => new SceneObject("Behind", pPieces).At(0, 0, cBackDepth);

    public static SceneObject InFront(params ReadOnlySpan<INode> pPieces) => new SceneObject("Before", pPieces).At(0, 0, cFrontDepth);

    /// <summary>Keeps its planes inside the picture.</summary>
    /// <param name="pReach">Half their width.</param>
    /// <param name="pAside">Their middle lies so far beside the climber's, on the side with more room.</param>
    public static SceneObject KeptOnScreen(float pReach, float pAside, params ReadOnlySpan<INode> pPlanes) =>
        new SceneObject("Readable", pPlanes).With(new KeepOnScreenFx { vHalfWidth = pReach, vOffsetX = pAside }).Object;

    /// <summary>The same for the other side.</summary>
    public static SceneObject Mirrored(params ReadOnlySpan<INode> pPieces)
    {
        var side = new SceneObject("Mirrored", pPieces);
        side.Transform.LocalScale = new(-1, 1, 1);
        return side;
    }

    /// <summary>A single piece, exactly as large and as long as it says.</summary>
    public static Particles Single(string pPictures, Particles pHow)
    {
        (pHow.Burst, pHow.Variance) = (1, 0);
        return Emitter(pPictures, pHow);
    }

    /// <summary>Lasts as long as the effect.</summary>
    public static Particles Lasting(string pPictures, Particles pHow)
    {
        pHow.Lifetime = float.PositiveInfinity;
        return Single(pPictures, pHow);
    }

    /// <summary>Pieces that differ from one another.</summary>
    public static Particles Emitter(string pPictures, Particles pHow)
    {
        pHow.Tiles = _LoadSprites(pPictures);
        return new SceneObject(pPictures).Scaled(Sprite.PixelsPerUnit).With(pHow);
    }

    /// <summary>Moves a piece besides what it does by itself.</summary>
    public static T Animated<T>(this T pPiece, Clip pClip) where T : INode
    {
        pPiece.Object.Add(new ClipPlayer(pClip));
        return pPiece;
    }

    /// <summary>"GetSpring/spring 0 1 2" names three pictures.</summary>
    public static Sprite?[] _LoadSprites(string pPictures) => pPictures.Split(' ') is [var name, _, ..] parts
        ? Array.ConvertAll(parts[1..], ending => LoadSprite(name + ending))
        : [LoadSprite(pPictures)];

    public static Sprite? LoadSprite(string pName) => Ui.SpriteAt("Fx/Fx_" + pName);
}
