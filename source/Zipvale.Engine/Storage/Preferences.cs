using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Zipvale.Engine;

/// <summary>
/// Small values kept between runs, by key. Each has one type, and is treated as missing if it is read as another type.
/// </summary>
public static class Preferences
{
    private const string FileName = "preferences.json";
    private static readonly JsonWriterOptions s_format = new()
    {
        Indented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private static readonly SortedDictionary<string, object> s_values = new(StringComparer.Ordinal);
    private static readonly AutoSave s_autoSave = new(WriteLater, ReportFailure);
    private static string? s_path;

    public static bool Has(string key) => s_values.ContainsKey(key);

    /// <summary>Returns a value of any type, or null.</summary>
    public static object? Find(string key) => s_values.GetValueOrDefault(key);

    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);

    public static string GetText(string key, string fallback = "") => Get(key, fallback);

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetText(string key, string value) => Set(key, value);

    /// <summary>Sets an int, a float or a text.</summary>
    /// <exception cref="ArgumentException">The value has another type.</exception>
    public static void Set<T>(string key, T value)
        where T : notnull
    {
        if (value is not (int or float or string))
        {
            throw new ArgumentException($"The preferences cannot keep a {value.GetType()}.");
        }

        if (!s_values.TryGetValue(key, out var old) || !value.Equals(old))
        {
            s_values[key] = value;
            s_autoSave.IsChanged = true;
        }
    }

    public static void Delete(string key) => s_autoSave.IsChanged |= s_values.Remove(key);

    public static void DeleteAll()
    {
        s_autoSave.IsChanged |= s_values.Count > 0;
        s_values.Clear();
    }

    /// <summary>
    /// Writes what has changed, and waits for the disk. The engine does this itself when the game is minimised or ends,
    /// and on a worker thread soon after every change. What cannot be written now stays in memory and is tried again.
    /// </summary>
    public static void Flush()
    {
        DeviceBackup.Flush();
        s_autoSave.Finish();
        if (!s_autoSave.IsChanged || s_path is null)
        {
            return;
        }

        try
        {
            var bytes = Serialize();
            SafeFile.WriteBytes(s_path, bytes);
            SafeFile.WriteBytes(BackupOf(s_path), bytes);
            s_autoSave.IsChanged = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailure(exception);
        }
    }

    internal static void WriteWhenDue()
    {
        s_autoSave.Update();
        DeviceBackup.WriteWhenDue();
    }

    /// <summary>Loads the preferences from a folder, and saves them there from now on; null = in memory only.</summary>
    /// <exception cref="StartFailure">The file exists but cannot be opened, and may be intact.</exception>
    internal static void Open(string? folder)
    {
        s_autoSave.Finish();
        s_autoSave.IsChanged = false;
        s_values.Clear();
        s_path = folder is null ? null : Path.Combine(folder, FileName);
        DeviceBackup.Open(folder);
        if (s_path is not { } path || TryRead(path))
        {
            return;
        }

        var isRestored = s_autoSave.IsChanged = TryRead(BackupOf(path));
        try
        {
            string[] unread = isRestored ? [path] : [path, BackupOf(path)];
            var places = string.Join(" and ", unread.Where(File.Exists).Select(SafeFile.SetAside));
            if (places.Length > 0)
            {
                var outcome = isRestored ? "come from their backup" : "begin anew";
                Log.Error($"The preferences were damaged and {outcome}; the old ones are now in {places}.");
                if (!isRestored)
                {
                    DeviceBackup.Restore();
                }
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            s_path = null;
            Log.Error($"The preferences in {path} can be neither read nor moved, so this run keeps none.");
        }
    }

    private static string BackupOf(string path) => Path.ChangeExtension(path, ".backup.json");

    private static bool TryRead(string path)
    {
        if (!File.Exists(path))
        {
            return false;
        }

        try
        {
            Parse(File.ReadAllBytes(path));
            return true;
        }
        catch (Exception exception)
            when (exception is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            s_values.Clear();
            return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The saved progress cannot be opened: {exception.Message}");
        }
    }

    private static Task WriteLater() =>
        s_path is null ? Task.CompletedTask : SafeFile.WriteLater(Serialize(), s_path, BackupOf(s_path));

    private static void ReportFailure(Exception exception) =>
        Log.Error($"The preferences could not be written: {exception.Message}");

    private static T Get<T>(string key, T fallback) => s_values.GetValueOrDefault(key) is T value ? value : fallback;

    /// <summary>Returns JSON with a section for each type, since a whole number could be an int or a float.</summary>
    private static byte[] Serialize()
    {
        var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, s_format))
        {
            writer.WriteStartObject();
            WriteSection<int>(writer, "int", static (writer, key, value) => writer.WriteNumber(key, value));
            WriteSection<float>(writer, "float", WriteFloat);
            WriteSection<string>(writer, "text", static (writer, key, value) => writer.WriteString(key, value));
            writer.WriteEndObject();
        }

        return stream.ToArray();
    }

    private static void WriteSection<T>(Utf8JsonWriter writer, string name, Action<Utf8JsonWriter, string, T> write)
    {
        writer.WriteStartObject(name);
        foreach (var (key, value) in s_values)
        {
            if (value is T typed)
            {
                write(writer, key, typed);
            }
        }

        writer.WriteEndObject();
    }

    private static void WriteFloat(Utf8JsonWriter writer, string key, float value)
    {
        if (float.IsFinite(value))
        {
            writer.WriteNumber(key, value);
        }
        else
        {
            writer.WriteString(key, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    private static void Parse(byte[] bytes)
    {
        using var document = JsonDocument.Parse(bytes);
        foreach (var entry in document.RootElement.GetProperty("int").EnumerateObject())
        {
            s_values[entry.Name] = entry.Value.GetInt32();
        }

        foreach (var entry in document.RootElement.GetProperty("float").EnumerateObject())
        {
            s_values[entry.Name] =
                entry.Value.ValueKind == JsonValueKind.String
                    ? float.Parse(entry.Value.GetString()!, CultureInfo.InvariantCulture)
                    : entry.Value.GetSingle();
        }

        foreach (var entry in document.RootElement.GetProperty("text").EnumerateObject())
        {
            s_values[entry.Name] = entry.Value.GetString() ?? "";
        }
    }
}
