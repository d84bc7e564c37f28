using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zipvale.Framework;

/// <summary>
/// Base of enumerations whose members are objects and whose values are texts. Each member is stored in a public
/// static field; the field's name is the member's value. A derived type adds a conversion from text:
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

    /// <summary>
    /// The member with that value. If several enumerations have such a member, the type initialized last is used.
    /// </summary>
    /// <exception cref="InvalidCastException">No enumeration has such a member.</exception>
    public static TypeSafeEnum ImplicitOperator(string value) =>
        TryGetValue(value, out var member)
            ? member!
            : throw new InvalidCastException($"No enumeration has a member \"{value}\".");

    /// <summary>
    /// Finds a member of any enumeration by its value. An enumeration of which no member has been accessed yet is not
    /// searched.
    /// </summary>
    public static bool TryGetValue(string value, out TypeSafeEnum? typeSafeEnum)
    {
        typeSafeEnum = Find<TypeSafeEnum>(value);
        return typeSafeEnum is not null;
    }

    public sealed override string ToString() => Value;

    /// <summary>
    /// The member of T with that value; null when only another enumeration that has already been used has such a
    /// member.
    /// </summary>
    /// <exception cref="InvalidCastException">No enumeration has such a member.</exception>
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
        // A loop by index, because reading a value can initialize another type and so add members.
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
