namespace Zipvale.Engine;

/// <summary>Records the events of a run for its report. Nothing is recorded unless a report was requested.</summary>
public static class Journal
{
    internal static bool IsKept { get; set; }

    internal static List<(int Frame, string Key)> Views { get; } = [];

    /// <summary>Addresses that were opened in the browser.</summary>
    internal static List<string> Addresses { get; } = [];

    public static void NoteView(string key)
    {
        if (IsKept)
        {
            Views.Add((Time.FrameCount, key));
        }
    }

    internal static void NoteAddress(string address)
    {
        if (IsKept)
        {
            Addresses.Add(address);
        }
    }
}
