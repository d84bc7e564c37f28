using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>
/// What the device has to load and to draw at the first start: as many triangles, pixels and shadows as a race takes on
/// the high tier.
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

        Ground.Show(Meadow(), new SceneObject("Land").Transform, castsShadow: false);

        // Renders to a texture of fixed size, so that the window neither affects the result nor flickers.
        var camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
        {
            (camera.FieldOfView, camera.LayerMask) = (50, 1 << Layers.Default);
            camera.Target = new RenderTexture(1280, 720, samples: Graphics.Samples);
        });
        camera.Transform.Position = new Vector3(0, 6, -14);
        camera.Transform.LookAt(new Vector3(0, 2, 12));

        var loaders = new List<PropGroupLoader> { Load(BenchmarkProps.Village), Load(BenchmarkProps.Wood) };
        new SceneObject("Benchmark").AddComponent<Benchmark>(benchmark =>
            (benchmark._camera, benchmark._propGroupLoaders) = (camera, loaders)
        );
    }

    private static Mesh Meadow() => Lathe.Turn(Surface.Chalk, new(400, 0, new Soil().Low), new(0, 0, new Soil().High));

    private static PropGroupLoader Load(string path) =>
        new SceneObject("Props").AddComponent<PropGroupLoader>(loader =>
            (loader._isBenchmarking, loader._propTier, loader._propGroupPath) = (
                true,
                PropGroupController.ePropTier.Required,
                path
            )
        );
}
