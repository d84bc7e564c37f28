namespace Zipvale.Engine;

/// <summary>
/// Marks the desktop's substitute for a Java class of the device, by its full Java name. Its public members have
/// the Java names too.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class JavaClassAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
