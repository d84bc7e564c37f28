using System.Text;

namespace Zipvale.Framework;

/// <summary>The credits, as one text from a tree of named lists.</summary>
public sealed class CreditsConfiguration : FilterableConfiguration
{
    public override string Key => "Credits";

    public string Content { get; private set; } = "";

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null)
        {
            return;
        }

        if (file.Values["Credits"] is ArrayList nodes)
        {
            Content = Write(new StringBuilder(), nodes).ToString();
        }
        else
        {
            // The previous credits stay, also at the next start.
            DataServerClient.Refuse(Key, file);
        }
    }

    private static StringBuilder Write(StringBuilder text, ArrayList nodes)
    {
        foreach (var node in nodes.OfType<Hashtable>())
        {
            var children = node["Children"] as ArrayList ?? [];
            if (node["Name"] is string { Length: > 0 } name)
            {
                text.Append(name).Append(children.Count > 0 ? "\n\n" : "\n");
            }

            foreach (var entry in node["Entries"] as ArrayList ?? [])
            {
                text.Append(entry).Append('\n');
            }

            Write(text, children).Append('\n');
        }

        return text;
    }
}
