using System.Collections;

namespace Zipvale.Engine;

/// <summary>
/// Uploads models and textures to the graphics card, a little in each frame, after worker threads have loaded them.
/// </summary>
internal static class Uploads
{
    /// <summary>
    /// After this many vertices, about two milliseconds of work, the next upload waits for another frame.
    /// </summary>
    private const int Budget = 40_000;

    private static int s_frame;
    private static int s_spent;

    /// <summary>Uploads an asset, and then calls back. If there is nothing to upload, it calls back at once.</summary>
    public static void Bring(EngineObject? asset, Action onDone) => Routines.Start(Steps(asset, onDone));

    private static IEnumerator Steps(EngineObject? asset, Action onDone)
    {
        if (Graphics.IsStarted && asset is SceneObject template && template != null)
        {
            foreach (var filter in template.GetComponentsInChildren<MeshFilter>(includeInactive: true))
            {
                while (!HasBudgetLeft())
                {
                    yield return null;
                }

                Upload(filter.SharedMesh);
            }
        }
        else if (Graphics.IsStarted && PictureOf(asset) is { } picture)
        {
            while (!HasBudgetLeft())
            {
                yield return null;
            }

            picture.OrNull()?.Prepare();
            s_spent += Budget;
        }

        onDone();
    }

    /// <summary>The texture itself, or the main texture of a material.</summary>
    public static Texture2D? PictureOf(EngineObject? asset) =>
        (asset is Material material ? material.MainTexture : asset) is Texture2D { IsDestroyed: false } picture
            ? picture
            : null;

    private static void Upload(Mesh? mesh)
    {
        if (mesh != null && Graphics.Gl is { } gl)
        {
            mesh.Gpu.Bind(gl, mesh);
            s_spent += mesh.Vertices.Length;
        }
    }

    private static bool HasBudgetLeft()
    {
        if (s_frame != Time.FrameCount)
        {
            (s_frame, s_spent) = (Time.FrameCount, 0);
        }

        return s_spent < Budget;
    }
}
