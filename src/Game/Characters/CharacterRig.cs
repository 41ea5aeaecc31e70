namespace Climbrace.Game.Characters;

/// <summary>
/// A character made of flat sprites. Clips animate its joints as seen from the side, facing right; the rig projects
/// that pose to any yaw and keeps the feet on the ground. Yaw 180 faces the viewer, -90 right and 0 away. Under a
/// canvas, scale it by <see cref="Sprite.PixelsPerUnit"/>.
/// </summary>
public sealed class CharacterRig : Renderer
{
    private enum Kind { Trunk, Tail, Arm, Hand, Leg, Foot }

    private const float cSideDepth = -.3f; // fraction of a joint's x offset that remains in the side view
    private const float cTailRest = 20;
    private const int cHead = 1;
    private const int cSideView = 1;
    private const int cBackView = 2;
    internal const int cHappy = 0;
    internal const int cSad = 1;
    internal const int cSurprised = 2;
    internal const int cArmsOver = 3;

    // Side is the character's own: -1 right, 1 left. The right side is the near one in the side view.
    private static readonly (string Name, string Part, int Parent, Kind Kind, int Side)[] cJoints =
    [
        ("Body", "body", -1, Kind.Trunk, 0), ("Head", "head", 0, Kind.Trunk, 0), ("Tail", "tail", 0, Kind.Tail, 0),
        ("ArmR", "upper-arm", 0, Kind.Arm, -1), ("HandR", "lower-arm", 3, Kind.Hand, -1),
        ("ArmL", "upper-arm", 0, Kind.Arm, 1), ("HandL", "lower-arm", 5, Kind.Hand, 1),
        ("LegR", "upper-leg", -1, Kind.Leg, -1), ("FootR", "lower-leg", 7, Kind.Foot, -1),
        ("LegL", "upper-leg", -1, Kind.Leg, 1), ("FootL", "lower-leg", 9, Kind.Foot, 1),
    ];
    private static readonly (string Name, int[] Order, int[] ArmsOver)[] cViews =
    [
        ("front", [2, 7, 8, 9, 10, 0, 4, 3, 6, 5, 1], [2, 7, 8, 9, 10, 0, 1, 3, 4, 5, 6]),
        ("side", [6, 5, 2, 9, 10, 7, 8, 0, 1, 3, 4], [2, 9, 10, 7, 8, 0, 1, 5, 6, 3, 4]),
        ("back", [7, 8, 9, 10, 0, 4, 3, 6, 5, 1, 2], [3, 4, 5, 6, 7, 8, 9, 10, 0, 1, 2]),
    ];
    private static readonly RectF cBounds = new(-220, -100, 440, 640); // covers every pose
    private static readonly string[] cFaces = ["face-happy", "face-sad", "face-surprised"];
    private static readonly Vector3 cToe = new(16, -33, 0);
    private static readonly Vector3 cHeel = new(-12, -33, 0);

    // The centre of the face, relative to the neck.
    private static readonly Vector3 cFaceCentre = new(0, 50, 0);

    // The rim is the silhouette, drawn behind the rig at these offsets in art units.
    private static readonly Vector3[] cRimOffsets = [new(-6, -6, 0), new(6, -6, 0), new(-6, 6, 0), new(6, 6, 0)];

    /// <summary>The colour of an outline around the whole character; null for no outline.</summary>
    public Color? aRimColor { get; set; }

    /// <summary>Flags set by clips; see <see cref="RigFlag"/>.</summary>
    internal bool[] aFlags { get; } = new bool[cFaces.Length + 1];

