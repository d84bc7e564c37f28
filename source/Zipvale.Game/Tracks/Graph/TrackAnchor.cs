using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The end point of one or more paths. Where paths branch, the anchor decides which one a vehicle takes. If the paths at
/// a joint have an anchor each, the decision is made by that of the path ahead (the first connecting one), not by the
/// anchor at which the vehicle leaves its own path.
/// </summary>
public sealed class TrackAnchor : Component
{
    internal List<TrackPath> _paths = [];

    /// <summary>Whether vehicles get the paths in turn (round-robin).</summary>
    internal bool _cyclePaths;

    internal TrackPath? _forceTrackPath;

    /// <summary>A direction on the ground, x and z, by which tools line anchors up.</summary>
    internal Vector2 _localNormal = Vector2.UnitX;

    private int _alternatePathMaxCount;
    private int _currentPath;

    private bool IsCycling => _cyclePaths && _forceTrackPath == null;

    /// <summary>How many paths take turns; only the first one if the cycle began before there were any.</summary>
    private int CycleLength => Math.Min(Math.Max(_alternatePathMaxCount, 1), _paths.Count);

    /// <summary>Only a cycling anchor has more than one path to offer.</summary>
    internal int OfferCount => IsCycling ? CycleLength : 1;

    private Vector2 Mirroring => new(Transform.WorldScale.X < 0 ? -1 : 1, Transform.WorldScale.Z < 0 ? -1 : 1);

    public List<TrackPath> Paths => _paths;

    public Vector3 Position => Transform.Position;

    protected override void OnCreate()
    {
        base.OnCreate();
        _paths.RemoveAll(static path => path == null);
        InitializePathCycle();
    }

    /// <summary>
    /// Starts a cycle through the current paths. Paths that are added later are included only after another call.
    /// </summary>
    public void InitializePathCycle() => (_alternatePathMaxCount, _currentPath) = (_paths.Count, 0);

    public void AddPath(TrackPath path)
    {
        if (!ContainsTrackPath(path))
        {
            _paths.Add(path);
        }
    }

    public bool ContainsTrackPath(TrackPath path) => _paths.Contains(path);

    /// <summary>
    /// Forces every vehicle onto one path; null removes the restriction. At a fork, set this on the anchor of the path
    /// ahead.
    /// </summary>
    public void SetForceTrackPath(TrackPath? path) => _forceTrackPath = path;

    /// <summary>
    /// The path that a vehicle takes from here; `doCycle` moves a cycling anchor on to its next path.
    /// </summary>
    public TrackPath? GetTrackPath(TrackPath? preferedPath, bool doCycle)
    {
        var path = GetOffer(0, preferedPath);
        if (doCycle)
        {
            Take(0);
        }

        return path;
    }

    /// <summary>
    /// Returns one of the <see cref="OfferCount"/> paths, 0 for the next in turn. Asking changes nothing: a vehicle that
    /// really goes there calls <see cref="Take"/>.
    /// </summary>
    internal TrackPath? GetOffer(int offer, TrackPath? preferedPath)
    {
        if (_forceTrackPath != null)
        {
            return _forceTrackPath;
        }

        if (_paths.Count == 0)
        {
            return null;
        }

        return _cyclePaths ? _paths[(_currentPath + offer) % CycleLength] : preferedPath.OrNull() ?? _paths[0];
    }

    /// <summary>Continues the cycle after the path that was taken.</summary>
    internal void Take(int offer)
    {
        if (IsCycling && _paths.Count > 0)
        {
            _currentPath = (_currentPath + offer) % CycleLength + 1;
        }
    }

    public static Vector2 AngleToNormal(float angle) =>
        new(MathF.Cos(float.DegreesToRadians(angle)), MathF.Sin(float.DegreesToRadians(angle)));

    public static float NormalToAngle(Vector2 normal) => float.RadiansToDegrees(MathF.Atan2(normal.Y, normal.X));

    public void SetLocalNormal(float angle) => _localNormal = AngleToNormal(angle);

    public void SetLocalNormal(Vector2 normal) => _localNormal = normal;

    public float GetLocalNormalAngle() => NormalToAngle(_localNormal);

    /// <summary>The local normal, mirrored as the anchor is.</summary>
    public Vector2 GetWorldNormal() => _localNormal * Mirroring;

    public void SetWorldNormal(float angle) =>
        _localNormal = AngleToNormal(Transform.EulerAngles.Y + angle) * Mirroring;

    public float GetWorldNormalAngle() => NormalToAngle(GetWorldNormal()) - Transform.EulerAngles.Y;

    /// <summary>
    /// Reverts one step of the cycle. Does nothing while a path is forced, because the cycle does not advance then.
    /// </summary>
    public void RevertToPreviousPath()
    {
        if (IsCycling)
        {
            _currentPath = _currentPath > 0 ? _currentPath - 1 : Math.Max(CycleLength - 1, 0);
        }
    }
}
