using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zipvale.Framework;

/// <summary>
/// Base of enumerations whose members are objects and whose values are texts. Each member is in a public static
/// field, whose name is its value. A derived type adds a conversion from text:
/// <code>public static implicit operator Weather?(string value) => ImplicitOperator&lt;Weather&gt;(value);</code>
/// </summary>
public abstract class TypeSafeEnum
{
    /// <summary>All members by their type, in the order in which they were made.</summary>
    private static readonly OrderedDictionary<Type, List<TypeSafeEnum>> s_typeDictionary = [];

    private string _value = "";

    protected TypeSafeEnum()
    {
        if (!s_typeDictionary.TryGetValue(GetType(), out var members))
        {
            s_typeDictionary[GetType()] = members = [];
        }

        members.Add(this);
    }

    public string Value
    {
        get
        {
            if (_value.Length == 0)
            {
                _value = GetValue();
            }

            return _value;
        }
    }

    public static implicit operator string(TypeSafeEnum member) => member.Value;

    /// <summary>The member with that value, the latest when several enumerations have one.</summary>
    /// <exception cref="InvalidCastException">No enumeration has it.</exception>
    public static TypeSafeEnum ImplicitOperator(string value) =>
        TryGetValue(value, out var member)
            ? member!
            : throw new InvalidCastException($"No enumeration has a member \"{value}\".");

    /// <summary>
    /// Searches the enumerations that are in use already: those of which no member was accessed are missing.
    /// </summary>
    public static bool TryGetValue(string value, out TypeSafeEnum? typeSafeEnum)
    {
        typeSafeEnum = Find<TypeSafeEnum>(value);
        return typeSafeEnum is not null;
    }

    public sealed override string ToString() => Value;

    /// <summary>The member of T with that value; null when only another enumeration has it.</summary>
    /// <exception cref="InvalidCastException">No enumeration has it.</exception>
    protected static T? ImplicitOperator<T>(string value)
        where T : TypeSafeEnum
    {
        // The members exist only once the type has been used.
        RuntimeHelpers.RunClassConstructor(typeof(T).TypeHandle);
        return Find<T>(value) ?? ImplicitOperator(value) as T;
    }

    private static T? Find<T>(string value)
        where T : TypeSafeEnum
    {
        T? found = null;
        // By index: reading a value may bring another type, and with it new members, into use.
        for (var i = 0; i < s_typeDictionary.Count; i++)
        {
            var members = s_typeDictionary.GetAt(i).Value;
            for (var j = 0; j < members.Count && members[j] is T; j++)
            {
                found = members[j].Value == value ? (T)members[j] : found;
            }
        }

        return found;
    }

    private string GetValue()
    {
        const BindingFlags Members = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        var field = Array.Find(
            GetType().GetFields(Members),
            field =>
                typeof(TypeSafeEnum).IsAssignableFrom(field.FieldType) && ReferenceEquals(field.GetValue(null), this)
        );
        return field?.Name ?? "";
    }
}
