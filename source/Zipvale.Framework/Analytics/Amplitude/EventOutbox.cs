/*
 * Holds events in memory, oldest first, and reloads them from the file at construction. Add and
 * Remove only mark the list as changed; WriteWhenDue leaves the writing to AutoSave, while Write
 * does it at once. File errors are logged and the queue goes on in memory.
 */
using System.Text;
using System.Text.Json;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The queue of the newest unsent events, each a line of JSON, kept in a file between runs.</summary>
internal sealed class EventOutbox
{
    private const int Capacity = 1000;

    private readonly string _path = Path.Combine(Application.DataFolder, "analytics-events.jsonl");
    private readonly List<string> _events = [];
    private readonly AutoSave _autoSave;

    public EventOutbox()
    {
        _autoSave = new AutoSave(() => SafeFile.WriteLater(Serialize(), _path), ReportFailure);
        try
        {
            // Unreadable lines are dropped before counting, so 1200 whole lines leave the last
            // 1000.
            _events.AddRange(File.Exists(_path) ? File.ReadLines(_path).Where(IsWhole).TakeLast(Capacity) : []);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailure(exception);
        }
    }

    public int Count => _events.Count;

    public void Add(string line)
    {
        // A full queue gives up its oldest event, so the list never exceeds Capacity.
        if (_events.Count == Capacity)
        {
            _events.RemoveAt(0);
        }

        _events.Add(line);
        _autoSave.IsChanged = true;
    }

    /// <summary>
    /// Returns a new list, which stays unchanged when events are added or removed later.
    /// </summary>
    public List<string> Oldest(int count) => _events.GetRange(0, Math.Min(count, Count));

    public void Remove(List<string> lines)
    {
        // Matches by text, not position, so lines that Add has pushed out meanwhile are simply not
        // found.
        lines.ForEach(line => _events.Remove(line));
        _autoSave.IsChanged = true;
    }

    public void WriteWhenDue() => _autoSave.Update();

    /// <summary>Blocks until the file is written.</summary>
    public void Write()
    {
        _autoSave.Finish();
        try
        {
            if (_autoSave.IsChanged)
            {
                SafeFile.WriteBytes(_path, Serialize());
                // Reached only after a successful write; otherwise the flag stays set and a later
                // Write tries again.
                _autoSave.IsChanged = false;
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            ReportFailure(exception);
        }
    }

    private static bool IsWhole(string line)
    {
        try
        {
            using var document = JsonDocument.Parse(line);
            return document.RootElement is { ValueKind: JsonValueKind.Object } root
                && root.TryGetProperty("insert_id", out _);
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static void ReportFailure(Exception exception) =>
        Zazoriv.LogWarning(nameof(EventOutbox), $"Waiting events cannot be kept: {exception.Message}");

    /// <summary>
    /// An event must hold no raw line break, or it would be read back as two lines.
    /// </summary>
    private byte[] Serialize() => Encoding.UTF8.GetBytes(string.Join('\n', _events));
}
