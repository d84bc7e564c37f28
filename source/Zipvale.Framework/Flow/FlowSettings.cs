using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The flow graph's files and first view, and the templates of the loading screen and the popup overlay.
/// </summary>
public sealed class FlowSettings : ModuleSettings
{
    internal string _flowResourcePath = "XML/Flow";
    internal string _flowOverridesResourcePath = "XML/FlowOverrides";
    internal PlatformSpecificString _initialViewKey = new("SPLASH");
    internal LoadingScreen? _loadingScreen;
    internal SceneObject? _overlay;
    internal bool _isCloudSyncOnSceneChangeEnabled = true;

    public string FlowResourcePath => _flowResourcePath;

    public string FlowOverridesResourcePath => _flowOverridesResourcePath;

    public string? InitialViewKey => _initialViewKey.Value;

    /// <summary>Template of the loading screen.</summary>
    public LoadingScreen? LoadingScreen => _loadingScreen;

    /// <summary>Template of the overlay behind popups.</summary>
    public SceneObject? Overlay => _overlay;

    public bool IsCloudSyncOnSceneChangeEnabled => _isCloudSyncOnSceneChangeEnabled;
}