    /// <summary>The sprite set: "Runner_1" is the fox in its first costume.</summary>
    public string aSkin
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            mParts = Array.ConvertAll(cViews, view => _LoadView(value, view.Name));
        }
    } = "";

    private readonly Transform[] mJoints = new Transform[cJoints.Length];
    private readonly Matrix4x4[] mJointMatrices = new Matrix4x4[cJoints.Length];
    private readonly float[] mLengths = new float[cJoints.Length];
    private readonly Material mSilhouette = new("Silhouette");
    private Sprite?[][] mParts = [];
    private Transform mWhole = null!;
    private Transform mSpin = null!;
    private bool mIsMirrored;

    private CharacterRig() => mSilhouette.SetFloat("_Flash", 1);

    /// <summary>Builds the joint hierarchy. Positions are for the front view, in art units.</summary>
    public static CharacterRig Build(string pSkin)
    {
        return _Part("Figure",
                _Part("Whole",
                    _Part("Spin",
                        _Part("Body",
                            _Part("Head").At(0, 60),
                            _Part("Tail").At(20, 4),
                            _Part("ArmR", _Part("HandR").At(0, -26)).At(-29, 52),
                            _Part("ArmL", _Part("HandL").At(0, -26)).At(29, 52)),
                        _Part("LegR", _Part("FootR").At(0, -20)).At(-18, -4),
                        _Part("LegL", _Part("FootL").At(0, -20)).At(18, -4)).At(0, 130)))
            .With(new CharacterRig { aSkin = pSkin });
    }

    private static SceneObject _Part(string pName, params ReadOnlySpan<INode> pParts) => new(pName, pParts);

    /// <summary>
    /// Loads the joint sprites, then the faces. A sprite that a view lacks falls back to the front view.
    /// </summary>
    private static Sprite?[] _LoadView(string pSkin, string pView)
    {
        var atlas = Resources.Load<SpriteAtlas>("Images0/ScriptAccess/Atlas_Figures");
        Sprite? Load(string pPart) => atlas?[$"{pSkin}/{pView}-{pPart}"] ?? atlas?[$"{pSkin}/front-{pPart}"];
        return [.. cJoints.Select(joint => Load(joint.Part)), .. cFaces.Select(Load)];
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < mJoints.Length; i++)
            mJoints[i] = Object.FindDescendant(cJoints[i].Name)!.Transform;
        mWhole = Object.FindDescendant("Whole")!.Transform;
        mSpin = Object.FindDescendant("Spin")!.Transform;
    }

    /// <summary>Computes the world position of the face in the current pose.</summary>
    public Vector3 FindFace()
    {
        var (_, _, root) = _FindView();
        return Vector3.Transform(cFaceCentre, mJointMatrices[cHead] * root);
    }

    protected override void Draw(Painter pPainter, Material? pMaterial)
    {
        var (view, plane, root) = _FindView();
        float alpha = pMaterial?.GetFloat("_Alpha", 1) ?? 1;
        if (alpha is <= 0 or >= 1)
        {
            if (aRimColor is { } rim && pMaterial?.GetFloat("_SliceAmount") is null or 0)
                foreach (var offset in cRimOffsets)
                    _DrawParts(pPainter, view, Matrix4x4.CreateTranslation(offset) * root, rim, mSilhouette);
            _DrawParts(pPainter, view, root, Color, pMaterial);
            return;
        }
        pPainter.BeginGroup(plane, cBounds, alpha);
        _DrawParts(pPainter, view, root, Color, pMaterial);
        pPainter.EndGroup(alpha);
    }

    /// <summary>
    /// Computes the pose for the current yaw. Returns the index of the view, the plane of the sprites, and the matrix
    /// of the hips.
    /// </summary>
    private (int View, Matrix4x4 Plane, Matrix4x4 Root) _FindView()
    {
        var turned = Transform.Rotation;
        float yaw = 2 * MathF.Atan2(turned.Y, turned.W), front = -MathF.Cos(yaw), side = -MathF.Sin(yaw);
        // Keep the last direction near the front view, so that turning there and back does not swap the arms.
        if (MathF.Abs(side) > .05f)
            mIsMirrored = side < 0;
        side = MathF.Abs(side);

        int view = side > .7f ? cSideView : front > 0 ? 0 : cBackView;
        float narrow = Math.Max(side, MathF.Abs(front));
        // The sprites always face the viewer.
        var plane = Matrix4x4.CreateScale(1 / Sprite.PixelsPerUnit) * Matrix4x4.CreateRotationY(-yaw) * Transform.World;
        return (view, plane, _Pose(front, side) * Matrix4x4.CreateScale(mIsMirrored ? -narrow : narrow, 1, 1) * plane);
    }

    private void _DrawParts(Painter pPainter, int pView, in Matrix4x4 pRoot, Color pColor, Material? pMaterial)
    {
        foreach (int joint in aFlags[cArmsOver] ? cViews[pView].ArmsOver : cViews[pView].Order)
        {
            bool isFlipped = cJoints[joint].Side < 0 && pView != cSideView;
            var matrix = Matrix4x4.CreateScale(isFlipped ? -1 : 1, mLengths[joint], 1) * mJointMatrices[joint] * pRoot;
            pPainter.Draw(mParts[pView][joint], matrix, pColor, pMaterial);
            for (int face = 0; joint == cHead && pView != cBackView && face < cFaces.Length; face++)
                if (aFlags[face])
                    pPainter.Draw(mParts[pView][mJoints.Length + face], matrix, pColor, pMaterial);
        }
    }

    /// <summary>Computes the joint matrices relative to the hips and returns the hips' matrix.</summary>
    private Matrix4x4 _Pose(float pFront, float pSide)
    {
        float lowest = 0;
        for (int i = 0; i < mJoints.Length; i++)
        {
            var (at, parent) = (mJoints[i], cJoints[i].Parent);
            var (angle, length) = _Project(i, pFront, pSide);
            float across = cJoints[i].Kind == Kind.Tail ? MathF.Abs(pFront) : pFront;
            float above = parent < 0 ? 1 : mLengths[parent];
            mLengths[i] = length;
            mJointMatrices[i] =
                Matrix4x4.CreateScale(at.LocalScale) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(angle))
                * Matrix4x4.CreateTranslation(
                    at.LocalPosition.X * (across + cSideDepth * pSide), at.LocalPosition.Y * above, 0);
            if (parent >= 0)
                mJointMatrices[i] *= mJointMatrices[parent];
            if (cJoints[i].Kind == Kind.Foot)
                lowest = Math.Min(lowest, Math.Min(_SoleY(i, cToe, pSide), _SoleY(i, cHeel, pSide)));
        }

        var centre = mSpin.LocalPosition;
        return Matrix4x4.CreateTranslation(0, -lowest - centre.Y, 0)
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(_Degrees(mSpin)))
            * Matrix4x4.CreateTranslation(centre) * Matrix4x4.CreateScale(mWhole.LocalScale)
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(_Degrees(mWhole)))
            * Matrix4x4.CreateTranslation(mWhole.LocalPosition);
    }

    private float _SoleY(int pFoot, Vector3 pPoint, float pSide) =>
        Vector3.Transform(new(pPoint.X * pSide, pPoint.Y * mLengths[pFoot], 0), mJointMatrices[pFoot]).Y;

    /// <summary>A joint's apparent angle and foreshortened length at the current yaw.</summary>
    private (float Angle, float Length) _Project(int pJoint, float pFront, float pSide)
    {
        var (_, _, parent, kind, hand) = cJoints[pJoint];
        float turn = _Degrees(mJoints[pJoint]), frontal = 1 - pSide * pSide;
        // An arm that points forward in the side view points outward in the front view, for a clear silhouette.
        float flat = kind switch
        {
            Kind.Trunk => turn / 2,
            Kind.Tail => -turn - cTailRest,
            Kind.Arm => hand * (turn > -30 ? 26 + .74f * turn : 4 - .8f * (turn + 30)),
            Kind.Hand => hand * (8 + .8f * turn),
            Kind.Leg => hand * .3f * turn,
            _ => hand * -.2f * _Degrees(mJoints[parent]),
        };
        if (pFront < 0 && kind != Kind.Tail)
            flat = -flat;
        float forward = kind == Kind.Leg ? turn : kind == Kind.Foot ? turn + _Degrees(mJoints[parent]) : 0;
        float length = 1 + (Math.Max(.5f, MathF.Cos(float.DegreesToRadians(forward))) - 1) * frontal;
        return (flat * frontal + (kind == Kind.Tail ? turn + cTailRest : turn) * (1 - frontal), length);
    }

    private static float _Degrees(Transform pJoint)
    {
        float degrees = float.RadiansToDegrees(2 * MathF.Atan2(pJoint.LocalRotation.Z, pJoint.LocalRotation.W));
        return MathF.IEEERemainder(degrees, 360);
    }
}
