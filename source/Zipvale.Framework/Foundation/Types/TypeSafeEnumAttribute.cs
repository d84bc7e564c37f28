namespace Zipvale.Framework;

/// <summary>The enumeration whose value an authored text holds.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeSafeEnumAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
