namespace Zipvale.Engine;

/// <summary>
/// Marks the desktop's stand-in for a class on the device's own side, by its full Java name. Its public members bear
/// the Java names too.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class JavaClassAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
