using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A section of one lane between two anchors. At either end, vehicles move on to one of the
/// <see cref="ConnectingPaths"/> with an anchor at the same point.
/// </summary>
public class TrackPath : BezierPath
{
    /// <summary>Distance between an anchor and the handle next to it.</summary>
    public const float TIP_BEZIER_HANDLE_OFFSET = 1;

    /// <summary>The direction at a position is measured between the points this far before and after it.</summary>
    private const float Glance = 3;

    internal string _id = "";

    /// <summary>Ids of the paths that this one may lead to, the preferred one first.</summary>
    internal List<string> _connectingPaths = [];

    /// <summary>Faces backwards, against the path's direction.</summary>
    internal TrackAnchor? _startAnchor;

    /// <summary>Faces forwards, beyond the path's end.</summary>
    internal TrackAnchor? _endAnchor;

    internal List<AlternateTrackPath> _alternatePaths = [];

    /// <summary>Sorted by distance.</summary>
    internal List<NormalData> _normals = [];

    internal bool _isPathActive = true;

    /// <summary>Paths that this one must not lead to, whatever the connecting ids say.</summary>
    internal List<TrackPath> _excludingPaths = [];

    /// <summary>Whether the handles at the ends stay as they are, instead of being set by the anchors.</summary>
    internal bool _areTipsInitialized;

    private readonly List<TrackAnchor> _trackAnchors = new(2);

    /// <summary>Distance of each path point from the start.</summary>
    private readonly List<float> _distances = [];

    public string Id => _id;

    public List<string> ConnectingPaths => _connectingPaths;

    public TrackAnchor? StartAnchor => _startAnchor.OrNull();

    public TrackAnchor? EndAnchor => _endAnchor.OrNull();

    public List<NormalData> Normals => _normals;

    /// <summary>Whether vehicles can be routed to this path.</summary>
    public bool IsPathActive
    {
        get => _isPathActive;
        set => _isPathActive = value;
    }

    /// <summary>The start anchor, then the end anchor.</summary>
    public List<TrackAnchor> Anchors
    {
        get
        {
            if (_trackAnchors.Count == 0)
            {
                AddAnchor(_startAnchor);
                AddAnchor(_endAnchor);
            }

            return _trackAnchors;
        }
    }

    public int GetNumberOfControlPoints => Points.Count;

    protected override void OnCreate()
    {
        base.OnCreate();
        var controller = TrackController.Instance;
        if (_id.Length == 0 || controller.ContainsPath(_id))
        {
            _id = Guid.NewGuid().ToString();
        }

        controller.RegisterPath(this);
        AssignAnchorsToPath();
        foreach (var excluded in _excludingPaths)
        {
            if (excluded != null)
            {
                _connectingPaths.Remove(excluded._id);
            }
        }
    }

    protected override void OnDestroyed()
    {
        if (!TrackController.IsInstanceNull)
        {
            TrackController.Instance.RemovePath(this);
        }

        base.OnDestroyed();
    }

    protected override void OnPathUpdated()
    {
        base.OnPathUpdated();
        UpdateTipsNormals();
    }

    /// <summary>
    /// Measures along the path points up to the very last one, so that vehicles move from the end of a path to the
    /// start of the next without a jump.
    /// </summary>
    public override void PreCalculatePoints()
    {
        base.PreCalculatePoints();
        _distances.Clear();
        var length = 0f;
        for (var i = 0; i < PathPoints.Count; i++)
        {
            length += i == 0 ? 0 : Vector3.Distance(PathPoints[i - 1], PathPoints[i]);
            _distances.Add(length);
        }

        Length = length;
    }

    public override void UpdateLength()
    {
        PreCalculatePoints();
        for (var i = 1; i < _normals.Count - 1; i++)
        {
            _normals[i]._distance = _normals[i]._ratio * Length;
        }
    }

    public override Vector3 GetPointOnPath(float ratio, Space space = Space.World)
    {
        var distance = Length * Math.Clamp(ratio, 0, 1);
        var after = _distances.BinarySearch(distance);
        after = Math.Clamp(after < 0 ? ~after : after, 1, _distances.Count - 1);
        var point = Vector3.Lerp(
            PathPoints[after - 1],
            PathPoints[after],
            Interpolation.InverseLerp(_distances[after - 1], _distances[after], distance)
        );
        return space == Space.World ? Transform.PointToWorld(point) : point;
    }

    /// <summary>
    /// Returns the world rotation that faces along the path and leans with it. At the ends it follows the anchors, so
    /// that neighbouring paths join smoothly.
    /// </summary>
    public Quaternion GetRotation(float ratio)
    {
        var glance = Glance / Length;
        var forward =
            ratio <= 0 && StartAnchor != null ? -StartAnchor.Transform.Forward
            : ratio >= 1 && EndAnchor != null ? EndAnchor.Transform.Forward
            : GetPointOnPath(ratio + glance) - GetPointOnPath(ratio - glance);
        return Rotations.Look(forward, GetUp(ratio));
    }

    /// <summary>Moves the path's ends to its anchors, and adds the path to them.</summary>
    public virtual void AssignAnchorsToPath()
    {
        var (start, end) = (StartAnchor, EndAnchor);
        if (start != null && Points.Count >= 2)
        {
            MoveTip(0, start);
            EnsureTipNormals();
            _normals[0].Normal = start.Transform.Up;
            if (!_areTipsInitialized)
            {
                Points[1] = Points[0] + InnerHandle(start);
                _distances.Clear();
            }
        }

        if (end != null && Points.Count >= 1)
        {
            MoveTip(Points.Count - 1, end);
            EnsureTipNormals();
            _normals[^1].Normal = end.Transform.Up;
            if (!_areTipsInitialized && Points.Count >= 2)
            {
                Points[^2] = Points[^1] + InnerHandle(end);
                _distances.Clear();
            }
        }

        _areTipsInitialized = start != null && end != null;
        end.OrNull()?.AddPath(this);
        start.OrNull()?.AddPath(this);
        if (_distances.Count == 0)
        {
            UpdateLength();
        }

        UpdateTipsNormals();
    }

