/*
 * Applies a material's program and its blend, cull and depth settings before drawing, and skips
 * the calls when nothing has changed. Use compares the material with what the static fields
 * remember from the last call. That memory holds only while no other code changes these settings,
 * so code that does, such as CameraPicture.Clear, must call Reset afterwards.
 */
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>The graphics card's render state, set only when it changes.</summary>
internal static class DrawState
{
    private static GpuProgram? s_program;
    private static Material? s_material;
    private static int s_materialVersion;
    private static (BlendMode, CullMode, bool, bool, bool)? s_rules;

    /// <summary>True while mirrored views are drawn: these reverse the winding order.</summary>
    public static bool IsInverted { get; set; }

    /// <summary>Discards the cached state, after other code has changed it.</summary>
    public static void Reset()
    {
        // A null program makes the next Use load everything again, so the version needs no reset.
        s_program = null;
        s_material = null;
        s_rules = null;
    }

    public static void Use(GL gl, Material material, bool isMirrored)
    {
        var program = material.Program;
        if (
            !ReferenceEquals(program, s_program)
            || !ReferenceEquals(material, s_material)
            || material.Version != s_materialVersion
        )
        {
            program.Use(gl, material);
            s_program = program;
            s_material = material;
            s_materialVersion = material.Version;
        }

        var source = material.Shader.Source;
        // Two reversals cancel out: a mirrored object in a mirrored view has the usual winding.
        var rules = (source.Blend, source.Cull, source.TestsDepth, source.WritesDepth, isMirrored != IsInverted);
        if (s_rules == rules)
        {
            return;
        }

        s_rules = rules;
        Switch(gl, EnableCap.Blend, source.Blend != BlendMode.Off);
        switch (source.Blend)
        {
            case BlendMode.Alpha:
                // The factor One expects colours already multiplied by alpha: white at half alpha
                // arrives as 0.5 and gives 0.5 + 0.5 * old.
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
                break;
            case BlendMode.Add:
                gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
                break;
            case BlendMode.Multiply:
                // Yields old * (source + 1 - alpha), so a source of 0 with alpha 0 changes
                // nothing.
                gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.OneMinusSrcAlpha);
                break;
        }

        Switch(gl, EnableCap.CullFace, source.Cull != CullMode.Off);
        gl.CullFace(source.Cull == CullMode.Front ? TriangleFace.Front : TriangleFace.Back);
        gl.FrontFace(rules.Item5 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);

        // OpenGL writes no depth while the depth test is disabled.
        Switch(gl, EnableCap.DepthTest, source.TestsDepth || source.WritesDepth);
        // Always lets a material that writes depth without testing it replace whatever depth is
        // there.
        gl.DepthFunc(source.TestsDepth ? DepthFunction.Lequal : DepthFunction.Always);
        gl.DepthMask(source.WritesDepth);
    }

    private static void Switch(GL gl, EnableCap what, bool isOn)
    {
        if (isOn)
        {
            gl.Enable(what);
        }
        else
        {
            gl.Disable(what);
        }
    }
}
