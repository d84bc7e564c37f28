/*
 * Holds the rows of the track carousel in display order. InitData refills the list by walking the
 * four offered tracks twice, so rows 0 and 4 are separate items for the same track. Lookups by
 * type or name return the earlier row, while an index can reach either.
 */
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The tracks to choose from. Each is listed twice, so that the carousel always has enough rows.</summary>
public sealed class ZVLTrackCollectionData
{
    private static readonly (eTrackTypes Track, eTrackPreviewBorderColors Border)[] s_offered =
    [
        (eTrackTypes.FUNNEL_TUNNEL, eTrackPreviewBorderColors.GREEN),
        (eTrackTypes.DARING_DOCKS, eTrackPreviewBorderColors.BLUE),
        (eTrackTypes.CHILLY_CASTLE, eTrackPreviewBorderColors.RED),
        (eTrackTypes.ROARING_FALLS, eTrackPreviewBorderColors.ORANGE),
    ];

    private readonly List<ZVLTrackDataItem> _tracks = [];

    public IReadOnlyList<ZVLTrackDataItem> Tracks => _tracks;

    public void InitData()
    {
        _tracks.Clear();
        foreach (var (track, border) in s_offered.Concat(s_offered))
        {
            // Needs both the service's setting and a listed track. It is evaluated while filling,
            // so a later change of the setting takes effect only after another InitData.
            var isReversable = GameStatusService.UseReversedTracks && REVERSABLE_TRACKS.Contains(track);
            Add(track, border, TRACK_IDS_TO_SCENE_NAME[track], isReversable);
        }
    }

    public void Add(eTrackTypes track, eTrackPreviewBorderColors borderColor, string name, bool isReversable) =>
        _tracks.Add(new ZVLTrackDataItem(track, borderColor, name, isReversable));

    /// <summary>
    /// Gives null for an index outside the list, including a negative one.
    /// </summary>
    public ZVLTrackDataItem? FindByIndex(int index) => _tracks.ElementAtOrDefault(index);

    public ZVLTrackDataItem? FindByType(eTrackTypes track) => _tracks.Find(item => item.TrackTypeID == track);

    public ZVLTrackDataItem? FindByName(string name) => _tracks.Find(item => item.Name == name);
}
