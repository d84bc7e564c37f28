/*
 * Moves a row of track pieces along x and carries the last one back to the front, while a timer
 * brings the active train to its stop. Init must run first, since it lays out the track and
 * connects the timer. Update then moves the track, advances the timer and refreshes the fading.
 * SetTrainToAppearanceAnchor starts an arrival, whose end starts a looping idle sequence.
 * RemoveTrain stops the idle sequence and either rolls the train away with a tween or discards it
 * at once.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game;

/// <summary>
/// Runs an endless conveyor of track beneath a previewed train. A new train grows in and rolls to its place, where it
/// rocks gently; the one before it rolls away.
/// </summary>
public class CharacterPreviewTrackController : Component
{
    public const float TRACK_SPEED = 60;
    public const float TRAIN_MOVEMENT_DURATION = 1;

    /// <summary>The share of the movement's duration in which a train grows to its full size.</summary>
    public const float TRAIN_SCALING_TIMER_RATIO = 0.2f;
    public const Ease TRAIN_IN_MOVEMENT_EASE_TYPE = Ease.OutQuad;
    public const float IDLE_MAX_DISTANCE = 2;
    public const int IDLE_MOVEMENT_COUNT = 9;

    /// <summary>The pieces slide along their parent's x axis, from the start anchor to the end anchor.</summary>
    internal List<CharacterPreviewTrack> _tracks = [];
    internal Transform _startAnchor = null!;
    internal Transform _endAnchor = null!;
    internal Transform _tracksFrontFadeStartAnchor = null!;
    internal Transform _tracksFrontFadeEndAnchor = null!;
    internal Transform _tracksBackFadeStartAnchor = null!;
    internal Transform _tracksBackFadeEndAnchor = null!;

    /// <summary>Where a train's nose enters, stops and leaves; all three have the same parent.</summary>
    internal Transform? _trainAppearanceAnchor;
    internal Transform _trainAnchor = null!;
    internal Transform _trainDisappearanceAnchor = null!;
    internal float _trainMovementDuration = TRAIN_MOVEMENT_DURATION;
    internal bool _smoothTrainRemoval = true;
    internal bool _idleMovementIsReversed;
    internal bool _canPlayIdleMovement = true;

    private readonly Timer _trainMovementTimer = new(0) { IsHandlingPauseManager = true };
    private readonly List<Tween> _trainRemovingTweens = new(5);
    /// <summary>
    /// Trains still rolling away. Each leaves the list when its tween completes, so OnDestroyed
    /// finds here just those it must destroy itself.
    /// </summary>
    private readonly List<TrainVisual> _trainsToRemove = new(5);
    /// <summary>
    /// Sorted by rising x: index 0 is the piece nearest the start, and the last entry is the next
    /// to be carried back.
    /// </summary>
    private CharacterPreviewTrack[] _currentTracksOrder = [];
    private bool _trackInitialized;
    private TrainVisual? _activeTrain;
    private Sequence? _sequence;

    public Transform? TrainAppearanceAnchor => _trainAppearanceAnchor.OrNull();

    public Transform TrainAnchor
    {
        get => _trainAnchor;
        set => _trainAnchor = value;
    }

    public Transform TrainDisappearanceAnchor => _trainDisappearanceAnchor;

    public TrainVisual? ActiveTrain => _activeTrain.OrNull();

    public virtual void Init()
    {
        SetupTracks();
        _trainMovementTimer.StartTime = _trainMovementDuration;
        _trainMovementTimer.OnUpdate = OnTrainAnchorMovementUpdate;
        _trainMovementTimer.OnDone = OnTrainAnchorMovementDone;
    }

    protected override void Update()
    {
        base.Update();
        if (_trackInitialized)
        {
            MoveTracks();
        }

        _trainMovementTimer.Update();
        // Runs after MoveTracks, so that the distances belong to the positions the pieces have in
        // this frame.
        foreach (var track in _tracks)
        {
            track.UpdateFadeProperty(
                _tracksFrontFadeStartAnchor,
                _tracksFrontFadeEndAnchor,
                _tracksBackFadeStartAnchor,
                _tracksBackFadeEndAnchor
            );
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _trainRemovingTweens.ForEach(static tween => tween.Kill());
        _trainsToRemove.ForEach(static train => Destroy(train.OrNull()?.SceneObject));
        StopIdleMovement();
    }

    public virtual void OnNewTrainLoadingBegin()
    {
        if (!_smoothTrainRemoval)
        {
            RemoveTrain(_activeTrain, null);
        }
    }

    public virtual void SetTrainToAppearanceAnchor(TrainVisual train)
    {
        train.SceneObject.SetActive(true);
        GenericFunctions.SetLayerRecursively(train.SceneObject, SceneObject.Layer);
        _activeTrain = train;
        LetSteamTrail(train);

        var (model, start) = (train.Transform, TrainAppearanceAnchor ?? _trainAnchor);
        // The parent is set before the position, because PlaceAt returns coordinates in the space
        // of the anchor's parent.
        model.SetParent(start.Parent, keepWorldPlacement: false);
        (model.LocalRotation, model.LocalScale) = (Quaternion.Identity, Vector3.One);
        model.LocalPosition = PlaceAt(start, train);
        // Without an appearance anchor the train already stands at _trainAnchor, so it skips the
        // arrival and starts to idle.
        if (_trainAppearanceAnchor == null)
        {
            PlayIdleMovement();
        }
        else
        {
            _trainMovementTimer.Start();
            // Applies the timer's place and scale at once; otherwise the train would keep the full
            // scale set above until the timer next updates.
            OnTrainAnchorMovementUpdate();
        }
    }

    /// <summary>
    /// Calls onRemovalDone only when a roll-off has completed, not for a null train or an immediate
    /// removal.
    /// </summary>
    public virtual void RemoveTrain(TrainVisual? train, Action? onRemovalDone)
    {
        if (train == null)
        {
            return;
        }

        StopIdleMovement();
        // The timer's callbacks use _activeTrain without a null check, so the timer has to stop
        // when the field is cleared.
        if (train == _activeTrain)
        {
            _activeTrain = null;
            _trainMovementTimer.Stop();
        }

        if (!_smoothTrainRemoval)
        {
            CharacterPreview.Discard(train);
            return;
        }

        CleanTrainRemovingTweenerList();
        _trainsToRemove.Add(train);
        // The train may be removed while it is still growing; this lets it leave at full size.
        train.Transform.LocalScale = Vector3.One;
        _trainRemovingTweens.Add(
            train
                .Transform.MoveLocalTo(PlaceAt(_trainDisappearanceAnchor, train), TRAIN_MOVEMENT_DURATION)
                .SetEase(Ease.InQuad)
                .OnComplete(() =>
                {
                    _trainsToRemove.Remove(train);
                    Destroy(train.SceneObject);
                    onRemovalDone?.Invoke();
                })
        );
    }

    public void PlayIdleMovement()
    {
        if (!_canPlayIdleMovement || _activeTrain == null)
        {
            return;
        }

        StopIdleMovement();
        var model = _activeTrain.Transform;
        var rest = model.LocalPosition.Z;
        var reach = _idleMovementIsReversed ? IDLE_MAX_DISTANCE : -IDLE_MAX_DISTANCE;
        _sequence = new Sequence(model);
        // Nine random stops alternate between the two sides of the rest position, and a tenth leg
        // returns to it, so that the loop restarts without a jump. With rest at 10 and no
        // reversal, even steps aim between 8 and 10, odd steps between 10 and 12, and step 9 aims
        // at 10.
        for (var i = 0; i <= IDLE_MOVEMENT_COUNT; i++, reach = -reach)
        {
            var target = i < IDLE_MOVEMENT_COUNT ? Dice.Range(rest + reach, rest) : rest;
            _sequence.Append(model.MoveLocalZTo(target, _trainMovementDuration).SetEase(Ease.InOutQuad));
        }

        _sequence.SetLoops(-1);
    }

    public void StopIdleMovement()
    {
        _sequence?.Kill();
        _sequence = null;
    }

    protected virtual void SetupTracks()
    {
        _trackInitialized = true;
        _currentTracksOrder = [.. _tracks];
        for (var i = 0; i < _tracks.Count; i++)
        {
            _tracks[i].Init();
            _tracks[i].Transform.LocalPosition =
                i == 0 ? _startAnchor.LocalPosition : PlaceBeside(_tracks[i - 1], _tracks[i], side: 1);
        }
    }

    protected virtual void MoveTracks()
    {
        foreach (var track in _currentTracksOrder)
        {
            track.Transform.LocalPosition += new Vector3(Time.DeltaTime * TRACK_SPEED, 0, 0);
        }

        // Loops because one long frame can push several pieces past the end. At least two pieces
        // are needed, since the carried piece is placed beside its neighbour at index 1.
        while (_currentTracksOrder.Length > 1 && IsLastTrackBeyondEndAnchor())
        {
            var last = _currentTracksOrder[^1];
            // Shifts the others up by one, which Array.Copy does correctly within the same array:
            // A, B, C becomes C, A, B, and C then moves to the low side of A.
            Array.Copy(_currentTracksOrder, 0, _currentTracksOrder, 1, _currentTracksOrder.Length - 1);
            _currentTracksOrder[0] = last;
            last.Transform.LocalPosition = PlaceBeside(_currentTracksOrder[1], last, side: -1);
        }
    }

    protected virtual bool IsLastTrackBeyondEndAnchor()
    {
        var last = _currentTracksOrder[^1];
        // Subtracts the whole length although the position is the piece's middle, so the piece is
        // half a length clear of the anchor before it is carried back. With the anchor at 100 and
        // a length of 30, this happens once the middle reaches 130 and the rear edge 115.
        return _endAnchor.LocalPosition.X <= last.Transform.LocalPosition.X - last.Length;
    }

    /// <summary>Returns the offset from the train's middle to its nose.</summary>
    protected virtual Vector3 GetTrainOffset(TrainVisual train)
    {
        var anchors = train.TrainVisualAnchorsDictionary;
        var (nose, middle) = (anchors[eTrainVisualAnchors.FRONT_GROUND_ANCHOR]!, anchors[eTrainVisualAnchors.CENTER]!);
        return new Vector3(0, 0, nose.LocalPosition.Z - middle.LocalPosition.Z);
    }

    protected virtual void OnTrainAnchorMovementUpdate()
    {
        // Not 0, because the wheels' rotation is divided by the train's scale.
        const float SmallestScale = 0.001f;

        var (train, ratio) = (_activeTrain!, _trainMovementTimer.Ratio);
        // Only the position is eased. The scale below uses the plain ratio: 0.1 gives half size,
        // and from 0.2 on the train has its full size.
        var way = Math.Clamp(Easing.Evaluate(TRAIN_IN_MOVEMENT_EASE_TYPE, ratio, _trainMovementDuration), 0, 1);
        train.Transform.LocalPosition = Vector3.Lerp(
            PlaceAt(_trainAppearanceAnchor!, train),
            PlaceAt(_trainAnchor, train),
            way
        );
        train.Transform.LocalScale = new Vector3(Math.Clamp(ratio / TRAIN_SCALING_TIMER_RATIO, SmallestScale, 1));
    }

    protected virtual void OnTrainAnchorMovementDone()
    {
        // Sets the exact final place before idling, because PlayIdleMovement takes the current z
        // as its rest position.
        _activeTrain!.Transform.LocalPosition = PlaceAt(_trainAnchor, _activeTrain);
        _activeTrain.Transform.LocalScale = Vector3.One;
        PlayIdleMovement();
    }

    protected virtual void CleanTrainRemovingTweenerList() =>
        _trainRemovingTweens.RemoveAll(static tween => !tween.IsAlive);

    /// <summary>Makes the train's steam drift with the track, because the train itself stands still.</summary>
    private void LetSteamTrail(TrainVisual train)
    {
        if (train.GetComponentInChildren<SteamStrokes>().OrNull()?._steam.OrNull() is { } steam)
        {
            // The track's local speed is turned into a world velocity, then multiplied by drag:
            // where drag grows in proportion to speed, steam settles at gravity divided by drag.
            // At scale 1 and drag 2 this adds 120, and 120 / 2 is the track's 60.
            steam.Gravity += Transform.Right * TRACK_SPEED * Transform.WorldScale.X * steam.Drag;
        }
    }

    /// <summary>
    /// Subtracting the offset puts the nose, not the middle, on the anchor: an anchor at z 10 and
    /// an offset of 4 give 6.
    /// </summary>
    private Vector3 PlaceAt(Transform anchor, TrainVisual train) => anchor.LocalPosition - GetTrainOffset(train);

    /// <summary>
    /// Positions are middles, so touching pieces lie half of each length apart: lengths of 30 and
    /// 20 give 25. A side of 1 places the piece at higher x, -1 at lower x.
    /// </summary>
    private static Vector3 PlaceBeside(CharacterPreviewTrack neighbour, CharacterPreviewTrack piece, int side) =>
        neighbour.Transform.LocalPosition + new Vector3(side * (neighbour.Length + piece.Length) / 2, 0, 0);
}
