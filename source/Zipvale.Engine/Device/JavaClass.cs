/*
 * Resolves a Java class name to the .NET type that is marked with it, and passes static calls and
 * field access to JavaMembers without a target. Find prefers a type set by Substitute, then looks
 * in a table that Search fills from the loaded assemblies. Both tables are static, so all
 * instances share them. An unknown name fails in the constructor.
 */
using System.Reflection;

namespace Zipvale.Engine;

/// <summary>A Java class of the device: static calls and fields by name.</summary>
public sealed class JavaClass : IDisposable
{
    private static readonly Dictionary<string, Type> s_standIns = [];
    private static readonly Dictionary<string, Type> s_substitutes = [];
    private static int s_searchedAssemblies;

    public JavaClass(string name)
    {
        Name = name;
        Type = Find(name) ?? throw new JavaException($"There is no Java class {name}.");
    }

    public string Name { get; }

    internal Type Type { get; }

    public T Call<T>(string method, params object?[] arguments) => JavaMembers.Call<T>(Type, null, method, arguments);

    public void Call(string method, params object?[] arguments) => JavaMembers.Call(Type, null, method, arguments);

    public T Get<T>(string field) => JavaMembers.Get<T>(Type, null, field);

    public void Set(string field, object? value) => JavaMembers.Set(Type, null, field, value);

    /// <summary>Does nothing. Callers dispose of their handles as they must on a device.</summary>
    public void Dispose() { }

    /// <summary>Replaces a class's usual substitute until <see cref="ForgetSubstitutes"/>.</summary>
    internal static void Substitute(string name, Type standIn) => s_substitutes[name] = standIn;

    /// <summary>
    /// Instances that exist already keep the type that they found in their constructor.
    /// </summary>
    internal static void ForgetSubstitutes() => s_substitutes.Clear();

    private static Type? Find(string name)
    {
        if (s_substitutes.TryGetValue(name, out var substitute))
        {
            return substitute;
        }

        // Assemblies are loaded when their code first runs: a later search may find more.
        var assemblies = AppDomain.CurrentDomain.GetAssemblies();
        // Searches again only if the number of loaded assemblies has changed, so repeated requests
        // for a missing class do not scan everything each time.
        if (!s_standIns.ContainsKey(name) && assemblies.Length != s_searchedAssemblies)
        {
            s_searchedAssemblies = assemblies.Length;
            Search(assemblies);
        }

        return s_standIns.GetValueOrDefault(name);
    }

    private static void Search(Assembly[] assemblies)
    {
        var engine = typeof(JavaClass).Assembly;
        foreach (var assembly in assemblies)
        {
            // Code can carry the attribute only if its assembly references the engine, so the
            // types of other assemblies need not be read.
            var knowsEngine =
                assembly == engine
                || Array.Exists(assembly.GetReferencedAssemblies(), name => name.Name == engine.GetName().Name);
            if (!knowsEngine)
            {
                continue;
            }

            foreach (var type in assembly.GetTypes())
            {
                if (type.GetCustomAttribute<JavaClassAttribute>(inherit: false) is { } marked)
                {
                    // If two types carry the same name, the one found last wins.
                    s_standIns[marked.Name] = type;
                }
            }
        }
    }
}
