/*
 * Finds constructors, methods and fields by reflection for JavaClass, which passes no target, and
 * JavaObject, which passes its wrapped one. Arguments are unwrapped on the way in, and As converts
 * results on the way out. A missing member, or an exception inside the called code, becomes a
 * JavaException.
 */
using System.Globalization;
using System.Reflection;

namespace Zipvale.Engine;

/// <summary>Accesses the members of a substitute by their Java names.</summary>
internal static class JavaMembers
{
    private const BindingFlags All =
        BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy;

    public static object Create(Type type, object?[] arguments)
    {
        try
        {
            return Activator.CreateInstance(type, Array.ConvertAll(arguments, JavaObject.Unwrap))!;
        }
        catch (MissingMethodException exception)
        {
            throw new JavaException($"{type.Name} cannot be made from {arguments.Length} arguments.", exception);
        }
        catch (TargetInvocationException exception)
        {
            throw Failed(type, "constructor", exception);
        }
    }

    public static T Call<T>(Type type, object? target, string method, object?[] arguments) =>
        As<T>(Call(type, target, method, arguments));

    /// <summary>Not generic, so that it is compiled once and not for each type of result.</summary>
    public static object? Call(Type type, object? target, string method, object?[] arguments)
    {
        // Overloads are told apart only by their number of arguments, not by type: the first match
        // is called. Without a target, instance methods are passed over.
        var found = Array.Find(
            type.GetMethods(All),
            candidate =>
                candidate.Name == method
                && candidate.GetParameters().Length == arguments.Length
                && (candidate.IsStatic || target is not null)
        );
        if (found is null)
        {
            throw new JavaException($"{type.Name} has no method {method} that takes {arguments.Length} arguments.");
        }

        try
        {
            // The method receives the substitute itself and not its JavaObject handle. A void
            // method returns null here.
            return found.Invoke(target, Array.ConvertAll(arguments, JavaObject.Unwrap));
        }
        catch (TargetInvocationException exception)
        {
            throw Failed(type, method, exception);
        }
    }

    public static T Get<T>(Type type, object? target, string field) => As<T>(Field(type, field).GetValue(target));

    public static void Set(Type type, object? target, string field, object? value) =>
        Field(type, field).SetValue(target, JavaObject.Unwrap(value));

    /// <summary>
    /// The empty list of types selects the overload without parameters. The delegate is bound to
    /// the target, so later calls need no reflection.
    /// </summary>
    public static T Bind<T>(object target, string method)
        where T : Delegate =>
        target.GetType().GetMethod(method, All, [])?.CreateDelegate<T>(target)
        ?? throw new JavaException($"{target.GetType().Name} has no method {method} without arguments.");

    private static FieldInfo Field(Type type, string name) =>
        type.GetField(name, All) ?? throw new JavaException($"{type.Name} has no field {name}.");

    /// <summary>
    /// Reflection wraps what the member threw; the wrapper is dropped and the real cause is kept as
    /// the inner exception.
    /// </summary>
    private static JavaException Failed(Type type, string member, TargetInvocationException exception) =>
        new($"{type.Name}.{member} failed: {exception.InnerException!.Message}", exception.InnerException);

    /// <summary>
    /// The order matters: null is handled before wrapping, so a null object yields null and not a
    /// handle around nothing. Other types are converted, so a float 1 read as an int gives 1.
    /// </summary>
    private static T As<T>(object? value) =>
        value switch
        {
            T typed when typeof(T) != typeof(object) || typed is not null => typed,
            null => default!,
            _ when typeof(T) == typeof(JavaObject) => (T)(object)new JavaObject(value),
            _ => (T)Convert.ChangeType(value, typeof(T), CultureInfo.InvariantCulture),
        };
}
