using System.Reflection;

namespace Zipvale.Engine;

/// <summary>Calls methods of scene objects by name, as the device's plug-ins do.</summary>
public static class Messages
{
    /// <summary>
    /// Calls the method on the active object with this name; does nothing if there is no such object.
    /// </summary>
    public static void Send(string objectName, string method, string? text = null) =>
        SceneObject.Find(objectName).OrNull()?.SendMessage(method, text);

    internal static void Send(List<Component> components, string method, string? text)
    {
        using var targets = TemporaryList<Component>.Of(components);
        foreach (var target in targets.Items)
        {
            var found = target
                .GetType()
                .GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            if (found is null)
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
}
