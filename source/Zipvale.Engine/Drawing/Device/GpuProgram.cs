/*
 * Compiles one shader variant and gives it the values of the material to be drawn. When the
 * graphics context is new, Use first runs Compile, which links the source with its tier and
 * keyword defines and lists the uniforms whose names begin with an underscore. Use then binds the
 * textures in that list and sends the other values, unless the material and both versions are the
 * same as at its last call. DrawsAlike compares two materials over the same list, so that the draw
 * list can join them in one instanced call.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>One variant of a shader, compiled when it is first used.</summary>
internal sealed class GpuProgram(Shader shader, int keywords, QualityTier tier)
{
    /// <summary>The texture unit of the shadow map, after those of the materials.</summary>
    public const int ShadowUnit = 8;

    private readonly List<Uniform> _uniforms = [];
    private uint _handle;
    private int _start;
    private Material? _material;
    private int _materialVersion;
    private int _globalVersion;

    private readonly record struct Uniform(int Location, int Property, UniformType Type, int Unit);

    /// <summary>Binds this program with a material's values; values that are set already are not sent again.</summary>
    public void Use(GL gl, Material material)
    {
        if (_start != Graphics.StartCount)
        {
            _start = Graphics.StartCount;
            // A new program holds none of the earlier values, so forgetting the material makes all
            // of them be sent.
            _material = null;
            Compile(gl);
        }

        gl.UseProgram(_handle);
        // Uniform values stay with a program while others are in use, so comparing with this
        // program's own last call is enough.
        var isSame =
            ReferenceEquals(_material, material)
            && _materialVersion == material.Version
            && _globalVersion == Shader.GlobalVersion;
        foreach (var uniform in _uniforms)
        {
            // Texture units are shared by all programs, so textures are bound each time, even for
            // the same material.
            if (uniform.Type == UniformType.Sampler2D)
            {
                var texture = material.ValueOf(uniform.Property).Texture;
                // The unit is activated first, because an upload binds its texture to the active unit.
                gl.ActiveTexture(TextureUnit.Texture0 + uniform.Unit);
                gl.BindTexture(TextureTarget.Texture2D, (texture != null ? texture : Texture2D.White).Prepare());
            }
            else if (!isSame)
            {
                Send(gl, uniform, material.ValueOf(uniform.Property).Vector);
            }
        }

        _material = material;
        _materialVersion = material.Version;
        _globalVersion = Shader.GlobalVersion;
    }

    /// <summary>
    /// Whether the bound material and another one are equal in everything that the program reads.
    /// </summary>
    public bool DrawsAlike(Material inUse, Material other)
    {
        if (ReferenceEquals(inUse, other))
        {
            return true;
        }

        // The caller takes this program from inUse, so only the other material's program is
        // checked.
        if (!ReferenceEquals(other.Program, this))
        {
            return false;
        }

        foreach (var uniform in _uniforms)
        {
            // Materials that differ only in a property that this program does not read still count
            // as alike.
            if (inUse.ValueOf(uniform.Property) != other.ValueOf(uniform.Property))
            {
                return false;
            }
        }

        return true;
    }

    private static void Send(GL gl, Uniform uniform, Vector4 value)
    {
        switch (uniform.Type)
        {
            case UniformType.Float:
                gl.Uniform1(uniform.Location, value.X);
                break;
            case UniformType.FloatVec2:
                gl.Uniform2(uniform.Location, value.X, value.Y);
                break;
            case UniformType.FloatVec3:
                gl.Uniform3(uniform.Location, value.X, value.Y, value.Z);
                break;
            default:
                gl.Uniform4(uniform.Location, value.X, value.Y, value.Z, value.W);
                break;
        }
    }

    private void Compile(GL gl)
    {
        _uniforms.Clear();
        var source = shader.Source;
        _handle = Link(gl, source.Vertex, source.Fragment);
        // Link returns 0 on failure. The substitute source is then used, and its uniforms are the
        // ones listed below.
        if (_handle == 0)
        {
            _handle = Link(gl, ShaderSource.Missing.Vertex, ShaderSource.Missing.Fragment);
        }

        // Uniform1 writes to the program in use, so this must precede the sampler assignments.
        gl.UseProgram(_handle);
        // The index is uint.MaxValue if the shader has no such block. Binding point 0 is where
        // ViewData.Send puts its buffer.
        if (gl.GetUniformBlockIndex(_handle, "View") is not uint.MaxValue and var block)
        {
            gl.UniformBlockBinding(_handle, block, 0);
        }

        if (gl.GetUniformLocation(_handle, "shadowMap") is >= 0 and var shadowMap)
        {
            gl.Uniform1(shadowMap, ShadowUnit);
        }

        gl.GetProgram(_handle, ProgramPropertyARB.ActiveUniforms, out var count);
        // Counts samplers only: for a sampler, a float and another sampler, the samplers get units
        // 0 and 1. Materials have units 0 to 7, as ShadowUnit is 8.
        var unit = 0;
        for (var i = 0u; i < count; i++)
        {
            var name = gl.GetActiveUniform(_handle, i, out _, out var type);
            // Members of uniform blocks and shadowMap are listed as active too; the underscore
            // marks the uniforms that materials fill.
            if (name[0] != '_')
            {
                continue;
            }

            var location = gl.GetUniformLocation(_handle, name);
            if (type == UniformType.Sampler2D)
            {
                gl.Uniform1(location, unit);
            }

            _uniforms.Add(
                new Uniform(location, Shader.PropertyId(name), type, type == UniformType.Sampler2D ? unit++ : 0)
            );
        }
    }

    private uint Link(GL gl, string vertex, string fragment)
    {
        var program = gl.CreateProgram();
        var halves = (
            CompileHalf(gl, ShaderType.VertexShader, vertex),
            CompileHalf(gl, ShaderType.FragmentShader, fragment)
        );
        gl.AttachShader(program, halves.Item1);
        gl.AttachShader(program, halves.Item2);
        gl.LinkProgram(program);
        // An attached shader is only marked for deletion here, and goes when the program does.
        gl.DeleteShader(halves.Item1);
        gl.DeleteShader(halves.Item2);
        gl.GetProgram(program, ProgramPropertyARB.LinkStatus, out var isLinked);
        if (isLinked != 0)
        {
            return program;
        }

        Log.Error($"The shader {shader.Name} does not work: {gl.GetProgramInfoLog(program).Trim()}", shader);
        Shader.NoteBroken(shader.Name);
        gl.DeleteProgram(program);
        return 0;
    }

    private uint CompileHalf(GL gl, ShaderType type, string text)
    {
        var half = gl.CreateShader(type);
        gl.ShaderSource(half, WithKeywords(text));
        gl.CompileShader(half);
        gl.GetShader(half, ShaderParameterName.CompileStatus, out var isCompiled);
        // A half that failed is still returned: linking then fails too, and Link deals with both
        // cases.
        if (isCompiled == 0)
        {
            Log.Error($"The shader {shader.Name} does not compile: {gl.GetShaderInfoLog(half).Trim()}", shader);
        }

        return half;
    }

    /// <summary>Inserts the keywords below the version, which must stay the first line.</summary>
    private string WithKeywords(string text)
    {
        var firstLine = text.IndexOf('\n') + 1;
        text = text.Insert(firstLine, $"#define TIER_{tier.ToString().ToUpperInvariant()}\n");
        for (var i = 0; i < shader.Source.Keywords.Count; i++)
        {
            // Bit i selects keyword i, so 5 defines keywords 0 and 2. Each goes in at the same
            // place, above those inserted before.
            if ((keywords & 1 << i) != 0)
            {
                text = text.Insert(firstLine, $"#define {shader.Source.Keywords[i]}\n");
            }
        }

        return text;
    }
}
