using Silk.NET.Core.Contexts;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// The graphics card and the picture that all cameras draw into. That picture stays from frame to frame; the window
/// shows a copy. Before the start, and in tests that need no pictures, everything works and nothing is drawn.
/// </summary>
public static class Graphics
{
    private static RenderTexture? s_picture;
    private static int s_drawCalls;
    private static int s_triangles;
    private static bool s_isHeld;
    private static bool s_showsAgain;

    public static bool IsStarted => Gl is not null;

    /// <summary>
    /// Samples per pixel, for antialiasing: 4, or fewer if the driver has no more. All tiers use them, because edges
    /// flicker otherwise.
    /// </summary>
    public static int Samples { get; private set; } = 4;

    /// <summary>Whether this frame is not shown. Its cameras then call their hooks, but draw nothing.</summary>
    public static bool SkipsFrame { get; internal set; }

    /// <summary>Whether the last frame has no picture to show; see <see cref="HoldPicture"/>.</summary>
    internal static bool WasHeld { get; private set; }

    /// <summary>The name of the graphics card, for the log.</summary>
    public static string DeviceName { get; private set; } = "None";

    public static string Vendor => Gl?.GetStringS(StringName.Vendor) ?? "None";

    public static string DriverVersion => Gl?.GetStringS(StringName.Version) ?? "None";

    /// <summary>The persistent picture, into which all cameras without a render target draw.</summary>
    public static RenderTexture Picture
    {
        get
        {
            if (s_picture == null || (s_picture.Width, s_picture.Height) != (Screen.Width, Screen.Height))
            {
                var earlier = s_picture;
                s_picture = new RenderTexture(Screen.Width, Screen.Height, samples: Samples) { Name = "Picture" };
                if (earlier != null)
                {
                    // There may be no camera that draws it again.
                    CameraPicture.Copy(earlier, s_picture, null);
                    EngineObject.DestroyNow(earlier);
                }
            }

            return s_picture;
        }
    }

    /// <summary>
    /// The picture that was drawn last. If it is held, it may still have the size that the window had then.
    /// </summary>
    private static RenderTexture Shown => s_picture != null ? s_picture : Picture;

    /// <summary>The texture that <see cref="Clear"/> clears; null is the persistent picture.</summary>
    public static RenderTexture? Target { get; set; }

    /// <summary>True while a mirrored view is drawn, which flips all faces.</summary>
    public static bool InvertsCulling
    {
        get => DrawState.IsInverted;
        set => DrawState.IsInverted = value;
    }

    /// <summary>Draw calls of the last whole frame, all cameras and shadows together.</summary>
    public static int DrawCalls { get; private set; }

    public static int Triangles { get; private set; }

    internal static GL? Gl { get; private set; }

    /// <summary>Incremented with every start: the objects of earlier contexts are invalid.</summary>
    internal static int StartCount { get; private set; }

    /// <summary>Begins to draw with the OpenGL context that is current on this thread.</summary>
    public static void Start(Func<string, nint> getProcAddress)
    {
        StartCount++;
        Gl = GL.GetApi(new FunctionTable(getProcAddress));
        DeviceName = Gl.GetStringS(StringName.Renderer);
        Samples = Math.Min(Samples, Gl.GetInteger(GLEnum.MaxSamples));
        (s_drawCalls, s_triangles) = (0, 0);
        DrawState.Reset();
    }

    /// <summary>Stops drawing: the context is about to be destroyed.</summary>
    public static void Stop() => Gl = null;

    /// <summary>Lets the next run in the same process begin without the last picture.</summary>
    internal static void ForgetPicture() => EngineObject.DestroyNow(s_picture);

    /// <summary>
    /// Keeps the last picture for this frame, which has nothing new or nothing ready to show. The next frame follows
    /// without waiting for the monitor, unless the game itself waits: then the last picture is shown again, as the window
    /// may have been covered meanwhile.
    /// </summary>
    public static void HoldPicture(bool showsAgain = false) => (s_isHeld, s_showsAgain) = (true, showsAgain);

    /// <summary>
    /// Copies the picture into the given area of the window, in pixels from the lower left, and blackens the window
    /// around it.
    /// </summary>
    public static void Present((int X, int Y, int Width, int Height) area)
    {
        if (Gl is not { } gl)
        {
            return;
        }

        var picture = Shown;
        var frame = picture.PrepareFrame();
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        if (area.X > 0 || area.Y > 0)
        {
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }

        gl.BlitFramebuffer(
            0,
            0,
            picture.Width,
            picture.Height,
            area.X,
            area.Y,
            area.X + area.Width,
            area.Y + area.Height,
            ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Linear
        );
    }

    /// <summary>The persistent picture, row by row from the lower left.</summary>
    public static Color32[] ReadPixels() => Picture.ReadPixels();

    /// <summary>The persistent picture as a PNG file.</summary>
    public static byte[] ToPng()
    {
        var picture = Shown;
        var pixels = picture.ReadPixels();
        // The file is made opaque, as the picture is in the window.
        for (var i = 0; i < pixels.Length; i++)
        {
            pixels[i] = pixels[i] with { A = 255 };
        }

        return PixelData.EncodePng(pixels, picture.Width, picture.Height);
    }

    /// <summary>Clears the <see cref="Target"/> at once.</summary>
    public static void Clear(Color color, bool clearsColor = true, bool clearsDepth = true)
    {
        if (Gl is { } gl)
        {
            (Target != null ? Target : Picture).Bind();
            gl.Disable(EnableCap.ScissorTest);
            CameraPicture.Clear(gl, clearsColor ? color : null, clearsDepth);
        }
    }

    /// <summary>Waits until the graphics card has executed all commands.</summary>
    public static void Finish() => Gl?.Finish();

    /// <summary>
    /// Draws a texture over a whole target, through a material if one is given; a null target is the persistent
    /// picture.
    /// </summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null) =>
        CameraPicture.Copy(source, target != null ? target : Picture, material);

    internal static void DrawFrame()
    {
        if (Gl is { } gl)
        {
            GpuObject.DeleteForgotten(gl);
            Renderer.PrepareFresh();
            // Other code may have changed the render state since the last frame.
            DrawState.Reset();
        }

        if (!s_isHeld)
        {
            DrawCameras();
        }

        (WasHeld, s_isHeld, s_showsAgain) = (s_isHeld && !s_showsAgain, false, false);
        DrawCalls = s_drawCalls;
        Triangles = s_triangles;
        s_drawCalls = 0;
        s_triangles = 0;
    }

    internal static void Count(int triangles)
    {
        s_drawCalls++;
        s_triangles += triangles;
    }

    private static void DrawCameras()
    {
        // A skipped frame runs without a context, so that nothing is drawn, not even by the cameras' hooks.
        var gl = Gl;
        Gl = SkipsFrame ? null : gl;
        try
        {
            Camera.DrawAll();
            Canvas.DrawOverlays();
        }
        finally
        {
            Gl = gl;
        }
    }

    private sealed class FunctionTable(Func<string, nint> find) : INativeContext
    {
        public nint GetProcAddress(string proc, int? slot = null) =>
            TryGetProcAddress(proc, out var address, slot)
                ? address
                : throw new NotSupportedException($"This graphics card has no {proc}.");

        public bool TryGetProcAddress(string proc, out nint addr, int? slot = null) => (addr = find(proc)) != 0;

        public void Dispose() { }
    }
}
