namespace Zipvale.Engine;

/// <summary>
/// Defines a template. It is built when requested, unless it is already loaded, and then copied: none of its components
/// ever runs itself.
/// </summary>
public abstract class Template
{
    /// <summary>Whether its root is a rectangle, for a part of a canvas.</summary>
    protected virtual bool IsRect => false;

    public abstract void Build(SceneObject root);

    /// <summary>Builds the object that copies are taken from.</summary>
    public SceneObject Make(string name = "")
    {
        var root = new SceneObject(name, Scenes.Templates, null, IsRect);
        Scenes.BuildIn(Scenes.Templates, () => Build(root));
        return root;
    }
}

/// <summary>Registers data assets by their paths; each is created when it is first requested.</summary>
public abstract class AssetGroup
{
    public abstract void Register();
}

/// <summary>The path by which a template is loaded.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ResourceAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}
