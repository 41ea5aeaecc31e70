namespace Climbrace.Game.Battle;

/// <summary>Pictures of the course by their places in the drawings: y upwards, in units of the drawings.</summary>
internal static class WorldArt
{
    private const float cUnit = 1 / Sprite.PixelsPerUnit;

    /// <summary>What of the course lies over what. Climbers and effects have 0 and so lie over all of it.</summary>
    public static class Order
    {
        // Seen by the camera of the background.
        public const int cSky = -100, cWaterfall = -99, cNearestScenery = -90, cWeather = -85, cScreenFx = -80;

        public const int cWing = -26, cCarrier = -25, cBelt = -24, cTile = -23, cTileTop = -22, cTrap = -21;
        public const int cItemGlow = -12, cItem = -11, cItemTop = -10;
        public const int cFlame = -5;
    }

    public static SpriteRenderer SpriteObject(string pName, string pPath, int pOrder = 0) =>
        new SceneObject(pName).With(new SpriteRenderer { Sprite = Ui.SpriteAt(pPath), Order = pOrder });

    /// <summary>A band of a picture that repeats, and moves by the offset of its texture.</summary>
    public static MeshRenderer TiledQuad(string pName, Material pMaterial, Vector2 pSize, int pOrder)
    {
        var texture = pMaterial.GetTexture("_MainTex");
        return new SceneObject(pName).With(new MeshRenderer { SharedMaterial = pMaterial, Size = pSize * cUnit, TextureSize = texture?.Size * cUnit, Order = pOrder });
    }

    public static Material TexturedMaterial(string pPath)
    {
        var material = new Material(pPath);
        material.SetTexture("_MainTex", Ui.SpriteAt(pPath));
        return material;
    }

    // Shared, so that all clips of a part move the same thing.
    private static readonly Func<SceneObject, Binding?>
        cScrollX = item => _BindOffset(item, offset => new(offset, 0)), cScrollY = item => _BindOffset(item, offset => new(0, offset));

    /// <summary>Moves the texture of a band, in parts of its picture: whole numbers at both ends of a clip join them.</summary>
    public static Track ScrollX(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cScrollX);

    public static Track ScrollY(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cScrollY);

    private static Binding? _BindOffset(SceneObject pItem, Func<float, Vector2> pToOffset) => pItem.Get<MeshRenderer>()?.SharedMaterial is { } texture
        ? new(() => 0, value => texture.SetOffset("_MainTex", pToOffset(value)))
        : null;

    public static T AtArtUnits<T>(this T pNode, float pX, float pY) where T : INode => pNode.At(pX * cUnit, pY * cUnit);

    public static SceneObject Flipped(this INode pNode)
    {
        pNode.Object.Transform.LocalScale = new(-1, 1, 1);
        return pNode.Object;
    }
}
