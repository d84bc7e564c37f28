using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes the main and the GUI camera zoom in while certain views are shown.</summary>
public sealed class SceneCameraSetup : DataAsset
{
    public const string Path = "Prefabs/Cameras/SceneCameraSetup";

    internal bool _respectSafeAreas = true;
    internal float _defaultCameraOrthographicSize = 384;

    /// <summary>On screens with exactly this aspect ratio, the cameras are not changed.</summary>
    internal float _minSupportAspectRatio = 1.3333334f;

    internal float _orthographicSize = 320;
    internal List<string> _sceneKeys = [];

    public static SceneCameraSetup? GetCameraSetup() => Resources.Load<SceneCameraSetup>(Path);

    public void RefreshCamerasForScene(string sceneKey)
    {
        if (!ShouldApplyCameraChanges())
        {
            return;
        }

        if (ContainsKeyForScene(sceneKey))
        {
            CameraManager.Instance.ChangeOrthographicSize(_orthographicSize);
        }
        else
        {
            ReloadDefaults();
        }
    }

    public void ReloadDefaults() => CameraManager.Instance.ChangeOrthographicSize(_defaultCameraOrthographicSize);

    public bool ShouldApplyCameraChanges() =>
        _respectSafeAreas && MathF.Abs((float)Screen.Width / Screen.Height - _minSupportAspectRatio) > float.Epsilon;

    public bool ContainsKeyForScene(string sceneKey) => _sceneKeys.Contains(sceneKey);
}
