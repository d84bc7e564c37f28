using System.Collections;
using System.Diagnostics;

namespace Zipvale.Engine;

/// <summary>Brings models that come beside the frames to the graphics card, a little in each frame.</summary>
internal static class Uploads
{
    /// <summary>How long all uploads of a frame may take together.</summary>
    private static readonly TimeSpan s_budget = TimeSpan.FromMilliseconds(1);

    private static int s_frame;
    private static TimeSpan s_spent;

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
            var start = Stopwatch.GetTimestamp();
            mesh.Gpu.Bind(gl, mesh);
            s_spent += Stopwatch.GetElapsedTime(start);
        }
    }

    private static bool HasTimeLeft()
    {
        if (s_frame != Time.FrameCount)
        {
            (s_frame, s_spent) = (Time.FrameCount, TimeSpan.Zero);
        }

        return s_spent < s_budget;
    }
}
