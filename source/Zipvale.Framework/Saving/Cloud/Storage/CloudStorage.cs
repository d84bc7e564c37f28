/*
 * Passes each call unchanged to one DefaultCloudStorageService, which it creates itself and keeps
 * for its lifetime. It adds no checks, state or error handling, so what callers see is decided
 * entirely by that service.
 */
namespace Zipvale.Framework;

/// <summary>The cloud storage of the device's platform. None of the supported platforms has one.</summary>
public sealed class CloudStorage : ICloudStorageService
{
    /// <summary>
    /// A platform with its own storage would be connected here; the members below rely only on the
    /// methods that ICloudStorageService callers use.
    /// </summary>
    private readonly DefaultCloudStorageService _service = new();

    public void Init() => _service.Init();

    public bool Sync() => _service.Sync();

    public bool ContainsKey(string key) => _service.ContainsKey(key);

    public void Save(string key, bool value) => _service.Save(key, value);

    public void Save(string key, int value) => _service.Save(key, value);

    public void Save(string key, float value) => _service.Save(key, value);

    public void Save(string key, string value) => _service.Save(key, value);

    public bool Load(string key, bool defaultValue) => _service.Load(key, defaultValue);

    public int Load(string key, int defaultValue) => _service.Load(key, defaultValue);

    public float Load(string key, float defaultValue) => _service.Load(key, defaultValue);

    public string Load(string key, string defaultValue) => _service.Load(key, defaultValue);

    public void ClearCloudAccount() => _service.ClearCloudAccount();

    public bool IsCloudAvailable() => _service.IsCloudAvailable();
}
