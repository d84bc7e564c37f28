using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// What is to be seen of one path: cross-sections drawn along it, and props that repeat. All of it is made while the track
/// is built.
/// </summary>
public sealed class DynamicTrackMesh : Component
{
    internal TrackPath? _path;

    /// <summary>The parts of the path where there is a track, as ratios; a jump leaves a gap.</summary>
    internal List<(float From, float To)> _stretches = [(0, 1)];

    internal List<MeshExtrusionRenderer> _meshExtrusionRenderers = [];

    internal List<TrackProp> _trackProps = [];

    public void UpdateMesh()
    {
        foreach (var renderer in _meshExtrusionRenderers)
        {
            (renderer._path, renderer._stretches) = (_path, _stretches);
            renderer.UpdateMesh();
        }
    }

    /// <summary>
    /// Places the props. `carried` tells how far behind the path's start the first of each stands, and is left so for the
    /// next path: over the joint they go on as if there were none.
    /// </summary>
    public void BakeProps(Dictionary<TrackProp, float> carried)
    {
        foreach (var prop in _trackProps)
        {
            carried[prop] = PlaceProps(prop, carried.GetValueOrDefault(prop));
        }
    }

    private float PlaceProps(TrackProp prop, float startDistance)
    {
        var distance = startDistance;
        for (; distance < _path!.Length; distance += prop._spacingOnTrack)
        {
            var ratio = distance / _path.Length;
            if (_stretches.Exists(stretch => stretch.From <= ratio && ratio <= stretch.To))
            {
                prop.PlaceAt(_path, ratio);
            }
        }

        return distance - _path.Length;
    }
}
