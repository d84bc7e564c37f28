using System.Collections;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// Draws everything once at size 0, behind a loading screen, because the first drawing of a mesh, a texture or a shader
/// takes far longer than later ones.
/// </summary>
public static class WarmUp
{
    /// <summary>
    /// The number of frames that the warm-up takes, the same on every machine so that scripted runs repeat.
    /// </summary>
    private const int Frames = 12;

    /// <summary>Stands in for meshes that are made while drawing.</summary>
    private static readonly Mesh s_triangle = new()
    {
        Vertices = [Vector3.Zero, Vector3.UnitY, Vector3.UnitX],
        Triangles = [0, 1, 2],
    };

    /// <summary>A routine that goes through every renderer of the loaded scenes, hidden ones too.</summary>
    public static IEnumerator All()
    {
        var renderers = Scenes.FindComponents<Renderer>(includeInactive: true);
        ProcessMemory.Compact();
        for (var frame = 0; frame < Frames; frame++)
        {
            if (Graphics.Gl is { } gl)
            {
                Draw(gl, renderers.Where((_, index) => index % Frames == frame));
            }

            yield return null;
        }

        ProcessMemory.Compact();
    }

    private static void Draw(GL gl, IEnumerable<Renderer> renderers)
    {
        var list = DrawList.Rent(default, Vector3.UnitZ, default, isForShadows: false);
        foreach (var renderer in renderers)
        {
            if (renderer != null && renderer.SharedMaterial.OrNull() is { } material)
            {
                foreach (var mesh in MeshesOf(renderer))
                {
                    if (Quality.MeshTolerance > 0 && material.IsSimplifiable)
                    {
                        mesh.OrNull()?.Levels.Update();
                    }

                    list.Add(mesh.OrNull() ?? s_triangle, material, Matrix4x4.CreateScale(0));
                }
            }
        }

        // Drivers compile shaders for a specific render target, so this is the one that the cameras use.
        Graphics.Picture.Bind();
        list.Flush(gl);
        list.Return();
    }

    private static Mesh?[] MeshesOf(Renderer renderer) =>
        renderer switch
        {
            ScatteredMeshes scattered => [scattered.Mesh, scattered.FarMesh],
            ParticleEmitter emitter => [emitter.Mesh],
            _ => [renderer.GetComponent<MeshFilter>().OrNull()?.SharedMesh],
        };
}
