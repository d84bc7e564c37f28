using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>A range of a mesh's triangles that has its own draw call.</summary>
internal readonly record struct MeshPart(int FirstIndex, int IndexCount, Stencil Stencil = default);

/// <summary>How a call uses the stencil buffer, which counts for each pixel the shapes that enclose it.</summary>
/// <param name="Depth">Only pixels inside exactly this many shapes are changed.</param>
/// <param name="Change">1 adds the drawn shape to the count and -1 removes it; neither draws any colour.</param>
internal readonly record struct Stencil(int Depth, int Change = 0)
{
    public void Begin(GL gl)
    {
        if (Depth == 0 && Change == 0)
        {
            return;
        }

        var paints = Change == 0;
        var operation =
            paints ? StencilOp.Keep
            : Change > 0 ? StencilOp.Incr
            : StencilOp.Decr;
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Equal, Depth, 0xFF);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, operation);
        gl.ColorMask(paints, paints, paints, paints);
    }

    public void End(GL gl)
    {
        if (Depth != 0 || Change != 0)
        {
            gl.Disable(EnableCap.StencilTest);
            gl.ColorMask(true, true, true, true);
        }
    }
}
