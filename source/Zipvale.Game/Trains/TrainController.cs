using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// One racing train: its speed, the states that change it, and everything that moves with it. Velocities are in speed
/// units; one speed unit is <see cref="BASE_UNIT_VALUE"/> track units a second.
/// </summary>
public class TrainController : Player
{
    public const float BASE_UNIT_VALUE = 50;

    private const string HumanMachinePath = "Prefabs/Trains/TrainMovementStateMachine";
    private const string ComputerMachinePath = "Prefabs/Trains/AIMovementStateMachine";

    /// <summary>Maximum distance between a path and the position of the train's middle.</summary>
    private const float PlacementDistance = 4;

    internal Transform? _trainVisualAnchor;
    internal TrainEventReceiver? _trainEventReceiver;
    internal TrainCurvatureNotifier? _trainCurvatureNotifier;
    internal TrainCameraAnchorController? _trainCameraAnchorController;

    private bool _isInit;
    private TrainVisual? _trainVisual;
    private PlayerRaceUI? _playerRaceUI;
    private TrainController? _opponent;
    private RaceMeter? _raceMeter;
    private bool _isPaused;
    private Action<float>? _onTrainMove;

    /// <summary>Raised after each move with its distance. A handler is registered at most once.</summary>
    public event Action<float> OnTrainMove
    {
        add => _onTrainMove = _onTrainMove - value + value;
        remove => _onTrainMove -= value;
    }

    /// <summary>Made by the first <see cref="Init"/>, as is the state machine.</summary>
    public EngineRacingStats EngineRacingStats { get; private set; } = null!;

    public TrainMovementContext TrainMovementContext { get; private set; } = null!;

    public Transform? TrainVisualAnchor => _trainVisualAnchor.OrNull();

    public TrainCurvatureNotifier? TrainCurvatureNotifier => _trainCurvatureNotifier.OrNull();

    /// <summary>Distance from the nose to the train's centre: trains are placed by their noses.</summary>
    public float FrontToCenterOffset { get; private set; }

    public Transform? InitPositionOffsetTransform { get; private set; }

    /// <summary>
    /// How far the child had come when it last took the lead from the computer; 0 while it does not lead.
    /// </summary>
    public float DistanceWhenOvertakingAI { get; private set; }

    public List<Wagon> Wagons { get; } = [];

    [field: NotStored]
    public RaceLane? RaceLane { get; set; }

    /// <summary>Must be set before the first <see cref="Init"/>.</summary>
    public bool IsHuman { get; set; } = true;

    public GameEnums.eTrainIDs TrainId { get; set; }

    public PlayerRaceUI? PlayerRaceUI
    {
        get => _playerRaceUI;
        set
        {
            _playerRaceUI = value;
            if (GameConstants.TRAIN_IDS_TO_BOOST_TYPE.TryGetValue(TrainId, out var boost))
            {
                PlayerRaceUI?.PlayerControls.SetBoostIcon(boost);
            }
        }
    }

    public TrainVisual? TrainVisual
    {
        get => _trainVisual.OrNull();
        set
        {
            _trainVisual = value;
            TrainVisual?.Init(this);
        }
    }

    private static GameSceneServices? Race => GameSceneServices.Instance.OrNull();

    private TrainWheelAnimationController? Wheels => TrainVisual?.TrainAnimationController?.WheelController.OrNull();

    public void AddWagon(Wagon wagon)
    {
        wagon.TrainController = this;
        Wagons.Add(wagon);
    }

    /// <summary>Called before every race. The first call also creates the train's stats and state machine.</summary>
    public override void Init()
    {
        base.Init();
        if (!_isInit)
        {
            _isInit = true;
            Build();
        }

        AttachCameraTargets();
        Wheels?.StartWheelAnimation();
        Wheels?.UpdateSpeedMultiplier(0);
        foreach (var wagon in Wagons)
        {
            wagon.Init();
        }

        TrainCurvatureNotifier?.Init(this);
    }

    public void SetState(eTrainStateID state) => TrainMovementContext.SetCurrentState(state);

