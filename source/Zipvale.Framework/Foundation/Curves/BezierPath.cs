using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A chain of cubic curves, sampled into path points. Positions along the path are given as ratios of its length.
/// Control points lie in the object's space: anchor, handle, handle, anchor, handle, handle, anchor and so on. After
/// setting control points, call <see cref="UpdateLength"/> and <see cref="PreCalculatePoints"/> before sampling the
/// path.
/// </summary>
public class BezierPath : Component
{
    public const int MinPointCount = 4;
    public const int SegmentCountDefault = 50;
    public const int BezierIncrement = 3;
    public const float RatioIncrement = 0.01f;
    public const float ExtendOffsetDefault = 1;
    public const float DefaultDistance = 1;
    public const int LengthCalculationSegments = 100;

    // A smaller increment can be lost to rounding when it is added to a ratio near 1.
    private const float SmallestRatioIncrement = 1e-6f;

    // With tiny steps, rounding can keep the walk from ever reaching the path's end.
    private const int MaxStepCount = 100_000;

    // A path point closer than this to the path's end is left out, because the end itself is added separately.
    private const float EndTolerance = 1e-5f;

    internal CurveType CurveType = CurveType.Smooth;
    internal CurveDefinition CurveDefinition = CurveDefinition.Legacy;

    /// <summary>
    /// Number of steps for each segment or over the whole path, depending on <see cref="CurveDefinition"/>.
    /// </summary>
    internal int SegmentCount = SegmentCountDefault;

    /// <summary>The length of an even step.</summary>
    internal float PointDistance = DefaultDistance;

    internal float ExtendOffset = ExtendOffsetDefault;

    /// <summary>Number of samples per segment when distances are measured.</summary>
    internal int Precision = LengthCalculationSegments;

    [Stored]
    private List<Vector3> _points = [];

    [Stored]
    private List<Vector3> _pathPoints = [];

    [Stored]
    private float _length;

    /// <summary>
    /// Raised when an edit of the path is finished, so that objects on it can update their positions.
    /// </summary>
    public event Action? OnBezierUpdated;

    /// <summary>
    /// Called with each point of a path, the index of its segment's first control point and the ratio within it.
    /// </summary>
    public delegate void PointCallback(Vector3 point, int segmentStart, float ratio);

    public List<Vector3> Points
    {
        get => _points;
        set => _points = value;
    }

    public List<Vector3> PathPoints
    {
        get => _pathPoints;
        set => _pathPoints = value;
    }

    /// <summary>
    /// The length that ratios refer to. It is a little short, because the last chord of each segment is left out;
    /// derived classes can measure all of it.
    /// </summary>
    public float Length
    {
        get => _length;
        set => _length = value;
    }

    public bool IsPreCalculated => _pathPoints.Count > 0;

    /// <summary>A new list of the path points in the world.</summary>
    public List<Vector3> PathWorldPoints => _pathPoints.ConvertAll(Transform.PointToWorld);

    protected override void OnCreate()
    {
        base.OnCreate();
        CreateDefaultControlPoints();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnBezierUpdated = null;
    }

    protected virtual void CreateDefaultControlPoints()
    {
        if (_points.Count == 0)
        {
            _points.AddRange([new(0, 0, 0), new(0.25f, 1, 0), new(0.75f, 1, 0), new(1, 0, 0)]);
            UpdateLength();
        }
    }

    /// <summary>
    /// Calculates the path points from the control points. After an edit, they are outdated until this is called.
    /// </summary>
    public virtual void PreCalculatePoints()
    {
        _pathPoints.Clear();
        if (_points.Count == 0)
        {
            return;
        }

        _pathPoints.Add(_points[0]);
        GetCalculationMethod()?.Invoke((point, _, _) => _pathPoints.Add(point));
        _pathPoints.Add(_points[^1]);
    }

    public virtual void UpdateLength() => _length = GetSegmentLength(0, _points.Count - 1);

