using System.Collections.Concurrent;
using System.Reflection;
using Zipvale.Engine;

namespace Zipvale.Game.Tests;

/// <summary>
/// Finds fields that a scene or template has forgotten to set: non-nullable `internal` fields that are null, and would
/// fail only when they are used.
/// </summary>
internal static class ForgottenFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> s_fields = [];

    public static IEnumerable<string> Find() =>
        from component in Scenes.FindComponents<Component>(includeInactive: true)
        from field in s_fields.GetOrAdd(component.GetType(), RequiredFields)
        where field.GetValue(component) is null
        select $"{component.GetType().Name}.{field.Name} of {component.Name}";

    private static FieldInfo[] RequiredFields(Type type)
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var nullability = new NullabilityInfoContext();
        var required = new List<FieldInfo>();
        for (var level = type; level != typeof(Component); level = level.BaseType!)
        {
            required.AddRange(
                level
                    .GetFields(Declared)
                    .Where(field => field.IsAssembly && nullability.Create(field).ReadState == NullabilityState.NotNull)
                    .Where(field => !IsSpare(type, field))
            );
        }

        return [.. required];
    }

    /// <summary>
    /// Whether a field may stay null. A <see cref="CogUpgradePanel"/> is a card without most of its parts, and an
    /// invisible track button has no renderer.
    /// </summary>
    private static bool IsSpare(Type type, FieldInfo field) =>
        type == typeof(CogUpgradePanel) && field.DeclaringType == typeof(CharacterCard)
        || field.DeclaringType == typeof(TrackHandlerButton) && field.Name == nameof(TrackHandlerButton._renderer);
}
