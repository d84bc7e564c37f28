using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A cog that one finger can press, tap or drag. Event handlers decide where the cog goes when it is released. Each of
/// them is registered at most once.
/// </summary>
public class DraggableCog : Component, ITouchable
{
    public const float ROTATION_DURATION = 20;

    public static readonly Vector3 FULL_Z_ROTATION = new(0, 0, 360);

    internal ParticleEmitter _sparkParticleSystem = null!;
    internal Transform _whiteRayOfLight = null!;
    internal Transform _visualContainer = null!;
    internal BoxCollider _touchArea = null!;
    internal Vector3 _touchSize;

    /// <summary>The touch area of a hidden cog on a socket: small, so that it does not cover other sockets.</summary>
    internal Vector3 _touchSizeOnSocket;

    private TouchableComponent? _touchableComponent;
    private Action<DraggableCog>? _onCogReleased;
    private Action<DraggableCog>? _onCogPressed;
    private Action<DraggableCog>? _onCogMoveBegan;
    private Action<DraggableCog>? _onCogTapped;
    private Tween? _rotationTweener;
    private Vector2 _pressedAt;
    private bool _isCogDragged;

    public event Action<DraggableCog>? OnCogPressed
    {
        add => _onCogPressed = _onCogPressed - value + value;
        remove => _onCogPressed -= value;
    }

    /// <summary>Raised when the finger has moved too far for a tap, and the drag begins.</summary>
    public event Action<DraggableCog>? OnCogMoveBegan
    {
        add => _onCogMoveBegan = _onCogMoveBegan - value + value;
        remove => _onCogMoveBegan -= value;
    }

    /// <summary>Raised when the touch ends or is cancelled after a drag.</summary>
    public event Action<DraggableCog>? OnCogReleased
    {
        add => _onCogReleased = _onCogReleased - value + value;
        remove => _onCogReleased -= value;
    }

    /// <summary>Raised when the touch ends without a drag, but not when it is cancelled.</summary>
    public event Action<DraggableCog>? OnCogTapped
    {
        add => _onCogTapped = _onCogTapped - value + value;
        remove => _onCogTapped -= value;
    }

    /// <summary>The visible part of the cog; hidden while it sits on a socket.</summary>
    public Transform VisualContainer => _visualContainer;

    public void Init()
    {
        RegisterTouchComponent();
        ToggleEffects(true);
        _rotationTweener?.Kill();
        _rotationTweener = _whiteRayOfLight
            .TurnBy(FULL_Z_ROTATION, ROTATION_DURATION)
            .SetEase(Ease.Linear)
            .SetLoops(-1);
    }

    protected override void AfterFrameUpdate() =>
        _touchArea.Size = _visualContainer.SceneObject.IsActiveSelf ? _touchSize : _touchSizeOnSocket;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UnregisterTouchComponent();
        _onCogPressed = _onCogReleased = null;
        _rotationTweener?.Kill();
    }

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        _onCogPressed?.Invoke(this);
        (_pressedAt, _isCogDragged) = (evt.Position, false);
        ToggleEffects(false);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        if (!_isCogDragged)
        {
            if (Vector2.Distance(evt.Position, _pressedAt) < Input.TapMovement * Screen.Width)
            {
                return;
            }

            _isCogDragged = true;
            _onCogMoveBegan?.Invoke(this);
            if (IsDestroyed || !_isCogDragged)
            {
                // The handler has removed the cog, or has cancelled the touch.
                return;
            }
        }

        var finger = CameraManager.Instance.MainCamera!.ScreenToWorld(new Vector3(evt.Position, 0));
        Transform.Position = finger with { Z = Transform.Position.Z };
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        if (_isCogDragged)
        {
            _onCogReleased?.Invoke(this);
        }
        else if (evt.Phase != TouchPhase.Canceled)
        {
            _onCogTapped?.Invoke(this);
        }

        _isCogDragged = false;
        ToggleEffects(true);
    }

    public virtual void RegisterTouchComponent()
    {
        UnregisterTouchComponent();
        _touchableComponent = new TouchableComponent(this, swallowsTouches: true);
        var handler = _touchableComponent.GetTouchHandler();
        (handler.HandleMultipleTouch, handler.ShouldCancelPreviousTouches) = (false, false);
        _touchableComponent.RegisterTouchComponent(TouchPriority.Interface5);
    }

    public virtual void UnregisterTouchComponent()
    {
        _touchableComponent?.UnregisterTouchComponent();
        _touchableComponent = null;
    }

    public void ToggleEffects(bool active)
    {
        if (IsDestroyed)
        {
            // A handler of the touch that switches the effects may destroy the cog.
            return;
        }

        _whiteRayOfLight.SceneObject.SetActive(active);
        if (active)
        {
            _sparkParticleSystem.Play();
        }
        else
        {
            _sparkParticleSystem.StopEmitting();
        }
    }
}
