/*
 * Holds the settings of one audio track, which VideoResource.SetClip fills in from the clip: it
 * overwrites the name, channel count and sample rate on each call, but asks the clip for the
 * language only while that is empty.
 */
namespace Zipvale.Framework;

/// <summary>One audio track of a video. Playback reads its language and its volume.</summary>
[Serializable]
public sealed class VideoAudioTrackData
{
    public string Name { get; set; } = "";

    public bool IsEnabled { get; set; } = true;

    public bool IsMuted { get; set; }

    public float Volume { get; set; } = 1;

    public string Language { get; set; } = "";

    public uint SampleRate { get; set; }

    public ushort ChannelCount { get; set; }

    public override string ToString() =>
        FormattableString.Invariant(
            $"{nameof(VideoAudioTrackData)} (ChannelCount=\"{ChannelCount}\", IsEnabled=\"{IsEnabled}\", IsMuted=\"{IsMuted}\", Language=\"{Language}\", Name=\"{Name}\", SampleRate=\"{SampleRate}\", Volume=\"{Volume}\")"
        );
}
