using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An object that is repeated along the paths of a track, such as sleepers.</summary>
public sealed class TrackProp : Component
{
    /// <summary>The two ends of the prop. Without them its length is 0.</summary>
    internal Transform? _lenghtAnchorA;

    internal Transform? _lenghtAnchorB;

    /// <summary>Whether the offset below replaces the one in <see cref="TrackPropsData"/>.</summary>
    internal bool _overrideTrackOffset;

    internal Vector3 _trackOffsetOverride;

    /// <summary>Whether copies are stretched along the track, so that a row of them has no gaps in bends.</summary>
    internal bool _fillsSpacing;

    /// <summary>Colours that take turns along the track.</summary>
    internal Color32[] _tints = [Color32.White];

    /// <summary>Culling distance.</summary>
    internal float _seenFrom = 1000;

    private int _tintCount;

    public float Length { get; private set; }

    public bool OverrideTrackOffset => _overrideTrackOffset;

    public Vector3 TrackOffsetOverride => _trackOffsetOverride;

    public void Initialize()
    {
        if (_lenghtAnchorA != null && _lenghtAnchorB != null)
        {
            Length = Vector3.Distance(_lenghtAnchorA.Position, _lenghtAnchorB.Position);
        }
    }

    /// <summary>Begins with the first tint again, so that props which are placed again keep their colours.</summary>
    internal void RestartTints() => _tintCount = 0;

    /// <summary>Returns the tint of the next copy. The order continues from one path to the next.</summary>
    internal Color32 NextTint() => _tints[_tintCount++ % _tints.Length];
}