    /// <summary>The length between two anchors, given by their indices in the control points.</summary>
    public float GetSegmentLength(int startIndex, int endIndex)
    {
        var sum = 0f;
        for (; startIndex + BezierIncrement <= endIndex; startIndex += BezierIncrement)
        {
            var previous = _points[startIndex];
            for (var i = 1; i < Precision; i++)
            {
                var sample = Evaluate(_points, startIndex, (float)i / Precision);
                sum += Vector3.Distance(previous, sample);
                previous = sample;
            }
        }

        return sum;
    }

    /// <summary>
    /// The point at a ratio of <see cref="Length"/> along the path points; 1 is always the path's end.
    /// </summary>
    public virtual Vector3 GetPointOnPath(float ratio, Space space = Space.World)
    {
        var point = GetLocalPoint(ratio);
        return space == Space.World ? Transform.PointToWorld(point) : point;
    }

    /// <summary>The ratio whose point lies nearest, among ratios that lie `ratioIncrement` apart.</summary>
    public virtual float GetNearestPoint(
        Vector3 point,
        float ratioIncrement = RatioIncrement,
        Space space = Space.World
    )
    {
        var increment = UsableIncrement(ratioIncrement);
        var nearest = 0f;
        var nearestDistance = float.PositiveInfinity;
        for (var ratio = 0f; ratio < 1 + increment; ratio += increment)
        {
            var distance = Vector3.DistanceSquared(GetPointOnPath(ratio, space), point);
            if (distance < nearestDistance)
            {
                nearestDistance = distance;
                nearest = MathF.Min(ratio, 1);
            }
        }

        return nearest;
    }

    /// <summary>
    /// The distance in the world from the path's start to a ratio, measured in steps of `ratioIncrement`. For 1 it is a
    /// little less than the distance to the path's end.
    /// </summary>
    public virtual float GetPointDistance(float ratio, float ratioIncrement = RatioIncrement)
    {
        var increment = UsableIncrement(ratioIncrement);
        // Beyond the path's end, the distance does not grow any further.
        var last = MathF.Min(ratio, 1 + increment);
        var distance = 0f;
        for (var reached = increment; reached <= last; reached += increment)
        {
            distance += Vector3.Distance(GetPointOnPath(reached), GetPointOnPath(reached - increment));
        }

        return distance;
    }

    /// <summary>
    /// Splits the segment nearest to the point in two that trace the same curve; the new anchor lies on it.
    /// </summary>
    public void Add(Vector3 point)
    {
        var start = GetIndexBeforePoint(point, out var ratio);
        if (start < 0)
        {
            return;
        }

        SplitBezier(
            _points[start],
            _points[start + 1],
            _points[start + 2],
            _points[start + 3],
            ratio,
            out _,
            out var firstHandle,
            out var handleBefore,
            out var anchor,
            out _,
            out var handleAfter,
            out var lastHandle,
            out _
        );
        _points[start + 1] = firstHandle;
        _points[start + 2] = lastHandle;
        _points.InsertRange(start + 2, [handleBefore, anchor, handleAfter]);
        OnPathUpdated();
    }

    /// <summary>
    /// Adds a segment that continues in the direction of the path's end, but drifts towards negative x, by twice
    /// <see cref="ExtendOffset"/> in all.
    /// </summary>
    public void Extend()
    {
        if (_points.Count < MinPointCount)
        {
            return;
        }

        var last = _points[^1];
        var direction = (last - _points[^2]).NormalizedOrZero();
        var offset = new Vector3(-ExtendOffset, 0, 0);
        var firstHandle = last + direction + offset;
        var secondHandle = firstHandle + direction;
        _points.AddRange([firstHandle, secondHandle, secondHandle + direction + offset]);
        OnPathUpdated();
    }

    /// <summary>
    /// Inserts an anchor with horizontal handles into the last segment, at a ratio of the path's length.
    /// </summary>
    public void Extend(float distance)
    {
        if (_points.Count < MinPointCount)
        {
            return;
        }

        var anchor = GetPointOnPath(distance, Space.Self);
        var offset = new Vector3(ExtendOffset, 0, 0);
        _points.InsertRange(_points.Count - 2, [anchor - offset, anchor, anchor + offset]);
        OnPathUpdated();
    }

