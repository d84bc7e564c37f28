using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game;

/// <summary>
/// Shows one train in a menu, through a camera of its own. The train turns slowly, follows a finger that drags it, and
/// whistles when it is tapped. A copy of the preview is empty until it loads a train.
/// </summary>
public class CharacterPreview : Component, ITouchable
{
    public const string DEFAULT_TRAIN_LAYER = "Train";
    public const float ROTATION_DURATION = 20;

    /// <summary>Degrees for each pixel of a drag, to be divided by the screen's diagonal in inches.</summary>
    public const float ROTATION_SPEED_STRENGTH = 2;
    public const float SLIDING_EASE_STRENGTH = 10;
    public const float ONE_MINUS_EPSILON = 0.999f;
    public const float WHEEL_ROTATION_SPEED = 3;
    public const float PLAY_WHISTLE_DELAY = 1.5f;
    public const float TRAIN_START_LOAD_DELAY = 0.3f;

    private const float FacingDuration = 0.5f;

    private static readonly Vector3 FULL_ROTATION = new(0, 360, 0);
    private static readonly Vector3 INITIAL_ROTATION_VECTOR = new(0, 220, 0);

    /// <summary>If empty, trains are on <see cref="DEFAULT_TRAIN_LAYER"/>.</summary>
    internal string _trainPreviewLayerName = "";
    internal float _cameraViewPortXOffset;
    internal Camera _camera = null!;

    /// <summary>
    /// Its distance from the preview is the radius of the circle in which the train is kept. It faces the viewer.
    /// </summary>
    internal Transform? _circleRadiusAnchor;
    internal Transform _rotationAnchor = null!;

    /// <summary>Delay in seconds, so that a flick through the cards does not build every train in between.</summary>
    internal float _delayBeforeStartingTrainLoading = TRAIN_START_LOAD_DELAY;

    private readonly Timer _loadTrainDelayTimer = new(0) { IsHandlingPauseManager = true };
    private readonly Timer _playWhistleTimer = new(PLAY_WHISTLE_DELAY) { IsHandlingPauseManager = true };
    private int _trainPreviewLayerValue;
    private eTrainIDs _nextTrainToLoad;
    private TrainVisual? _activeTrain;
    private TrainVisual? _cachedTrain;
    private Transform? _closerAnchor;
    private TouchableComponent? _touchableComponent;
    private float _circleRadius;
    private Vector2 _circleCenter2D;
    private bool _isDragged;
    private float _dragRotationValue;
    private float _deviceScreenSize;
    private Vector2 _touchPositionDelta;
    private bool _playWhistleOnLoad;
    private bool _setToUnlitOnLoad;
    private Action? _onWhistleDelayEnded;

    public Transform RotationAnchor => _rotationAnchor;

    public TrainVisual? ActiveTrain => _activeTrain.OrNull();

    public eTrainIDs NextTrainToLoad
    {
        set => _nextTrainToLoad = value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetupCameraViewPort();
        SetupLayer();
        RegisterTouchComponent();
        _deviceScreenSize = GenericFunctions.GetScreenSize();
        SetCircleRadius();
        _loadTrainDelayTimer.OnDone = OnLoadTrainDelayDone;
        _playWhistleTimer.OnDone = ReenableWhistle;
    }

    protected override void Update()
    {
        base.Update();
        if (_activeTrain != null)
        {
            HandleRotation();
            HandleTrainSliding();
        }

        _loadTrainDelayTimer.Update();
        _playWhistleTimer.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (_activeTrain, _cachedTrain) = (null, null);
        UnregisterTouchComponent();
    }

    /// <summary>Loads a train after a delay. A later request within the delay replaces this one.</summary>
    public virtual void LoadTrain(eTrainIDs id, bool playWhistleOnLoad, bool setToUnlit)
    {
        if (_activeTrain != null && _activeTrain.TrainID == id)
        {
            // Discards a train that was requested in between.
            _loadTrainDelayTimer.Stop();
            StartWheels(_activeTrain);
            return;
        }

        (_nextTrainToLoad, _playWhistleOnLoad, _setToUnlitOnLoad) = (id, playWhistleOnLoad, setToUnlit);
        if (_delayBeforeStartingTrainLoading > 0 || _loadTrainDelayTimer.OnDone is null)
        {
            // A preview that is not created yet loads the train in its first frame, when it knows the train's layer.
            _loadTrainDelayTimer.Start(_delayBeforeStartingTrainLoading);
        }
        else
        {
            _loadTrainDelayTimer.Stop();
            OnLoadTrainDelayDone();
        }
    }

