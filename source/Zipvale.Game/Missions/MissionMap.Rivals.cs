using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <content>Creation of rivals: in the order of their pool, on random tracks.</content>
public sealed partial class MissionMap
{
    public const int MAX_MISSIONS_AT_ONCE = 2;
    public const int ALL_MISSIONS = 4;
    public const string RIVAL_MISSION_ICON_TEMPLATE_PATH = "Prefabs/MissionSelection/RivalMissionIcon";

    private const int TopRivalLevel = GameConstants.GameRelated.MAX_LEVEL_RIVALS;

    private static readonly Predicate<MissionAnchor> AVAILABLE_ANCHOR_PREDICATE = static anchor =>
        anchor is { IsInUse: false, IsUnlocked: true };

    private static readonly Predicate<MissionAnchor> UNUSED_ANCHOR_PREDICATE = static anchor => !anchor.IsInUse;

    /// <summary>
    /// The level for the current number of pieces; the map's own level is updated when a rival is created.
    /// </summary>
    private int EarnedRivalLevel => ApplicationServices.Instance.CharactersService.GetRivalLevel(_playerTrainId);

    private Predicate<MissionAnchor> IsFree =>
        IsAtLeastOnePlayableMission ? UNUSED_ANCHOR_PREDICATE : AVAILABLE_ANCHOR_PREDICATE;

    private List<eTrainIDs> GetRivalPool() =>
        ApplicationServices.Instance.RivalDataService.RivalDataAsset.GetPoolOfRivals(_playerTrainId, _rivalLevel);

    private List<eTrainIDs> GetUndefeatedRivals()
    {
        List<eTrainIDs> rivals = [.. _rivalPool];
        _defeatedRivals.ForEach(rival => rivals.Remove(rival));
        return rivals;
    }

    private List<eTrainIDs> GetAvailableUndefeatedRivals()
    {
        var rivals = GetUndefeatedRivals();
        _currentMissions.ForEach(mission => rivals.Remove(mission.RivalId));
        return rivals;
    }

    /// <summary>
    /// Starts the next wave if no rival is left on the map. Otherwise adds the wave's next rival, if there is one.
    /// </summary>
    private void SpawnNewRival()
    {
        var waiting = _currentMissions.Count;
        if (waiting > 0)
        {
            CreateNewRivals(1);
        }
        else
        {
            Announce(_rivalLevel < TopRivalLevel ? "WORLD_MAP_NEW_WAVE" : "WORLD_MAP_7_STAR_CHALLENGERS");
            RemoveAll(_playerTrainId, DefeatedRivalsKey, MostRivalsOfAWave);
            _defeatedRivals.Clear();
            _rivalLevel = EarnedRivalLevel;
            _rivalPool = GetRivalPool();
            CreateNewRivals(_rivalLevel == TopRivalLevel ? ALL_MISSIONS : MAX_MISSIONS_AT_ONCE);
        }

        _currentMissions[waiting..].ForEach(static newcomer => newcomer.StartHover());
        ShowAllMissions();
        SaveMapState();
    }

    private void CreateNewRivals(int amount)
    {
        _rivalLevel = EarnedRivalLevel;
        var candidates = GetAvailableUndefeatedRivals();
        if (candidates.Count > 0)
        {
            foreach (var rival in candidates.Take(amount))
            {
                if (CreateMission(rival).OrNull() is { } mission)
                {
                    AssignMissionToAnchor(mission, null);
                }
            }

            if (amount == 1)
            {
                Announce("WORLD_MAP_NEW_CHALLENGER");
            }
        }
        else if (!IsAtLeastOnePlayableMission)
        {
            // The map is never left without a rival.
            if ((_currentMissions.FirstOrDefault().OrNull() ?? CreateMission(eTrainIDs.PELDOR)).OrNull() is { } mission)
            {
                ReassignToAvailableAnchor(mission);
            }
        }
    }

    /// <summary>Returns null if the icon's template is missing.</summary>
    private RivalMissionIcon? CreateMission(eTrainIDs rival)
    {
        var template = Resources.Load<RivalMissionIcon>(RIVAL_MISSION_ICON_TEMPLATE_PATH);
        if (template == null)
        {
            return null;
        }

        var mission = SceneObject.Copy(template, Transform);
        mission.Init(rival, _rivalLevel);
        mission.OnMissionSelectedCallback += OnMissionSelected;
        _currentMissions.Add(mission);
        return mission;
    }

    /// <param name="anchor">Null for the next one of the track rotation.</param>
    private void AssignMissionToAnchor(RivalMissionIcon mission, MissionAnchor? anchor)
    {
        ShuffleAnchors();
        if (mission.MissionAnchor is null)
        {
            Place(mission, anchor ?? NextAnchorOfRotation());
            mission.StartCogRewardHoverSequence();
        }
    }

    private void ReassignToAvailableAnchor(RivalMissionIcon mission) =>
        ReassignToAnchor(mission, FirstFree(_missionAnchors));

    private void ReassignToAnchor(RivalMissionIcon mission, MissionAnchor anchor)
    {
        ShuffleAnchors();
        mission.ReparentCogRewardVisuals(null);
        mission.MissionAnchor?.Reset();
        Place(mission, anchor);
        StartRivalHintSequence();
        StartRivalHoverSequence();
    }

    /// <summary>Returns a free anchor, if possible not on the track of a recent win.</summary>
    private MissionAnchor NextAnchorOfRotation()
    {
        if (NumberOfPlayableTracksInUse + _trackRotationCounter >= ALL_MISSIONS)
        {
            RemoveAll(_playerTrainId, TrackPlayedKey, _missionAnchors.Count);
            _trackRotationCounter = 0;
        }

        List<MissionAnchor> candidates = [.. _missionAnchors];
        for (var slot = 0; slot < _missionAnchors.Count; slot++)
        {
            candidates.RemoveAll(anchor => (int)anchor.TrackType == Load(TrackPlayedKey, slot));
        }

        if (_rivalLevel != TopRivalLevel)
        {
            candidates.RemoveAll(anchor => anchor.TrackType == _lastDefeatedTrack);
        }

        return FirstFree(candidates);
    }

    /// <summary>
    /// Returns the first free candidate. If there is none, returns any other unused anchor, or else one that is in use.
    /// </summary>
    private MissionAnchor FirstFree(List<MissionAnchor> candidates) =>
        candidates.Find(IsFree) ?? _missionAnchors.Find(UNUSED_ANCHOR_PREDICATE) ?? _missionAnchors[0];

    private static void Place(RivalMissionIcon mission, MissionAnchor anchor)
    {
        anchor.Take(mission.Transform);
        mission.MissionAnchor = anchor;
    }

    /// <summary>Uses the game's random source, so that a seed reproduces a run.</summary>
    private void ShuffleAnchors() => _missionAnchors.Shuffle(new Random(Dice.Range(0, int.MaxValue)));
}
