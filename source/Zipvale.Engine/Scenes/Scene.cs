namespace Zipvale.Engine;

/// <summary>A set of scene objects that is loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string name, int buildIndex, bool isLive)
    {
        Name = name;
        BuildIndex = buildIndex;
        IsLive = isLive;
    }

    public string Name { get; }

    /// <summary>Index in the program's list of scenes; -1 for one created at run time.</summary>
    public int BuildIndex { get; }

    public bool IsLoaded { get; internal set; }

    /// <summary>Whether the scene was unloaded while it was still being built.</summary>
    internal bool IsAbandoned { get; set; }

    /// <summary>False while the scene is being built, and always for the scene that holds the templates.</summary>
    internal bool IsLive { get; set; }

    internal List<Transform> Roots { get; } = [];

    /// <summary>
    /// Adds an object to the roots, unless it is a template: templates live only as long as they are referenced.
    /// </summary>
    internal void AddRoot(Transform root)
    {
        if (this != Scenes.Templates)
        {
            Roots.Add(root);
        }
    }
}
