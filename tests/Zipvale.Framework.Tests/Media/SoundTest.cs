using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

/// <summary>A test that mixes the sound of every frame.</summary>
public abstract class SoundTest : WorldTest
{
    private readonly float[] _heard = new float[Mixer.Frequency / 10 * 2];

    protected static AudioManager Audio => AudioManager.Instance;

    protected static AudioClip Tone(string name, float seconds = 10) =>
        new(name, [.. Enumerable.Repeat(0.5f, (int)(seconds * 8000))], 1, 8000);

    /// <summary>Runs frames of a tenth of a second, and returns the volume of the last one.</summary>
    protected float Hear(float seconds)
    {
        for (var left = (int)MathF.Round(seconds * 10); left > 0; left--)
        {
            Frame();
            Mixer.Render(_heard);
        }

        return MathF.Round(_heard[^1] * 2, 3);
    }

    protected static void Focus(bool hasFocus) => Application.SetFocus(hasFocus);
}