    /// <summary>Places the train on the track, with its nose at the anchor and its wagons behind it.</summary>
    public void InitPosition(TrackPath path, Transform anchor)
    {
        if (Vehicle is not ZVLVehicleBase follower)
        {
            return;
        }

        follower.InitPosition(path, anchor);
        if (_trainEventReceiver != null)
        {
            _trainEventReceiver.Transform.SetParent(Transform.Parent);
            _trainEventReceiver.InitPosition(follower.CurrentTrackPath!, follower.Transform);
        }

        if (InitPositionOffsetTransform != null && !MoveBack(follower, anchor, InitPositionOffsetTransform))
        {
            return;
        }

        var (visual, vehicle) = (TrainVisual, follower);
        foreach (var wagon in Wagons)
        {
            if (visual != null)
            {
                wagon.SnapBehindParent(visual, vehicle);
            }

            (visual, vehicle) = (wagon.TrainVisual, wagon);
        }

        TrainVisual?.TrainVFXController?.OnTrainPositionInitialized();
        TrainCurvatureNotifier?.Restart();
    }

    /// <summary>The other train of the race.</summary>
    public TrainController? GetOpponentTrainController()
    {
        if (_opponent == null && Race?.RaceController.OrNull() is { } race)
        {
            _opponent = race.TrainControllerLeft == this ? race.TrainControllerRight : race.TrainControllerLeft;
        }

        return _opponent.OrNull();
    }

    /// <summary>
    /// Called when the train has passed events of the track. The train's state decides which of their components run.
    /// </summary>
    public void TriggerTrackAttachedEvents(List<TrackAttachedEvent>? events)
    {
        if (events is null)
        {
            return;
        }

        foreach (var passed in events)
        {
            foreach (var component in passed.TrackAttachedEventComponents)
            {
                if (component != null)
                {
                    TrainMovementContext.CurrentTrainState?.TryTriggerEventComponent(component);
                }
            }

            passed.Trigger(Vehicle!, triggerComponents: false);
        }
    }

    /// <summary>Called when the lead changes.</summary>
    public void OnRaceLeaderChange(RaceLane.eTrackSide winningTrackSide) =>
        DistanceWhenOvertakingAI =
            IsHuman
            && ApplicationServices.Instance.GameStatusService.IsSinglePlayer
            && RaceLane.OrNull()?.TrackSide == winningTrackSide
                ? TotalDistance
                : 0;

    public void Pause()
    {
        _isPaused = true;
        TrainMovementContext.PauseState();
        TrainVisual?.TrainVFXController?.OnPause();
        Wheels?.UpdateSpeedMultiplier(0);
        foreach (var wagon in Wagons)
        {
            wagon.Pause();
        }
    }

    public void Resume()
    {
        _isPaused = false;
        TrainMovementContext.ResumeState();
        TrainVisual?.TrainVFXController?.OnResume();
        foreach (var wagon in Wagons)
        {
            wagon.Resume();
        }
    }

    /// <summary>Called before a restart.</summary>
    public void Reset()
    {
        // Otherwise a boost or a jump that was cut short would drive the train on until it is placed again.
        SetState(eTrainStateID.IDLE);
        CurrentVelocity = 0;
        _totalDistance = 0;
        DistanceWhenOvertakingAI = 0;
        TrainVisual?.Reset();
        foreach (var wagon in Wagons)
        {
            wagon.Reset();
        }

        TrainCurvatureNotifier?.Reset();
        EngineRacingStats.Reset();
    }

    /// <summary>Called when the race scene is closed.</summary>
    public void CleanUp()
    {
        _opponent = null;
        _trainCameraAnchorController.OrNull()?.ReturnTargetsToInitialParents();
        if (_raceMeter != null)
        {
            _raceMeter.OnRaceLeaderChange -= OnRaceLeaderChange;
        }

        if (_trainEventReceiver != null)
        {
            Destroy(_trainEventReceiver.SceneObject);
        }

        foreach (var wagon in Wagons)
        {
            wagon.CleanUp();
        }

        TrainCurvatureNotifier?.CleanUp();
    }