    /// <summary>Removes the last segment, unless it is the only one.</summary>
    public void Reduce()
    {
        if (_points.Count >= MinPointCount + BezierIncrement)
        {
            _points.RemoveRange(_points.Count - BezierIncrement, BezierIncrement);
            OnPathUpdated();
        }
    }

    /// <summary>
    /// Makes the path one arc from the first node to the last, bent towards the middle node. With two nodes, it bends
    /// towards a point halfway between them, `apexHeight` above the first.
    /// </summary>
    public void GenerateFourPointBezier(List<Vector3> nodes, float apexHeight, Space space)
    {
        if (nodes.Count < 2)
        {
            Log.Error(
                "There are not enough nodes in the list to generate a bezier curve (minimum of 2 nodes required).",
                this
            );
            return;
        }

        if (nodes.Count > 3)
        {
            Log.Warning("The node list has a valid count for a bezier curve; no node generation is required.", this);
            return;
        }

        var start = nodes[0];
        var end = nodes[^1];
        var apex =
            nodes.Count == 3 ? nodes[1] : new((start.X + end.X) / 2, start.Y + apexHeight, (start.Z + end.Z) / 2);
        const float TowardsApex = 2f / 3;
        Vector3[] points = [start, start + (apex - start) * TowardsApex, end + (apex - end) * TowardsApex, end];
        using var size = Transform.AtFullSize();
        _points.Clear();
        _points.AddRange(space == Space.World ? points.Select(Transform.PointToLocal) : points);
        UpdateLength();
    }

    /// <summary>
    /// Returns the index of the first control point of the segment with the nearest path point, and the ratio within
    /// that segment; -1 when the path has no points.
    /// </summary>
    public int GetIndexBeforePoint(Vector3 point, out float quadRatio)
    {
        var nearest = -1;
        var nearestRatio = 0f;
        var nearestDistance = float.MaxValue;
        GetCalculationMethod()
            ?.Invoke(
                (candidate, segmentStart, ratio) =>
                {
                    var distance = Vector3.Distance(point, candidate);
                    if (distance < nearestDistance)
                    {
                        (nearest, nearestRatio, nearestDistance) = (segmentStart, ratio, distance);
                    }
                }
            );
        quadRatio = nearestRatio;
        return nearest;
    }

    /// <summary>Raises <see cref="OnBezierUpdated"/> after an edit.</summary>
    public void OnBezierFinishedUpdatedInEditor() => OnBezierUpdated?.Invoke();

    /// <summary>The part of a curve before the ratio t, as a curve of its own.</summary>
    public static void SplitBezier(
        Vector3 p0,
        Vector3 p1,
        Vector3 p2,
        Vector3 p3,
        float t,
        out Vector3 start,
        out Vector3 startHandle,
        out Vector3 endHandle,
        out Vector3 end
    )
    {
        var middle = Interpolation.Lerp(p1, p2, t);
        start = p0;
        startHandle = Interpolation.Lerp(p0, p1, t);
        endHandle = Interpolation.Lerp(startHandle, middle, t);
        end = Interpolation.Lerp(endHandle, Interpolation.Lerp(middle, Interpolation.Lerp(p2, p3, t), t), t);
    }

    /// <summary>Both parts of a curve, before and after the ratio t.</summary>
    public static void SplitBezier(
        Vector3 p0,
        Vector3 p1,
        Vector3 p2,
        Vector3 p3,
        float t,
        out Vector3 firstStart,
        out Vector3 firstStartHandle,
        out Vector3 firstEndHandle,
        out Vector3 firstEnd,
        out Vector3 secondStart,
        out Vector3 secondStartHandle,
        out Vector3 secondEndHandle,
        out Vector3 secondEnd
    )
    {
        SplitBezier(p0, p1, p2, p3, t, out firstStart, out firstStartHandle, out firstEndHandle, out firstEnd);
        SplitBezier(p3, p2, p1, p0, 1 - t, out secondEnd, out secondEndHandle, out secondStartHandle, out secondStart);
    }

