using System.Numerics;
using Zipvale.Content.Tracks;

namespace Zipvale.Game.Tests.Tracks;

public class TrackPlanTests
{
    public static TheoryData<string, float, float, float> Laps =>
        new()
        {
            { nameof(TrackPlans.FunnelTunnel), 7616, 7654, 7661 },
            { nameof(TrackPlans.DaringDocks), 5844, 5883, 5882 },
            { nameof(TrackPlans.ChillyCastle), 6481, 6534, 6537 },
            { nameof(TrackPlans.RoaringFalls), 5895, 6027, 6023 },
            { nameof(TrackPlans.Meadow), 2837, 0, 0 },
        };

    private static TrackPlan Plan(string name) => (TrackPlan)typeof(TrackPlans).GetProperty(name)!.GetValue(null)!;

    [Theory]
    [MemberData(nameof(Laps))]
    public void EveryLapClosesAndIsFair(string name, float middle, float left, float right)
    {
        var plan = Plan(name);
        Assert.Equal(middle, plan.Length, 1f);
        var end = plan.At(plan.Length - 0.01f);
        Assert.True(Vector3.Distance(plan.At(0).Position, end.Position) < 0.25f, $"gap {end.Position}");
        Assert.True(Vector3.Dot(plan.At(0).Forward, end.Forward) > 0.9999f);
        if (left > 0)
        {
            Assert.Equal(left, LengthOf(plan, Lane.Left), 8f);
            Assert.Equal(right, LengthOf(plan, Lane.Right), 8f);
        }
    }

    private static float LengthOf(TrackPlan plan, Lane lane)
    {
        var length = 0f;
        for (var place = 0f; place < plan.Length; place += 2)
        {
            length += Vector3.Distance(plan.At(place, lane).Position, plan.At(place + 2, lane).Position);
        }

        return length;
    }
}
