namespace Zipvale.Framework;

/// <summary>A named list in a configuration document. Kept for other games.</summary>
public sealed class TitledList
{
    public TitledList(string? name, ArrayList? entries)
    {
        Name = name ?? "";
        Entries = entries ?? [];
    }

    public TitledList(Hashtable table)
    {
        Name = table["Name"] as string ?? "";
        Entries = table["Entries"] as ArrayList;
    }

    public string Name { get; set; }

    /// <summary>Null when the document has no list.</summary>
    public ArrayList? Entries { get; set; }
}
