namespace Zipvale.Engine;

/// <summary>How a gradient interpolates between keys.</summary>
public enum GradientMode
{
    Blend = 0,

    /// <summary>Each key's colour fills the range from the key before it up to its own time.</summary>
    Fixed = 1,
}

public readonly record struct GradientColorKey(Color Color, float Time);

public readonly record struct GradientAlphaKey(float Alpha, float Time);

/// <summary>Colours along a line from 0 to 1; the alpha has keys of its own.</summary>
[Serializable]
public sealed class Gradient
{
    public Gradient()
        : this(Color.White) { }

    /// <summary>Spaces the colours evenly from 0 to 1, and uses their alpha too.</summary>
    public Gradient(params Color[] colors)
    {
        var last = Math.Max(colors.Length - 1, 1);
        ColorKeys = colors.Select((color, i) => new GradientColorKey(color, (float)i / last)).ToArray();
        AlphaKeys = colors.Select((color, i) => new GradientAlphaKey(color.A, (float)i / last)).ToArray();
    }

    /// <summary>Sorted by time.</summary>
    public GradientColorKey[] ColorKeys { get; set; }

    /// <summary>Sorted by time.</summary>
    public GradientAlphaKey[] AlphaKeys { get; set; }

    public GradientMode Mode { get; set; }

    public Color Evaluate(float time)
    {
        var color = Color.White;
        for (var i = 0; i < ColorKeys.Length; i++)
        {
            var key = ColorKeys[i];
            if (key.Time >= time || i == ColorKeys.Length - 1)
            {
                color =
                    i == 0 || key.Time < time || Mode == GradientMode.Fixed
                        ? key.Color
                        : Color.Lerp(
                            ColorKeys[i - 1].Color,
                            key.Color,
                            Interpolation.InverseLerp(ColorKeys[i - 1].Time, key.Time, time)
                        );
                break;
            }
        }

        return color.WithAlpha(AlphaAt(time));
    }

    private float AlphaAt(float time)
    {
        for (var i = 0; i < AlphaKeys.Length; i++)
        {
            var key = AlphaKeys[i];
            if (key.Time < time && i < AlphaKeys.Length - 1)
            {
                continue;
            }

            return i == 0 || key.Time < time || Mode == GradientMode.Fixed
                ? key.Alpha
                : Interpolation.Lerp(
                    AlphaKeys[i - 1].Alpha,
                    key.Alpha,
                    Interpolation.InverseLerp(AlphaKeys[i - 1].Time, key.Time, time)
                );
        }

        return 1;
    }
}
