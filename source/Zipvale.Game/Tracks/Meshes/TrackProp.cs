using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An object that is repeated along the paths of a track, such as sleepers.</summary>
public sealed class TrackProp : Component
{
    /// <summary>The two ends. Without them it is treated as a point.</summary>
    internal Transform? _lenghtAnchorA;

    internal Transform? _lenghtAnchorB;

    /// <summary>Wherever it is placed, it keeps its own offset from the path.</summary>
    internal bool _overrideTrackOffset;

    internal Vector3 _trackOffsetOverride;

    /// <summary>Grows or shrinks along the track, so that a row of them closes up in bends.</summary>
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

    /// <summary>The colour of the next copy, along the whole track.</summary>
    internal Color32 NextTint() => _tints[_tintCount++ % _tints.Length];
}
