using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class TUIModuleSettings : ModuleSettings
{
    internal SceneObject? _defaultEventSystemTemplate;

    /// <summary>
    /// The template of the default event system. Its controller must not register itself on creation.
    /// </summary>
    public SceneObject? DefaultEventSystemTemplate => _defaultEventSystemTemplate;
}

/// <summary>Makes the event system that serves canvases while no screen has one of its own.</summary>
public sealed class TUIModuleInitializer : ModuleInitializer<TUIModuleSettings>
{
    private IInputSystemController? _defaultEventSystemController;

    protected override void InitializeModule()
    {
        if (Settings.DefaultEventSystemTemplate != null)
        {
            var eventSystem = SceneObject.Copy(Settings.DefaultEventSystemTemplate);
            eventSystem.KeepAcrossScenes();
            _defaultEventSystemController = eventSystem.GetComponent<IInputSystemController>();
            InputSystemHandler.RegisterDefaultSystem(_defaultEventSystemController);
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;
}
