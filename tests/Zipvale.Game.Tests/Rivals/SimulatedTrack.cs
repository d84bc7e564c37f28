using Zipvale.Content.Tracks;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Rivals;

/// <summary>A lap, as far as it matters for speed: its length, and where the track drives the trains.</summary>
internal sealed record SimulatedTrack(float Length, params (float From, float To, float Min, float Max)[] Autopilots)
{
    public static IReadOnlyDictionary<eTrackTypes, SimulatedTrack> All { get; } =
        new Dictionary<eTrackTypes, SimulatedTrack>
        {
            [eTrackTypes.FUNNEL_TUNNEL] = new(
                TrackPlans.FunnelTunnel.Length,
                (2591, 3131, 4.2f, 6),
                (3791, 5208, 5, 6.5f)
            ),
            [eTrackTypes.DARING_DOCKS] = new(TrackPlans.DaringDocks.Length, (3615, 4175, 4.2f, 6)),
            [eTrackTypes.CHILLY_CASTLE] = new(
                TrackPlans.ChillyCastle.Length,
                (2588, 3128, 4.2f, 6),
                (3517, 4216, 5, 6.5f)
            ),
            [eTrackTypes.ROARING_FALLS] = new(
                TrackPlans.RoaringFalls.Length,
                (3215, 3765, 5, 7),
                (4954, 5514, 4.2f, 6)
            ),
        };

    /// <summary>Returns the speed limits where the track drives the train, or null elsewhere.</summary>
    public (float Min, float Max)? AutopilotAt(float place)
    {
        foreach (var (from, to, min, max) in Autopilots)
        {
            if (place >= from && place < to)
            {
                return (min, max);
            }
        }

        return null;
    }
}
