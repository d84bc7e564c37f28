/*
 * Ties a button's responses to handlers that subclasses fill in with a visible effect. The
 * handlers are subscribed on creation and removed on destruction, so the button does not keep a
 * destroyed effect alive. A subclass that overrides either step must call the base version, and
 * can rely on ObjectToEffect only after that call.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Base class of components that react to the button on their object.</summary>
[Requires(typeof(UIButton))]
public abstract class UIButtonEffect : Component
{
    /// <summary>The object that the effect changes; by default the button's own.</summary>
    internal SceneObject? ObjectToEffect;

    private UIButton? _button;

    protected override void OnCreate()
    {
        base.OnCreate();
        _button = GetComponent<UIButton>()!;
        _button.ButtonCancelResponse += OnButtonCancel;
        _button.ButtonDownResponse += OnButtonDown;
        _button.ButtonFiredResponse += OnButtonFire;
        _button.ButtonUpResponse += OnButtonCancel;
        // An object assigned before creation is kept, so the effect can change something other
        // than the button.
        if (ObjectToEffect == null)
        {
            ObjectToEffect = SceneObject;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_button != null)
        {
            _button.ButtonCancelResponse -= OnButtonCancel;
            _button.ButtonDownResponse -= OnButtonDown;
            _button.ButtonFiredResponse -= OnButtonFire;
            _button.ButtonUpResponse -= OnButtonCancel;
        }
    }

    protected abstract void OnButtonCancel();
    protected abstract void OnButtonDown();
    protected abstract void OnButtonFire();
    protected abstract void OnButtonUp();
}
