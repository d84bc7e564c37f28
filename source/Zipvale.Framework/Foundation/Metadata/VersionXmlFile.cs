using System.Xml;

namespace Zipvale.Framework;

/// <summary>A module's own description of its version, read and edited by tools.</summary>
public sealed class VersionXmlFile
{
    public const string NameAttribute = "name";
    public const string VersionAttribute = "version";
    public const string SdkVersionAttribute = "sdk_version";
    public const string ModuleElement = "module";
    public const string DependenciesElement = "dependencies";
    public const string DefinesElement = "defines";
    public const string ScriptingDefineElement = "scriptingDefine";
    public const string NotesElement = "notes";

    private XmlNode? _module;

    public XmlDocument Document { get; } = new();

    /// <summary>
    /// Null when the file has no such attribute; setting it then does nothing. Throws until a file with a module
    /// element has been loaded.
    /// </summary>
    public string? Name
    {
        get => GetAttributeValue(_module, NameAttribute);
        set => SetAttributeValue(_module, NameAttribute, value);
    }

    public string? Version
    {
        get => GetAttributeValue(_module, VersionAttribute);
        set => SetAttributeValue(_module, VersionAttribute, value);
    }

    public string? SdkVersion
    {
        get => GetAttributeValue(_module, SdkVersionAttribute);
        set => SetAttributeValue(_module, SdkVersionAttribute, value);
    }

    public void Load(string filePath)
    {
        if (!File.Exists(filePath))
        {
            throw new FileNotFoundException("There is no version file.", filePath);
        }

        Document.Load(filePath);
        _module = Document.SelectSingleNode(ModuleElement);
    }

    public static string? GetAttributeValue(XmlNode? node, string name) => AttributeOf(node, name)?.Value;

    /// <summary>Does nothing when the node has no such attribute.</summary>
    public static void SetAttributeValue(XmlNode? node, string name, string? value)
    {
        if (AttributeOf(node, name) is { } attribute)
        {
            attribute.Value = value;
        }
    }

    private static XmlAttribute? AttributeOf(XmlNode? node, string name)
    {
        ArgumentNullException.ThrowIfNull(node);
        ArgumentException.ThrowIfNullOrEmpty(name);
        return node.Attributes?[name];
    }
}
