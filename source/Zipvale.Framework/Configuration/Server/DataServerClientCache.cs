using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps the server's signed answers on disk, one file for each document, country and region. Callers must verify
/// the signature: the files may have been edited.
/// </summary>
public sealed class DataServerClientCache
{
    private const string Tag = nameof(DataServerClientCache);
    private const string Extension = ".json";
    private const int LongestFolderName = 60;

    private static readonly EnumerationOptions s_allReadable = new()
    {
        RecurseSubdirectories = true,
        IgnoreInaccessible = true,
    };

    private readonly string _path;
    private readonly DataServerClientLocale _locale;

    /// <summary>
    /// For each file, the number of the answer in it, so that an older answer never replaces a newer one. Locked while
    /// files are written or refused.
    /// </summary>
    private readonly Dictionary<string, int> _written = [];
    private int _lastAnswer;

    /// <summary>
    /// The documents that configurations could not use in this run. They must not reach the next start, although a
    /// configuration examines a document only when it is new.
    /// </summary>
    private readonly HashSet<string> _refused = [];

    /// <summary>An in-memory cache of what was read or written in this run.</summary>
    private readonly Dictionary<string, string> _cached = [];

    public DataServerClientCache(string path, DataServerClientLocale locale)
    {
        ArgumentException.ThrowIfNullOrEmpty(path);
        ArgumentNullException.ThrowIfNull(locale);
        _path = Path.GetFullPath(path);
        _locale = locale;
        Create(path);
    }

    /// <summary>The path of a document's file; null for a key that leads out of the cache's folder.</summary>
    public string? GetFilePath(string key)
    {
        if (string.IsNullOrEmpty(key))
        {
            return null;
        }

        // Country and region come from an unsigned part of the answer, so they could contain any path.
        var path = Path.GetFullPath(
            Path.Combine(
                FolderOf(key),
                FolderName(_locale.CountryCode),
                FolderName(_locale.RegionCode),
                Path.ChangeExtension(key, Extension)
            )
        );
        return path.StartsWith(_path + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }

    /// <summary>Where earlier versions of the program kept the answer.</summary>
    public string GetLegacyFilePath(string key) => Path.Combine(_path, key);

    /// <summary>The signed answer as it came; empty when there is none.</summary>
    public string Read(string key) =>
        _cached.TryGetValue(key, out var known) ? known
        : ReadFile(key) is { } text ? _cached[key] = text
        : "";

    /// <summary>Keeps an answer on disk, or only for this run if the disk is full.</summary>
    public void Write(string key, string content) => Keep(key, content)();

    /// <summary>
    /// Keeps an answer for this run, and returns an action that writes it to disk, unless it has been refused by then.
    /// The action can run on any thread.
    /// </summary>
    internal Action Keep(string key, string content)
    {
        _cached[key] = content;
        var path = GetFilePath(key);
        var hardware = CoreServices.Get<IHardwareService>();
        var answer = ++_lastAnswer;
        return () =>
        {
            var bytes = Encoding.UTF8.GetBytes(content);
            if (path is null || hardware is null || bytes.Length >= GetAvailableFreeSpace(hardware))
            {
                return;
            }

            try
            {
                lock (_written)
                {
                    if (!_refused.Contains(content) && answer > _written.GetValueOrDefault(path))
                    {
                        _written[path] = answer;
                        DeleteFile(GetLegacyFilePath(key));
                        if (!File.Exists(path) || File.ReadAllText(path) != content)
                        {
                            SafeFile.WriteBytes(path, bytes);
                        }
                    }
                }
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Zazoriv.LogError(Tag, $"Unable to save config to disk: {exception}");
            }
        };
    }

    /// <summary>
    /// Keeps the current document from the next start. The file stays if it still holds an earlier one, the last good.
    /// </summary>
    internal void Refuse(string key)
    {
        var document = Read(key);
        lock (_written)
        {
            _refused.Add(document);
            if (ReadFile(key) == document)
            {
                Delete(key);
            }
        }
    }

    /// <summary>Deletes the file. Content that was read or written in this run stays in memory.</summary>
    public void Delete(string key)
    {
        if (GetFilePath(key) is not { } path)
        {
            Log.Error($"Unable to delete config from disk. Key: {key}");
            return;
        }

        try
        {
            DeleteFile(GetLegacyFilePath(key));
            DeleteFile(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogException(new IOException($"Unable to delete config from disk: {exception}"));
        }
    }

    /// <summary>Removes all files.</summary>
    public void Delete()
    {
        try
        {
            if (Directory.Exists(_path))
            {
                Directory.Delete(_path, recursive: true);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>The files of a document for all countries and regions.</summary>
    public List<string> GetAllFilePaths(string key)
    {
        var folder = FolderOf(key);
        return Directory.Exists(folder) ? [.. Directory.EnumerateFiles(folder, "*" + Extension, s_allReadable)] : [];
    }

    /// <summary>The countries for which there is a file of the document.</summary>
    public List<string> GetUsedCountryCodes(string key) =>
        [
            .. GetAllFilePaths(key)
                .Select(path => Path.GetRelativePath(FolderOf(key), path).Split(Path.DirectorySeparatorChar)[0]),
        ];

    public static void Create(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            const int BytesPerMegabyte = 1024 * 1024;
            const string Message = "Could not create new directory.";
            var megabytes = AvailableFreeSpace() / BytesPerMegabyte;
            LogException(
                new IOException(
                    megabytes <= 5 ? $"{Message} Available disk space: {megabytes} MB." : Message,
                    exception
                )
            );
        }
    }

    /// <summary>In bytes; -1 when no storage is known.</summary>
    public static long GetAvailableFreeSpace(IHardwareService service)
    {
        ArgumentNullException.ThrowIfNull(service);
        return service.FreeSpace() ?? -1;
    }

    public static void LogException(Exception exception) => Zazoriv.LogException(Tag, exception);

    private string? ReadFile(string key)
    {
        try
        {
            return
                GetFilePath(key) is { } path
                && File.Exists(path)
                && new FileInfo(path).Length <= DataServerClient.MaxAnswerLength
                ? File.ReadAllText(path)
                : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogException(new IOException($"Unable to read config from disk: {exception}"));
            return null;
        }
    }

    private static void DeleteFile(string path)
    {
        if (File.Exists(path))
        {
            File.Delete(path);
        }
    }

    private static long AvailableFreeSpace() => CoreServices.Get<IHardwareService>().FreeSpace() ?? -1;

    private string FolderOf(string key) => Path.Combine(_path, Application.Version, key);

    /// <summary>Converts any text into a valid folder name.</summary>
    private static string FolderName(string code)
    {
        var name = new StringBuilder();
        foreach (var letter in code.AsSpan(0, Math.Min(code.Length, LongestFolderName)))
        {
            name.Append(char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '\'' ? letter : '_');
        }

        return name.ToString().Trim() is { Length: > 0 } trimmed ? trimmed : CountryCodes.Unknown;
    }
}
