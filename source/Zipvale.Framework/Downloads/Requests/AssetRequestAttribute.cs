namespace Zipvale.Framework;

/// <summary>
/// Registers with the <see cref="RequestFactory"/> which files a type of request fetches; each extension with its dot.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AssetRequestAttribute(params string[] supportedExtensions) : Attribute
{
    public IReadOnlyList<string> SupportedExtensions { get; } = supportedExtensions;
}
