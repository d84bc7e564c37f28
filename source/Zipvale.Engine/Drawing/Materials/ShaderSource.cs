using System.Globalization;
using System.Numerics;
using System.Text;

namespace Zipvale.Engine;

/// <summary>A parsed shader file. Lines before `#pragma vertex` belong to both stages.</summary>
internal sealed class ShaderSource
{
    private readonly StringBuilder _shared = new();
    private readonly StringBuilder _vertex = new();
    private readonly StringBuilder _fragment = new();

    private ShaderSource() { }

    /// <summary>Flat magenta, for what has no shader or a broken one.</summary>
    public static ShaderSource Missing
    {
        get
        {
            if (field is null)
            {
                field = new ShaderSource { Name = "Missing" };
                field._vertex.Append(
                    """
                    layout(location = 0) in vec3 position;
                    layout(location = 5) in vec4 x;
                    layout(location = 6) in vec4 y;
                    layout(location = 7) in vec4 z;
                    layout(std140) uniform View { mat4 viewProjection; };
                    void main()
                    {
                        vec4 local = vec4(position, 1);
                        gl_Position = viewProjection * vec4(dot(x, local), dot(y, local), dot(z, local), 1);
                    }
                    """
                );
                field._fragment.Append(
                    """
                    out vec4 pixel;
                    void main() { pixel = vec4(1, 0, 1, 1); }
                    """
                );
            }

            return field;
        }
    }

    public string Name { get; private set; } = "";

    public int Queue { get; private set; } = 2000;

    public BlendMode Blend { get; private set; }

    public CullMode Cull { get; private set; } = CullMode.Back;

    public bool TestsDepth { get; private set; } = true;

    public bool WritesDepth { get; private set; } = true;

    /// <summary>Whether surfaces receive the sun's shadow. Opaque ones also cast it.</summary>
    public bool IsLit { get; private set; }

    /// <summary>
    /// Whether weak devices may simplify the meshes, because the shader shows only shape and vertex colours without a
    /// texture.
    /// </summary>
    public bool IsSimplifiable { get; private set; }

    /// <summary>Keywords by which a material selects a variant; a keyword's index is its bit.</summary>
    public List<string> Keywords { get; } = [];

    /// <summary>The bit of the keyword TEXTURED, or 0.</summary>
    public int TexturedBit { get; private set; }

    /// <summary>Every property with its default value.</summary>
    public Dictionary<int, MaterialValue> Defaults { get; } = [];

    public string Vertex => Assemble("out", _vertex);

    public string Fragment => Assemble("in", _fragment);

    /// <summary>Reads a file and those it includes. Runs on any thread.</summary>
    public static ShaderSource Read(string file)
    {
        var source = new ShaderSource();
        source.Take(file, source._shared);
        return source.Name.Length > 0
            ? source
            : throw new InvalidDataException("a shader file needs a line `#pragma shader \"Name\"`.");
    }

    private string Assemble(string direction, StringBuilder half)
    {
        var text = new StringBuilder("#version 330 core\n");
        text.Append("#define between ").Append(direction).Append('\n');
        return text.Append(_shared).Append(half).ToString();
    }

    private StringBuilder Take(string file, StringBuilder part)
    {
        foreach (var line in File.ReadLines(file))
        {
            var words = line.Split((char[])[' ', '\t', ';'], StringSplitOptions.RemoveEmptyEntries);
            if (words is ["#include", var included, ..])
            {
                part = Take(Path.Combine(Path.GetDirectoryName(file)!, included.Trim('"') + ".glslh"), part);
                continue;
            }

            if (words is ["#pragma", var rule, ..])
            {
                part = rule switch
                {
                    "vertex" => _vertex,
                    "fragment" => _fragment,
                    _ => part,
                };
                Apply(rule, words[2..], line);
                continue;
            }

            if (words is ["uniform", var type, ['_', ..] name, ..])
            {
                Defaults[Shader.PropertyId(name)] = Default(type, line);
            }

            part.Append(line).Append('\n');
        }

        return part;
    }

    private void Apply(string rule, string[] values, string line)
    {
        switch (rule)
        {
            case "shader":
                Name = line.Split('"')[1];
                break;
            case "queue":
                Queue = int.Parse(values[0], CultureInfo.InvariantCulture);
                break;
            case "blend":
                Blend = Enum.Parse<BlendMode>(values[0], ignoreCase: true);
                break;
            case "cull":
                Cull = Enum.Parse<CullMode>(values[0], ignoreCase: true);
                break;
            case "depth":
                TestsDepth = values.Contains("test");
                WritesDepth = values.Contains("write");
                break;
            case "lit":
                IsLit = true;
                break;
            case "simplifiable":
                IsSimplifiable = true;
                break;
            case "keywords":
                Keywords.AddRange(values);
                TexturedBit = Keywords.IndexOf("TEXTURED") is >= 0 and var place ? 1 << place : 0;
                break;
            case "black":
                Defaults[Shader.PropertyId(values[0])] = new MaterialValue(default, Texture2D.Black);
                break;
        }
    }

    /// <summary>
    /// Returns the default value of a uniform, which follows "=": one number for each part, or one for all. Textures
    /// are white.
    /// </summary>
    private static MaterialValue Default(string type, string line)
    {
        if (type == "sampler2D")
        {
            return new MaterialValue(default, null);
        }

        var value = Vector4.Zero;
        var equals = line.IndexOf('=');
        if (equals >= 0)
        {
            var text = line[(equals + 1)..line.IndexOf(';')];
            var numbers = text[(text.IndexOf('(') + 1)..].Trim(' ', ')').Split(',');
            for (var i = 0; i < 4; i++)
            {
                value[i] = float.Parse(numbers[Math.Min(i, numbers.Length - 1)], CultureInfo.InvariantCulture);
            }
        }

        return new MaterialValue(value, null);
    }
}

/// <summary>How a surface blends with what lies behind it. Colours are premultiplied by their alpha.</summary>
internal enum BlendMode
{
    Off,
    Alpha,
    Add,
    Multiply,
}

internal enum CullMode
{
    Off,
    Back,
    Front,
}
