using System.Numerics;

namespace Zipvale.Game;

/// <summary>A prop that is repeated along a path, in the part between two ratios.</summary>
/// <param name="SpacingOnTrack">Distance from the end of one copy to the beginning of the next, in world units.</param>
/// <param name="TrackOffset">Offset of the copies: to the right of the path, above it, and ahead.</param>
[Serializable]
public sealed record TrackPropsData(
    TrackProp PropsTemplate,
    float SpacingOnTrack,
    Vector3 TrackOffset = default,
    float StartRatio = 0,
    float EndRatio = 1
);
