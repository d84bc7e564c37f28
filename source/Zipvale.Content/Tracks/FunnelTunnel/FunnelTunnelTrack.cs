using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>Up round a giant snail, over the sheep, down a giant funnel.</summary>
[SceneName("FunnelTunnel")]
internal sealed class FunnelTunnelTrack : SceneRecipe
{
    public override IEnumerator BuildInSteps()
    {
        var air = new SceneObject("Air").AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (500, 4600);
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(48, 215, 0);
        sun.ShadowDistance = 620;

        var plan = TrackPlans.FunnelTunnel;
        var track = new TrackMap(plan);
        var terrain = new Terrain(track, new Soil());
        var land = new SceneObject("Land").Transform;
        foreach (var ground in terrain.Build())
        {
            var piece = new SceneObject("Ground", land);
            piece.AddComponent<MeshFilter>(filter => filter.SharedMesh = ground);
            piece.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = Material.Lit);
            yield return null;
        }

        var layer = new TrackLayer(plan, land);
        foreach (var _ in new Railway(layer).Build())
        {
            yield return null;
        }

        layer.Finish();
    }
}
