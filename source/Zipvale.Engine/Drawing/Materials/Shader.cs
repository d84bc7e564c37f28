using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// How a surface is drawn, defined by a file in `Shaders`. The file's `#pragma` lines give the name by which the shader
/// is found, and the queue, blending, culling and depth rules; its uniforms that begin with "_" are the properties. One
/// of TIER_LOW, TIER_MID and TIER_HIGH is defined.
/// </summary>
public sealed class Shader : EngineObject
{
    /// <summary>The shaders of opaque objects and flat pictures. Without these the game is unplayable.</summary>
    private static readonly string[] s_needed = ["Zipvale/Lit", "Zipvale/SpriteBlendColor"];

    private static readonly Dictionary<string, int> s_propertyIds = [];
    private static readonly Dictionary<int, MaterialValue> s_globals = [];
    private static readonly Dictionary<string, Shader> s_byName = [];
    private static IReadOnlyList<string>? s_searchedFolders;

    private readonly Dictionary<(int Keywords, QualityTier Tier), GpuProgram> _programs = [];
    private readonly ShaderSource _source;

    internal Shader(ShaderSource source)
    {
        _source = source;
        Name = source.Name;
    }

    /// <summary>
    /// The render queue of this shader's materials: from 3000 on, they are drawn from far to near.
    /// </summary>
    public int Queue => _source.Queue;

    public bool HasProperty(string name) => HasProperty(PropertyId(name));

    public bool HasProperty(int id) => _source.Defaults.ContainsKey(id);

    internal ShaderSource Source => _source;

    internal static int GlobalVersion { get; private set; }

    /// <summary>The id of a property, for callers that set it every frame.</summary>
    public static int PropertyId(string name)
    {
        // Shader files may be read on other threads.
        lock (s_propertyIds)
        {
            if (!s_propertyIds.TryGetValue(name, out var id))
            {
                s_propertyIds.Add(name, id = s_propertyIds.Count);
            }

            return id;
        }
    }

    /// <summary>Draws everything in flat magenta, so that the error is visible.</summary>
    public static Shader Missing => field ??= new Shader(ShaderSource.Missing);

    /// <summary>Ends the game if the shader of that name is essential.</summary>
    internal static void NoteBroken(string name)
    {
        if (s_needed.Contains(name))
        {
            Application.Fail($"The game cannot be drawn: its shader {name} is missing or damaged.");
        }
    }

    /// <summary>The shader of that name, or null.</summary>
    public static Shader? Find(string name)
    {
        ReadAll();
        return s_byName.GetValueOrDefault(name);
    }

    /// <summary>
    /// Reads all shaders, once for each set of folders. A shader's name does not tell its file, so that all files are
    /// needed to find one.
    /// </summary>
    internal static void ReadAll()
    {
        if (!ReferenceEquals(s_searchedFolders, Resources.Folders))
        {
            s_searchedFolders = Resources.Folders;
            s_byName.Clear();
            foreach (var shader in Resources.LoadAll<Shader>("Shaders"))
            {
                s_byName.TryAdd(shader.Name, shader);
            }
        }
    }

    /// <summary>
    /// Sets the default texture of a property, for all materials that set none.
    /// </summary>
    public static void SetGlobalTexture(string name, Texture? texture) =>
        SetGlobal(name, new MaterialValue(default, texture));

    public static void SetGlobalFloat(string name, float value) =>
        SetGlobal(name, new MaterialValue(new Vector4(value), null));

    /// <summary>The value of a property that the material does not set.</summary>
    internal MaterialValue DefaultOf(int id) =>
        s_globals.TryGetValue(id, out var value) ? value : _source.Defaults.GetValueOrDefault(id);

    /// <summary>The program for a set of keywords on this device's tier, compiled at first use.</summary>
    internal GpuProgram Program(int keywords)
    {
        var tier = Quality.ShaderTier;
        if (!_programs.TryGetValue((keywords, tier), out var program))
        {
            _programs.Add((keywords, tier), program = new GpuProgram(this, keywords, tier));
        }

        return program;
    }

    private static void SetGlobal(string name, MaterialValue value)
    {
        s_globals[PropertyId(name)] = value;
        GlobalVersion++;
    }
}

/// <summary>The value of a property: up to four numbers, or a texture.</summary>
internal readonly record struct MaterialValue(Vector4 Vector, Texture? Texture);
