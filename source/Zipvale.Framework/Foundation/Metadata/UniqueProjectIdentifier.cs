using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Names a variant of the program that has configuration files of its own.</summary>
public sealed class UniqueProjectIdentifier : DataAsset
{
    private const string ResourcePath = "ProjectNaming/UniqueProjectIdentifier";

    internal string? _uniqueIdentifier;

    /// <summary>Can be changed only in the editor.</summary>
    public string Identifier
    {
        get => _uniqueIdentifier ?? "";
        set
        {
            if (Application.IsEditor)
            {
                _uniqueIdentifier = value;
            }
        }
    }

    /// <summary>The identifier of this program, usually empty.</summary>
    public static string GlobalIdentifier
    {
        get
        {
            var asset = Resources.Load<UniqueProjectIdentifier>(ResourcePath);
            return asset == null ? "" : asset.Identifier;
        }
    }
}