    /// <summary>Discards a train that was requested, but is not loaded yet.</summary>
    public void CancelLoading() => _loadTrainDelayTimer.Stop();

    /// <summary>Turns the train back to its initial direction.</summary>
    public void FaceViewer() => _rotationAnchor.TurnLocalTo(INITIAL_ROTATION_VECTOR, FacingDuration);

    /// <param name="spamGuard">Refuses further whistles for <see cref="PLAY_WHISTLE_DELAY"/> seconds.</param>
    public virtual void PlayWhistle(Action? onWhistleDelayEnded, bool spamGuard)
    {
        if (_playWhistleTimer.IsStarted || _activeTrain == null || _activeTrain.TrainSFXWhistle == null)
        {
            return;
        }

        if (spamGuard)
        {
            _playWhistleTimer.Start();
        }

        AudioManager.Instance.PlaySFX(_activeTrain.TrainSFXWhistle);
        _activeTrain.GetComponent<TrainMood>().OrNull()?.Cheer(PLAY_WHISTLE_DELAY);
        _onWhistleDelayEnded = onWhistleDelayEnded;
    }

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        _touchPositionDelta = evt.Position;

        // This preview has a high touch priority, so it would take the touches of a view that covers its screen.
        return SceneObject.GetComponentInParent<View>().OrNull()?.State != ViewStateId.FocusLost;
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        _isDragged = true;
        _dragRotationValue = evt.DeltaPosition.X;
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        if (
            evt.Phase != TouchPhase.Canceled
            && Vector2.Distance(evt.Position, _touchPositionDelta) < Input.TapMovement * Screen.Width
        )
        {
            PlayWhistle(null, spamGuard: true);
        }

