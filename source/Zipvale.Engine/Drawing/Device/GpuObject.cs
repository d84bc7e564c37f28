using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// One object on the graphics card, created when first needed. It is deleted when released or when its owner is
/// collected, and is invalid after the graphics context was recreated.
/// </summary>
internal sealed class GpuObject(GpuObject.Kind kind)
{
    private static readonly ConcurrentQueue<(Kind Kind, uint Handle, int Start)> s_forgotten = new();

    private int _start;

    ~GpuObject() => Release();

    public enum Kind
    {
        Texture,
        Buffer,
        VertexArray,
        Framebuffer,
        Renderbuffer,
        Query,
    }

    public uint Handle { get; private set; }

    public bool Exists => Handle != 0 && _start == Graphics.StartCount;

    /// <summary>Creates the object if necessary; returns true if it was created, and so is empty.</summary>
    public bool Ensure()
    {
        if (Exists)
        {
            return false;
        }

        var gl = Graphics.Gl!;
        _start = Graphics.StartCount;
        Handle = kind switch
        {
            Kind.Texture => gl.GenTexture(),
            Kind.Buffer => gl.GenBuffer(),
            Kind.VertexArray => gl.GenVertexArray(),
            Kind.Framebuffer => gl.GenFramebuffer(),
            Kind.Query => gl.GenQuery(),
            _ => gl.GenRenderbuffer(),
        };
        return true;
    }

    /// <summary>May be called on any thread: the object is deleted before the next frame.</summary>
    public void Release()
    {
        if (Handle != 0)
        {
            s_forgotten.Enqueue((kind, Handle, _start));
            Handle = 0;
        }
    }

    public static void DeleteForgotten(GL gl)
    {
        while (s_forgotten.TryDequeue(out var forgotten))
        {
            if (forgotten.Start != Graphics.StartCount)
            {
                continue;
            }

            switch (forgotten.Kind)
            {
                case Kind.Texture:
                    gl.DeleteTexture(forgotten.Handle);
                    break;
                case Kind.Buffer:
                    gl.DeleteBuffer(forgotten.Handle);
                    break;
                case Kind.VertexArray:
                    gl.DeleteVertexArray(forgotten.Handle);
                    break;
                case Kind.Framebuffer:
                    gl.DeleteFramebuffer(forgotten.Handle);
                    break;
                case Kind.Query:
                    gl.DeleteQuery(forgotten.Handle);
                    break;
                default:
                    gl.DeleteRenderbuffer(forgotten.Handle);
                    break;
            }
        }
    }
}
