using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>A track to choose.</summary>
public sealed class ZVLTrackDataItem(
    eTrackTypes track,
    eTrackPreviewBorderColors borderColor,
    string name,
    bool isReversable
) : ZVLDataItem((int)track, name)
{
    public eTrackTypes TrackTypeID { get; } = track;
    public eTrackPreviewBorderColors TrackPreviewBorderColor { get; } = borderColor;
    public bool IsReversable { get; } = isReversable;

    /// <summary>Whether the track is raced in reverse.</summary>
    public bool IsReversed { get; set; }
}
