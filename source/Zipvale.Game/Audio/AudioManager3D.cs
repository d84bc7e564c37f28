namespace Zipvale.Game;

/// <summary>Plays sounds from where things stand.</summary>
public class AudioManager3D
{
    /// <summary>How a source sounds. Its volume falls evenly between the two distances.</summary>
    public sealed record AudioSourceData(
        bool IsLooping,
        float Volume,
        float SpatialBlend,
        float MinDistance,
        float MaxDistance
    );
}
