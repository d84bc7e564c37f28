using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// The map on which a train meets its rivals, wave after wave. It is built afresh on every visit from what was saved for
/// the train; after a win it first plays the rival's defeat.
/// </summary>
public sealed partial class MissionMap : Component
{
    public const float INITIAL_HINT_TIMER_DURATION = 10;
    public const float HINT_TIMER_DURATION = 30;

    /// <summary>
    /// One for each track. A map needs at least two, and four at the last level, or several rivals share a place.
    /// </summary>
    internal List<MissionAnchor> _serializedMissionAnchors = [];
    internal MissionSelectionUI _missionSelectionUI = null!;
    internal CardEvolutionSequence _cardEvolutionSequence = null!;

    /// <summary>The same anchors, shuffled whenever a rival is placed.</summary>
    private readonly List<MissionAnchor> _missionAnchors = [];

    /// <summary>The defeated rivals of the current wave, in the order of their defeat.</summary>
    private readonly List<eTrainIDs> _defeatedRivals = [];
    private readonly List<RivalMissionIcon> _currentMissions = [];
    private readonly Timer _hintTimer = new(0) { IsHandlingPauseManager = true };
    private readonly Timer _rivalHoverTimer = new(RivalMissionIcon.HOVER_DURATION);
    private readonly Timer _rivalHintTimer = new(RivalMissionIcon.HINT_TIMER);
    private readonly Timer _advertisementTimer = new(3) { IsHandlingPauseManager = true };
    private eTrainIDs _playerTrainId;

    /// <summary>Track of the last win that the map has not shown yet.</summary>
    private eTrackTypes _lastDefeatedTrack = eTrackTypes.NONE;
    private List<eTrainIDs> _rivalPool = [];
    private int _rivalLevel;
    private CharacterData _characterData = null!;

    /// <summary>Which half of the icons gets the next tap hint.</summary>
    private int _hintCounter;
    private int _trackRotationCounter;
    private bool _isEvolvingCard;
    private bool _forceCreateNewRivals;

    public MissionSelectionUI MissionMapUI => _missionSelectionUI;

    public IReadOnlyList<RivalMissionIcon> CurrentMissions => _currentMissions;

    public bool IsAtLeastOnePlayableMission => _currentMissions.Exists(IsPlayable);

    public int NumberOfPlayableTracksInUse => _missionAnchors.Count(static anchor => anchor.IsInUse);

    private static bool IsBackFromPayoff =>
        FlowManager.Instance.LastActiveViewKey == GameConstants.CARD_EVOLUTION_VIEW_KEY;

    /// <summary>Builds the map. Call this once: another train's map needs a new scene.</summary>
    /// <param name="shouldEvolveCard">Whether the race just won has brought the card to its next look.</param>
    public void Init(eTrainIDs trainId, bool shouldEvolveCard)
    {
        if (IsBackFromPayoff && !shouldEvolveCard)
        {
            AdvertisementHelper.PreloadAdvertisement(GameConstants.AD_LOCATION_RACE_PAYOFF, ignorePlaytimeTimer: false);
        }

        (_playerTrainId, _isEvolvingCard) = (trainId, shouldEvolveCard);
        _characterData = ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(trainId)!;
        RivalMissionIcon.IsMissionSelected = false;
        _missionSelectionUI.Init(trainId, showNextEvolution: !shouldEvolveCard);
        _missionSelectionUI.SceneObject.SetActive(
            shouldEvolveCard || _characterData.GetCurrentCharacterEvolution() != eCharacterEvolution.FOIL
        );
        _cardEvolutionSequence.Init(trainId);

        LoadProgress();
        PlaceMissions();
        var isAfterWin = _lastDefeatedTrack != eTrackTypes.NONE;
        var defeated = MissionOn(_lastDefeatedTrack);
        defeated.OrNull()?.PlayDefeatedRivalSequence(DefeatRival);
        StartTimers();
        RefreshCounters();
        ShowAllMissions();
        GuideFirstVisit(isAfterWin);
        SaveMapState();
        if (defeated == null)
        {
            // No defeat is shown, so a saved win must be finished here. Otherwise it would delay the card's evolution,
            // and later defeat another rival on the same track.
            FinishWin();
        }
    }

    protected override void Update()
    {
        base.Update();
        _hintTimer.Update();
        _rivalHoverTimer.Update();
        _rivalHintTimer.Update();
        _advertisementTimer.Update();
    }

    public void StopTimers()
    {
        _hintTimer.Stop();
        _advertisementTimer.Stop();
    }

    public void CleanUp()
    {
        foreach (var mission in _currentMissions)
        {
            mission.OrNull()?.CleanUp();
        }

        _currentMissions.Clear();
        foreach (var anchor in _missionAnchors)
        {
            anchor.OnTrackPressedCallback -= OnMapRegionPressed;
            anchor.Cleanup();
        }

        _missionAnchors.Clear();
        StopTimers();
        _rivalHintTimer.Stop();
        _hintTimer.OnDone = _rivalHintTimer.OnDone = _advertisementTimer.OnDone = null;
    }

    private void PlaceMissions()
    {
        _missionAnchors.AddRange(_serializedMissionAnchors);
        foreach (var anchor in _missionAnchors)
        {
            anchor.Init();
            anchor.OnTrackPressedCallback += OnMapRegionPressed;
        }

        if (!IsMapSaved || _forceCreateNewRivals)
        {
            CreateNewRivals(MAX_MISSIONS_AT_ONCE);
        }
        else
        {
            LoadCampaign();
        }

        if (FlowManager.Instance.CurrentView is MissionSelectionView view)
        {
            view.CloseMapTelemetryTracker.RivalMissionIcons = _currentMissions;
        }

        StartRivalHoverSequence();
        StartRivalHintSequence();
    }