    /// <summary>Called after a segment was added or removed.</summary>
    protected virtual void OnPathUpdated() => UpdateLength();

    /// <summary>Samples every segment, using the given control points, without the path's last point.</summary>
    protected virtual List<Vector3> GeneratePointsForPerDistance(List<Vector3> points)
    {
        var samples = new List<Vector3>();
        for (var start = 0; start + BezierIncrement < _points.Count; start += BezierIncrement)
        {
            for (var i = 0; i < Precision; i++)
            {
                samples.Add(Evaluate(points, start, (float)i / Precision));
            }
        }

        return samples;
    }

    private static Vector3 Evaluate(List<Vector3> points, int start, float t) =>
        Bezier.Cubic(t, points[start], points[start + 1], points[start + 2], points[start + 3]);

    private static float UsableIncrement(float ratioIncrement) =>
        ratioIncrement >= SmallestRatioIncrement ? ratioIncrement : RatioIncrement;

    private Vector3 GetLocalPoint(float ratio)
    {
        if (ratio >= 1)
        {
            return _pathPoints[^1];
        }

        var target = _length * MathF.Max(ratio, 0);
        var passed = 0f;
        for (var i = 1; i < _pathPoints.Count; i++)
        {
            var start = _pathPoints[i - 1];
            var chord = Vector3.Distance(start, _pathPoints[i]);
            if (passed + chord >= target)
            {
                return chord > 0 ? start + (_pathPoints[i] - start) * ((target - passed) / chord) : start;
            }

            passed += chord;
        }

        return _pathPoints[^1];
    }

    private Action<PointCallback>? GetCalculationMethod() =>
        CurveDefinition switch
        {
            CurveDefinition.Legacy => LegacyForPointPerSegment,
            CurveDefinition.Segment => ForPointPerSegment,
            CurveDefinition.Distance => ForPointPerDistance,
            _ => null,
        };

    private void LegacyForPointPerSegment(PointCallback callback)
    {
        for (var start = 0; start + BezierIncrement < _points.Count; start += BezierIncrement)
        {
            for (var i = 1; i < SegmentCount; i++)
            {
                var ratio = (float)i / SegmentCount;
                callback(Evaluate(_points, start, ratio), start, ratio);
            }
        }
    }

    private void ForPointPerSegment(PointCallback callback)
    {
        PointDistance = GetSegmentLength(0, _points.Count - 1) / SegmentCount;
        ForPointPerDistance(callback);
    }

    /// <summary>Moves along a dense line of samples and calls back after every <see cref="PointDistance"/>.</summary>
    private void ForPointPerDistance(PointCallback callback)
    {
        if (PointDistance <= 0 || _points.Count < MinPointCount)
        {
            return;
        }

        var samples = GeneratePointsForPerDistance(_points);
        samples.Add(_points[^1]);
        var current = samples[0];
        var carried = 0f;
        var count = 0;
        for (var i = 0; i + 1 < samples.Count; i++)
        {
            var start = samples[i];
            var next = samples[i + 1];
            var isLast = i + 2 == samples.Count;
            var chord = Vector3.Distance(start, next);
            var segmentStart = i / Precision * BezierIncrement;
            var need = PointDistance - carried;
            var left = Vector3.Distance(current, next);
            while (left >= need && !(isLast && left - need < EndTolerance))
            {
                if (++count > MaxStepCount)
                {
                    return;
                }

                current += (next - current).NormalizedOrZero() * need;
                var alongChord = chord > 0 ? MathF.Min(Vector3.Distance(start, current) / chord, 1) : 0;
                callback(current, segmentStart, (i % Precision + alongChord) / Precision);
                need = PointDistance;
                carried = 0;
                left = Vector3.Distance(current, next);
            }

            carried += left;
            current = next;
        }
    }
}
