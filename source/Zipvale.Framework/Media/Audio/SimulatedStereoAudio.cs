using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Widens the sounds of its object by playing the right channel one block later than the left.</summary>
public sealed class SimulatedStereoAudio : Component, IAudioBlockFilter
{
    private float[] _last = [];
    private float[] _current = [];
    private volatile bool _isOn = true;

    /// <summary>A change is heard from the next block on.</summary>
    public override bool IsEnabled
    {
        get => _isOn;
        set => _isOn = value;
    }

    /// <summary>Runs on the audio thread. A block of another length passes unchanged and resets the delay.</summary>
    public void Process(Span<float> left, Span<float> right)
    {
        if (!_isOn)
        {
            return;
        }

        if (_last.Length != right.Length)
        {
            (_last, _current) = (new float[right.Length], new float[right.Length]);
            right.CopyTo(_last);
            return;
        }

        right.CopyTo(_current);
        _last.CopyTo(right);
        (_last, _current) = (_current, _last);
    }
}
