using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>
/// What the device has to load and to draw at the first start: about as much as a stretch of a track. The menus show the
/// same models next, so no time is lost with them.
/// </summary>
[SceneName(Benchmark.SCENE_NAME)]
internal sealed class BenchmarkScene : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun");
        sun.AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(46, 28, 0);

        // A picture of its own and always of one size: the window's must not decide, nor flicker.
        var camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
        {
            (camera.FieldOfView, camera.LayerMask) = (50, 1 << Layers.Default);
            camera.Target = new RenderTexture(480, 270);
        });
        camera.Transform.Position = new Vector3(0, 6, -14);
        camera.Transform.LookAt(new Vector3(0, 2, 12));

        var loaders = new List<PropGroupLoader> { Load(BenchmarkProps.Village), Load(BenchmarkProps.Wood) };
        new SceneObject("Benchmark").AddComponent<Benchmark>(benchmark =>
            (benchmark._camera, benchmark._propGroupLoaders) = (camera, loaders)
        );
    }

    private static PropGroupLoader Load(string path) =>
        new SceneObject("Props").AddComponent<PropGroupLoader>(loader =>
            (loader._isBenchmarking, loader._propTier, loader._propGroupPath) = (
                true,
                PropGroupController.ePropTier.Required,
                path
            )
        );
}
