namespace Zipvale.Game;

/// <summary>Small additions to the framework's sound.</summary>
public class CustomAudioManager
{
    /// <summary>A sound that begins, goes on and ends, under a tag of its own.</summary>
    public sealed record LoopingSFXHelper(
        string StartSFXName,
        string LoopingSFXName,
        string EndSFXName,
        string TagName
    );
}
