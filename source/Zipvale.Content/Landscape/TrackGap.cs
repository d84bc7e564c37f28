using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>
/// A gap over which the trains jump. Blob shadows fade out there, because there is no ground below the trains.
/// </summary>
internal sealed class TrackGap : Component
{
    /// <summary>The distance from the gap over which the shadow fades.</summary>
    private const float Fade = 20;
    private const float Reach = 120;

    private static readonly List<TrackGap> s_active = [];

    internal Vector3 _from;
    internal Vector3 _to;

    /// <summary>1 on the track, 0 in a gap.</summary>
    public static float GroundAt(Vector3 position)
    {
        var ground = 1f;
        foreach (var gap in s_active)
        {
            var along = Vector3.Normalize(gap._to - gap._from);
            var offset = position - (gap._from + gap._to) / 2;
            if (Vector3.Cross(offset, along).Length() < Reach)
            {
                var beyondEnd = MathF.Abs(Vector3.Dot(offset, along)) - Vector3.Distance(gap._from, gap._to) / 2;
                ground *= Interpolation.InverseLerp(0, Fade, beyondEnd);
            }
        }

        return ground;
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated() => s_active.Remove(this);
}
