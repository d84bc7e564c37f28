using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Lines that rush past the edges of the screen.</summary>
public class UISpeedLinesVFX : Component
{
    internal List<ParticleEmitter> _lines = [];

    public void Play()
    {
        foreach (var lines in _lines)
        {
            lines.Play();
        }
    }

    public void Stop()
    {
        foreach (var lines in _lines)
        {
            lines.StopEmitting();
        }
    }
}
