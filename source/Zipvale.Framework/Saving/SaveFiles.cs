using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The signed save file on disk and its backup, which takes its place when it is missing or damaged.</summary>
internal static class SaveFiles
{
    private static string FilePath =>
        Path.Combine(
            Application.DataFolder,
            "files",
            SaveManager.SaveFileDirectoryName,
            SaveManager.EncryptedSaveFileName + SaveManager.SignedSaveFileExtension
        );

    private static string BackupPath => Path.ChangeExtension(FilePath, SaveManager.SignedSaveFileBackupExtension);

    /// <summary>
    /// Returns the save file, if necessary restored from its backup. Returns a new one when both are missing or contain
    /// no JSON object. Otherwise returns null and leaves both as they are, because neither can be trusted.
    /// </summary>
    public static SignedSaveFile? Load()
    {
        var file = Load(FilePath);
        if (file is { IsTrusted: true })
        {
            return file;
        }

        var backup = Load(BackupPath);
        if (backup is not { IsTrusted: true })
        {
            return file is not null && backup is not null && TryBeginAnew(file) ? file : null;
        }

        file = Create(FilePath);
        file.SetSignedData(backup.Data ?? []);
        TryWrite(() => file.Save());
        return file;
    }

    /// <summary>Writes the file and its backup, and reports errors. False when the file could not be written.</summary>
    public static bool TryWrite(SignedSaveFile? file)
    {
        if (file is null)
        {
            ReportFailedWrite(new IOException("There is no signed save file."));
            return false;
        }

        if (!TryWrite(() => file.Save()))
        {
            return false;
        }

        TryWrite(() => SafeFile.WriteBytes(BackupPath, File.ReadAllBytes(FilePath)));
        return true;
    }

    /// <summary>Writes the file and then its backup on a worker thread.</summary>
    public static Task WriteLater(SignedSaveFile file) => SafeFile.WriteLater(file.ToBytes(), FilePath, BackupPath);

    public static void ReportFailedWrite(Exception exception) =>
        Report(SavingTelemetryEventType.SaveFileWriteException, exception);

    /// <summary>
    /// Renames damaged files, and writes a new one that has the mark of the loss; returns false when they cannot be renamed.
    /// </summary>
    private static bool TryBeginAnew(SignedSaveFile newFile)
    {
        string[] damaged = [.. new[] { FilePath, BackupPath }.Where(File.Exists)];
        if (damaged.Length == 0)
        {
            return true;
        }

        try
        {
            var places = string.Join(" and ", damaged.Select(SafeFile.SetAside));
            Log.Error($"The save file was damaged and begins anew; what was there is now in {places}.");
            newFile.Save(SaveManager.SecureValuesAreLostKey, bool.TrueString);
            TryWrite(() => newFile.Save());
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Report(SavingTelemetryEventType.SaveFileReadException, exception);
            return false;
        }
    }

    private static SignedSaveFile Create(string path) => new(path, [Device.UniqueIdentifier]);

    private static SignedSaveFile? Load(string path)
    {
        try
        {
            var file = Create(path);
            file.Load();
            return file;
        }
        catch (InvalidSignatureException exception)
        {
            SaveManagerTelemetry.LogException(SaveManager.SignedSaveFileDebugTag, exception);
        }
        catch (IOException exception)
        {
            Report(SavingTelemetryEventType.SaveFileReadException, exception);
        }

        return null;
    }

    private static bool TryWrite(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailedWrite(exception);
            return false;
        }
    }

    private static void Report(SavingTelemetryEventType type, Exception exception) =>
        SaveManagerTelemetry.LogException(SaveManager.SignedSaveFileDebugTag, type, exception);
}
