using System.Collections;
using System.Diagnostics;

namespace Zipvale.Engine;

/// <summary>Loads and unloads scenes. Several are loaded at once; new objects belong to the active one.</summary>
public static class Scenes
{
    /// <summary>How long an asynchronous load may build in one frame.</summary>
    private static readonly TimeSpan s_stepBudget = TimeSpan.FromMilliseconds(6);

    /// <summary>
    /// How many steps such a load takes in one frame of a scripted run, whose result must not depend on speed.
    /// </summary>
    private const int ScriptedSteps = 4;

    private static readonly Dictionary<string, (Func<SceneRecipe> Make, int BuildIndex, string About)> s_recipes = [];
    private static readonly List<Scene> s_loaded = [];
    private static Scene? s_building;
    private static SceneLoad? s_lastLoad;

    /// <summary>The objects that outlive every scene load.</summary>
    public static Scene Survivors { get; } = new("Survivors", -1, isLive: true);

    /// <summary>The scene that holds the templates; nothing in it ever runs.</summary>
    internal static Scene Templates { get; } = new("Templates", -1, isLive: false);

    public static event Action<Scene>? Loaded;
    public static event Action<Scene>? Unloaded;

    public static Scene Active { get; private set; } = Survivors;

    public static IReadOnlyList<Scene> All => s_loaded;

    /// <summary>Whether the scene that was requested last is still being built.</summary>
    internal static bool IsLoading => s_lastLoad is { IsDone: false };

    /// <summary>The scene of new objects: the one being built, else the active one.</summary>
    internal static Scene BuildTarget => s_building ?? Active;

    public static void Register(string name, Func<SceneRecipe> make, int buildIndex = -1, string about = "") =>
        s_recipes[name] = (make, buildIndex, about);

    public static IEnumerable<string> RegisteredNames => s_recipes.Keys;

    public static string AboutOf(string name) => s_recipes[name].About;

    public static bool Exists(string name) => s_recipes.ContainsKey(name);

    /// <summary>Loads a scene, which is complete when this returns.</summary>
    public static SceneLoad Load(string name, LoadMode mode = LoadMode.Single) => Load(name, mode, isInstant: true);

    public static SceneLoad Load(int buildIndex, LoadMode mode = LoadMode.Single) => Load(NameOf(buildIndex), mode);

    /// <summary>
    /// Builds the scene over several frames where its recipe allows it. The first steps run at once. If they are all,
    /// <see cref="LoadMode.Single"/> unloads the other scenes, and with them perhaps the caller, before this returns.
    /// </summary>
    public static SceneLoad LoadAsync(string name, LoadMode mode = LoadMode.Single) =>
        Load(name, mode, isInstant: false);

