using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zipvale.Engine;

/// <summary>
/// Marks a private field as part of what is authored and copied. Internal and public fields need no mark, nor do
/// those that the compiler generates for properties with a public getter and setter.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;

/// <summary>
/// Marks an internal or public field as run-time state that is not copied. On a class, it marks all fields of that type:
/// each copy keeps what its own constructor has made.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>An object that prepares itself before it is copied, and whose copy then repairs itself.</summary>
public interface IStoredCallbacks
{
    void OnBeforeSerialize();
    void OnAfterDeserialize();
}

/// <summary>
/// Copies authored values from one object to another. Numbers, texts, arrays, lists and nested [Serializable] records
/// are copied. References to objects inside the copied tree are redirected to their copies, except in tuples. All other
/// objects, such as assets and dictionaries, are shared with the original. Lists of callbacks are copied too: the new
/// callbacks act on the copied objects, and those that share a captured variable still do. A field with a single
/// callback is not copied, because it is a run-time subscription.
/// </summary>
internal static class StoredFields
{
    private static readonly Dictionary<Type, FieldInfo[]> s_fields = [];

    /// <param name="copies">The copies of objects and closures by their originals; new closures are added.</param>
    public static void CopyAll(object from, object to, Dictionary<object, object> copies)
    {
        (from as IStoredCallbacks)?.OnBeforeSerialize();
        foreach (var field in FieldsOf(from.GetType()))
        {
            field.SetValue(to, CopyOf(field.GetValue(from), copies));
        }

        (to as IStoredCallbacks)?.OnAfterDeserialize();
    }

    private static object? CopyOf(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject reference:
                return copies.GetValueOrDefault(reference, reference);
            case Delegate callback:
                var target = CopyOf(callback.Target, copies);
                return ReferenceEquals(target, callback.Target)
                    ? callback
                    : Delegate.CreateDelegate(callback.GetType(), target, callback.Method);
            case Array array:
                var newArray = (Array)array.Clone();
                for (
                    var i = 0;
                    array.Rank == 1 && i < array.Length && HoldsReferences(array.GetType().GetElementType()!);
                    i++
                )
                {
                    newArray.SetValue(CopyOf(array.GetValue(i), copies), i);
                }

                return newArray;
            case IList list
                when value.GetType() is { IsGenericType: true } type
                    && type.GetGenericTypeDefinition() == typeof(List<>):
                if (type.GenericTypeArguments[0] is { IsValueType: true } element && !IsRecord(element))
                {
                    return Activator.CreateInstance(type, list);
                }

                var newList = (IList)Activator.CreateInstance(type)!;
                foreach (var item in list)
                {
                    newList.Add(CopyOf(item, copies));
                }

                return newList;
        }

        var kind = value.GetType();
        if (!IsRecord(kind))
        {
            return value;
        }

        var isClosure = IsClosure(kind);
        if (isClosure && copies.TryGetValue(value, out var known))
        {
            return known;
        }

        // A nested record. Its parameterless constructor, if any, creates what is not stored.
        var record = kind.GetConstructor(Type.EmptyTypes) is null
            ? RuntimeHelpers.GetUninitializedObject(kind)
            : Activator.CreateInstance(kind)!;
        if (isClosure)
        {
            // Before its fields are copied, because one of them may lead back to it.
            copies.Add(value, record);
        }

        CopyAll(value, record, copies);
        return record;
    }

    private static bool IsRecord(Type type) =>
        (type.IsDefined(typeof(SerializableAttribute), false) || IsClosure(type))
        && type.Assembly != typeof(object).Assembly;

    private static bool HoldsReferences(Type type) => !type.IsPrimitive && !type.IsEnum && type != typeof(string);

    /// <summary>The closure class that the compiler generates for a lambda.</summary>
    private static bool IsClosure(Type type) =>
        type.IsClass && type.IsDefined(typeof(CompilerGeneratedAttribute), false);

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (s_fields.TryGetValue(type, out var fields))
        {
            return fields;
        }

        const BindingFlags Declared =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var isClosure = IsClosure(type);
        var isRecord = !typeof(EngineObject).IsAssignableFrom(type);
        var all = new List<FieldInfo>();
        for (var level = type; level is not null && level != typeof(EngineObject); level = level.BaseType)
        {
            all.AddRange(level.GetFields(Declared).Where(field => isClosure || IsStored(field, isRecord)));
        }

        return s_fields[type] = [.. all];
    }

    private static bool IsStored(FieldInfo field, bool isRecord)
    {
        if (
            field.IsDefined(typeof(NotStoredAttribute))
            || field.FieldType.IsDefined(typeof(NotStoredAttribute))
            || typeof(Delegate).IsAssignableFrom(field.FieldType)
        )
        {
            return false;
        }

        return isRecord
            || field.IsDefined(typeof(StoredAttribute))
            || !field.IsInitOnly && !field.IsPrivate && !field.IsFamily
            || IsBehindOpenProperty(field);
    }

    /// <summary>
    /// Whether the compiler generated the field for a property with a public getter and setter, which is authored like
    /// a public field.
    /// </summary>
    private static bool IsBehindOpenProperty(FieldInfo field) =>
        field.Name[0] == '<'
        && field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')])
            is { GetMethod.IsPublic: true, SetMethod: { IsPublic: true, IsStatic: false } };
}
