/*
 * Answers every storage call at once without keeping anything: loads hand back the caller's
 * default, even right after a save with the same key.
 */
namespace Zipvale.Framework;

/// <summary>For devices without a cloud storage of their own: accepts everything and stores nothing.</summary>
public sealed class DefaultCloudStorageService : ICloudStorageService
{
    public void Init() { }

    /// <summary>
    /// True means only that nothing failed, not that any value was transferred.
    /// </summary>
    public bool Sync() => true;

    public bool ContainsKey(string key) => false;

    public void Save(string key, bool value) { }

    public void Save(string key, int value) { }

    public void Save(string key, float value) { }

    public void Save(string key, string value) { }

    public bool Load(string key, bool defaultValue) => defaultValue;

    public int Load(string key, int defaultValue) => defaultValue;

    public float Load(string key, float defaultValue) => defaultValue;

    public string Load(string key, string defaultValue) => defaultValue;

    public void ClearCloudAccount() { }

    /// <summary>
    /// Reports available although ContainsKey finds nothing.
    /// </summary>
    public bool IsCloudAvailable() => true;
}
