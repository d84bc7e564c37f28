using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// A shader with its values. A property that the shader does not have is ignored; changing the shader keeps the values
/// of properties with equal names.
/// </summary>
public sealed class Material : EngineObject
{
    private static readonly int s_color = Shader.PropertyId("_Color");
    private static readonly int s_mainTexture = Shader.PropertyId("_MainTexture");
    private static readonly int s_mainTiling = Shader.PropertyId("_MainTextureTiling");
    private static int s_lastNumber;

    private readonly Dictionary<int, MaterialValue> _values = [];
    private Shader _shader;
    private int? _queue;
    private int _keywords;

    public Material(Shader shader)
    {
        _shader = shader;
        Name = shader.Name;
    }

    /// <summary>Uses the shader of that name; if there is none, the material draws in magenta.</summary>
    public Material(string shader)
        : this(Shader.Find(shader) is { } found ? found : Missing(shader)) { }

    /// <summary>A copy with the same name and values.</summary>
    public Material(Material original)
    {
        _shader = original._shader;
        Name = original.Name;
        CopyFrom(original);
    }

    /// <summary>Sunlit paint, coloured by the vertices: the default for models.</summary>
    public static Material Lit => field ??= new Material("Zipvale/Lit");

    /// <summary>
    /// Like <see cref="Lit"/>, but lit from the viewer where the sun is missing, for objects that must never look dim.
    /// It keeps its sharp gloss on the middle tier.
    /// </summary>
    public static Material Bright
    {
        get
        {
            if (field is null)
            {
                field = new Material(Lit);
                field.SetFloat("_Fill", 0.62f);
                field.SetKeyword("GLOSSY", true);
            }

            return field;
        }
    }

    public Shader Shader
    {
        get => _shader;
        set
        {
            var keywords = _shader.Source.Keywords.Where(IsKeywordOn).ToArray();
            _shader = value;
            _keywords = 0;
            foreach (var keyword in keywords)
            {
                SetKeyword(keyword, true);
            }

            Version++;
        }
    }

    /// <summary>The render queue, lower ones first; the shader's own until set.</summary>
    public int Queue
    {
        get => _queue ?? _shader.Queue;
        set => _queue = value;
    }

    public Color Color
    {
        get => GetColor(s_color);
        set => SetColor(s_color, value);
    }

    public Texture? MainTexture
    {
        get => GetTexture(s_mainTexture);
        set => SetTexture(s_mainTexture, value);
    }

    /// <summary>Tiling of the main texture.</summary>
    public Vector2 MainTextureScale
    {
        get => ValueOf(s_mainTiling).Vector is var tiling ? new Vector2(tiling.X, tiling.Y) : default;
        set =>
            SetVector(s_mainTiling, new Vector4(value, ValueOf(s_mainTiling).Vector.Z, ValueOf(s_mainTiling).Vector.W));
    }

    /// <summary>Offset of the main texture, in texture coordinates.</summary>
    public Vector2 MainTextureOffset
    {
        get => ValueOf(s_mainTiling).Vector is var tiling ? new Vector2(tiling.Z, tiling.W) : default;
        set => SetVector(s_mainTiling, new Vector4(MainTextureScale, value.X, value.Y));
    }

    /// <summary>
    /// Whether the object that made this material also destroys it. The copy of a renderer then gets a material of its
    /// own.
    /// </summary>
    public bool IsOwned { get; init; }

    /// <summary>Incremented with every change of the shader or a property, but not of keywords or the queue.</summary>
    internal int Version { get; private set; }

    /// <summary>Sort key that groups draw calls of the same material.</summary>
    internal int Number { get; } = Interlocked.Increment(ref s_lastNumber);

    /// <summary>The renderer that owns this private copy.</summary>
    internal Renderer? Owner { get; init; }

    internal bool IsSimplifiable => _shader.Source.IsSimplifiable && TexturedBit == 0;

    internal GpuProgram Program => _shader.Program(_keywords | TexturedBit);

    /// <summary>
    /// The keyword bit of TEXTURED while there is a main texture, otherwise 0. Without it, the shader skips the
    /// look-up.
    /// </summary>
    private int TexturedBit => _shader.Source.TexturedBit != 0 && MainTexture != null ? _shader.Source.TexturedBit : 0;

    public override EngineObject Clone() => new Material(this);

    /// <summary>Copies values, keywords and queue, and keeps its own shader.</summary>
    public void CopyFrom(Material original)
    {
        foreach (var (id, value) in original._values)
        {
            _values[id] = value;
        }

        _queue = original._queue;
        foreach (var keyword in original._shader.Source.Keywords)
        {
            SetKeyword(keyword, original.IsKeywordOn(keyword));
        }

        Version++;
    }

    public bool HasProperty(string name) => _shader.HasProperty(name);

    public bool HasProperty(int id) => _shader.HasProperty(id);

    public float GetFloat(string name) => GetFloat(Shader.PropertyId(name));

    public float GetFloat(int id) => ValueOf(id).Vector.X;

    public void SetFloat(string name, float value) => SetFloat(Shader.PropertyId(name), value);

    public void SetFloat(int id, float value) => Set(id, new MaterialValue(new Vector4(value), null));

    public Color GetColor(string name) => GetColor(Shader.PropertyId(name));

    public Color GetColor(int id) => ValueOf(id).Vector;

    public void SetColor(string name, Color value) => SetColor(Shader.PropertyId(name), value);

    public void SetColor(int id, Color value) => Set(id, new MaterialValue(value, null));

    public Vector4 GetVector(string name) => ValueOf(Shader.PropertyId(name)).Vector;

    public void SetVector(string name, Vector4 value) => SetVector(Shader.PropertyId(name), value);

    public void SetVector(int id, Vector4 value) => Set(id, new MaterialValue(value, null));

    public Texture? GetTexture(string name) => GetTexture(Shader.PropertyId(name));

    public Texture? GetTexture(int id) => ValueOf(id).Texture;

    public void SetTexture(string name, Texture? value) => SetTexture(Shader.PropertyId(name), value);

    public void SetTexture(int id, Texture? value) => Set(id, new MaterialValue(default, value));

    /// <summary>
    /// Tiling and offset of a texture: the property with "Tiling" after its name.
    /// </summary>
    public Vector4 GetTiling(string texture) => GetVector(texture + "Tiling");

    public void SetTiling(string texture, Vector2 scale, Vector2 offset) =>
        SetVector(texture + "Tiling", new Vector4(scale, offset.X, offset.Y));

    public bool IsKeywordOn(string keyword) =>
        _shader.Source.Keywords.IndexOf(keyword) is >= 0 and var index && (_keywords & 1 << index) != 0;

    public void SetKeyword(string keyword, bool isOn)
    {
        if (_shader.Source.Keywords.IndexOf(keyword) is >= 0 and var index)
        {
            _keywords = isOn ? _keywords | 1 << index : _keywords & ~(1 << index);
        }
    }

    internal MaterialValue ValueOf(int id) => _values.TryGetValue(id, out var value) ? value : _shader.DefaultOf(id);

    private void Set(int id, MaterialValue value)
    {
        ThrowIfDestroyed();
        if (_shader.HasProperty(id) && (!_values.TryGetValue(id, out var old) || old != value))
        {
            _values[id] = value;
            Version++;
        }
    }

    private static Shader Missing(string shader)
    {
        Log.Error($"There is no shader {shader}.");
        Shader.NoteBroken(shader);
        return Shader.Missing;
    }
}
