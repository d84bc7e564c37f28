namespace Zipvale.Engine;

/// <summary>
/// Decodes a film's pictures on a thread of its own, a few ahead of the requested one, into reused buffers.
/// </summary>
internal sealed class FrameDecoder : IDisposable
{
    private const int Ahead = 3;

    private readonly Film _film;

    /// <summary>
    /// Buffers for the frames ahead, for the shown one, and for one that is decoded too late to be shown.
    /// </summary>
    private readonly Slot[] _slots = new Slot[Ahead + 2];

    /// <summary>Guards all fields below, and the slots' frame numbers.</summary>
    private readonly object _gate = new();
    private Slot? _shown;
    private int _wanted;
    private int _nextSlot;
    private bool _isOver;

    public FrameDecoder(Film film, int firstFrame)
    {
        _film = film;
        _wanted = firstFrame;
        for (var i = 0; i < _slots.Length; i++)
        {
            _slots[i] = new Slot(new PixelData(film.Width, film.Height, new Color32[film.Width * film.Height], true));
        }

        new Thread(Run) { IsBackground = true, Name = "Video" }.Start();
    }

    /// <summary>The frame whose picture could not be read; decoding ends there.</summary>
    public int? DamagedFrame { get; private set; }

    /// <summary>
    /// Returns the picture of a frame. If it is not decoded yet, returns the nearest earlier picture that is, or null.
    /// The pixels remain unchanged until another picture is taken.
    /// </summary>
    public (int Frame, PixelData Pixels)? Take(int frame, bool waits)
    {
        lock (_gate)
        {
            _wanted = frame;
            Monitor.PulseAll(_gate);
            while (waits && !_isOver && !Holds(frame))
            {
                Monitor.Wait(_gate);
            }

            Slot? best = null;
            foreach (var slot in _slots)
            {
                if (slot.Frame <= frame && slot.Frame > (best?.Frame ?? Slot.Empty))
                {
                    best = slot;
                }
            }

            _shown = best ?? _shown;
            return best is null ? null : (best.Frame, best.Pixels);
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _isOver = true;
            Monitor.PulseAll(_gate);
        }
    }

    private void Run()
    {
        while (NextJob() is var (slot, frame))
        {
            var isRead = slot.Pixels.TryDecode(_film.Frames[frame].Jpeg.Span);
            lock (_gate)
            {
                if (isRead)
                {
                    slot.Frame = frame;
                }
                else
                {
                    (DamagedFrame, _isOver) = (frame, true);
                }

                Monitor.PulseAll(_gate);
            }
        }
    }

    private (Slot, int)? NextJob()
    {
        lock (_gate)
        {
            while (!_isOver)
            {
                for (var step = 0; step < Ahead; step++)
                {
                    // The first picture follows the last, so that a looping video does not stutter.
                    var frame = (_wanted + step) % _film.Frames.Length;
                    if (!Holds(frame))
                    {
                        return (FreeSlot(), frame);
                    }
                }

                Monitor.Wait(_gate);
            }

            return null;
        }
    }

    private Slot FreeSlot()
    {
        var count = _film.Frames.Length;
        while (true)
        {
            var slot = _slots[_nextSlot = (_nextSlot + 1) % _slots.Length];
            if (slot.Frame == Slot.Empty || (slot != _shown && (slot.Frame - _wanted + count) % count >= Ahead))
            {
                slot.Frame = Slot.Empty;
                return slot;
            }
        }
    }

    private bool Holds(int frame)
    {
        foreach (var slot in _slots)
        {
            if (slot.Frame == frame)
            {
                return true;
            }
        }

        return false;
    }

    private sealed class Slot(PixelData pixels)
    {
        public const int Empty = -1;

        public PixelData Pixels { get; } = pixels;

        public int Frame { get; set; } = Empty;
    }
}