    protected override void Update()
    {
        if (_isPaused)
        {
            return;
        }

        ShowProgress();
        Wheels?.UpdateSpeedMultiplier(CurrentVelocity);
        foreach (var wagon in Wagons)
        {
            wagon.UpdateWheelAnimationSpeed(CurrentVelocity);
        }

        if (TrainVisual is { } visual)
        {
            visual.CurrentTrainVelocity = CurrentVelocity;
        }

        base.Update();
    }

    /// <summary>The movement states set the velocity.</summary>
    protected override void UpdateVelocity() { }

    protected override void Move()
    {
        var step = CurrentVelocity * Time.DeltaTime * BASE_UNIT_VALUE;
        var total = _totalDistance + step;
        _totalDistance = MathF.Max(total, 0);
        var distance = total < 0 ? total : step;
        Vehicle!.MoveBy(distance);
        _trainEventReceiver.OrNull()?.MoveBy(distance);
        foreach (var wagon in Wagons)
        {
            wagon.MoveBy(distance);
        }

        _onTrainMove?.Invoke(distance);
    }

    protected override void OnDestroyed()
    {
        CleanUp();
        base.OnDestroyed();
    }

    private void Build()
    {
        EngineRacingStats = new EngineRacingStats(TrainId, IsHuman);
        var machine = Resources.Load<TrainMovementContext>(IsHuman ? HumanMachinePath : ComputerMachinePath);
        TrainMovementContext = SceneObject.Copy(machine!, Transform);
        TrainMovementContext.TrainController = this;
        TrainMovementContext.Init();
        if (
            TrainVisual?.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.FRONT_GROUND_ANCHOR].OrNull() is
            { } nose
        )
        {
            FrontToCenterOffset = Vector3.Distance(nose.Position, Transform.Position);
            InitPositionOffsetTransform = new SceneObject("initPositionOffsetObject", Transform).Transform;
        }

        if (_trainEventReceiver != null)
        {
            _trainEventReceiver.TrainController = this;
        }

        _raceMeter = Race?.GameUIService.RaceMeter;
        if (_raceMeter != null)
        {
            _raceMeter.OnRaceLeaderChange += OnRaceLeaderChange;
        }
    }

    private void AttachCameraTargets()
    {
        if (_trainCameraAnchorController.OrNull() is not { } cameras || TrainVisual is not { } visual)
        {
            return;
        }

        var anchors = visual.TrainVisualAnchorsDictionary;
        cameras.FollowTargetAnchor = anchors[TrainVisual.eTrainVisualAnchors.FOLLOW_TARGET];
        cameras.FrontTargetAnchor = anchors[TrainVisual.eTrainVisualAnchors.FRONT];
        cameras.BackTargetAnchor = anchors[TrainVisual.eTrainVisualAnchors.BACK];
        cameras.VehicleCameraTarget = visual.VehicleCameraTarget;
        cameras.AttachTargetsOnTrain();
    }

    /// <summary>
    /// Moves the train back, so that its nose is at the anchor, not its centre. Returns false if no path passes there.
    /// </summary>
    private bool MoveBack(ZVLVehicleBase follower, Transform anchor, Transform middle)
    {
        middle.SetPositionAndRotation(anchor.Position - anchor.Forward * FrontToCenterOffset, anchor.Rotation);
        if (
            ZVLVehicleBase.FindNearestPath(follower.CurrentTrackPath!, middle.Position, PlacementDistance)
            is not var (path, place)
        )
        {
            return false;
        }

        follower.Transform.Rotation = middle.Rotation;
        follower.InitPosition(path, place);
        return true;
    }

    private void ShowProgress()
    {
        if (
            RaceLane.OrNull() is { } lane
            && RaceUtilities.Instance.OrNull() is { } track
            && Race?.GameUIService.RaceMeter.OrNull() is { } meter
        )
        {
            meter.UpdateTrainPosition(lane.TrackSide, track.GetTrainRatioOnRace(TotalDistance, lane));
        }
    }
}
