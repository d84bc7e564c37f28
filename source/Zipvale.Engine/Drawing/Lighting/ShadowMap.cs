using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// The shadow map: a fine square around the near part of a camera's view beside a coarse one for the
/// rest. Both move in whole pixels and keep their size, so that edges do not flicker when the camera moves.
/// </summary>
internal static class ShadowMap
{
    private const int Size = 1024;

    /// <summary>The share of the shadow distance that the fine square covers.</summary>
    private const float NearShare = 0.25f;

    /// <summary>
    /// The distance towards the sun within which objects still cast a shadow into the view, as a share of the shadow
    /// distance.
    /// </summary>
    private const float Headroom = 1.2f;

    /// <summary>How far a shadow falls at most before it meets the ground, as a share of the shadow distance.</summary>
    private const float Fall = 0.6f;

    /// <summary>The share of a square that shaders read; the margin is for the soft edges.</summary>
    private const float Usable = 0.98f;

    private static readonly GpuObject s_texture = new(GpuObject.Kind.Texture);
    private static readonly GpuObject s_frame = new(GpuObject.Kind.Framebuffer);
    private static Material? s_material;
    private static uint s_size;

    /// <summary>Draws the map for a camera, and sets the view's data for reading it.</summary>
    public static void Draw(GL gl, Camera camera, Light sun, ref ViewData view)
    {
        var shader = Shader.Find("Zipvale/Shadow");
        if (shader is null)
        {
            view.ToSun.W = 0;
            return;
        }

        if (s_material is null || !ReferenceEquals(s_material.Shader, shader))
        {
            s_material = new Material(shader);
        }

        EnsureTexture(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, s_frame.Handle);
        gl.Disable(EnableCap.ScissorTest);
        gl.DepthMask(true);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        DrawState.Reset();

        var end = MathF.Min(sun.ShadowDistance, camera.Far);
        var split = end * NearShare;
        var near = SquareOf(camera, sun, camera.Near, split);
        var far = SquareOf(camera, sun, split, end);
        var fall = sun.Direction * (sun.ShadowDistance * Fall);
        var seen = camera.FrustumUpTo(end);
        DrawSquare(gl, camera, near, 0, new ShadowNeed(seen, fall, null));
        // Shadows fall along the light. The fine square therefore holds the whole shadow of any object between its
        // sides, and the coarse one skips these objects.
        var finer = new Frustum(near * Matrix4x4.CreateScale(1 / Usable, 1 / Usable, 1));
        DrawSquare(gl, camera, far, 1, new ShadowNeed(seen, fall, finer));
        view.ToNearShadow = ToMap(near, 0);
        view.ToFarShadow = ToMap(far, 1);
        view.Fog.Z = end;
        view.SunColor.W = 2 * split / Size;
    }

    public static void Bind(GL gl)
    {
        EnsureTexture(gl);
        gl.ActiveTexture(TextureUnit.Texture0 + GpuProgram.ShadowUnit);
        gl.BindTexture(TextureTarget.Texture2D, s_texture.Handle);
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    /// <summary>Returns the matrix by which the sun sees a depth range of the camera's view.</summary>
    private static Matrix4x4 SquareOf(Camera camera, Light sun, float from, float to)
    {
        var (center, radius) = Enclose(camera, from, to);
        var turned = Matrix4x4.Transpose(Matrix4x4.CreateFromQuaternion(sun.Transform.Rotation));
        var seen = Vector3.Transform(center, turned);
        var pixel = radius * 2 / Size;
        seen.X = MathF.Floor(seen.X / pixel) * pixel;
        seen.Y = MathF.Floor(seen.Y / pixel) * pixel;
        turned.Translation = -seen;
        // Shaders read the fine square for every point between its sides, also far behind its middle.
        return turned
            * Projection.Orthographic(radius, 1, -radius - sun.ShadowDistance * Headroom, radius + sun.ShadowDistance);
    }

    private static void DrawSquare(GL gl, Camera camera, in Matrix4x4 square, int index, ShadowNeed need)
    {
        var list = DrawList.Rent(
            camera.Transform.Position,
            camera.Transform.Forward,
            new Frustum(square),
            isForShadows: true
        );
        list.Shadows = need;
        // Soft shadows hide larger errors.
        list.Tolerance = MeshTolerance.Of(camera, Quality.MeshTolerance * 3);
        list.Collect(camera.LayerMask);
        var view = new ViewData { ViewProjection = square };
        view.Send(gl);
        gl.Viewport(index * Size, 0, Size, Size);
        list.Flush(gl, s_material);
        list.Return();
    }

    /// <summary>Transforms world positions to a square's half of the texture.</summary>
    private static Matrix4x4 ToMap(in Matrix4x4 square, int index) =>
        square
        * Matrix4x4.CreateScale(0.25f, 0.5f, 0.5f)
        * Matrix4x4.CreateTranslation(0.25f + index * 0.5f, 0.5f, 0.5f);

    /// <summary>
    /// A bounding sphere of a range of the view. Its size depends on the lens only, not on where the camera looks.
    /// </summary>
    private static (Vector3 Center, float Radius) Enclose(Camera camera, float from, float to)
    {
        var transform = camera.Transform;
        if (camera.IsOrthographic)
        {
            var half = new Vector3(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize, (to - from) / 2);
            return (transform.Position + transform.Forward * ((from + to) / 2), half.Length());
        }

        var slope = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var spread = slope * slope * (1 + camera.Aspect * camera.Aspect);
        var middle = MathF.Min((from + to) / 2 * (1 + spread), to);
        var radius = MathF.Sqrt((to - middle) * (to - middle) + to * to * spread);
        // The radius is rounded, so that tiny changes of the lens do not change it.
        return (transform.Position + transform.Forward * middle, MathF.Ceiling(radius / to * 64) / 64 * to);
    }

    private static unsafe void EnsureTexture(GL gl)
    {
        // Shaders need a map to read also where there are no shadows.
        var size = Quality.HasShadows ? Size : 1u;
        if (!s_texture.Ensure() && s_size == size)
        {
            return;
        }

        s_size = size;
        gl.BindTexture(TextureTarget.Texture2D, s_texture.Handle);
        gl.TexImage2D(
            TextureTarget.Texture2D,
            0,
            InternalFormat.DepthComponent24,
            size * 2,
            size,
            0,
            PixelFormat.DepthComponent,
            PixelType.UnsignedInt,
            null
        );
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(GLEnum.Texture2D, GLEnum.TextureCompareFunc, (int)GLEnum.Lequal);
        s_frame.Ensure();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, s_frame.Handle);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer,
            FramebufferAttachment.DepthAttachment,
            TextureTarget.Texture2D,
            s_texture.Handle,
            0
        );
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }
}
