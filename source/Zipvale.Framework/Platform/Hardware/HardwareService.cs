/*
 * Keeps one list of devices for each device interface, filled by the virtual Detect methods, which
 * a platform's subclass can override. The constructor runs all detections and then listens for
 * changes of displays and permissions, which repeat only the detection concerned and replace its
 * list. Keep and Find are the only ways into the dictionary, and they tie the key to the element
 * type of the list. Dispose ends the listening.
 */
using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Detects the devices of this machine and stores them by type.</summary>
public class HardwareService : IHardwareService, IDisposable
{
    /// <summary>Maps each device interface to the list of its devices, or to null when none was found.</summary>
    private readonly Dictionary<Type, object?> _devices = [];
    /// <summary>
    /// Still unset while the constructor detects devices, which is why the camera and microphone
    /// detections take the service as a parameter.
    /// </summary>
    private readonly IPermissionsService _permissions;
    private readonly DeviceType _deviceType = Device.Type;
    /// <summary>
    /// A negative amount is stored as 0, here and in the setter.
    /// </summary>
    private int _systemMemorySize = Math.Max(Device.MemoryMegabytes, 0);

    public HardwareService(IPermissionsService permissions)
    {
        ArgumentNullException.ThrowIfNull(permissions);
        // These calls reach the overrides of a subclass before its constructor body has run, so an
        // override must not rely on anything assigned there.
        Keep(DetectAccelerometers());
        Keep(DetectBatteries());
        Keep(DetectCameras(permissions));
        Keep(DetectCompasses());
        Keep(DetectDisplays());
        Keep(DetectGyroscopes());
        Keep(DetectMicrophones(permissions));
        Keep(DetectSpeakers());
        Keep(DetectStorage());
        Keep(DetectPhotoLibrary());
        // Listening starts after detection, so a handler finds every list already filled.
        Display.Updated += OnDisplaysUpdated;
        _permissions = permissions;
        _permissions.Updated += OnPermissionUpdated;
    }

    /// <summary>Raised when another display has become the first one. It has not been configured yet.</summary>
    public event Action<IDisplay>? PrimaryDisplayChanged;

    public string DeviceModel => Device.Model;

    public string DeviceName => Device.Name;

    public DeviceType DeviceType => _deviceType;

    public int SystemMemorySize
    {
        get => _systemMemorySize;
        set => _systemMemorySize = Math.Max(value, 0);
    }

    private static bool IsMobile => Device.Platform is RuntimePlatform.Android or RuntimePlatform.IPhone;

    /// <summary>
    /// The key is T and not the runtime type of the device: AddDevice&lt;IBattery&gt;(x) is found
    /// by GetDevice&lt;IBattery&gt;, but with T inferred as a concrete class it would not be.
    /// </summary>
    public void AddDevice<T>(T device)
        where T : class, IHardwareDevice
    {
        ArgumentNullException.ThrowIfNull(device);
        var devices = Find<T>() ?? [];
        // Stores the list even if it was there before, because Find may have returned null and the
        // list may be new.
        Keep(devices);
        if (!devices.Contains(device))
        {
            devices.Add(device);
        }
    }

