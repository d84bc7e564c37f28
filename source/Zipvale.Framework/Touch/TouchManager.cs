using System.Collections.ObjectModel;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Dispatches touches to the objects beneath them, as seen by the cameras. A new touch is offered to the handlers by
/// priority and then by distance; a handler that claims it is also notified of its later phases.
/// </summary>
public sealed class TouchManager : SingletonComponent<TouchManager>
{
    /// <summary>The cameras that the scene sets; the main camera if it sets none.</summary>
    internal List<Camera?> _cameras = [];

    private readonly List<TouchHandler> _handlers = [];
    private readonly Dictionary<SceneObject, TouchHandler> _handlersByOwner = [];

    /// <summary>The handlers that hold at least one finger, in the order in which they first claimed one.</summary>
    private readonly List<TouchHandler> _activeHandlers = [];

    /// <summary>Removed handlers, which are notified of their fingers until the next touches are handled.</summary>
    private readonly List<TouchHandler> _leavingHandlers = [];

    private readonly List<TouchHandler> _allowedHandlers = [];
    private readonly Dictionary<int, List<TouchHit>> _hitsByFinger = [];

    /// <summary>The fingers beneath which a row has moved since their hits were gathered.</summary>
    private readonly HashSet<int> _outdatedFingers = [];
    private readonly List<RayHit> _rayHits = [];
    private readonly List<Collider2D> _flatHits = [];
    private Vector2 _previousMousePosition;
    private double _previousMouseTime;
    private bool _isHandlingTouches = true;

    /// <summary>Raised for every new touch, before any handler is offered it.</summary>
    public event Action<TouchEvent>? OnTouchBegan;

    public event Action<TouchEvent>? OnTouchMoved;

    public event Action<TouchEvent>? OnTouchEnded;

    /// <summary>Whether touches are handled. Setting it to false cancels the touches that handlers hold.</summary>
    public bool IsHandlingTouches
    {
        get => _isHandlingTouches;
        set
        {
            if (_isHandlingTouches && !value)
            {
                CancelAllTouches();
            }

            _isHandlingTouches = value;
        }
    }

    /// <summary>Fingers beyond this number do nothing.</summary>
    public int MaxTouchesCount { get; set; } = 5;

    /// <summary>If this is not empty, only these handlers can claim new touches.</summary>
    public ReadOnlyCollection<TouchHandler> AllowedTouchHandlers => _allowedHandlers.AsReadOnly();

    /// <summary>
    /// What lay beneath each finger when it came down, or last moved while a handler held it; or when it was lifted, if
    /// a scroller had moved its row meanwhile.
    /// </summary>
    public IReadOnlyDictionary<int, List<TouchHit>> PreviousTouchHits => _hitsByFinger;

    public IReadOnlyDictionary<SceneObject, TouchHandler> ObjectTouchHandlerMap => _handlersByOwner;

    public void SetIsHandlingTouches(bool isHandlingTouches) => IsHandlingTouches = isHandlingTouches;

    public bool HasCamera(Camera camera) => _cameras.Contains(camera);

    public void AddCamera(Camera camera)
    {
        if (!HasCamera(camera))
        {
            _cameras.Add(camera);
        }
    }

    public void RemoveCamera(Camera cameraToRemove) => _cameras.Remove(cameraToRemove);

    /// <summary>
    /// Adds a handler, unless its object already has another one. The handler's delegate must be set.
    /// </summary>
    public void AddTouchHandler(TouchHandler handler)
    {
        var owner = handler.Delegate!.Owner!;
        if (!_handlers.Contains(handler) && _handlersByOwner.TryAdd(owner, handler))
        {
            _handlers.Add(handler);
            _leavingHandlers.Remove(handler);
        }
    }

    /// <summary>
    /// Removes a handler. It claims no more touches, but is still notified of the fingers that it holds until the next
    /// touches have been handled, in this frame or the next.
    /// </summary>
    public void RemoveTouchHandler(TouchHandler handler)
    {
        if (!_handlers.Remove(handler))
        {
            return;
        }

        var owner = handler.Delegate?.Owner;
        if (owner != null)
        {
            _handlersByOwner.Remove(owner);
        }

        _allowedHandlers.Remove(handler);
        if (_activeHandlers.Contains(handler))
        {
            _leavingHandlers.Add(handler);
        }
    }

    public void CancelAllTouches()
    {
        using var handlers = TemporaryList<TouchHandler>.Of(_handlers);
        foreach (var handler in handlers.Items)
        {
            handler.CancelAllTouches();
        }
    }

