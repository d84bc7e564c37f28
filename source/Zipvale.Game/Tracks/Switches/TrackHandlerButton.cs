/*
 * Shows one of two materials on a renderer, and passes each touch that begins on it to a single
 * callback. Creation registers the touch component, and destruction removes it and drops the
 * callback. The button keeps no open or closed state of its own: whoever handles the tap must call
 * SetButtonState afterwards.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A button beside a track that shows whether a branch is open.</summary>
public class TrackHandlerButton : Component, ITouchable
{
    internal Renderer _renderer = null!;
    internal Material? _enabledMaterial;
    internal Material? _disabledMaterial;

    private TouchableComponent? _touchComponent;

    public delegate void OnButtonTapped(TrackHandlerButton sender);

    public OnButtonTapped? OnButtonTaped { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        UnregisterTouchComponent();
        OnButtonTaped = null;
        base.OnDestroyed();
    }

    public void SetButtonState(bool isEnabled) =>
        _renderer.SharedMaterial = isEnabled ? _enabledMaterial : _disabledMaterial;

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        OnButtonTaped?.Invoke(this);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent evt) { }

    public virtual void OnTouchEnded(TouchEvent evt) { }

    public void RegisterTouchComponent()
    {
        // A repeated call does nothing while a component is held, so there is one registration at
        // most; unregistering clears the field, which allows a new one.
        if (_touchComponent is null)
        {
            _touchComponent = new TouchableComponent(this, swallowsTouches: true);
            _touchComponent.RegisterTouchComponent(TouchPriority.Medium);
        }
    }

    public void UnregisterTouchComponent()
    {
        _touchComponent?.UnregisterTouchComponent();
        _touchComponent = null;
    }
}
