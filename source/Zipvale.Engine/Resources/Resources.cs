using System.Collections;
using System.Reflection;

namespace Zipvale.Engine;

/// <summary>
/// Everything that ships with the program, by path without extension: files, and templates and data assets written in
/// C#. One path gives one shared object while it is loaded; what is missing gives null.
/// </summary>
public static class Resources
{
    private static readonly Dictionary<Type, List<AssetReader>> s_readers = [];
    private static readonly Dictionary<string, (Func<EngineObject> Make, string[] Models)> s_makers = [];
    private static readonly Dictionary<(string Path, Type Type), EngineObject> s_loaded = [];

    /// <summary>Released assets: weak references, reused by the next load if they are still alive.</summary>
    private static readonly Dictionary<(string Path, Type Type), WeakReference<EngineObject>> s_released = [];

    private static AssetFiles s_files = new([]);

    /// <summary>The folders with the files, in the order in which they are searched.</summary>
    public static IReadOnlyList<string> Folders { get; private set; } = [];

    static Resources()
    {
        AddReader<TextAsset>(
            [".json", ".xml", ".txt", ".csv", ".md"],
            static file =>
            {
                var text = File.ReadAllText(file);
                return () => new TextAsset(text);
            }
        );
        AddReader<AudioClip>(
            [".ogg"],
            static file =>
            {
                var clip = AudioClip.Open(file);
                return () => clip;
            }
        );
        AddReader<VideoClip>([".mkv"], VideoClip.Read);
        AddReader<Font>([".font"], Font.Read);
        AddReader<Texture2D>(Texture2D.Extensions, static file => Texture2D.Read(file));
        AddReader<Shader>(
            [".glsl"],
            static file =>
            {
                var source = ShaderSource.Read(file);
                return () => new Shader(source);
            }
        );
        AddReader<SceneObject>([".glb"], static file => ModelFile.Read(file).ToTemplate);
        AddReader<Mesh>([".glb"], static file => ModelFile.Read(file).ToMesh);
    }

    public static void UseFolders(params string[] folders)
    {
        Folders = folders;
        s_files = new AssetFiles(folders);
    }

    /// <summary>Registers a kind of file. Several may load as the same kind of asset.</summary>
    public static void AddReader<T>(string[] extensions, Func<string, Func<T>> read)
        where T : EngineObject
    {
        if (!s_readers.TryGetValue(typeof(T), out var readers))
        {
            s_readers.Add(typeof(T), readers = []);
        }

        readers.RemoveAll(reader => reader.Extensions.SequenceEqual(extensions));
        readers.Add(new AssetReader(extensions, read));
    }

    /// <summary>
    /// Registers an asset that is written in code; it is created when it is first loaded. Before that, an asynchronous
    /// load reads its `models` on a worker thread.
    /// </summary>
    public static void Register(string path, Func<EngineObject> make, params string[] models) =>
        s_makers[path] = (make, models);

    /// <summary>Registers the files of another folder. Their paths begin with `path`, which ends with "/".</summary>
    internal static void Mount(string folder, string path) => s_files.Add(folder, path);

    /// <summary>Unregisters the files of a mounted folder, and destroys the assets loaded from them.</summary>
    internal static void Unmount(string path)
    {
        s_files.Remove(path);
        foreach (var (key, asset) in s_loaded.Where(pair => pair.Key.Path.StartsWith(path, StringComparison.Ordinal)))
        {
            s_loaded.Remove(key);
            EngineObject.DestroyNow(asset);
        }
    }

    /// <summary>Unregisters a test's own asset.</summary>
    internal static void Withdraw(string path)
    {
        s_makers.Remove(path);
        foreach (var key in s_loaded.Keys.Where(key => key.Path == path))
        {
            s_loaded.Remove(key);
        }
    }

    /// <summary>Registers an assembly's scenes, templates and asset groups.</summary>
    public static void RegisterAll(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type.IsAbstract)
            {
                continue;
            }

