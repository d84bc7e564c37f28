using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The operating system, reached through the device's plug-in classes.</summary>
public sealed class AndroidPlatformService : IPlatformService
{
    private JavaClass? _javaClass;

    public AndroidPlatformService()
    {
        CoreServices.Get<IHardwareService>()?.AddDevice<IStylus>(new AndroidStylus());
        if (Application.IsDevelopmentBuild)
        {
            AndroidStrictMode.SetThreadPolicyDetectAll();
            AndroidStrictMode.SetVmPolicyDetectAll();
        }

        ActivityTouchEventProxy.TouchCancelled -= OnTouchCancelled;
        ActivityTouchEventProxy.TouchCancelled += OnTouchCancelled;
    }

    public IUriHandler UriHandler { get; } = new DefaultUriHandler();

    public Version? Version
    {
        get
        {
            using var build = new JavaClass("android.os.Build$VERSION");
            return Version.TryParse(build.Get<string?>("RELEASE"), out var version) ? version : null;
        }
    }

    public OperatingSystemFamily Family => Device.Family;

    public string Name => Device.OperatingSystem;

    public RuntimePlatform Type => RuntimePlatform.Android;

    private JavaClass Platform => _javaClass ??= new JavaClass("com.tavro.platforms.android.AndroidPlatform");

    public INativeDialog CreateNativeDialog() => new AndroidNativeDialog();

    public bool IsInstalled(string id)
    {
        ArgumentNullException.ThrowIfNull(id);
        return Platform.Call<bool>("isInstalled", id);
    }

    public void OpenAppSettings() { }

    public INativeSpinner CreateNativeSpinner() => new AndroidNativeSpinner();

    public void LogNative(string tag, string message)
    {
        ArgumentNullException.ThrowIfNull(tag);
        ArgumentNullException.ThrowIfNull(message);
        Platform.Call("logNative", tag, message);
    }

    /// <summary>
    /// Deletes the saves and most other files of the program, and ends it. The engine's `OwnData` lists them.
    /// </summary>
    public void ClearData() => Platform.Call("clearData", Application.Identifier);

    public string GetExternalStorageDirectory() => Platform.Call<string>("GetExternalStorageDirectory");

    private static void OnTouchCancelled() => Log.Info("AndroidPlatformService: OnTouchCancelled");
}