    /// <summary>
    /// A negative index throws. An index past the end gives null, and so does an entry that is
    /// itself null: with two displays, index 2 returns null.
    /// </summary>
    public T? GetDevice<T>(int index = 0)
        where T : class, IHardwareDevice
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        return Find<T>() is { } devices && index < devices.Count ? devices[index] : null;
    }

    /// <summary>
    /// Hands out the stored list and not a copy, so devices added later appear in it until a new
    /// detection puts another list in its place.
    /// </summary>
    public IReadOnlyList<T?>? GetDevices<T>()
        where T : class, IHardwareDevice => Find<T>();

    public bool TryGetDevice<T>([NotNullWhen(true)] out T? device, int index = 0)
        where T : class, IHardwareDevice
    {
        device = GetDevice<T>(index);
        return device is not null;
    }

    /// <summary>Stops listening, and ends the displays' per-frame checks.</summary>
    public void Dispose()
    {
        // The static event would otherwise keep this service reachable and go on calling it.
        Display.Updated -= OnDisplaysUpdated;
        _permissions.Updated -= OnPermissionUpdated;
        foreach (var display in Find<IDisplay>() ?? [])
        {
            (display as IDisposable)?.Dispose();
        }

        GC.SuppressFinalize(this);
    }

    protected virtual List<IAccelerometer?>? DetectAccelerometers() =>
        Sensors.HasAccelerometer ? [new GenericAccelerometer()] : null;

    protected virtual List<IBattery?>? DetectBatteries() => IsMobile ? [new GenericBattery()] : null;

    protected virtual List<ICamera?>? DetectCameras(IPermissionsService permissions) => null;

    protected virtual List<ICompass?>? DetectCompasses() => IsMobile ? [new GenericCompass(Sensors.Compass)] : null;

    /// <summary>Reuses the objects of displays that are still connected, with their settings and listeners.</summary>
    protected virtual List<IDisplay?>? DetectDisplays()
    {
        var known = Find<IDisplay>()?.OfType<GenericDisplay>() ?? [];
        return
        [
            .. Display.All.Select(display =>
                display is null
                    ? null
                    : known.FirstOrDefault(old => old.Describes(display)) ?? new GenericDisplay(display)
            ),
        ];
    }

    protected virtual List<IGyroscope?>? DetectGyroscopes() =>
        Sensors.HasGyroscope ? [new GenericGyroscope(Sensors.Gyroscope)] : null;

    protected virtual List<IMicrophone?>? DetectMicrophones(IPermissionsService permissions) => null;

    protected virtual List<ISpeaker?>? DetectSpeakers() => [new GenericSpeaker()];

    /// <summary>
    /// Lists the drives in the order of the operating system, so index 0 is simply the first of
    /// them.
    /// </summary>
    protected virtual List<IStorage?>? DetectStorage() =>
        [.. DriveInfo.GetDrives().Select(static drive => new GenericStorage(drive))];

    protected virtual List<IPhotoLibrary?>? DetectPhotoLibrary() => [new GenericPhotoLibrary()];

    /// <summary>
    /// Raises the event only if the object in first place differs. With displays A and B, losing A
    /// makes B the first and notifies; losing B does not, because DetectDisplays returns the same
    /// object for A.
    /// </summary>
    private void OnDisplaysUpdated()
    {
        // Has to be read before Keep replaces the list.
        var before = GetDevice<IDisplay>();
        Keep(DetectDisplays());
        if (TryGetDevice<IDisplay>(out var primary) && primary != before)
        {
            Listeners.Notify(PrimaryDisplayChanged, primary);
        }
    }

    /// <summary>
    /// Repeats the detection whose result may depend on the permission; other permissions change
    /// nothing.
    /// </summary>
    private void OnPermissionUpdated(Permission permission)
    {
        ArgumentNullException.ThrowIfNull(permission);
        if (permission == _permissions.Camera)
        {
            Keep(DetectCameras(_permissions));
        }
        else if (permission == _permissions.Microphone)
        {
            Keep(DetectMicrophones(_permissions));
        }
    }

    /// <summary>
    /// A missing key and a stored null both give null. The cast holds because Keep stores nothing
    /// but a List&lt;T&gt; under typeof(T).
    /// </summary>
    private List<T?>? Find<T>()
        where T : class => (List<T?>?)_devices.GetValueOrDefault(typeof(T));

    /// <summary>
    /// T comes from the element type of the argument, so the result of DetectBatteries is stored
    /// under IBattery without naming it.
    /// </summary>
    private void Keep<T>(List<T?>? devices)
        where T : class => _devices[typeof(T)] = devices;
}
