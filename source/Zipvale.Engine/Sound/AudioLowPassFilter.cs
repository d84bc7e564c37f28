namespace Zipvale.Engine;

/// <summary>A low-pass filter for all sources of its object.</summary>
public sealed class AudioLowPassFilter : Component
{
    [Stored]
    private float _cutoff = 5000;

    [Stored]
    private float _resonance = 1;

    /// <summary>The cut-off in Hz, from 0 to 22000. At 22000, nothing is filtered.</summary>
    public float CutoffFrequency
    {
        get => _cutoff;
        set => _cutoff = Math.Clamp(value, 0, LowPass.Open);
    }

    /// <summary>The resonance at the cut-off, from 1 to 10.</summary>
    public float Resonance
    {
        get => _resonance;
        set => _resonance = Math.Clamp(value, 1, 10);
    }
}
