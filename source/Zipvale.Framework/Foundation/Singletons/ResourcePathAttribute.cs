/*
 * Gives ScriptableSingleton the path to load its asset from; an empty one is logged and stays
 * null, so nothing loads.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The resource path of an asset singleton.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ResourcePathAttribute : Attribute
{
    public ResourcePathAttribute(string path)
    {
        if (string.IsNullOrEmpty(path))
        {
            Log.Error("Invalid path (empty/null).");
            return;
        }

        // Cuts only one leading slash: "/A/B" becomes "A/B".
        Path = path[0] == '/' ? path[1..] : path;
    }

    public string? Path { get; set; }
}
