/*
 * Collects per-frame costs in lists and reduces them to one JSON line at the end of a run. The
 * host calls BeginFrame before it runs a frame, the frame loop calls EnterPhase during it, and
 * EndFrame then stores the differences from the starting values. EndPicture follows EndFrame only
 * for a frame that is shown, so the lists can differ in length and their indexes do not match.
 * Report sorts copies, so it leaves the samples as they are.
 */
using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Engine;

/// <summary>
/// Measures what the game's side of each frame costs: processor time apart from drawing, processor time for drawing
/// without waiting for the graphics card, and memory allocated. For drawn frames, it also measures the wall time.
/// </summary>
internal sealed class FrameMeter
{
    private readonly List<double> _updates = new(4096);
    private readonly List<double> _draws = new(4096);
    private readonly List<double> _wallTimes = new(4096);
    private readonly List<double> _bytes = new(4096);
    private readonly List<double> _drawCalls = new(4096);
    private readonly List<double> _triangles = new(4096);
    private double _frameStart;
    private double _drawStart;
    private double _drawEnd;
    private long _bytesBefore;
    private long _wallStart;

    /// <summary>
    /// Wall time from the start of the process to the end of the first measured frame; 0 until
    /// then.
    /// </summary>
    public double StartMilliseconds { get; private set; }

    public void BeginFrame()
    {
        // This counter covers the calling thread only, so BeginFrame and EndFrame must run on the
        // same thread, and what workers allocate is not counted.
        _bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        _wallStart = Stopwatch.GetTimestamp();
        _frameStart = ThreadClock.Milliseconds;
        // With both marks at the frame's start, a frame that never enters the draw phases counts
        // as 0 ms of drawing.
        _drawStart = _drawEnd = _frameStart;
    }

    /// <summary>Called by the frame loop before each of its phases.</summary>
    public void EnterPhase(Type phase)
    {
        if (phase == typeof(DrawPhase))
        {
            _drawStart = ThreadClock.Milliseconds;
        }
        else if (phase == typeof(EndOfFramePhase))
        {
            _drawEnd = ThreadClock.Milliseconds;
        }
    }

    public void EndFrame()
    {
        var frameEnd = ThreadClock.Milliseconds;
        // Read before the lists below are appended to, so that their growth is not charged to the
        // frame.
        var bytes = GC.GetAllocatedBytesForCurrentThread() - _bytesBefore;
        var draw = _drawEnd - _drawStart;
        _updates.Add(frameEnd - _frameStart - draw);
        _bytes.Add(bytes);
        // Skipped and held frames would add samples without a picture and pull the drawing figures
        // down.
        if (!Graphics.SkipsFrame && !Graphics.WasHeld)
        {
            _draws.Add(draw);
            _drawCalls.Add(Graphics.DrawCalls);
            _triangles.Add(Graphics.Triangles);
        }

        if (_updates.Count == 1)
        {
            using var process = Process.GetCurrentProcess();
            StartMilliseconds = (DateTime.Now - process.StartTime).TotalMilliseconds;
        }
    }

    /// <summary>Called when the graphics card has finished the frame, and the window shows it.</summary>
    public void EndPicture() => _wallTimes.Add(Stopwatch.GetElapsedTime(_wallStart).TotalMilliseconds);

    /// <summary>One line of JSON.</summary>
    public string Report()
    {
        using var process = Process.GetCurrentProcess();
        var facts = new JsonObject
        {
            ["frames"] = _updates.Count,
            ["startMs"] = Math.Round(StartMilliseconds),
            ["updateMs"] = Spread(_updates),
            ["drawMs"] = Spread(_draws),
            ["frameMs"] = Spread(_wallTimes),
            ["bytesPerFrame"] = Percentile(_bytes, 0.5),
            ["drawCalls"] = Percentile(_drawCalls, 0.5),
            ["triangles"] = Percentile(_triangles, 0.5),
            ["peakMb"] = process.PeakWorkingSet64 / (1024 * 1024),
            ["tier"] = Quality.Tier.ToString().ToLowerInvariant(),
            ["views"] = new JsonArray([.. Journal.Views.Select(static view => new JsonArray(view.Frame, view.Key))]),
            ["opened"] = new JsonArray([.. Journal.Addresses.Select(static address => JsonValue.Create(address))]),
            ["errors"] = Log.ErrorCount,
        };
        return facts.ToJsonString(new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
    }

    private static JsonObject Spread(List<double> milliseconds) =>
        new()
        {
            ["p50"] = Math.Round(Percentile(milliseconds, 0.5), 3),
            ["p99"] = Math.Round(Percentile(milliseconds, 0.99), 3),
            ["max"] = Math.Round(Percentile(milliseconds, 1), 3),
        };

    /// <summary>
    /// Takes the nearest rank without interpolating: for four values, a share of 0.5 gives
    /// Ceiling(2) - 1 = 1, the second smallest, and a share of 1 gives the largest. The share must
    /// be above 0, or the index would be -1.
    /// </summary>
    private static double Percentile(List<double> values, double share)
    {
        if (values.Count == 0)
        {
            return 0;
        }

        var sorted = values.Order().ToList();
        return sorted[(int)Math.Ceiling(share * sorted.Count) - 1];
    }
}
