/*
 * Registers its event system with the input handler on creation, if asked to, and deregisters it
 * on destruction; the enable and disable methods do nothing while no event system is set.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Registers an event system with the <see cref="InputSystemHandler"/>, under the name of its object.</summary>
public sealed class TUIEventSystemController : Component, IInputSystemController
{
    internal EventSystem? EventSystem;
    /// <summary>
    /// When false, other code has to register the controller, as TUIModuleInitializer does with the
    /// default one.
    /// </summary>
    internal bool _registerOnCreate = true;
    internal bool _activeOnRegistered = true;

    public string Id => Name;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_registerOnCreate)
        {
            InputSystemHandler.RegisterSystem(this, _activeOnRegistered);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        InputSystemHandler.DeregisterSystem(this);
    }

    public void DisableInputSystem() => EventSystem.OrNull()?.IsEnabled = false;

    public void EnableInputSystem() => EventSystem.OrNull()?.IsEnabled = true;
}
