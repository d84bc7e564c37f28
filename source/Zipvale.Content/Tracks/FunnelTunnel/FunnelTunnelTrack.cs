using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>Up round a giant snail, over the sheep, down a giant funnel.</summary>
[SceneName("FunnelTunnel")]
internal sealed class FunnelTunnelTrack : SceneRecipe
{
    private const float TunnelFrom = 5700;
    private const float TunnelTo = 6260;

    public override IEnumerator BuildInSteps()
    {
        FunnelTunnelFriends.Prepare();
        FunnelTunnelPlants.Prepare();
        BuildAir();
        var plan = TrackPlans.FunnelTunnel;
        var land = new SceneObject("Land").Transform;
        var map = new TrackMap(plan);
        var pond = new Pond(Flat(plan.At(6500).Beside(-185)), 118, 9);
        var terrain = new Terrain(map, new Soil())
        {
            Tunnel = new TunnelHill(TunnelFrom, TunnelTo, 92),
            Ponds = [pond],
            Knolls = [new Knoll(Flat(plan.At(2871).Position), 78, 168)],
        };
        var plants = new Planting(map, terrain, land);
        var friends = new FunnelTunnelFriends(plan, plants);
        friends.Reserve();
        var snail = new Spiral(plan, plan.StartOf(1), plan.StartOf(3));
        plants.Reserve(snail.Middle, 270);
        plants.Reserve(pond.Middle, pond.Radius * 1.2f);

        // The ground and what grows on it take no main thread, and most of the time.
        var ground = Task.Run(() => terrain.Build());
        var growth = Task.Run(() => FunnelTunnelPlants.Grow(plants));

        yield return null;
        Friend.Prepare();
        yield return null;
        var track = new TrackLayer(plan, land);
        yield return null;
        foreach (var _ in new Railway(track).Build())
        {
            yield return null;
        }

        foreach (var shell in new SnailShell(snail).Build())
        {
            Ground.Show(shell, land);
            yield return null;
        }

        var whirl = new Spiral(plan, plan.StartOf(5), plan.StartOf(6));
        var funnel = new Funnel(whirl);
        foreach (var wall in funnel.Build())
        {
            Ground.Show(wall, land);
            yield return null;
        }

        while (!Task.WhenAll(ground, growth).Wait(2))
        {
            yield return null;
        }

        foreach (var piece in ground.Result)
        {
            Ground.Show(piece, land, castsShadow: false);
        }

        yield return null;
        new MoleTunnel(track, plants, TunnelFrom, TunnelTo).Build();
        yield return null;
        var raised = new RaisedTrack(track, terrain, plants);
        raised.AddDecks(2330, 2540);
        yield return null;
        raised.AddStacks(2500, 2740);
        raised.AddStacks(3000, 3160);
        yield return null;
        var wanderers = new FunnelTunnelWanderers(plan, land);
        wanderers.AddMarbles(funnel, whirl);
        wanderers.AddLadybirds(snail);
        wanderers.AddSheep();
        wanderers.AddFrogs();
        wanderers.AddBubbles();
        wanderers.AddBalloons();
        yield return null;
        foreach (var _ in friends.Place())
        {
            yield return null;
        }

        foreach (var _ in plants.Show())
        {
            yield return null;
        }

        Ground.Show(Water(pond), land);
        new TrackEvents(track)
            .Start(250)
            .Jump(2591, 3131, 2871)
            .Plunge(3791, 5208, GameEnums.eAutoPilotTypes.TRACK_DROP)
            .Tunnel(TunnelFrom, TunnelTo);
        track.Finish();
    }

    private static void BuildAir()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (700, 5200);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(52, 215, 0);
        sun.ShadowDistance = 620;
        for (var i = 0; i < 14; i++)
        {
            Cloud.Add(i, new Vector2(-600, 700));
        }
    }

    private static Mesh Water(Pond pond)
    {
        const int Corners = 40;
        var surface = new MeshBuilder();
        var paint = new Surface(40);
        surface.Add(At(0, 0), Vector3.UnitY, default, Color.FromHex("3FBFE8"), paint);
        for (var i = 0; i <= Corners; i++)
        {
            surface.Add(At(i, 1.25f), Vector3.UnitY, default, Color.FromHex("8FE6F5"), paint);
            if (i > 0)
            {
                surface.AddTriangle(0, i, i + 1);
            }
        }

        return surface.ToMesh("Water");

        Vector3 At(int corner, float share)
        {
            var (x, z) = MathF.SinCos(MathF.Tau * corner / Corners);
            return new Vector3(pond.Middle.X, pond.Level, pond.Middle.Y) + new Vector3(x, 0, z) * (pond.Radius * share);
        }
    }

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
