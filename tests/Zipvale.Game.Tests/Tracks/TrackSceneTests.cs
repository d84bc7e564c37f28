using System.Numerics;
using Xunit;
using Zipvale.Content.Tracks;
using Zipvale.Content.Tracks.FunnelTunnel;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Tracks;

public sealed class TrackSceneTests : GameTest
{
    [Fact]
    public void FunnelTunnelJoinsTheRaceWithBothLanesAndGoesWithAllItBrought()
    {
        var load = Scenes.LoadAsync("FunnelTunnel", LoadMode.Additive);
        for (var frame = 0; !load.IsDone; frame++)
        {
            Assert.True(frame < 10_000);
            Frame(1 / 60f);
        }

        var track = RaceUtilities.Instance!;
        track.Load();
        track.Initialize();
        for (var lane = 0; lane < 2; lane++)
        {
            Assert.Equal(10, track.GetRaceLane(lane)!.AllTrackPaths.Count);
            Assert.NotNull(track.GetTrackAttachedEventComponent<StartTrackAttachedEventComponent>(lane));
        }

        // Both lanes must be equally long.
        var (left, right) = (track.GetRaceLane(0)!.LapDistance, track.GetRaceLane(1)!.LapDistance);
        Assert.Equal(1, left / right, 0.002f);

        Frames(3);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Error") || line.StartsWith("Exception"));

        Scenes.Unload(load.Scene!);
        Frames(2);
        Assert.Equal(0, TrackController.Instance.Count);
        Assert.Equal(0, TrackAttachedEventController.Instance.Count);
        Assert.Null(RaceUtilities.Instance);
    }

    [Theory]
    [InlineData(TierService.eDeviceTier.LOW, 20)]
    [InlineData(TierService.eDeviceTier.MID, 20)]
    [InlineData(TierService.eDeviceTier.HIGH, 10)]
    public void OnlyFastDevicesGetTheFineTrack(TierService.eDeviceTier tier, float ringSpacing)
    {
        UseTier(tier);
        var track = new TrackLayer(TrackPlans.FunnelTunnel, new SceneObject("Track").Transform);

        foreach (var path in new Railway(track).Build())
        {
            foreach (var (renderer, _) in path.MeshExtrusionRenderers)
            {
                var length = renderer._path!.Length * (renderer._endRatio - renderer._startRatio);
                Assert.Equal(MathF.Ceiling(length / ringSpacing) + 1, RingsOf(renderer));
            }
        }

        static int RingsOf(MeshExtrusionRenderer renderer)
        {
            var section = renderer._silhouetteShape!.Vertices.Length;
            var ends = renderer._isClosed ? 1 : 0;
            return renderer.Mesh!.Vertices.Length / section / 2 - ends;
        }
    }

    /// <summary>Spots that span the track on purpose have a side of 0, and are left out.</summary>
    [Fact]
    public void NobodyStandsInTheWay()
    {
        const float TrainReach = 30;
        var plan = TrackPlans.FunnelTunnel;
        foreach (var spot in FunnelTunnelSpots.All.Where(static spot => spot.Side != 0))
        {
            var position = plan.At(spot.Place).Beside(spot.Side);
            var height = spot.Up is { } up ? position.Y + up : 0;
            for (var place = 0f; place < plan.Length; place += 4)
            {
                var track = plan.At(place).Position;
                var away = Vector2.Distance(new(track.X, track.Z), new(position.X, position.Z));
                Assert.True(away > TrainReach || MathF.Abs(track.Y - height) > 60, $"{spot} stands on {place}");
            }
        }
    }
}
