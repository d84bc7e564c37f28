using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Where the flow graph lies, where it begins, and what stands before and behind its views.</summary>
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

    /// <summary>Template of what covers a change with loading.</summary>
    public LoadingScreen? LoadingScreen => _loadingScreen;

    /// <summary>Template of what stands behind popups.</summary>
    public SceneObject? Overlay => _overlay;

    public bool IsCloudSyncOnSceneChangeEnabled => _isCloudSyncOnSceneChangeEnabled;
}
