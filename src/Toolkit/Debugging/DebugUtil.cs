/*
 * Turns debugging shapes into scene objects: the line-drawing methods work out end points and hand
 * each segment to DebugLine.Show, which places one object per segment. Closed outlines go through
 * _DrawLoop, while the axes are sent straight on. The sphere is a single object placed without a
 * duration, so it does not expire as the lines do.
 */
namespace Climbrace.Toolkit;

/// <summary>Draws and formats values for debugging. Durations are in seconds of game time.</summary>
public static class DebugUtil
{
    public const int cCirclePrecision = 36;
    /// <summary>
    /// The angle between neighbouring circle points, in radians: a full turn over 36 steps is 10
    /// degrees.
    /// </summary>
    public const float cCircleSnapRadian = MathF.Tau / cCirclePrecision;

    /// <summary>
    /// A failed condition is only logged, and the caller carries on, so code after it must still
    /// cope with the bad state.
    /// </summary>
    public static void Assert(bool pCondition, string pMessage)
    {
        if (!pCondition)
            Log.Error($"Assert: {pMessage}");
    }

    public static string LogVector(Vector2 pVector) => $"({pVector.X:0.##},{pVector.Y:0.##})";
    public static string LogVector(Vector3 pVector) => $"({pVector.X:0.##},{pVector.Y:0.##},{pVector.Z:0.##})";

    public static void DrawAxis(float pScale, float pDuration, bool pDepthTest) =>
        DrawAxis(default, Quaternion.Identity, pScale, pDuration, pDepthTest);

    /// <summary>Draws x in red, y in green and z in blue.</summary>
    public static void DrawAxis(Vector3 pOrigin, Quaternion pRotation, float pScale, float pDuration, bool pDepthTest)
    {
        foreach (var axis in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
        {
            var end = pOrigin + Vector3.Transform(axis * pScale, pRotation);
            // The unit axis doubles as its colour: (1, 0, 0) gives red for x.
            DebugLine.Show(pOrigin, end, new(axis.X, axis.Y, axis.Z), pDuration, pDepthTest);
        }
    }

    /// <summary>Outlines a horizontal rectangle. The area's y is the world's z.</summary>
    public static void DrawPlaneY(RectF pArea, float pY, Color pColor, float pDuration, bool pDepthTest)
    {
        ReadOnlySpan<Vector3> corners =
        [
            new(pArea.Left, pY, pArea.Bottom),
            new(pArea.Left, pY, pArea.Top),
            new(pArea.Right, pY, pArea.Top),
            new(pArea.Right, pY, pArea.Bottom),
        ];
        _DrawLoop(corners, pColor, pDuration, pDepthTest);
    }

    public static void DrawCircleY(Vector3 pCenter, float pRadius, Color pColor, float pDuration, bool pDepthTest)
    {
        Span<Vector3> points = stackalloc Vector3[cCirclePrecision];
        for (int i = 0; i < points.Length; i++)
        {
            // Sine goes to x and cosine to z, so point 0 lies on +z and point 9, at 90 degrees, on
            // +x.
            var (sin, cos) = MathF.SinCos(i * cCircleSnapRadian);
            points[i] = pCenter + new Vector3(sin, 0, cos) * pRadius;
        }
        _DrawLoop(points, pColor, pDuration, pDepthTest);
    }

    public static void CreateSphere(Vector3 pCenter, float pScale) =>
        Scenes.Place(new SceneObject("Sphere").At(pCenter.X, pCenter.Y, pCenter.Z).Scaled(pScale)
            .With(new DebugSphere()));

    private static void _DrawLoop(ReadOnlySpan<Vector3> pPoints, Color pColor, float pDuration, bool pDepthTest)
    {
        // The remainder closes the outline: with 4 points, the last segment runs from point 3 to
        // point 0. An empty span draws nothing.
        for (int i = 0; i < pPoints.Length; i++)
            DebugLine.Show(pPoints[i], pPoints[(i + 1) % pPoints.Length], pColor, pDuration, pDepthTest);
    }
}