        _isDragged = false;
    }

    protected virtual void SetupCameraViewPort() => _camera.Viewport = new Rect(_cameraViewPortXOffset, 0, 1, 1);

    protected virtual void SetupLayer()
    {
        var defaultLayer = Layers.Find(DEFAULT_TRAIN_LAYER);
        _trainPreviewLayerValue =
            _trainPreviewLayerName.Length > 0 ? Layers.Find(_trainPreviewLayerName) : defaultLayer;
        if (_trainPreviewLayerValue != defaultLayer)
        {
            _camera.LayerMask = 1 << _trainPreviewLayerValue;
            SceneObject.SetLayerOfTree(_trainPreviewLayerValue);
        }
    }

    protected virtual void RegisterTouchComponent()
    {
        _touchableComponent = new TouchableComponent(this, swallowsTouches: true);
        var handler = _touchableComponent.GetTouchHandler();
        (handler.HandleMultipleTouch, handler.ShouldCancelPreviousTouches) = (false, false);
        _touchableComponent.RegisterTouchComponent(TouchPriority.Interface6);
    }

    protected virtual void UnregisterTouchComponent()
    {
        _touchableComponent?.UnregisterTouchComponent();
        _touchableComponent = null;
    }

    protected virtual void SetCircleRadius()
    {
        _circleCenter2D = OnGround(Transform);
        _circleRadius = Vector2.Distance(_circleCenter2D, OnGround(_circleRadiusAnchor!));
    }

    protected virtual void OnLoadTrainDelayDone()
    {
        if (_nextTrainToLoad == eTrainIDs.NONE || PauseManager.Instance.IsPaused)
        {
            return;
        }

        if (_delayBeforeStartingTrainLoading > 0)
        {
            AudioManager.Instance.PlaySFX("ZVL2_CS_NextTrain");
        }

        InstantiateTrain();
    }

    protected virtual void InstantiateTrain()
    {
        Destroy(_cachedTrain.OrNull()?.SceneObject);
        OnTrainLoadingBegin();

        var resources = ApplicationServices.Instance.TrainResourcesService;
        _cachedTrain = resources.GetTrainVisualInstance(_nextTrainToLoad);
        if (_cachedTrain == null)
        {
            return;
        }

        _cachedTrain.Init(null);
        resources.LoadWagons(_nextTrainToLoad);
        _cachedTrain.InstantiateWagonsForMenus(_nextTrainToLoad);
        _cachedTrain.SceneObject.SetLayerOfTree(_trainPreviewLayerValue);
        _cachedTrain.SceneObject.SetActive(false);
        _cachedTrain.SceneObject.IsCopiedWithParent = false;
        ParentTrainToRotationAnchor(_cachedTrain);
        _closerAnchor = _cachedTrain.TrainVisualAnchorsDictionary[eTrainVisualAnchors.BACK];

        SwitchToCachedTrain();
        OnTrainLoadingEnd();
    }

    protected virtual void OnTrainLoadingBegin() { }

    protected virtual void ParentTrainToRotationAnchor(TrainVisual train)
    {
        var model = train.Transform;
        model.SetParent(_rotationAnchor, keepWorldPlacement: false);
        (model.LocalPosition, model.LocalRotation, model.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    protected virtual void SwitchToCachedTrain()
    {
        if (_cachedTrain == null)
        {
            return;
        }

        RemoveTrain(_activeTrain);
        _cachedTrain.SceneObject.SetActive(true);
        StartWheels(_cachedTrain);
        (_activeTrain, _cachedTrain) = (_cachedTrain, null);
        ResetRotationAnchor();
    }

    protected virtual void RemoveTrain(TrainVisual? train) => Discard(train);

    protected virtual void ResetRotationAnchor() => _rotationAnchor.LocalEulerAngles = INITIAL_ROTATION_VECTOR;

    protected virtual void OnTrainLoadingEnd()
    {
        if (_playWhistleOnLoad)
        {
            PlayWhistle(null, spamGuard: false);
        }

        if (_setToUnlitOnLoad)
        {
            _activeTrain!.SetToUnlit();
        }
    }

    protected virtual void HandleRotation()
    {
        if (!_isDragged)
        {
            _rotationAnchor.Rotate(FULL_ROTATION * Time.DeltaTime / ROTATION_DURATION);
        }

        _rotationAnchor.Rotate(new Vector3(0, _dragRotationValue * -ROTATION_SPEED_STRENGTH / _deviceScreenSize, 0));
        _dragRotationValue = 0;
    }

    /// <summary>Pulls the end that last faced the viewer back into the circle, faster the more it turns away.</summary>
    protected virtual void HandleTrainSliding()
    {
        if (_isDragged)
        {
            return;
        }

        var anchors = _activeTrain!.TrainVisualAnchorsDictionary;
        var (front, back) = (anchors[eTrainVisualAnchors.FRONT]!, anchors[eTrainVisualAnchors.BACK]!);
        var frontFacing = Vector3.Dot(front.Forward, _circleRadiusAnchor!.Forward);
        var backFacing = Vector3.Dot(back.Forward, _circleRadiusAnchor.Forward);
        if (backFacing >= ONE_MINUS_EPSILON)
        {
            _closerAnchor = back;
        }
        else if (frontFacing >= ONE_MINUS_EPSILON)
        {
            _closerAnchor = front;
        }

        var excess = Math.Max(0, Vector2.Distance(_circleCenter2D, OnGround(_closerAnchor!)) - _circleRadius);
        var slide = _closerAnchor == front ? (1 - frontFacing) * -excess : (1 - backFacing) * excess;
        _activeTrain.Transform.Translate(new Vector3(0, 0, slide * Time.DeltaTime / SLIDING_EASE_STRENGTH));
    }

    /// <summary>
    /// Hides the train at once, because it is destroyed only after this frame, which would otherwise show it together
    /// with the next one.
    /// </summary>
    internal static void Discard(TrainVisual? train)
    {
        train.OrNull()?.SceneObject.SetActive(false);
        Destroy(train.OrNull()?.SceneObject);
    }

    private void ReenableWhistle()
    {
        var callback = _onWhistleDelayEnded;
        _onWhistleDelayEnded = null;
        callback?.Invoke();
    }

    private static void StartWheels(TrainVisual train)
    {
        if (train.TrainAnimationController?.WheelController is { } wheels)
        {
            wheels.StartWheelAnimation();
            wheels.UpdateSpeedMultiplier(WHEEL_ROTATION_SPEED);
        }
    }

    private static Vector2 OnGround(Transform place) => new(place.Position.X, place.Position.Z);
}