    private void StartTimers()
    {
        _hintTimer.OnDone = SayHint;
        _advertisementTimer.OnDone = TriggerInterstitial;
        if (!_isEvolvingCard)
        {
            _hintTimer.Start(INITIAL_HINT_TIMER_DURATION);
            _advertisementTimer.Start();
        }
    }

    private void ShowAllMissions() =>
        _currentMissions.ForEach(static mission => mission.ScaleVisual(show: true, snap: false, onComplete: null));

    /// <summary>Until the first win, leaves only one rival on the map, on the gentlest track.</summary>
    private void GuideFirstVisit(bool isAfterWin)
    {
        if (SaveManager.Instance.ContainsKey(FtuxCompletedKey))
        {
            return;
        }

        if (isAfterWin)
        {
            SaveManager.Instance.Save(FtuxCompletedKey, true);
            return;
        }

        var kept = MissionOn(eTrackTypes.FUNNEL_TUNNEL).OrNull() ?? _currentMissions.LastOrDefault();
        foreach (var mission in _currentMissions)
        {
            if (mission != kept)
            {
                mission.HideIcon();
                mission.MissionAnchor!.Reset();
            }
            else if (AnchorOf(eTrackTypes.FUNNEL_TUNNEL) is { } gentlest && mission.MissionAnchor != gentlest)
            {
                ReassignToAnchor(mission, gentlest);
            }
        }
    }

    private void DefeatRival()
    {
        var mission = MissionOn(_lastDefeatedTrack)!;
        Save(TrackPlayedKey, _trackRotationCounter++, (int)_lastDefeatedTrack);
        mission.HideIcon();
        _currentMissions.Remove(mission);
        ClearSavedSlot(_lastDefeatedTrack);
        AddDefeatedRival(mission.RivalId);

        var (won, required) = (_missionSelectionUI.RivalsDefeated + 1, _missionSelectionUI.TotalRivals);
        SaveCounters(required == 0 ? won : won % required);
        SpawnNewRival();
        FinishWin();
    }

    private void FinishWin()
    {
        if (_isEvolvingCard)
        {
            TouchManager.Instance.CancelAllTouches();
            TouchManager.Instance.IsHandlingTouches = false;
            _cardEvolutionSequence.StartEvolutionPayoff();
        }
        else
        {
            RefreshCounters();
        }

        _lastDefeatedTrack = eTrackTypes.NONE;
        SaveManager.Instance.Remove(KeyOf(RecentlyDefeatedTrackKey));
    }

    /// <summary>The even slots start at once and the odd ones later, so that neighbours bob out of phase.</summary>
    private void StartRivalHoverSequence()
    {
        ForEverySecondMission(0, static mission => mission.StartHover());
        _currentMissions.ForEach(static mission => mission.StartCogRewardHoverSequence());
        _rivalHoverTimer.OnDone = () => ForEverySecondMission(1, static mission => mission.StartHover());
        _rivalHoverTimer.Start();
    }

    private void StartRivalHintSequence()
    {
        _hintCounter = (_hintCounter + 1) % 2;
        _rivalHintTimer.OnDone ??= () =>
        {
            ForEverySecondMission(_hintCounter, static mission => mission.PlayHint());
            StartRivalHintSequence();
        };
        _rivalHintTimer.Start();
    }

    private void ForEverySecondMission(int firstSlot, Action<RivalMissionIcon> action)
    {
        for (var slot = firstSlot; slot < _currentMissions.Count && !RivalMissionIcon.IsMissionSelected; slot += 2)
        {
            if (IsPlayable(_currentMissions[slot]))
            {
                action(_currentMissions[slot]);
            }
        }
    }

    private void SayHint()
    {
        CustomVOController.PlayVoiceOverQueuedOnce(Dice.Range(0, 2) == 0 ? "WORLD_MAP_HINT_A" : "WORLD_MAP_HINT_B");
        _hintTimer.Start(HINT_TIMER_DURATION);
    }

    private void Announce(string line)
    {
        if (!_isEvolvingCard)
        {
            CustomVOController.PlayVoiceOverQueuedOnce(line);
        }
    }

    /// <summary>After a payoff, shows either the rating prompt or an advertisement, never both.</summary>
    private void TriggerInterstitial()
    {
        if (IsBackFromPayoff && !_isEvolvingCard && !RateThisAppManager.Instance.TriggerPopup())
        {
            AdvertisementHelper.ShowAdvertisement(GameConstants.AD_LOCATION_RACE_PAYOFF, 0, "", ignoreTimers: false);
        }
    }

    private void OnMapRegionPressed(eTrackTypes track) => MissionOn(track).OrNull()?.OnMissionSelected();

    private void OnMissionSelected()
    {
        StopTimers();
        AdvertisementHelper.DropWaitingShows();
        foreach (var mission in _currentMissions)
        {
            mission.Button.SetEnabled(false);
            mission.MissionAnchor!.Button.SetEnabled(false);
        }
    }

    private RivalMissionIcon? MissionOn(eTrackTypes track) =>
        _currentMissions.Find(mission => mission.MissionAnchor?.TrackType == track);

    private MissionAnchor? AnchorOf(eTrackTypes track) => _missionAnchors.Find(anchor => anchor.TrackType == track);

    private static bool IsPlayable(RivalMissionIcon mission) => mission.MissionAnchor is { IsUnlocked: true };
}
