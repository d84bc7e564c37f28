using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// What a race needs of the track that it runs on: its lanes in both directions, its cameras, gate, light and sounds.
/// Created last in the scene of the track, when all paths and events exist.
/// </summary>
public sealed class RaceUtilities : Component
{
    private static RaceUtilities? s_instance;

    /// <summary>The left lane, then the right one.</summary>
    internal List<RaceLane> _raceLanes = [];

    /// <summary>The left lane, then the right one, for a race the other way round.</summary>
    internal List<RaceLane> _reversedRaceLanes = [];

    internal CameraStateMachineController? _leftCameraStateMachineController;
    internal CameraStateMachineController? _rightCameraStateMachineController;

    /// <summary>The shots of the fly-by, in their order.</summary>
    internal List<RacePreviewCameraSegment> _racePreviewCameraSegments = [];
    internal TrackVFXHandler? _trackVFXHandler;
    internal TrackSFXHandler? _trackSFXHandler;
    internal AmbientLightController? _ambientLightController;
    internal RaceGate? _raceGate;

    /// <summary>Where the gate stands in a race the other way round.</summary>
    internal Transform? _reversedRaceGateAnchor;
    internal List<SceneObject> _reverseOnlyObjects = [];

    private List<RaceLane>? _currentRaceLanes;
    private bool _isCleanedUp;

    /// <summary>The instance in the loaded track's scene, or null; this does not create one.</summary>
    public static RaceUtilities? Instance
    {
        get
        {
            if (s_instance == null)
            {
                var found = Scenes.FindComponent<RaceUtilities>();
                s_instance = found == null || found._isCleanedUp ? null : found;
            }

            return s_instance;
        }
    }

    public static bool IsInstanceNull => s_instance == null;

    public CameraStateMachineController? LeftCameraStateMachineController => _leftCameraStateMachineController.OrNull();
    public CameraStateMachineController? RightCameraStateMachineController =>
        _rightCameraStateMachineController.OrNull();
    public List<RacePreviewCameraSegment> RacePreviewCameraSegments => _racePreviewCameraSegments;
    public RaceGate? RaceGate => _raceGate.OrNull();
    public AmbientLightController? AmbientLight => _ambientLightController.OrNull();

    private static bool IsReversed =>
        !ApplicationServices.IsInstanceNull && ApplicationServices.Instance.GameStatusService.IsReversed;

    private static int LapCount =>
        ApplicationServices.IsInstanceNull ? 1 : ApplicationServices.Instance.GameStatusService.LapCount;

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateInfos();
    }

    protected override void OnDestroyed()
    {
        _isCleanedUp = true;
        base.OnDestroyed();
    }

    /// <summary>Called once, when the trains exist.</summary>
    public void Load()
    {
        _currentRaceLanes ??= IsReversed ? _reversedRaceLanes : _raceLanes;
        _currentRaceLanes.ForEach(static lane => lane.Load());
    }

    /// <summary>Called before every race.</summary>
    public void Initialize()
    {
        AmbientLight?.Initialize();
        if (!IsReversed)
        {
            _reverseOnlyObjects.ForEach(static thing => thing.SetActive(false));
        }
        else if (RaceGate is { Transform: var gate } && _reversedRaceGateAnchor != null)
        {
            gate.SetPositionAndRotation(_reversedRaceGateAnchor.Position, _reversedRaceGateAnchor.Rotation);
            gate.LocalScale = _reversedRaceGateAnchor.LocalScale;
        }

        RaceGate?.Init();
        _trackVFXHandler.OrNull()?.Initialize();
        _trackSFXHandler.OrNull()?.Initialize();
        _currentRaceLanes = IsReversed ? _reversedRaceLanes : _raceLanes;
        _currentRaceLanes.ForEach(static lane => lane.Initialize());
    }

    /// <summary>Called before a restart; <see cref="Initialize"/> follows.</summary>
    public void Reset() => _currentRaceLanes?.ForEach(static lane => lane.Reset());

    public void CleanUp()
    {
        _isCleanedUp = true;
        AmbientLight?.CleanUp();
        RaceGate?.Cleanup();
        _trackVFXHandler.OrNull()?.CleanUp();
        _trackSFXHandler.OrNull()?.CleanUp();
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }

        Destroy(SceneObject);
    }

    /// <summary>A lane of the current race: 0 is the left one, 1 the right one.</summary>
    public RaceLane? GetRaceLane(int index)
    {
        var lanes = _currentRaceLanes ?? _raceLanes;
        return index < lanes.Count ? lanes[index] : null;
    }

    /// <summary>
    /// Progress through the whole race, 1 at the finish; NaN if the lane is not part of the current race.
    /// </summary>
    public float GetTrainRatioOnRace(float trainTotalDistance, RaceLane? raceLane) =>
        trainTotalDistance / GetRaceLaneTotalDistance(raceLane);

    /// <summary>Returns the number of laps driven, including the part of the current one.</summary>
    public float GetTrainRatioOnLap(float trainTotalDistance, RaceLane? raceLane) =>
        trainTotalDistance / GetRaceLaneTotalDistance(raceLane) * LapCount;

    public float GetRaceLaneTotalDistance(RaceLane? raceLane) =>
        raceLane != null && (_currentRaceLanes ?? _raceLanes).Contains(raceLane)
            ? raceLane.LapDistance * LapCount
            : float.NaN;

    /// <summary>Returns the first component of the given type on a lane of the current race, or null.</summary>
    public T? GetTrackAttachedEventComponent<T>(int raceLaneIndex)
        where T : class => GetRaceLane(raceLaneIndex).OrNull()?.GetTrackAttachedEventComponent<T>();

    /// <summary>Lets every lane find its paths and events. To be called again after changes to the track.</summary>
    public void UpdateInfos()
    {
        _raceLanes.ForEach(static lane => lane.UpdateInfo());
        _reversedRaceLanes.ForEach(static lane => lane.UpdateInfo());
        UpdateTrackEventsLists(_raceLanes);
        UpdateTrackEventsLists(_reversedRaceLanes);
    }

    /// <summary>Places the props of all lanes again, after changes to the track.</summary>
    public void BakeVisual()
    {
        foreach (var lane in _raceLanes)
        {
            foreach (var _ in RaceLane.BakeVisual(lane.AllTrackPaths)) { }
        }
    }

    private static void UpdateTrackEventsLists(List<RaceLane> raceLanes)
    {
        raceLanes.ForEach(static lane => lane.ClearTrackEvents());
        foreach (var anchor in TrackAttachedEventController.Instance.TrackAttachedAnchors)
        {
            anchor.Resnap();
            if (anchor is not TrackAttachedEvent || anchor.TrackPath == null)
            {
                continue;
            }

            foreach (var lane in raceLanes)
            {
                if (lane.IsReversed == anchor.IsReversed && lane.AllTrackPaths.Contains(anchor.TrackPath))
                {
                    lane.AddTrackEvent(anchor);
                }
            }
        }

        raceLanes.ForEach(static lane => lane.SortEvents());
    }
}