    /// <summary>
    /// Returns the finger's <see cref="PreviousTouchHits"/>, in the order in which their handlers are offered the
    /// touch.
    /// </summary>
    public List<TouchHit> GetRaycastHitsList(int fingerId) => _hitsByFinger[fingerId];

    /// <summary>
    /// Returns whether an object is among the finger's <see cref="PreviousTouchHits"/>, and is still shown.
    /// </summary>
    public bool IsFingerOver(int fingerId, SceneObject? target)
    {
        if (target == null || !target.IsActive || !_hitsByFinger.TryGetValue(fingerId, out var hits))
        {
            return false;
        }

        foreach (var hit in hits)
        {
            if (hit.ColliderTransform != null && hit.ColliderTransform.SceneObject == target)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Notes that a row has moved, and with it what lies beneath the fingers that rest on the screen.</summary>
    internal void OnRowMoved()
    {
        foreach (var finger in _hitsByFinger.Keys)
        {
            _outdatedFingers.Add(finger);
        }
    }

    public void AddToAllowableTouches(TouchHandler handler)
    {
        if (!_allowedHandlers.Contains(handler))
        {
            _allowedHandlers.Add(handler);
        }
    }

    public void AddToAllowableTouches(List<TouchHandler> handlers)
    {
        foreach (var handler in handlers)
        {
            AddToAllowableTouches(handler);
        }
    }

    public void RemoveFromAllowableTouches(TouchHandler handler) => _allowedHandlers.Remove(handler);

    public void RemoveFromAllowableTouches(List<TouchHandler> handlers)
    {
        foreach (var handler in handlers)
        {
            RemoveFromAllowableTouches(handler);
        }
    }

    public void ClearAllowableTouches() => _allowedHandlers.Clear();

    /// <summary>Converts a screen pixel to a camera's viewport, even if the camera renders to a texture.</summary>
    public static Vector2 ScreenToViewportPointInvariant(Camera? camera, Vector2 position)
    {
        if (camera == null)
        {
            throw new ArgumentNullException(nameof(camera));
        }

        var area = camera.ScreenRect;
        return new Vector2((position.X - area.X) / area.Width, (position.Y - area.Y) / area.Height);
    }

    public static bool IsPointInAnyPixelRect(List<Camera?> cameras, Vector2 point)
    {
        ArgumentNullException.ThrowIfNull(cameras);
        foreach (var camera in cameras)
        {
            if (camera != null && camera.ScreenRect.Contains(point))
            {
                return true;
            }
        }

        return false;
    }

    protected override void Initialize()
    {
        base.Initialize();
        if (_cameras.Count == 0)
        {
            _cameras.Add(Camera.Main);
        }
    }

    protected override void Clear()
    {
        base.Clear();
        _activeHandlers.Clear();
        _leavingHandlers.Clear();
        _handlers.Clear();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (!IsEnabled || !SceneObject.IsActive)
        {
            CancelAllTouches();
        }
    }

    protected override void Update()
    {
        base.Update();
        if (IsHandlingTouches)
        {
            UpdateTouchInput();
        }
    }

    /// <summary>Works through the touches of this frame, each changed by the modifier if there is one.</summary>
    internal void UpdateTouchInput(Func<TouchEvent, TouchEvent>? eventModifier = null)
    {
        try
        {
            if (IsEditorOrDesktop())
            {
                HandleTouchEvent(GetMouseTouchEvent(eventModifier));
            }

            for (var i = 0; i < Math.Min(Input.TouchCount, MaxTouchesCount) && IsHandlingTouches; i++)
            {
                HandleTouchEvent(TouchToTouchEvent(Input.GetTouch(i), eventModifier));
            }
        }
        catch (ArgumentException exception)
        {
            Zazoriv.LogError(nameof(TouchManager), exception.Message, this);
        }
        finally
        {
            CancelLostTouches();
            ReleaseLeavingHandlers();
        }
    }

    /// <summary>
    /// Returns whether the mouse counts as a finger. On desktops with a touch screen, while real fingers are down, it
    /// counts only while pressed.
    /// </summary>
    private static bool IsEditorOrDesktop() => Input.TouchCount == 0 || Input.Mouse.IsHeld || Input.Mouse.WentUp;

    private bool CanBeginAt(Vector2 position) => IsPointInAnyPixelRect(_cameras, position) && !Gui.Covers(position);

    private TouchEvent TouchToTouchEvent(in Touch touch, Func<TouchEvent, TouchEvent>? modifier)
    {
        var isOutside = touch.Phase == TouchPhase.Began && !CanBeginAt(touch.Position);
        var touchEvent = new TouchEvent(
            touch.Id,
            ConfineToLargestPixelRect(touch.Position),
            touch.Delta,
            touch.DeltaTime,
            touch.TapCount,
            isOutside ? TouchPhase.Canceled : touch.Phase
        );
        return modifier is null ? touchEvent : modifier(touchEvent);
    }

    private TouchEvent GetMouseTouchEvent(Func<TouchEvent, TouchEvent>? modifier)
    {
        var (position, now) = (Input.Mouse.Position, Time.RealSinceStart);
        var touchEvent = new TouchEvent(
            Input.Mouse.FingerId,
            ConfineToLargestPixelRect(position),
            position - _previousMousePosition,
            (float)(now - _previousMouseTime),
            TapCount: 1,
            GetMouseTouchPhase()
        );
        (_previousMousePosition, _previousMouseTime) = (position, now);
        return modifier is null ? touchEvent : modifier(touchEvent);
    }

    /// <summary>While its button is up, the mouse counts as a cancelled touch.</summary>
    private TouchPhase GetMouseTouchPhase()
    {
        var position = Input.Mouse.Position;
        if (Input.Mouse.WentDown)
        {
            return CanBeginAt(position) ? TouchPhase.Began : TouchPhase.Canceled;
        }

        if (Input.Mouse.WentUp)
        {
            return Input.Mouse.IsCancelled ? TouchPhase.Canceled : TouchPhase.Ended;
        }

        if (!Input.Mouse.IsHeld)
        {
            return TouchPhase.Canceled;
        }

        return position == _previousMousePosition ? TouchPhase.Stationary : TouchPhase.Moved;
    }

    private void HandleTouchEvent(TouchEvent touchEvent)
    {
        switch (touchEvent.Phase)
        {
            case TouchPhase.Began:
                Listeners.Notify(OnTouchBegan, touchEvent);
                GatherHits(touchEvent);
                OfferTouch(touchEvent);
                break;
            case TouchPhase.Moved:
                Listeners.Notify(OnTouchMoved, touchEvent);
                NotifyHolders(touchEvent);
                break;
            case TouchPhase.Ended:
                Listeners.Notify(OnTouchEnded, touchEvent);
                if (_outdatedFingers.Contains(touchEvent.FingerId))
                {
                    GatherHits(touchEvent);
                }

                NotifyHolders(touchEvent);
                break;
            case TouchPhase.Canceled:
                NotifyHolders(touchEvent);
                break;
        }
    }

    private void OfferTouch(TouchEvent touchEvent)
    {
        var hits = _hitsByFinger[touchEvent.FingerId];
        for (var i = 0; i < hits.Count; i++)
        {
            var target = hits[i].ColliderTransform;
            if (
                target == null
                || !_handlersByOwner.TryGetValue(target.SceneObject, out var handler)
                || _allowedHandlers.Count > 0 && !_allowedHandlers.Contains(handler)
                || handler.ClaimedTouches.ContainsKey(touchEvent.FingerId)
                || !handler.TouchBegan(touchEvent)
            )
            {
                continue;
            }

            if (!IsHandlingTouches)
            {
                // The handler has ended all touches in its callback: this one is cancelled too.
                handler.TouchCanceled(touchEvent with { Phase = TouchPhase.Canceled });
                return;
            }

            if (_handlers.Contains(handler) && !handler.IsOfferReleased)
            {
                Claim(handler, touchEvent);
            }

            if (handler.SwallowsTouches)
            {
                return;
            }
        }
    }

    private void Claim(TouchHandler handler, in TouchEvent touchEvent)
    {
        handler.ClaimedTouches[touchEvent.FingerId] = touchEvent;
        if (!_activeHandlers.Contains(handler))
        {
            _activeHandlers.Add(handler);
        }
    }

    /// <summary>
    /// Notifies the handlers that hold the finger, in reverse order, so that callbacks can remove handlers.
    /// </summary>
    private void NotifyHolders(TouchEvent touchEvent)
    {
        var finger = touchEvent.FingerId;
        for (var i = _activeHandlers.Count - 1; i >= 0; i--)
        {
            var handler = _activeHandlers[i];
            if (!handler.ClaimedTouches.ContainsKey(finger))
            {
                continue;
            }

            if (touchEvent.Phase == TouchPhase.Moved)
            {
                GatherHits(touchEvent);
                handler.TouchMoved(touchEvent);
                continue;
            }

            try
            {
                if (touchEvent.Phase == TouchPhase.Ended)
                {
                    handler.TouchEnded(touchEvent);
                }
                else
                {
                    handler.TouchCanceled(touchEvent);
                }
            }
            finally
            {
                handler.ClaimedTouches.Remove(finger);
            }
        }
    }

    /// <summary>Cancels touches whose end was missed, for example because a callback threw an exception.</summary>
    private void CancelLostTouches()
    {
        for (var i = _activeHandlers.Count - 1; i >= 0; i--)
        {
            var claims = _activeHandlers[i].ClaimedTouches;
            for (var j = claims.Count - 1; j >= 0; j--)
            {
                var (finger, claim) = claims.GetAt(j);
                if (!IsOnGlass(finger))
                {
                    claims.RemoveAt(j);
                    _activeHandlers[i].TouchCanceled(claim with { Phase = TouchPhase.Canceled });
                    j = Math.Min(j, claims.Count);
                }
            }
        }
    }

    private static bool IsOnGlass(int finger)
    {
        if (Input.Mouse.IsHeld && finger == Input.Mouse.FingerId)
        {
            return true;
        }

        foreach (ref readonly var touch in Input.Touches)
        {
            if (touch.Id == finger)
            {
                return touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
            }
        }

        return false;
    }

    private void ReleaseLeavingHandlers()
    {
        foreach (var handler in _leavingHandlers)
        {
            handler.ClaimedTouches.Clear();
        }

        _leavingHandlers.Clear();
        for (var i = _activeHandlers.Count - 1; i >= 0; i--)
        {
            if (_activeHandlers[i].ClaimedTouches.Count == 0)
            {
                _activeHandlers.RemoveAt(i);
            }
        }
    }

    /// <summary>Stores the objects beneath the touch as its finger's list.</summary>
    private void GatherHits(TouchEvent touchEvent)
    {
        if (!_hitsByFinger.TryGetValue(touchEvent.FingerId, out var hits))
        {
            _hitsByFinger.Add(touchEvent.FingerId, hits = []);
        }

        hits.Clear();
        _outdatedFingers.Remove(touchEvent.FingerId);
        foreach (var camera in _cameras)
        {
            if (camera == null || !camera.IsActiveAndEnabled || camera.Target != null && !camera.IsOrthographic)
            {
                continue;
            }

            // Beyond its viewport, a camera shows nothing that could be touched. The edges count, because fingers are
            // confined to them.
            var area = camera.ScreenRect;
            if (Vector2.Clamp(touchEvent.Position, area.Min, area.Max) != touchEvent.Position)
            {
                continue;
            }

            var point = ScreenToViewportPointInvariant(camera, touchEvent.Position);
            _rayHits.Clear();
            _flatHits.Clear();
            if (camera.Target == null)
            {
                Physics.CastAll(camera.ViewportToRay(point.X, point.Y), _rayHits, layerMask: camera.LayerMask);
                var place = camera.ViewportToWorld(new Vector3(point, 0));
                Physics.FindAt(new Vector2(place.X, place.Y), _flatHits, camera.LayerMask);
            }
            else
            {
                Physics.CastAll(camera.ViewportToRay(point.X, point.Y), _rayHits);
            }

            foreach (var hit in _rayHits)
            {
                if (_handlersByOwner.TryGetValue(hit.Collider.SceneObject, out var handler))
                {
                    Insert(hits, new TouchHit(touchEvent.FingerId, handler.Priority, hit));
                }
            }

            foreach (var collider in _flatHits)
            {
                if (_handlersByOwner.TryGetValue(collider.SceneObject, out var handler))
                {
                    Insert(hits, new TouchHit(touchEvent.FingerId, handler.Priority, collider, camera));
                }
            }
        }
    }

    private static void Insert(List<TouchHit> hits, in TouchHit hit)
    {
        var place = hits.Count;
        while (place > 0 && hits[place - 1].CompareTo(hit) > 0)
        {
            place--;
        }

        hits.Insert(place, hit);
    }

    /// <summary>Clamps a position to the area that the cameras cover.</summary>
    private Vector2 ConfineToLargestPixelRect(Vector2 inputPosition)
    {
        var (min, max, isAny) = (new Vector2(float.PositiveInfinity), Vector2.Zero, false);
        foreach (var camera in _cameras)
        {
            if (camera != null && camera.IsActiveAndEnabled)
            {
                var area = camera.PixelRect;
                min = Vector2.Min(min, new Vector2(area.X, area.Y));
                max = Vector2.Max(max, new Vector2(area.XMax, area.YMax));
                isAny = true;
            }
        }

        return isAny ? Vector2.Min(Vector2.Max(inputPosition, min), max) : inputPosition;
    }
}
