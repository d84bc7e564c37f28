using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Creates the cameras that last for the whole run, and the overlays on top of everything.</summary>
public sealed class CamerasInitializer : ModuleInitializer<CamerasSettings>
{
    protected override void InitializeModule()
    {
        CameraManager.Init();
        if (Settings.IsOverlayEnabled)
        {
            InitializerUtility.KeepAcrossSceneLoads(InitializerUtility.Instantiate(Settings.OverlayPrefabs));
        }

        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CameraManager.IsInstanceNull;
}

public sealed class CamerasSettings : ModuleSettings
{
    internal bool _isOverlayEnabled = true;

    /// <summary>Templates of the overlays, such as the outline of a notch.</summary>
    internal SceneObject?[] _overlayTemplates = [];

    public bool IsOverlayEnabled => _isOverlayEnabled;

    public SceneObject?[] OverlayPrefabs => _overlayTemplates;
}
