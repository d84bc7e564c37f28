using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A spoken line that was loaded by its address and is released after use.</summary>
public sealed class AddressableAudio
{
    private const string LogTag = "AddressableVoiceover";

    private bool _isLoaded;

    public string Path { get; private set; } = "";

    public AudioClip? Audio { get; private set; }

    /// <summary>In seconds.</summary>
    public float Duration { get; private set; }

    /// <summary>How much of the line has been played, in seconds.</summary>
    public float CurrentTime { get; set; }

    /// <summary>
    /// Loads the clip at a path. If that fails, a clip from an earlier path is kept. Returns whether there is a clip.
    /// </summary>
    public bool Load(string path)
    {
        try
        {
            var clip = SyncAddressableAssets.LoadAsset<AudioClip>(path);
            Audio = clip == null ? Audio : clip;
        }
        catch (Exception)
        {
            Zazoriv.LogFormat(LogTag, "Voiceover {0} not found", path);
        }

        if (Audio == null)
        {
            return false;
        }

        (Path, Duration, _isLoaded) = (path, Audio.Length, true);
        return true;
    }

    public void Unload()
    {
        if (_isLoaded && Audio != null)
        {
            SyncAddressableAssets.Release(Path);
            (Audio, Duration, CurrentTime, _isLoaded) = (null, 0, 0, false);
        }
    }
}
