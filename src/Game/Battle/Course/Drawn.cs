namespace Climbrace.Game.Battle;

/// <summary>Pictures of the course by their places in the drawings: y upwards, in units of the drawings.</summary>
internal static class Drawn
{
    private const float cUnit = 1 / Sprite.UnitsOfWorld;

    /// <summary>What of the course lies over what. Climbers and effects have 0 and so lie over all of it.</summary>
    public static class Order
    {
        // Seen by the camera of the background.
        public const int cSky = -100, cWaterfall = -99, cNearestLayer = -90, cWeather = -85, cScreenFx = -80;

        public const int cWing = -26, cCarrier = -25, cBelt = -24, cTile = -23, cTileTop = -22, cTrap = -21;
        public const int cItemGlow = -12, cItem = -11, cItemTop = -10;
        public const int cFlame = -5;
    }

    public static SpriteRenderer Picture(string pName, string pPath, int pOrder = 0) =>
        new SceneObject(pName).With(new SpriteRenderer { Sprite = Ui.SpriteAt(pPath), Order = pOrder });

    /// <summary>A band of a picture that repeats, and moves by the offset of its texture.</summary>
    public static MeshRenderer Band(string pName, Material pMaterial, Vector2 pSize, int pOrder)
    {
        var texture = pMaterial.GetTexture("_MainTex");
        return new SceneObject(pName).With(new MeshRenderer { Shared = pMaterial, Size = pSize * cUnit, TextureSize = texture?.Size * cUnit, Order = pOrder });
    }

    public static Material Texture(string pPath)
    {
        var material = new Material(pPath);
        material.SetTexture("_MainTex", Ui.SpriteAt(pPath));
        return material;
    }

    // Shared, so that all clips of a part move the same thing.
    private static readonly Func<SceneObject, Binding?>
        cDriftX = item => _Drift(item, offset => new(offset, 0)), cDriftY = item => _Drift(item, offset => new(0, offset));

    /// <summary>Moves the texture of a band, in parts of its picture: whole numbers at both ends of a clip join them.</summary>
    public static Track DriftX(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cDriftX);

    public static Track DriftY(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cDriftY);

    private static Binding? _Drift(SceneObject pItem, Func<float, Vector2> pToOffset) => pItem.Get<MeshRenderer>()?.Shared is { } texture
        ? new(() => 0, value => texture.SetOffset("_MainTex", pToOffset(value)))
        : null;

    public static T Lies<T>(this T pNode, float pX, float pY) where T : INode => pNode.At(pX * cUnit, pY * cUnit);

    public static SceneObject Flipped(this INode pNode)
    {
        pNode.Object.Transform.LocalScale = new(-1, 1, 1);
        return pNode.Object;
    }
}
