/*
 * Hands out response bodies as streams that yield at most 16 KiB per read and frame, and draws a
 * window to cut the connection or hold back requests. Reads wait on the shared _nextFrame task,
 * which Update completes to release them together. A cut lives in Internet.Reachability, which a
 * read checks only after it wakes.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>
/// Throttles responses to about a megabyte for each second of the game, and shows the buttons that disturb downloads.
/// </summary>
internal sealed class SlowConnection : Component
{
    /// <summary>
    /// Limits each stream separately: at 60 frames a second, 60 * 16 = 960 KiB a second.
    /// </summary>
    private const int BytesPerFrame = 16 * 1024;

    private TaskCompletionSource _nextFrame = new();

    private static bool IsCut => Internet.Reachability == NetworkKind.None;

    public Stream Carry(byte[] bytes) => new Trickle(bytes, this);

    protected override void Update()
    {
        // A pause holds the readers back, but a cut wakes them even then, so that they fail
        // instead of waiting.
        if (!PauseManager.Instance.IsPaused || IsCut)
        {
            // The new source is in place before the old one completes, so a reader that returns at
            // once waits for the next frame.
            Interlocked.Exchange(ref _nextFrame, new()).SetResult();
        }
    }

    protected override void OnImmediateDraw()
    {
        var scale = Screen.Height / 768f;
        var style = Gui.ButtonStyle with { FontSize = (int)(16 * scale) };
        var area = new Rect(Screen.Width - 300 * scale, Screen.Height - 160 * scale, 300 * scale, 160 * scale);
        using var window = Gui.Window("Connection", ref area, style);
        var size = new Vector2(area.Width - 8, 50 * scale);
        if (Gui.Button(IsCut ? "Connect again" : "Cut the connection", style, size))
        {
            Internet.Reachability = IsCut ? NetworkKind.LocalNetwork : NetworkKind.None;
        }

        var downloader = AssetDownloader.Instance;
        if (Gui.Button(downloader.IsYieldingRequests ? "Resume yielded requests" : "Yield new requests", style, size))
        {
            (downloader.IsYieldingRequests ? downloader.ResumeYieldedRequests : (Action)downloader.YieldNewRequests)();
        }
    }

    private sealed class Trickle(byte[] bytes, SlowConnection connection) : MemoryStream(bytes)
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken)
        {
            await connection._nextFrame.Task.WaitAsync(cancellationToken).ConfigureAwait(false);
            return IsCut
                ? throw new IOException("The connection was cut.")
                : Read(buffer.Span[..Math.Min(buffer.Length, BytesPerFrame)]);
        }
    }
}