    /// <summary>An empty scene made at run time.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name, -1, isLive: true) { IsLoaded = true };
        s_loaded.Add(scene);
        return scene;
    }

    public static void SetActive(Scene scene)
    {
        if (!scene.IsLoaded)
        {
            throw new InvalidOperationException($"The scene {scene.Name} is not loaded.");
        }

        Active = scene;
    }

    /// <summary>The oldest loaded scene of that name, or null.</summary>
    public static Scene? Find(string name) => s_loaded.Find(scene => scene.Name == name);

    /// <summary>
    /// Destroys the scene's objects at the end of the frame, then completes. A scene that is still loading is given up.
    /// </summary>
    public static AsyncOperation Unload(Scene scene)
    {
        var operation = new AsyncOperation();
        Routines.Start(null, UnloadSteps(scene, operation), null);
        return operation;
    }

    /// <summary>Unloads the oldest scene of that name. If there is none, the operation is done at once.</summary>
    public static AsyncOperation Unload(string name)
    {
        if (Find(name) is { } scene)
        {
            return Unload(scene);
        }

        Log.Warning($"There is no loaded scene {name} to unload.");
        var nothing = new AsyncOperation();
        nothing.Complete();
        return nothing;
    }

    /// <summary>
    /// Every live component that is a T: scenes in the order of their loading, objects in hierarchy order.
    /// </summary>
    public static List<T> FindComponents<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var scene in s_loaded.Append(Survivors))
        {
            foreach (var root in scene.Roots)
            {
                root.SceneObject.GetComponentsInChildren(found, includeInactive);
            }
        }

        return found;
    }

    public static T? FindComponent<T>(bool includeInactive = false)
        where T : class
    {
        foreach (var scene in s_loaded.Append(Survivors))
        {
            foreach (var root in scene.Roots)
            {
                if (root.SceneObject.GetComponentInChildren<T>(includeInactive) is { } match)
                {
                    return match;
                }
            }
        }

        return null;
    }

    /// <summary>Runs building code whose new objects belong to the given scene.</summary>
    internal static void BuildIn(Scene scene, Action build)
    {
        var outer = s_building;
        s_building = scene;
        try
        {
            build();
        }
        finally
        {
            s_building = outer;
        }
    }

    internal static SceneObject? FirstObject(string text, Func<SceneObject, string, bool> matches)
    {
        foreach (var scene in s_loaded)
        {
            if (FirstIn(scene.Roots, text, matches) is { } match)
            {
                return match;
            }
        }

        return FirstIn(Survivors.Roots, text, matches);
    }

    internal static void Move(SceneObject root, Scene scene)
    {
        if (root.Scene != scene)
        {
            root.Scene.Roots.Remove(root.Transform);
            scene.AddRoot(root.Transform);
            root.MoveToScene(scene);
            root.RefreshActivity();
        }
    }

    /// <summary>Gives the active scene the name of the first scene, before that scene is loaded.</summary>
    internal static void Announce(string name) => Active = new Scene(name, BuildIndexOf(name), isLive: true);

    /// <summary>
    /// Unloads every scene, and destroys all survivors except those with <see cref="SceneObject.IsHidden"/>.
    /// </summary>
    internal static void Clear()
    {
        foreach (var scene in s_loaded.ToArray())
        {
            DestroyObjects(scene);
            scene.IsLoaded = false;
        }

        s_loaded.Clear();

        // A destroyed object can create another one, such as a singleton that it still uses. The passes are limited,
        // because two objects could create each other again and again.
        for (var pass = 0; pass < 3; pass++)
        {
            foreach (var root in Survivors.Roots.ToArray())
            {
                if (!root.SceneObject.IsHidden)
                {
                    EngineObject.DestroyNow(root.SceneObject);
                }
            }
        }

        Active = Survivors;
        s_building = null;
        s_lastLoad = null;
    }

    private static SceneLoad Load(string name, LoadMode mode, bool isInstant)
    {
        var load = s_lastLoad = new SceneLoad();
        if (!s_recipes.TryGetValue(name, out var recipe))
        {
            Log.Error($"There is no scene {name}.");
            load.Complete();
            return load;
        }

        var scene = new Scene(name, recipe.BuildIndex, isLive: false);
        load.Scene = scene;
        var steps = LoadSteps(load, Build(recipe.Make), mode, isInstant);
        if (isInstant)
        {
            Run(steps);
        }
        else
        {
            Routines.Start(null, steps, null);
        }

        return load;
    }

    private static void Run(IEnumerator steps)
    {
        while (steps.MoveNext()) { }
    }

    /// <summary>The steps of a recipe. A task that one of them yields is yielded again until it has ended.</summary>
    private static IEnumerator Build(Func<SceneRecipe> make)
    {
        for (var steps = make().BuildInSteps(); steps.MoveNext(); )
        {
            yield return steps.Current;
            while (steps.Current is Task { IsCompleted: false })
            {
                yield return steps.Current;
            }

            (steps.Current as Task)?.GetAwaiter().GetResult();
        }
    }

    private static IEnumerator LoadSteps(SceneLoad load, IEnumerator steps, LoadMode mode, bool isInstant)
    {
        var scene = load.Scene!;
        while (!scene.IsAbandoned && !BuildForAFrame(load, steps, isInstant))
        {
            yield return null;
        }

        if (scene.IsAbandoned)
        {
            DestroyObjects(scene);
            load.Complete();
            yield break;
        }

        if (mode == LoadMode.Single)
        {
            foreach (var other in s_loaded.ToArray())
            {
                Close(other);
            }
        }

        scene.IsLoaded = true;
        s_loaded.Add(scene);
        if (mode == LoadMode.Single || !Active.IsLoaded)
        {
            Active = scene;
        }

        scene.IsLive = true;
        foreach (var root in scene.Roots.ToArray())
        {
            if (!root.IsDestroyed)
            {
                root.SceneObject.RefreshActivity();
            }
        }

        Listeners.Notify(Loaded, scene);
        load.Complete();
    }

    /// <summary>Runs building steps until the time is up; true when the scene is complete.</summary>
    private static bool BuildForAFrame(SceneLoad load, IEnumerator steps, bool isInstant)
    {
        var watch = Stopwatch.StartNew();
        var outer = s_building;
        s_building = load.Scene;
        try
        {
            for (var count = 1; steps.MoveNext(); count++)
            {
                if (steps.Current is Task { IsCompleted: false } task)
                {
                    if (!isInstant && !Time.IsScripted)
                    {
                        return false;
                    }

                    Task.WaitAny(task);
                }

                if (!isInstant && (Time.IsScripted ? count >= ScriptedSteps : watch.Elapsed >= s_stepBudget))
                {
                    return false;
                }
            }
        }
        catch (Exception exception)
        {
            load.Error = exception;
            Log.Exception(exception);
        }
        finally
        {
            s_building = outer;
        }

        return true;
    }

    private static IEnumerator UnloadSteps(Scene scene, AsyncOperation operation)
    {
        yield return WaitForEndOfFrame.Instance;
        Close(scene);
        operation.Complete();
    }

    private static void Close(Scene scene)
    {
        if (!s_loaded.Remove(scene))
        {
            scene.IsAbandoned = true;
            return;
        }

        DestroyObjects(scene);
        scene.IsLoaded = false;
        if (Active == scene)
        {
            Active = s_loaded.Count > 0 ? s_loaded[^1] : Survivors;
        }

        Listeners.Notify(Unloaded, scene);
    }

    private static void DestroyObjects(Scene scene)
    {
        // The last hooks may create objects in the scene, which must end with it.
        for (var round = 0; round < SceneObject.MostLastRounds && scene.Roots.Count > 0; round++)
        {
            foreach (var root in scene.Roots.ToArray())
            {
                if (!root.IsDestroyed)
                {
                    EngineObject.DestroyNow(root.SceneObject);
                }
            }
        }
    }

    private static SceneObject? FirstIn(List<Transform> level, string text, Func<SceneObject, string, bool> matches)
    {
        foreach (var transform in level)
        {
            if (FirstBelow(transform, text, matches) is { } match)
            {
                return match;
            }
        }

        return null;
    }

    private static SceneObject? FirstBelow(Transform transform, string text, Func<SceneObject, string, bool> matches)
    {
        var candidate = transform.SceneObject;
        if (!candidate.IsActive)
        {
            return null;
        }

        if (matches(candidate, text))
        {
            return candidate;
        }

        foreach (var child in transform)
        {
            if (FirstBelow(child, text, matches) is { } match)
            {
                return match;
            }
        }

        return null;
    }

    private static string NameOf(int buildIndex) =>
        s_recipes.FirstOrDefault(entry => entry.Value.BuildIndex == buildIndex).Key ?? $"number {buildIndex}";

    private static int BuildIndexOf(string name) =>
        s_recipes.TryGetValue(name, out var recipe) ? recipe.BuildIndex : -1;
}

public enum LoadMode
{
    /// <summary>The new scene replaces all others.</summary>
    Single = 0,

    /// <summary>The new scene is added to the others.</summary>
    Additive = 1,
}

/// <summary>A scene load that may still be running.</summary>
public sealed class SceneLoad : AsyncOperation
{
    /// <summary>The scene, or null when there is none of that name.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>The exception that stopped the building of the scene, which is then incomplete.</summary>
    public Exception? Error { get; internal set; }
}
