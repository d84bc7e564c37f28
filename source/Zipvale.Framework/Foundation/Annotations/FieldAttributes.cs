namespace Zipvale.Framework;

/// <summary>For editing tools: the field holds a set of flags of this enumeration type. Kept for other games.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class BitmaskAttribute(Type type) : Attribute
{
    public Type PropertyType { get; } = type;
}

/// <summary>For editing tools: show the field, but do not let it be edited. Kept for other games.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReadOnlyAttribute : Attribute;

/// <summary>For editing tools: do not show the field. Kept for other games.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TavroHideInInspectorAttribute : Attribute;
