namespace Zipvale.Framework;

/// <summary>
/// Tells the <see cref="RequestFactory"/> which file extensions a type of request supports, such as ".json".
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AssetRequestAttribute(params string[] supportedExtensions) : Attribute
{
    public IReadOnlyList<string> SupportedExtensions { get; } = supportedExtensions;
}