    /// <summary>Called when the paths that this one connects to were changed.</summary>
    public virtual void OnTrackPathConnectionsUpdated() { }

    /// <summary>Locks the first and the last key to the path's ends.</summary>
    public void UpdateTipsNormals()
    {
        EnsureTipNormals();
        _normals[^1]._distance = Length;
        for (var i = 0; i < _normals.Count; i++)
        {
            _normals[i]._isLocked = i == 0 || i == _normals.Count - 1;
        }
    }

    public void AddNormal(float distance) => AddNormal(distance, 0);

    public void AddNormal(float distance, float ratio)
    {
        _normals.Add(new NormalData { _distance = distance, _ratio = ratio });
        SortNormals();
    }

    public void SortNormals() => _normals.Sort();

    public Vector3 GetUp(float ratio) => GetLocalVector(ratio, Vector3.UnitY);

    public Vector3 GetRight(float ratio) => GetLocalVector(ratio, Vector3.UnitX);

    /// <summary>Returns a direction, rotated by the path's tilt at a ratio.</summary>
    public Vector3 GetLocalVector(float ratio, Vector3 vector)
    {
        var distance = Length * ratio;
        var (before, after) = (_normals[0], _normals[^1]);
        for (var i = 0; i + 1 < _normals.Count; i++)
        {
            if (_normals[i]._distance <= distance && distance <= _normals[i + 1]._distance)
            {
                (before, after) = (_normals[i], _normals[i + 1]);
                break;
            }
        }

        var from = Vector3.Transform(vector, Rotations.FromEuler(before._normal));
        var to = Vector3.Transform(vector, Rotations.FromEuler(after._normal));
        return Interpolation.Slerp(from, to, Interpolation.InverseLerp(before._distance, after._distance, distance));
    }

    /// <summary>Returns the path's direction at a ratio, in local space.</summary>
    public Vector3 GetLocalForward(float ratio)
    {
        const float SamePoint = 1e-10f;
        var points = PathPoints;
        var index = ratio < 1 ? (int)MathF.Floor(points.Count * ratio) : points.Count - 1;
        if (index < 0 || index >= points.Count)
        {
            return Vector3.Zero;
        }

        for (var later = index + 1; later < points.Count; later++)
        {
            if (Vector3.DistanceSquared(points[later], points[index]) >= SamePoint)
            {
                return (points[later] - points[index]).NormalizedOrZero();
            }
        }

        for (var earlier = index - 1; earlier >= 0; earlier--)
        {
            if (Vector3.DistanceSquared(points[earlier], points[index]) >= SamePoint)
            {
                return (points[index] - points[earlier]).NormalizedOrZero();
            }
        }

        return Vector3.Zero;
    }

    /// <summary>
    /// Returns the alternate with the given name, or the first one if the name is empty; null if the name is unknown. A
    /// path without alternates returns itself.
    /// </summary>
    public TrackPath? GetAlternatePath(string pathName)
    {
        if (_alternatePaths.Count == 0)
        {
            return this;
        }

        return pathName.Length == 0
            ? _alternatePaths[0]._path
            : _alternatePaths.Find(alternate => alternate._pathName == pathName)?._path;
    }

    public Vector3 GetHandlePoint(int id) => id < Points.Count ? Points[id] : Vector3.Zero;

    public void SetHandlePoint(int id, Vector3 position)
    {
        if (id < Points.Count)
        {
            Points[id] = position;
        }
    }

    /// <summary>
    /// Returns this path and all that can be reached from it through connecting ids, depth-first.
    /// </summary>
    public List<TrackPath> GetAllReachableTrackPaths()
    {
        var reached = new List<TrackPath>();
        Visit(this);
        return reached;

        void Visit(TrackPath path)
        {
            reached.Add(path);
            foreach (var id in path._connectingPaths)
            {
                var next = TrackController.Instance.GetTrackPath(id);
                if (next != null && !reached.Contains(next))
                {
                    Visit(next);
                }
            }
        }
    }

    protected override void CreateDefaultControlPoints()
    {
        if (Points.Count == 0)
        {
            Points.AddRange([new(0, 0, 0), new(0.25f, 0, 0), new(0.75f, 0, 0), new(1, 0, 0)]);
            UpdateLength();
        }
    }

    private void MoveTip(int point, TrackAnchor anchor)
    {
        var position = Transform.PointToLocal(anchor.Position);
        if (!Points[point].IsNear(position))
        {
            Points[point] = position;
            _distances.Clear();
        }
    }

    private Vector3 InnerHandle(TrackAnchor anchor) =>
        Transform.DirectionToLocal(-anchor.Transform.Forward) * TIP_BEZIER_HANDLE_OFFSET;

    private void EnsureTipNormals()
    {
        if (_normals.Count == 0)
        {
            _normals.AddRange([new NormalData(isLocked: true), new NormalData(isLocked: true)]);
        }
    }

    private void AddAnchor(TrackAnchor? anchor)
    {
        if (anchor != null)
        {
            _trackAnchors.Add(anchor);
        }
    }
}
