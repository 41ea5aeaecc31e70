namespace Climbrace.Game.Battle;

/// <summary>Builds sprites and quads for the world. Lengths are in art units, with y upwards.</summary>
internal static class WorldArt
{
    private const float cUnit = 1 / Sprite.PixelsPerUnit;

    /// <summary>Sorting orders of the course. Characters and effects use 0 and are drawn above all of it.</summary>
    public static class Order
    {
        // Rendered by the background camera.
        public const int cSky = -100;
        public const int cWaterfall = -99;
        public const int cNearestScenery = -90;
        public const int cWeather = -85;
        public const int cScreenFx = -80;
        public const int cSkillShade = -79;

        public const int cSkillLight = -30;
        public const int cWing = -26;
        public const int cCarrier = -25;
        public const int cBelt = -24;
        public const int cTile = -23;
        public const int cTileTop = -22;
        public const int cTrap = -21;
        public const int cItemGlow = -12;
        public const int cItem = -11;
        public const int cItemTop = -10;
        public const int cFlame = -5;
    }

    public static SpriteRenderer SpriteObject(string pName, string pPath, int pOrder = 0) =>
        new SceneObject(pName).With(new SpriteRenderer { Sprite = Ui.SpriteAt(pPath), Order = pOrder });

    /// <summary>A quad with a repeating texture, which can be scrolled by its offset.</summary>
    public static MeshRenderer TiledQuad(string pName, Material pMaterial, Vector2 pSize, int pOrder)
    {
        var texture = pMaterial.GetTexture("_MainTex");
        return new SceneObject(pName).With(
            new MeshRenderer
            {
                SharedMaterial = pMaterial,
                Size = pSize * cUnit,
                TextureSize = texture?.Size * cUnit,
                Order = pOrder,
            });
    }

    public static Material TexturedMaterial(string pPath)
    {
        var material = new Material(pPath);
        material.SetTexture("_MainTex", Ui.SpriteAt(pPath));
        return material;
    }

    // Shared delegates, so that all clips of one part resolve to the same binding.
    private static readonly Func<SceneObject, Binding?> cScrollX = item => _BindOffset(item, offset => new(offset, 0));
    private static readonly Func<SceneObject, Binding?> cScrollY = item => _BindOffset(item, offset => new(0, offset));

    /// <summary>
    /// Scrolls a quad's texture, in texture widths. Whole numbers at both ends make a clip loop seamlessly.
    /// </summary>
    public static Track ScrollX(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cScrollX);

    public static Track ScrollY(string pPart) => new(pPart, Channel.Value, Ease.Linear, Bind: cScrollY);

    private static Binding? _BindOffset(SceneObject pItem, Func<float, Vector2> pToOffset) =>
        pItem.Get<MeshRenderer>()?.SharedMaterial is { } texture
        ? new(() => 0, value => texture.SetOffset("_MainTex", pToOffset(value)))
        : null;

    public static T AtArtUnits<T>(this T pNode, float pX, float pY) where T : INode => pNode.At(pX * cUnit, pY * cUnit);

    public static SceneObject Flipped(this INode pNode)
    {
        pNode.Object.Transform.LocalScale = new(-1, 1, 1);
        return pNode.Object;
    }
}
