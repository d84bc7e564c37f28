using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Helpers for initializers: create copies of the templates that their settings name.</summary>
public static class InitializerUtility
{
    /// <summary>A new copy of a resource, or null when there is none.</summary>
    public static T? CreateResourceInstance<T>(string? path)
        where T : EngineObject
    {
        var resource = string.IsNullOrEmpty(path) ? null : Resources.Load<T>(path);
        return resource == null ? null : (T)resource.Clone();
    }

    /// <summary>A copy of each template, in order; empty slots are left out.</summary>
    public static T[] Instantiate<T>(T?[]? templates)
        where T : EngineObject =>
        [
            .. (templates ?? [])
                .Where(static template => template != null)
                .Select(static template => (T)template!.Clone()),
        ];

    public static void KeepAcrossSceneLoads(SceneObject?[]? objects)
    {
        foreach (var sceneObject in objects ?? [])
        {
            if (sceneObject != null)
            {
                sceneObject.KeepAcrossScenes();
            }
        }
    }
}
