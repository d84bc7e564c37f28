namespace Zipvale.Engine;

/// <summary>Takes the high notes from all sources of its object.</summary>
public sealed class AudioLowPassFilter : Component
{
    [Stored]
    private float _cutoff = 5000;

    [Stored]
    private float _resonance = 1;

    /// <summary>In Hz, from 0 to 22000, where nothing is taken away.</summary>
    public float CutoffFrequency
    {
        get => _cutoff;
        set => _cutoff = Math.Clamp(value, 0, LowPass.Open);
    }

    /// <summary>From 1 to 10: how much the notes at the edge ring.</summary>
    public float Resonance
    {
        get => _resonance;
        set => _resonance = Math.Clamp(value, 1, 10);
    }
}
