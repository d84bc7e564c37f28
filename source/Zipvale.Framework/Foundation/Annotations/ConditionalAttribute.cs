namespace Zipvale.Framework;

/// <summary>
/// For editing tools: shows or hides a field depending on another field of the same object. Kept for other games.
/// </summary>
public abstract class ConditionalAttribute : Attribute
{
    protected ConditionalAttribute(string conditionalFieldName, bool isInverted)
    {
        ArgumentNullException.ThrowIfNull(conditionalFieldName);
        ConditionalFieldName = conditionalFieldName;
        IsInverted = isInverted;
    }

    public string ConditionalFieldName { get; }

    public bool IsInverted { get; }
}

/// <summary>For editing tools: hide the field while the named one is set.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ConditionalHideAttribute(string conditionalFieldName)
    : ConditionalAttribute(conditionalFieldName, isInverted: true);

/// <summary>For editing tools: show the field only while the named one is set.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ConditionalShowAttribute(string conditionalFieldName)
    : ConditionalAttribute(conditionalFieldName, isInverted: false);
