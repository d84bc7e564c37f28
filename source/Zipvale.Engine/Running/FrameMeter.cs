using System.Diagnostics;
using System.Globalization;

namespace Zipvale.Engine;

/// <summary>
/// Measures what the game's side of each frame costs: processor time up to drawing, processor time for drawing without
/// waiting for the graphics card, and memory allocated.
/// </summary>
internal sealed class FrameMeter
{
    private readonly List<double> _updates = new(4096);
    private readonly List<double> _draws = new(4096);
    private readonly List<double> _bytes = new(4096);
    private double _frameStart;
    private double _drawStart;
    private double _drawEnd;
    private long _bytesBefore;

    public double StartMilliseconds { get; private set; }

    public void BeginFrame()
    {
        _bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        _frameStart = ThreadClock.Milliseconds;
        _drawStart = _drawEnd = _frameStart;
    }

    /// <summary>Told by the frame loop before each of its phases.</summary>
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
        var bytes = GC.GetAllocatedBytesForCurrentThread() - _bytesBefore;
        var draw = _drawEnd - _drawStart;
        _updates.Add(frameEnd - _frameStart - draw);
        _draws.Add(draw);
        _bytes.Add(bytes);
        if (_updates.Count == 1)
        {
            using var process = Process.GetCurrentProcess();
            StartMilliseconds = (DateTime.Now - process.StartTime).TotalMilliseconds;
        }
    }

    /// <summary>One line of JSON.</summary>
    public string Report()
    {
        using var process = Process.GetCurrentProcess();
        var peakMegabytes = process.PeakWorkingSet64 / (1024.0 * 1024);
        return string.Create(
            CultureInfo.InvariantCulture,
            $$"""{"frames":{{_updates.Count}},"startMs":{{StartMilliseconds:0}},"updateMs":{{Spread(
                _updates
            )}},"drawMs":{{Spread(_draws)}},"bytesPerFrame":{{Percentile(
                _bytes,
                0.5
            ):0}},"drawCalls":{{Graphics.DrawCalls}},"triangles":{{Graphics.Triangles}},"peakMb":{{peakMegabytes:0}},"errors":{{Log.ErrorCount}}}"""
        );
    }

    private static string Spread(List<double> values) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $$"""{"p50":{{Percentile(values, 0.5):0.###}},"p99":{{Percentile(values, 0.99):0.###}},"max":{{Percentile(
                values,
                1
            ):0.###}}}"""
        );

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
