using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Moves an older version's save file into the signed one. This does not happen at start-up: other code has to call it.
/// </summary>
public sealed partial class SaveManager
{
    public static bool UseUniqueIdentifierInEncryption => true;

    /// <summary>The older file with its values read, or null when there is none.</summary>
    public static EncryptedSaveFile? LoadEncryptedSaveFile()
    {
        string?[] folders =
            Device.Platform == RuntimePlatform.Android
                ? [AndroidFileStorage.InternalFilesPath, AndroidFileStorage.ExternalFilesPath]
                : [Application.DataFolder];
        var isThere = folders
            .Where(static folder => !string.IsNullOrEmpty(folder))
            .Select(static folder =>
                Path.Combine(folder!, SaveFileDirectoryName, EncryptedSaveFileName + EncryptedSaveFile.Extension)
            )
            .Any(static path => AndroidFileStorage.FileExists(path) || File.Exists(path));
        if (!isThere)
        {
            return null;
        }

        var file = new EncryptedSaveFile(SaveFileDirectoryName, EncryptedSaveFileName);
        file.Load();
        return file;
    }

    /// <summary>
    /// Copies the values that the destination lacks from the source, and deletes the source once they were read back from
    /// the disk. Values that the destination already has are newer and stay, so call this before defaults are saved. A
    /// source without values, such as a damaged one, changes nothing and is not deleted. If the player's account has been
    /// read before, it gets each of these values only when that next changes.
    /// </summary>
    /// <param name="source">See <see cref="LoadEncryptedSaveFile"/>.</param>
    /// <param name="destination">
    /// For the store's own file, whether the store is running or not: a new <see cref="SignedSaveFile"/> with the salt
    /// <see cref="Device.UniqueIdentifier"/> and the path "SaveManager/appSaveFile.ssf" in
    /// <see cref="AndroidFileStorage.InternalFilesPath"/>.
    /// </param>
    public static void AttemptFileFormatUpgrade(EncryptedSaveFile? source, SignedSaveFile? destination)
    {
        if (source is null)
        {
            return;
        }

        if (destination is not null && source.CopyData() is { Count: > 0 } values && TryMerge(destination, values))
        {
            SaveManagerTelemetry.LogEvent(SignedSaveFileDebugTag, SavingTelemetryEventType.ModuleUpdateSuccess);
            if (!IsInstanceNull)
            {
                Instance.TakeOver(destination, values);
            }

            source.Delete();
        }
        else
        {
            SaveManagerTelemetry.LogEvent(SignedSaveFileDebugTag, SavingTelemetryEventType.ModuleUpdateFailure);
        }
    }

    /// <summary>Without this, the store would overwrite the file with what it has in memory.</summary>
    private void TakeOver(SignedSaveFile file, Hashtable values)
    {
        if (_secureFile is null || Path.GetFullPath(_secureFile.FilePath) != Path.GetFullPath(file.FilePath))
        {
            return;
        }

        foreach (var (key, value) in values)
        {
            if (!_secureFile.ContainsKey(key))
            {
                _secureFile.Save(key, value);
            }
        }

        WriteFile();
    }

    private static bool TryMerge(SignedSaveFile destination, Hashtable values)
    {
        var before = new Hashtable(destination.Data ?? []);
        try
        {
            SafeFile.FinishWrites();
            if (!destination.IsTrusted)
            {
                // A new object does not know yet what the file holds.
                destination.Load();
            }

            var merged = new Hashtable(values);
            foreach (var (key, value) in destination.Data ?? [])
            {
                merged[key] = value;
            }

            destination.SetSignedData(merged);
            destination.Save();
            destination.Load();
            return values.Keys.All(destination.ContainsKey);
        }
        catch (Exception exception) when (exception is IOException or InvalidSignatureException)
        {
            destination.SetSignedData(before);
            SaveManagerTelemetry.LogException(
                SignedSaveFileDebugTag,
                SavingTelemetryEventType.ModuleUpdateFailure,
                exception
            );
            return false;
        }
    }
}
