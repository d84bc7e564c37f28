using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>
/// Lets the bands take turns, by itself or when a touch chooses a band. The music sounds as the first train hears it:
/// muffled while that train is in the tunnel.
/// </summary>
internal sealed class Conductor : PlayfulCamera
{
    private const float TurnSeconds = 14;
    private const float Open = 22000;
    private const float BehindWalls = 650;

    internal List<Band> _bands = null!;
    internal MeadowRider _rider = null!;
    internal Between _tunnel;

    private int _playing = -1;
    private float _untilChange;
    private float _muffling;

    protected override void Update()
    {
        base.Update();
        _untilChange -= Time.DeltaTime;
        if (_untilChange <= 0)
        {
            Give((_playing + 1) % _bands.Count);
        }

        var place = _rider.Place % _rider._plan.Length;
        var isInside = place > _tunnel.Min && place < _tunnel.Max;
        _muffling = Interpolation.MoveTowards(_muffling, isInside ? 1 : 0, Time.DeltaTime / 0.6f);
        // The ear hears equal ratios of frequencies as equal steps, so the cut-off changes exponentially.
        var cutoff = Open * MathF.Pow(BehindWalls / Open, _muffling);
        foreach (var band in _bands)
        {
            band.Filter.CutoffFrequency = cutoff;
        }
    }

    private void Give(int band)
    {
        _untilChange = TurnSeconds;
        if (band == _playing)
        {
            return;
        }

        _playing = band;
        for (var i = 0; i < _bands.Count; i++)
        {
            _bands[i].Play(i == band);
        }
    }

    protected override void Answer(Vector2 pixel)
    {
        var touched = Find(pixel);
        if (touched != null)
        {
            touched.GetComponentInParent<MeadowRider>().OrNull()?.Whistle();
            for (var i = 0; i < _bands.Count; i++)
            {
                if (_bands[i].Answer(touched))
                {
                    Give(i);
                }
            }

            return;
        }

        Give(pixel.X < Screen.Width / 2f ? 0 : 1);
    }
}
