namespace Zipvale.Engine;

/// <summary>A two-pole low-pass filter. It keeps its state from block to block.</summary>
internal struct LowPass
{
    /// <summary>Cut-off at which nothing is filtered.</summary>
    public const float Open = 22000;

    private float _cutoff;
    private float _first;
    private float _second;

    public void Run(Span<float> samples, float cutoff, float resonance, int frequency)
    {
        if (cutoff >= Open && (_cutoff >= Open || _cutoff == 0))
        {
            _cutoff = Open;
            return;
        }

        // Ramps over the block, so that a jump of the setting is not heard.
        var from = _cutoff == 0 ? cutoff : _cutoff;
        _cutoff = cutoff;
        const int Stride = 64;
        var damping = 1 / Math.Clamp(resonance, 0.5f, 10);
        for (var start = 0; start < samples.Length; start += Stride)
        {
            var block = samples.Slice(start, Math.Min(Stride, samples.Length - start));
            var at = from + (cutoff - from) * (start + block.Length) / samples.Length;
            var g = MathF.Tan(MathF.PI * Math.Clamp(at, 10, frequency * 0.49f) / frequency);
            var a1 = 1 / (1 + g * (g + damping));
            var (a2, a3) = (g * a1, g * g * a1);
            var (first, second) = (_first, _second);
            for (var i = 0; i < block.Length; i++)
            {
                var v3 = block[i] - second;
                var v1 = a1 * first + a2 * v3;
                var v2 = second + a2 * first + a3 * v3;
                first = 2 * v1 - first;
                second = 2 * v2 - second;
                block[i] = v2;
            }

            (_first, _second) = (first, second);
        }
    }
}
