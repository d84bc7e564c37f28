using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Widens the sounds of its object by playing the right channel later than the left, by the length of the first block.
/// </summary>
public sealed class SimulatedStereoAudio : Component, IAudioBlockFilter
{
    /// <summary>The latest samples of the right channel, as a ring that starts at <see cref="_position"/>.</summary>
    private float[] _last = [];
    private int _position;
    private volatile bool _isOn = true;

    /// <summary>A change is heard from the next block on.</summary>
    public override bool IsEnabled
    {
        get => _isOn;
        set => _isOn = value;
    }

    /// <summary>Runs on the audio thread. The first block passes unchanged.</summary>
    public void Process(Span<float> left, Span<float> right)
    {
        if (!_isOn)
        {
            return;
        }

        if (_last.Length == 0)
        {
            _last = right.ToArray();
            return;
        }

        foreach (ref var sample in right)
        {
            (sample, _last[_position]) = (_last[_position], sample);
            _position = (_position + 1) % _last.Length;
        }
    }
}
