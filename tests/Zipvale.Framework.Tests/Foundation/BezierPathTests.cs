/*
 * Tests a path of cubic Bezier segments: its sampling, its measured length, the search for points
 * on it, and its editing. A path of n segments has 3n + 1 points, since neighbours share an
 * anchor. Most tests use a straight line with evenly spaced handles, on which x grows evenly with
 * the curve parameter, so expected values can be worked out by hand. Points are set first, then
 * the length is measured, and PreCalculatePoints fills PathPoints before they are read.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class BezierPathTests : WorldTest
{
    /// <summary>
    /// Called without points, it yields the default arc, which some tests take as a ready-made
    /// curve.
    /// </summary>
    private static BezierPath MakePath(params Vector3[] points)
    {
        var path = new SceneObject("path").AddComponent<BezierPath>(path => path.Points = [.. points]);
        path.UpdateLength();
        return path;
    }

    /// <summary>A straight path along x, its handles evenly spaced.</summary>
    private static BezierPath MakeLine(float length, int segments = 1) =>
        MakePath([
            .. Enumerable.Range(0, 3 * segments + 1).Select(i => new Vector3(length * i / (3 * segments), 0, 0)),
        ]);

    /// <summary>
    /// Rounds to four places, so float noise does not upset the exact comparison of lists.
    /// </summary>
    private static float[] XsOf(IEnumerable<Vector3> points) => [.. points.Select(point => MathF.Round(point.X, 4))];

    [Fact]
    public void ANewPathIsAnArc()
    {
        Assert.Equal([new(0, 0, 0), new(0.25f, 1, 0), new(0.75f, 1, 0), new(1, 0, 0)], MakePath().Points);
        // The measured length falls a hundredth short of the true one; other expected values here
        // depend on that.
        Assert.Equal(0.99f, MakeLine(1).Length, 1e-5f);
    }

    [Theory]
    [InlineData(CurveDefinition.Distance, 3.5f, new[] { 0, 1, 2, 3, 3.5f })]
    [InlineData(CurveDefinition.Distance, 3f, new[] { 0, 1, 2, 3f })]
    [InlineData(CurveDefinition.Segment, 4f, new[] { 0, 0.99f, 1.98f, 2.97f, 3.96f, 4 })]
    [InlineData(CurveDefinition.Legacy, 4f, new[] { 0, 1, 2, 3, 4f })]
    [InlineData((CurveDefinition)9, 4f, new[] { 0, 4f })]
    public void SamplesEvenly(CurveDefinition definition, float length, float[] expected)
    {
        // Distance steps by 1 and adds the end if the steps miss it, so a length of 3 gets no
        // double point. Segment divides the measured length, 4 * 0.99 / 4 = 0.99, and then adds
        // the end. Legacy divides the curve parameter into four. An undefined value gives just the
        // two ends.
        var path = MakeLine(length);
        path.CurveDefinition = definition;
        path.SegmentCount = 4;

        path.PreCalculatePoints();

        Assert.Equal(expected, XsOf(path.PathPoints));
    }

    [Fact]
    public void LegacySamplingLeavesOutSharedAnchors()
    {
        var path = MakeLine(2, segments: 2);

        path.PreCalculatePoints();

        // Two ends and 49 inner points for each of the two segments; the anchor at x = 1, which
        // both share, is missing.
        Assert.Equal(2 + 2 * 49, path.PathPoints.Count);
        Assert.DoesNotContain(1, XsOf(path.PathPoints));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    [InlineData(1e-9f)]
    [InlineData(float.NaN)]
    public void StepsThatLeadNowhereEnd(float step)
    {
        // Steps of 0, -1 or NaN never lead forward, and 1e-9 is lost when added to a float as
        // small as 0.1. The calls must return all the same, with the end of the path as their
        // result.
        var path = MakeLine(1000);
        path.CurveDefinition = CurveDefinition.Distance;
        path.PointDistance = step;
        path.PreCalculatePoints();

        Assert.Equal(1, path.GetNearestPoint(new(1000, 0, 0), step));
        Assert.Equal(1000, path.GetPointDistance(float.MaxValue, step), 0.1f);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(0.5f, 0.495f)]
    [InlineData(0.999f, 0.98901f)]
    [InlineData(1, 1)]
    [InlineData(7, 1)]
    public void RatiosLieAlongTheLength(float ratio, float x)
    {
        // A ratio is a share of the measured length 0.99, so 0.5 gives 0.495 and 0.999 gives
        // 0.98901. From 1 upwards the result is the true end, and below 0 it is the start.
        var path = MakeLine(1);
        path.Transform.Position = new(10, 0, 0);
        path.PreCalculatePoints();

        Assert.Equal(x, path.GetPointOnPath(ratio, Space.Self).X, 1e-5f);
        Assert.Equal(x + 10, path.GetPointOnPath(ratio).X, 1e-5f);
    }

    [Fact]
    public void PointsThatCoincideGiveTheirPlace()
    {
        // This path has no length to take a share of, and the result must still be the place and
        // not NaN.
        var path = MakePath(Vector3.One, Vector3.One, Vector3.One, Vector3.One);
        path.PreCalculatePoints();

        Assert.Equal(Vector3.One, path.GetPointOnPath(0.5f));
    }

    [Fact]
    public void FindsTheNearestRatio()
    {
        var path = MakeLine(1);
        // Replaces the measured 0.99, so that a ratio and its x are the same number.
        path.Length = 1;
        path.PreCalculatePoints();

        Assert.Equal(0.3f, path.GetNearestPoint(new(0.301f, 5, 0)), 1e-5f);
        // Halfway between two samples, the smaller ratio is returned.
        Assert.Equal(0.25f, path.GetNearestPoint(new(0.375f, 0, 0), 0.25f));
        Assert.Equal(0.5f, path.GetPointDistance(0.5f, 0.25f), 1e-5f);
    }

    [Fact]
    public void SplittingKeepsTheCurve()
    {
        var path = MakePath();
        // A copy, since Add changes the points.
        var before = path.Points.ToArray();

        path.Add(new(0.3f, 0.6f, 0));

        Assert.Equal(7, path.Points.Count);
        path.GetIndexBeforePoint(path.Points[3], out _);
        // Looks for the hundredth of the old curve's parameter that lies nearest to the new
        // anchor. The tight comparison below passes only if the split falls on such a hundredth.
        var split = Enumerable.Range(0, 101).MinBy(i => Vector3.Distance(At(before, i / 100f), path.Points[3])) / 100f;
        // Steps of 0.125 are exact in binary, so t reaches 1 and both ends are compared. The first
        // part at t must match the old curve at t * split, the second at split + t * (1 - split).
        for (var t = 0f; t <= 1; t += 0.125f)
        {
            Assert.True(Vector3.Distance(At(before, t * split), At([.. path.Points[..4]], t)) < 1e-5f);
            Assert.True(Vector3.Distance(At(before, split + t * (1 - split)), At([.. path.Points[3..]], t)) < 1e-5f);
        }

        static Vector3 At(Vector3[] points, float t) => Bezier.Cubic(t, points[0], points[1], points[2], points[3]);
    }

    [Fact]
    public void GrowsAndShrinksAtItsEnd()
    {
        var path = MakeLine(3);
        // A single segment is the least a path can have, so this changes nothing.
        path.Reduce();
        Assert.Equal([0, 1, 2, 3], XsOf(path.Points));

        path.Extend();
        Assert.Equal([0, 1, 2, 3, 3, 4, 4], XsOf(path.Points));
        path.Reduce();
        Assert.Equal([0, 1, 2, 3], XsOf(path.Points));

        path.PreCalculatePoints();
        path.Extend(1);
        Assert.Equal([0, 1, 2, 3, 4, 2, 3], XsOf(path.Points));
    }

    [Fact]
    public void MakesAnArcOfNodes()
    {
        var path = MakePath();
        (path.Transform.Position, path.Transform.LocalScale) = (new(1, 0, 0), new(2));

        // World nodes become local ones by taking off the position and dividing by the scale: (7,
        // 12, 0) turns into (3, 6, 0). The two inner points lie at the thirds between the ends.
        path.GenerateFourPointBezier([new(1, 0, 0), new(7, 12, 0)], 6, Space.World);
        Assert.Equal([new(0, 0, 0), new(1, 2, 0), new(2, 4, 0), new(3, 6, 0)], path.Points);

        // One node is too few and four already make a curve; both calls log a message and leave
        // the last point where it was.
        path.GenerateFourPointBezier([Vector3.Zero], 3, Space.World);
        path.GenerateFourPointBezier([.. new Vector3[4]], 3, Space.World);
        Assert.Equal(new(3, 6, 0), path.Points[^1]);
        Assert.Equal(
            [
                "Error: There are not enough nodes in the list to generate a bezier curve (minimum of 2 nodes required).",
                "Warning: The node list has a valid count for a bezier curve; no node generation is required.",
            ],
            Logged
        );
    }

    [Fact]
    public void ReportsFinishedEditsUntilItIsDestroyed()
    {
        var path = MakePath();
        var count = 0;
        path.OnBezierUpdated += () => count++;

        path.OnBezierFinishedUpdatedInEditor();
        EngineObject.DestroyNow(path.SceneObject);
        // The handler is still attached, yet the count must stay at 1.
        path.OnBezierFinishedUpdatedInEditor();

        Assert.Equal(1, count);
    }
}
