using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Base class of effects of the button or toggle on the same object. An effect listens to the button only while the
/// effect is active, but always to the configuration.
/// </summary>
public abstract class TUIButtonEffect : Component
{
    /// <summary>The key of this effect's settings in the configuration.</summary>
    internal string ConfigID = "";

    protected ITUIButton? Button { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Button = GetComponent<ITUIButton>();
        TUIInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        if (TUIInitializer.Configuration != null)
        {
            OnConfigurationUpdated(TUIInitializer.Configuration);
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (Button is not null)
        {
            Button.Deselected += OnButtonDeselected;
            Button.Pressed += OnButtonPressed;
            Button.Released += OnButtonReleased;
            Button.Selected += OnButtonSelected;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (Button is not null)
        {
            Button.Deselected -= OnButtonDeselected;
            Button.Pressed -= OnButtonPressed;
            Button.Released -= OnButtonReleased;
            Button.Selected -= OnButtonSelected;
        }
    }

    protected sealed override void OnDestroyed()
    {
        base.OnDestroyed();
        Button = null;
        TUIInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    protected virtual void OnButtonDeselected(ITUIButton button) { }

    protected virtual void OnButtonPressed(ITUIButton button) { }

    protected virtual void OnButtonReleased(ITUIButton button) { }

    protected virtual void OnButtonSelected(ITUIButton button) { }

    protected virtual void OnConfigurationUpdated(TavroUIConfiguration? config) { }
}
