using System.Reflection;

namespace Zipvale.Engine;

/// <summary>Calls methods of scene objects by name, as the device's plug-ins do.</summary>
public static class Messages
{
    /// <summary>
    /// Calls the method on the first active object with this name that has it; does nothing if there is no such object.
    /// </summary>
    public static void Send(string objectName, string method, string? text = null) =>
        Scenes
            .FirstObject(objectName, (o, name) => o.Name == name && o.HasMethod(method))
            .OrNull()
            ?.SendMessage(method, text);

    internal static void Send(List<Component> components, string method, string? text)
    {
        using var targets = TemporaryList<Component>.Of(components);
        foreach (var target in targets.Items)
        {
            if (MethodOf(target, method) is not { } found)
            {
                continue;
            }

            try
            {
                found.Invoke(target, found.GetParameters().Length == 0 ? [] : [text]);
            }
            catch (TargetInvocationException exception)
            {
                Log.Exception(exception.InnerException!, target);
            }
        }
    }

    internal static MethodInfo? MethodOf(Component component, string name) =>
        component.GetType().GetMethod(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
}
