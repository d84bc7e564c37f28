namespace Zipvale.Framework;

/// <summary>Names the enumeration to which the text in a field belongs.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeSafeEnumAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
