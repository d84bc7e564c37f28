/*
 * Holds an off-screen picture as a texture with a framebuffer around it and, with antialiasing, a
 * second, multisampled framebuffer that is drawn to instead. Graphics memory is allocated at the
 * first use, by EnsureFrames. Bind directs drawing here and, if there are several samples, marks
 * the texture as out of date; Prepare then resolves the samples into it. Code that needs the
 * finished picture must therefore go through Prepare or PrepareFrame, not straight to the handles.
 */
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>A render target that materials can show.</summary>
public sealed class RenderTexture : Texture
{
    private readonly int _samples;
    private readonly GpuObject _picture = new(GpuObject.Kind.Texture);
    private readonly GpuObject _pictureFrame = new(GpuObject.Kind.Framebuffer);

    // Antialiasing needs a multisampled target, which materials cannot read: it is resolved into the texture.
    private readonly GpuObject _sampledColour = new(GpuObject.Kind.Renderbuffer);
    private readonly GpuObject _depth = new(GpuObject.Kind.Renderbuffer);
    private readonly GpuObject _sampledFrame = new(GpuObject.Kind.Framebuffer);
    /// <summary>
    /// Set by Bind when there are several samples, and cleared by Merge: the multisampled buffer
    /// may hold drawing that the texture lacks.
    /// </summary>
    private bool _isUnmerged;

    /// <param name="samples">More than 1 for antialiasing.</param>
    public RenderTexture(int width, int height, bool hasDepth = true, int samples = 1)
    {
        // Each side has at least one pixel: 0 by 600 becomes 1 by 600.
        Width = Math.Max(width, 1);
        Height = Math.Max(height, 1);
        HasDepth = hasDepth;
        _samples = samples;
    }

    public bool HasDepth { get; }

    /// <summary>
    /// Returns all pixels, from the lower left; they are transparent when there are no graphics. Their colours are
    /// multiplied by their alpha.
    /// </summary>
    public Color32[] ReadPixels()
    {
        var pixels = new Color32[Width * Height];
        ReadPixels(pixels);
        return pixels;
    }

    public unsafe void ReadPixels(Span<Color32> target)
    {
        // Without graphics the target keeps its content, which is why the other overload returns
        // transparent pixels from its new array.
        if (Graphics.Gl is not { } gl)
        {
            return;
        }

        // The pixels come from the texture's framebuffer, so pending samples must be resolved
        // first. The target needs room for Width * Height pixels.
        Prepare();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _pictureFrame.Handle);
        fixed (Color32* first = target)
        {
            gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        }
    }

    /// <summary>Frees the graphics memory. The next use allocates it again, and the texture is then empty.</summary>
    public void Release()
    {
        // If _isUnmerged is still set, the next Prepare allocates cleared buffers and resolves
        // those, so the texture comes out empty in that case too.
        _picture.Release();
        _pictureFrame.Release();
        _sampledColour.Release();
        _depth.Release();
        _sampledFrame.Release();
    }

    /// <summary>May be called during a pass: the current target and the scissor test are restored.</summary>
    internal override uint Prepare()
    {
        if (_picture.Exists && !_isUnmerged)
        {
            return _picture.Handle;
        }

        var gl = Graphics.Gl!;
        // EnsureFrames and Merge bind their own framebuffers and turn the scissor test off, so the
        // caller's state is noted before them.
        var target = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        var hasScissors = gl.IsEnabled(EnableCap.ScissorTest);
        EnsureFrames();
        if (_isUnmerged)
        {
            Merge(gl);
        }

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        if (hasScissors)
        {
            gl.Enable(EnableCap.ScissorTest);
        }

        return _picture.Handle;
    }

    /// <summary>The framebuffer to copy from, after resolving the samples.</summary>
    internal uint PrepareFrame()
    {
        Prepare();
        return _pictureFrame.Handle;
    }

    /// <summary>Binds this as the render target.</summary>
    internal void Bind()
    {
        // Allocation binds other framebuffers, so it must come before the bind below.
        EnsureFrames();
        Graphics.Gl!.BindFramebuffer(
            FramebufferTarget.Framebuffer,
            _samples > 1 ? _sampledFrame.Handle : _pictureFrame.Handle
        );
        // With one sample, drawing goes straight into the texture and nothing has to be resolved.
        _isUnmerged = _samples > 1;
    }

    internal override void DestroySelf()
    {
        Release();
        base.DestroySelf();
    }

    private void Merge(GL gl)
    {
        _isUnmerged = false;
        // The scissor test also clips a blit, and would leave the rest of the texture out of date.
        // Prepare, the caller, turns it on again.
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _sampledFrame.Handle);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _pictureFrame.Handle);
        gl.BlitFramebuffer(
            0,
            0,
            Width,
            Height,
            0,
            0,
            Width,
            Height,
            ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest
        );
    }

    private unsafe void EnsureFrames()
    {
        ThrowIfDestroyed();
        // The picture stands for the whole set, since Release frees all the objects together: if
        // it is not newly made, the others are set up as well.
        if (!_picture.Ensure())
        {
            return;
        }

        // The new texture is bound in place of the current material's, so that material must be bound again.
        DrawState.Reset();
        var gl = Graphics.Gl!;
        var (width, height) = ((uint)Width, (uint)Height);
        gl.BindTexture(TextureTarget.Texture2D, _picture.Handle);
        gl.TexImage2D(
            TextureTarget.Texture2D,
            0,
            InternalFormat.Rgba8,
            width,
            height,
            0,
            PixelFormat.Rgba,
            PixelType.UnsignedByte,
            null
        );
        var wrap = (int)(Wrap == TextureWrap.Repeat ? GLEnum.Repeat : GLEnum.ClampToEdge);
        var filter = (int)(Filter == TextureFilter.Smooth ? GLEnum.Linear : GLEnum.Nearest);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapS, wrap);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapT, wrap);
        // The texture has only level 0, so it needs a minifying filter without mipmaps; with GL's
        // default it would be incomplete.
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMinFilter, filter);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMagFilter, filter);
        gl.Disable(EnableCap.ScissorTest);
        gl.ClearColor(0, 0, 0, 0);
        _pictureFrame.Ensure();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _pictureFrame.Handle);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D,
            _picture.Handle,
            0
        );
        // The texture needs a clear of its own here, because the clear at the end reaches only the
        // framebuffer bound by then, the multisampled one.
        if (_samples > 1)
        {
            gl.Clear(ClearBufferMask.ColorBufferBit);
            _sampledFrame.Ensure();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _sampledFrame.Handle);
            Attach(gl, _sampledColour, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }

        // Depth goes to the framebuffer that is drawn to: the multisampled one if it was just
        // bound, otherwise the picture's.
        if (HasDepth)
        {
            Attach(gl, _depth, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        }

        // A clear obeys the depth mask, so depth would keep undefined values if writing were off.
        gl.DepthMask(true);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
    }

    /// <summary>
    /// Adds storage to the framebuffer that the caller has bound. Colour and depth get the same
    /// sample count here, as a framebuffer with differing counts is incomplete; a single sample is
    /// passed as 0, which means plain storage.
    /// </summary>
    private void Attach(GL gl, GpuObject store, InternalFormat format, FramebufferAttachment place)
    {
        store.Ensure();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, store.Handle);
        gl.RenderbufferStorageMultisample(
            RenderbufferTarget.Renderbuffer,
            (uint)(_samples > 1 ? _samples : 0),
            format,
            (uint)Width,
            (uint)Height
        );
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, store.Handle);
    }
}
