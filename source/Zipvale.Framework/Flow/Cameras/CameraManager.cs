using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Registers the program's cameras by name, creates the two that last for the whole run, and fits all to the screen.
/// </summary>
public sealed class CameraManager : Component
{
    private const string MainCameraName = "MainCamera";
    private const string GUICameraName = "GUICamera";
    private const string TemplateFolder = "Prefabs/Cameras/";

    private static CameraManager? s_instance;

    private readonly Dictionary<string, Camera> _cameras = [];
    private readonly CameraSizeCalculator _cameraResizer = new();
    private (int, int) _screenSize;

    /// <summary>The size that code has set, which is kept when the window changes.</summary>
    private float? _orthographicSize;

    public event Action? PreCreate;
    public event Action? PostCreate;
    public event Action? PreDestroy;
    public event Action? PostDestroy;

    public static event Action? OnOrthograpicCameraSizeChanged;

    public static CameraManager Instance
    {
        get
        {
            Init();
            return s_instance!;
        }
    }

    /// <summary>Unlike <see cref="Instance"/>, this does not create the instance.</summary>
    public static bool IsInstanceNull => s_instance == null;

    public Camera? MainCamera { get; set; }

    /// <summary>The camera sizes for certain views, if there are any.</summary>
    public SceneCameraSetup? CameraSetup { get; set; }

    public Camera? GUICamera => this[GUICameraName];

    public List<string> RegisteredKeys => [.. _cameras.Keys];

    /// <summary>Returns a registered camera; logs an error and returns null if there is none with that name.</summary>
    public Camera? this[string name]
    {
        get
        {
            if (_cameras.TryGetValue(name, out var camera) && camera != null)
            {
                return camera;
            }

            Log.Error("Camera is not registered", this);
            return null;
        }
    }

    public static void Init()
    {
        if (IsInstanceNull)
        {
            new SceneObject(nameof(CameraManager), typeof(CameraManager)).KeepAcrossScenes();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstanceNull)
        {
            Log.Warning("CameraManager has already been initialized.", this);
            return;
        }

        s_instance = this;
        CameraSetup = SceneCameraSetup.GetCameraSetup();
        _cameraResizer.CalculateAspect();
        PreCreate?.Invoke();
        MainCamera = CreateCamera(MainCameraName);
        CreateCamera(GUICameraName);
        PostCreate?.Invoke();
        RecalculateAspect();
    }

    protected override void Update()
    {
        base.Update();
        if (_screenSize != (Screen.Width, Screen.Height))
        {
            FitCameras();
            if (_orthographicSize is { } size)
            {
                ChangeOrthographicSize(size);
            }
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(s_instance, this))
        {
            PreDestroy?.Invoke();
            s_instance = null;
            PostDestroy?.Invoke();
        }
    }

    /// <summary>Registers a camera, unless the name stands for another one that still exists.</summary>
    public void RegisterCamera(string? cameraName, Camera camera, bool applyAspect)
    {
        if (string.IsNullOrEmpty(cameraName))
        {
            Log.Error("Cannot register a camera with a null or empty string name.", this);
        }
        else if (_cameras.GetValueOrDefault(cameraName) != null)
        {
            Log.Error("Camera with this name already exists!", this);
        }
        else
        {
            if (applyAspect)
            {
                ApplyAspect(camera);
            }

            _cameras[cameraName] = camera;
        }
    }

    public void UnregisterCamera(string cameraName)
    {
        if (!_cameras.Remove(cameraName))
        {
            Log.Warning("Camera already removed!", this);
        }
    }

    /// <summary>Removes a name if it stands for this camera. Returns whether it did.</summary>
    internal bool UnregisterCamera(string cameraName, Camera camera) =>
        _cameras.TryGetValue(cameraName, out var registered)
        && ReferenceEquals(registered, camera)
        && _cameras.Remove(cameraName);

    public void ApplyAspect(Camera camera) => _cameraResizer.ApplyAspect(camera);

    /// <summary>
    /// Fits every registered camera to the screen as it is now. Where that determines the orthographic size, it
    /// replaces the one of <see cref="ChangeOrthographicSize"/>.
    /// </summary>
    public void RecalculateAspect()
    {
        FitCameras();
        if (_cameraResizer.OrthographicSize is not null)
        {
            _orthographicSize = null;
        }
    }

    private void FitCameras()
    {
        _screenSize = (Screen.Width, Screen.Height);
        _cameraResizer.CalculateAspect();
        foreach (var camera in LivingCameras())
        {
            ApplyAspect(camera);
        }
    }

    /// <summary>Sets the orthographic size (half the visible height) of the main and the GUI camera.</summary>
    public void ChangeOrthographicSize(float size)
    {
        _orthographicSize = size;
        foreach (var camera in new[] { MainCamera, GUICamera })
        {
            if (camera != null)
            {
                camera.OrthographicSize = size;
            }
        }

        OnOrthograpicCameraSizeChanged?.Invoke();
    }

    public void SetAllCamerasEnabled(bool isEnabled, List<string>? excludedKeys = null)
    {
        foreach (var (name, camera) in _cameras)
        {
            if (camera != null && excludedKeys?.Contains(name) != true)
            {
                camera.IsEnabled = isEnabled;
            }
        }
    }

    internal IEnumerable<Camera> LivingCameras() => _cameras.Values.Where(static camera => camera != null);

    private Camera? CreateCamera(string name)
    {
        var template = Resources.Load<Camera>(TemplateFolder + name);
        if (template == null)
        {
            Log.Error($"There is no camera template {TemplateFolder}{name}.", this);
            return null;
        }

        var camera = SceneObject.Copy(template);
        camera.SceneObject.KeepAcrossScenes();
        RegisterCamera(name, camera, applyAspect: true);
        return camera;
    }
}
