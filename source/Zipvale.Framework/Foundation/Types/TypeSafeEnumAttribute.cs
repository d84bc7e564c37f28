namespace Zipvale.Framework;

/// <summary>Tells of which enumeration an authored text holds a value.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeSafeEnumAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
