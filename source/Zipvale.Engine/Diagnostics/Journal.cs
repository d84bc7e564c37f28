namespace Zipvale.Engine;

/// <summary>What happened during a run, for its report. Nothing is kept unless a report is wanted.</summary>
public static class Journal
{
    internal static bool IsKept { get; set; }

    internal static List<(int Frame, string Key)> Views { get; } = [];

    /// <summary>Addresses that were handed to the browser.</summary>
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