            if (type.IsSubclassOf(typeof(SceneRecipe)) && type.GetCustomAttribute<SceneNameAttribute>() is { } scene)
            {
                Scenes.Register(
                    scene.Name,
                    () => (SceneRecipe)Activator.CreateInstance(type)!,
                    scene.BuildIndex,
                    scene.About
                );
            }
            else if (
                type.IsSubclassOf(typeof(Template)) && type.GetCustomAttribute<ResourceAttribute>() is { } resource
            )
            {
                var name = resource.Path[(resource.Path.LastIndexOf('/') + 1)..];
                Register(resource.Path, () => ((Template)Activator.CreateInstance(type)!).Make(name));
            }
            else if (type.IsSubclassOf(typeof(AssetGroup)))
            {
                ((AssetGroup)Activator.CreateInstance(type)!).Register();
            }
        }
    }

    /// <summary>The file at a path, for code that reads the file itself; null when there is none.</summary>
    internal static string? FindFile(string path, string[] extensions) => s_files.Find(path, extensions);

    /// <summary>True when anything, of whatever kind, is at that path.</summary>
    public static bool Exists(string path) => s_makers.ContainsKey(path) || s_files.Exists(path);

    /// <summary>The paths of all files at and below a path, in ordinal order.</summary>
    public static IEnumerable<string> PathsAt(string path) => s_files.PathsAt(path);

    /// <summary>
    /// The asset at a path. A template is requested as <see cref="SceneObject"/>, or as a component on its root.
    /// Paths come from data files too: absolute ones, and those with "..", find nothing.
    /// </summary>
    public static T? Load<T>(string path)
        where T : EngineObject
    {
        if (Loaded<T>(path) is { } loaded)
        {
            return loaded;
        }

        if (s_makers.TryGetValue(path, out var maker))
        {
            return Keep<T>(path, maker.Make());
        }

        if (FindFile<T>(path) is not var (reader, file))
        {
            return null;
        }

        try
        {
            return Keep<T>(path, reader.Read(file)());
        }
        catch (Exception exception)
        {
            Skip(path, file, exception);
            return null;
        }
    }

    /// <summary>As <see cref="Load{T}"/>, for assets that are required.</summary>
    /// <exception cref="MissingResourceException">There is nothing at that path, or it is damaged.</exception>
    public static T Require<T>(string path)
        where T : EngineObject => Load<T>(path) ?? throw new MissingResourceException(path);

    /// <summary>As <see cref="Load{T}"/>, reading and decoding on a worker thread.</summary>
    public static ResourceRequest<T> LoadAsync<T>(string path)
        where T : EngineObject
    {
        var request = new ResourceRequest<T>();
        // The duration of a scripted load must not depend on garbage collections.
        var isUncertain = Time.IsScripted && s_released.ContainsKey((path, KindOf<T>()));
        if (!isUncertain && Loaded<T>(path) is { } loaded)
        {
            request.Finish(loaded);
        }
        else if (s_makers.TryGetValue(path, out var maker) && maker.Models.Length > 0)
        {
            Routines.Start(LoadModels(maker.Models, () => Make(path, request)));
        }
        else if (maker.Make is null && FindFile<T>(path) is var (reader, file))
        {
            MainThread.PostAfter(Task.Run(() => reader.Read(file)), read => Receive(path, file, read, request));
        }
        else
        {
            MainThread.Post(() => Make(path, request));
        }

        return request;
    }

    /// <summary>Loads all files of a kind at and below a path, in ordinal order of the paths.</summary>
    public static List<T> LoadAll<T>(string path)
        where T : EngineObject
    {
        var found = new List<T>();
        foreach (var at in s_files.PathsAt(path).ToList())
        {
            if (Load<T>(at) is { } asset)
            {
                found.Add(asset);
            }
        }

        return found;
    }

    /// <summary>
    /// Removes a loaded asset from the cache, so that the next load reads it again. Does nothing for a component of a
    /// template, and for an asset that <see cref="ReleaseUnused"/> has released.
    /// </summary>
    public static void Unload(EngineObject asset)
    {
        foreach (var (key, loaded) in s_loaded)
        {
            if (ReferenceEquals(loaded, asset))
            {
                s_loaded.Remove(key);
                return;
            }
        }
    }

    /// <summary>
    /// Unloads all textures, meshes, sounds, videos and templates that are no longer referenced; a template stays while
    /// copies of it exist. The memory is freed in the background, or before this returns if `waitsForMemory` is set.
    /// </summary>
    public static void ReleaseUnused(bool waitsForMemory = false)
    {
        foreach (var (key, asset) in s_loaded)
        {
            if (asset is Texture or Mesh or AudioClip or VideoClip or SceneObject)
            {
                s_released[key] = new WeakReference<EngineObject>(asset);
                s_loaded.Remove(key);
            }
        }

        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: waitsForMemory);
        if (waitsForMemory)
        {
            GC.WaitForPendingFinalizers();
            ProcessMemory.Compact();
        }
        else
        {
            // The scene that used the assets exists until the end of this frame.
            MainThread.Post(ProcessMemory.Tidy);
        }
    }

    /// <summary>
    /// Frees the graphics memory of all pictures and models that no loaded scene shows, even if they are still
    /// referenced. Only main textures of renderers and meshes of <see cref="MeshFilter"/>s count as shown. Whatever is
    /// drawn later is uploaded again. Called before the heaviest scene; works only on the low tier.
    /// </summary>
    public static void EvictUnused()
    {
        if (Graphics.Gl is not { } gl || Quality.Tier != QualityTier.Low)
        {
            return;
        }

        var assets = s_released
            .Values.Select(static released => released.TryGetTarget(out var asset) ? asset : null)
            .Concat(s_loaded.Values)
            .Where(static asset => asset != null)
            .ToList();
        var shownPictures = Scenes
            .FindComponents<Renderer>(includeInactive: true)
            .Select(static renderer => renderer.SharedMaterial.OrNull()?.MainTexture);
        foreach (var picture in assets.Select(Uploads.PictureOf).Except(shownPictures).OfType<Texture2D>())
        {
            picture.Evict();
        }

        var shownMeshes = Scenes
            .FindComponents<MeshFilter>(includeInactive: true)
            .Select(static filter => filter.SharedMesh);
        var meshes = assets
            .OfType<SceneObject>()
            .SelectMany(static template => template.GetComponentsInChildren<MeshFilter>(includeInactive: true))
            .Select(static filter => filter.SharedMesh);
        foreach (var mesh in meshes.Except(shownMeshes).OfType<Mesh>())
        {
            mesh.Gpu.Release();
        }

        GpuObject.DeleteForgotten(gl);
        ProcessMemory.Compact();
    }

    private static T? Loaded<T>(string path)
        where T : EngineObject
    {
        var key = (path, KindOf<T>());
        if (!s_loaded.TryGetValue(key, out var asset) && s_released.Remove(key, out var released))
        {
            if (released.TryGetTarget(out asset))
            {
                s_loaded[key] = asset;
            }
        }

        return asset is { IsDestroyed: false } ? As<T>(asset) : null;
    }

    /// <summary>
    /// The type under which an asset is cached: for a component, that of the template to which it belongs.
    /// </summary>
    private static Type KindOf<T>() =>
        typeof(T).IsSubclassOf(typeof(Component)) ? typeof(SceneObject)
        : typeof(T).IsSubclassOf(typeof(DataAsset)) ? typeof(DataAsset)
        : typeof(T);

    private static T? As<T>(EngineObject asset)
        where T : EngineObject => asset as T ?? (asset as SceneObject)?.GetComponent<T>();

    private static T? Keep<T>(string path, EngineObject asset)
        where T : EngineObject
    {
        if (asset.Name.Length == 0 || asset is DataAsset)
        {
            asset.SetOwnName(path[(path.LastIndexOf('/') + 1)..]);
        }

        s_loaded[
            (
                path,
                asset is DataAsset ? typeof(DataAsset)
                : asset is SceneObject ? typeof(SceneObject)
                : KindOf<T>()
            )
        ] = asset;
        return As<T>(asset);
    }

    private static (AssetReader Reader, string File)? FindFile<T>(string path)
        where T : EngineObject
    {
        if (s_readers.TryGetValue(KindOf<T>(), out var readers))
        {
            foreach (var reader in readers)
            {
                if (s_files.Find(path, reader.Extensions) is { } file)
                {
                    return (reader, file);
                }
            }
        }

        return null;
    }

    private static void Make<T>(string path, ResourceRequest<T> request)
        where T : EngineObject
    {
        T? asset = null;
        try
        {
            asset = Load<T>(path);
        }
        catch (Exception exception)
        {
            request.Error = exception;
            Log.Exception(exception);
        }

        request.Finish(asset);
    }

    /// <summary>Creates the asset from what a worker thread has read.</summary>
    private static void Receive<T>(string path, string file, Task<Func<EngineObject>> read, ResourceRequest<T> request)
        where T : EngineObject
    {
        T? asset = null;
        try
        {
            asset = Loaded<T>(path) ?? Keep<T>(path, read.GetAwaiter().GetResult()());
        }
        catch (Exception exception)
        {
            request.Error = exception;
            Skip(path, file, exception);
        }

        Uploads.Bring(asset, () => request.Finish(asset));
    }

    private static IEnumerator LoadModels(string[] models, Action onLoaded)
    {
        foreach (var request in models.Select(LoadAsync<SceneObject>).ToList())
        {
            while (!request.IsDone)
            {
                yield return null;
            }
        }

        onLoaded();
    }

    /// <summary>
    /// From now on the damaged file is treated as missing: the error is logged once, and the file is not read again.
    /// </summary>
    private static void Skip(string path, string file, Exception exception)
    {
        s_files.Forget(path, file);
        Log.Error($"The resource {path} cannot be read: {exception.Message}");
    }
}

/// <summary>A resource that is being loaded.</summary>
public sealed class ResourceRequest<T> : AsyncOperation
    where T : EngineObject
{
    /// <summary>The loaded asset: null before the end, and when there is nothing at the path.</summary>
    public T? Asset { get; private set; }

    /// <summary>The exception, if the asset could not be created.</summary>
    public Exception? Error { get; internal set; }

    internal void Finish(T? asset)
    {
        Asset = asset;
        Complete();
    }
}
