using System.Collections;

namespace Zipvale.Engine;

/// <summary>Brings models that come beside the frames to the graphics card, a little in each frame.</summary>
internal static class Uploads
{
    /// <summary>Milliseconds of work that all uploads of a frame may take together.</summary>
    private const double Budget = 2;

    private static int s_frame;
    private static double s_spent;

    /// <summary>Calls back when the asset can be drawn without delay: at once, if there is nothing to bring.</summary>
    public static void Bring(EngineObject? asset, Action onDone) => Routines.Start(Steps(asset, onDone));

    private static IEnumerator Steps(EngineObject? asset, Action onDone)
    {
        if (Graphics.IsStarted && asset is SceneObject template && template != null)
        {
            foreach (var filter in template.GetComponentsInChildren<MeshFilter>(includeInactive: true))
            {
                while (!HasTimeLeft())
                {
                    yield return null;
                }

                Upload(filter.SharedMesh);
            }
        }

        onDone();
    }

    private static void Upload(Mesh? mesh)
    {
        if (mesh != null && Graphics.Gl is { } gl)
        {
            var start = ThreadClock.Milliseconds;
            mesh.Gpu.Bind(gl, mesh);
            s_spent += ThreadClock.Milliseconds - start;
        }
    }

    private static bool HasTimeLeft()
    {
        if (s_frame != Time.FrameCount)
        {
            (s_frame, s_spent) = (Time.FrameCount, 0);
        }

        return s_spent < Budget;
    }
}
