using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The map on which a train meets its rivals. What happens on it is saved for each train.</summary>
public class MissionMap : Component
{
    private const int MissionSlots = 4;

    /// <summary>The region of a track, where a rival can stand.</summary>
    public sealed class MissionAnchor
    {
        internal eTrackTypes _trackType;
        internal bool _isUnlocked = true;

        public eTrackTypes TrackType => _trackType;
        public bool IsUnlocked => _isUnlocked;
    }

    public static string GetFormattedSaveKey(eTrainIDs id, string key) =>
        GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[id] + key;

    public static string GetFormattedSaveKey(eTrainIDs id, string key, int index) =>
        $"{GetFormattedSaveKey(id, key)}_{index}";

    /// <summary>Forgets the maps of all trains.</summary>
    public static void ResetAllProgression()
    {
        foreach (var train in GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys)
        {
            Forget(train, "_RecentlyDefeatedTrack");
            Forget(train, "_MissionRivalLevel");
            Forget(train, "UI_DEFEATED_RIVALS");
            Forget(train, "UI_TOTAL_RIVALS");
            ForgetAll(train, "_DefeatedRivalsID", GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Count);
            ForgetAll(train, "_MissionTrack", MissionSlots);
            ForgetAll(train, "_MissionRivalID", MissionSlots);
            ForgetAll(train, "_TRACK_PlAYED", MissionSlots);
        }

        static void Forget(eTrainIDs train, string key) => SaveManager.Instance.Remove(GetFormattedSaveKey(train, key));

        static void ForgetAll(eTrainIDs train, string key, int count)
        {
            for (var i = 0; i < count; i++)
            {
                SaveManager.Instance.Remove(GetFormattedSaveKey(train, key, i));
            }
        }
    }
}
