/*
 * Renders a camera's picture into its target texture or into Graphics.Picture, and provides the
 * full-screen copy and the clearing that this needs. Draw runs DrawScene if there is a graphics
 * context and the viewport measures at least one pixel each way, and then ApplyEffects, which
 * sends the picture through the effects one by one. DrawOverlay is a separate entry. Materials and
 * work textures are created on first use and stay in static fields that all cameras share.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// Draws what one camera sees: first the shadow map, then all objects and the sky in sorted order, and last the image
/// effects on the camera's object.
/// </summary>
internal static class CameraPicture
{
    private static Material? s_copying;
    private static Material? s_sky;
    private static RenderTexture? s_before;
    private static RenderTexture? s_after;

    /// <summary>A full-screen triangle.</summary>
    private static readonly Mesh s_cover = new()
    {
        Name = "Cover",
        Vertices = [new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)],
        Uv = [new(0, 0), new(0, 2), new(2, 0)],
        Triangles = [0, 1, 2],
    };

    public static void Draw(Camera camera)
    {
        var target = camera.Target != null ? camera.Target : Graphics.Picture;
        if (Graphics.Gl is { } gl && camera.PixelRect is { Width: >= 1, Height: >= 1 } area)
        {
            DrawScene(gl, camera, target, area);
        }

        ApplyEffects(camera, target);
    }

    /// <summary>
    /// Draws on top of everything that the cameras drew. World positions are in pixels from the lower left corner.
    /// </summary>
    public static void DrawOverlay(Action<DrawList> collect)
    {
        if (Graphics.Gl is not { } gl)
        {
            return;
        }

        var target = Graphics.Picture;
        // Puts pixel (0, 0) at the lower left: for 800 by 600, the translation moves it to (-400,
        // -300), and the projection scales that by 1/400 and 1/300 to (-1, -1).
        var view = new ViewData
        {
            ViewProjection =
                Matrix4x4.CreateTranslation(-target.Width / 2f, -target.Height / 2f, 0)
                * Projection.Orthographic(target.Height / 2f, (float)target.Width / target.Height, -1000, 1000),
        };
        view.Send(gl);
        var list = DrawList.Rent(default, Vector3.UnitZ, default, isForShadows: false);
        collect(list);
        target.Bind();
        gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
        // Without a colour, the cameras' picture stays; clearing the depth keeps their objects
        // from hiding the overlay.
        Clear(gl, null, clearsDepth: true);
        list.Flush(gl);
        list.Return();
    }

    public static void Clear(GL gl, Color? color, bool clearsDepth)
    {
        if (color is { } fill)
        {
            gl.ClearColor(fill.R, fill.G, fill.B, fill.A);
        }

        if (clearsDepth)
        {
            // OpenGL clears no depth while the depth mask is off. Setting the mask here bypasses
            // DrawState, so its cache must be dropped; otherwise a material that writes no depth
            // could be drawn with the mask still on.
            gl.DepthMask(true);
            DrawState.Reset();
        }

        gl.Clear(
            (color is null ? 0 : ClearBufferMask.ColorBufferBit)
                | (clearsDepth ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0)
        );
    }

    public static void Copy(Texture source, RenderTexture target, Material? material)
    {
        if (Graphics.Gl is not { } gl)
        {
            return;
        }

        if (material == null)
        {
            material = s_copying = Ready(s_copying, "Zipvale/Copy");
        }

        if (material != null)
        {
            material.MainTexture = source;
            // Resolves an antialiased source now: later, that would switch framebuffers while the target is drawn.
            source.Prepare();
            target.Bind();
            gl.Disable(EnableCap.ScissorTest);
            gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
            DrawCover(gl, material);
        }
    }

    private static void DrawScene(GL gl, Camera camera, RenderTexture target, Rect area)
    {
        var view = new ViewData
        {
            ViewProjection = camera.ViewProjection,
            Eye = new Vector4(camera.Transform.Position, Time.Now),
            Forward = new Vector4(camera.Transform.Forward, 1 / camera.Far),
            Screen = new Vector4(target.Width, target.Height, 1f / target.Width, 1f / target.Height),
        };
        view.TakeLight();
        if (!camera.DrawsShadows)
        {
            // Zero fails the test below, so no shadow map is drawn.
            view.ToSun.W = 0;
        }

        var list = DrawList.Rent(
            camera.Transform.Position,
            camera.Transform.Forward,
            new Frustum(view.ViewProjection),
            isForShadows: false
        );
        list.Tolerance = MeshTolerance.Of(camera, Quality.MeshTolerance);
        list.Collect(camera.LayerMask);
        // HasLit is read only after Collect. ShadowMap.Draw takes the view by reference, so Send
        // must come later to include any change to it.
        if (list.HasLit && view.ToSun.W > 0 && Light.Sun is { } sun)
        {
            ShadowMap.Draw(gl, camera, sun, ref view);
        }

        view.Send(gl);
        ShadowMap.Bind(gl);
        target.Bind();
        // Not the rounded width: in a window of odd width, two halves would leave out the last column.
        gl.Viewport(
            (int)area.X,
            (int)area.Y,
            (uint)((int)area.XMax - (int)area.X),
            (uint)((int)area.YMax - (int)area.Y)
        );
        // Clearing ignores the viewport, so only the scissor protects the rest of the target. The
        // viewport may start below zero, but the scissor is cut off at 0 and its size is kept from
        // turning negative: X = -100 and width 300 give left 0 and width 200.
        gl.Enable(EnableCap.ScissorTest);
        var (left, bottom) = (Math.Max((int)area.X, 0), Math.Max((int)area.Y, 0));
        gl.Scissor(left, bottom, (uint)Math.Max((int)area.XMax - left, 0), (uint)Math.Max((int)area.YMax - bottom, 0));
        if (camera.ClearMode != ClearMode.Nothing)
        {
            // Sky mode clears only the depth here, because the sky added below covers the old
            // colours.
            Clear(gl, camera.ClearMode == ClearMode.Color ? camera.BackgroundColor : null, clearsDepth: true);
        }

        if (camera.ClearMode == ClearMode.Sky && (s_sky = Ready(s_sky, "Zipvale/Sky")) != null)
        {
            list.Add(s_cover, s_sky, Matrix4x4.Identity);
        }

        VideoPlayer.AddPlanes(camera, list, s_cover);
        list.Flush(gl);
        list.Return();
        LensFlare.DrawAll(gl, camera);
        // DrawOverlay relies on this: it sets its own viewport but not the scissor.
        gl.Disable(EnableCap.ScissorTest);
    }

    private static void ApplyEffects(Camera camera, RenderTexture target)
    {
        using var effects = TemporaryList<IImageEffect>.Rent();
        camera.SceneObject.GetComponents(effects.Items);
        foreach (var effect in effects.Items)
        {
            if (effect is Component { IsActiveAndEnabled: false })
            {
                continue;
            }

            s_before = Fitting(s_before, target);
            s_after = Fitting(s_after, target);
            // The effect reads a copy, since its result returns to the target. The second copy
            // fills the output beforehand, so that an effect which writes nothing, or only a part,
            // keeps the rest of the picture. Whole targets are copied, so effects reach beyond a
            // small viewport.
            Copy(target, s_before, null);
            Copy(s_before, s_after, null);
            effect.Apply(s_before, s_after);
            Copy(s_after, target, null);
        }
    }

    private static RenderTexture Fitting(RenderTexture? texture, RenderTexture target)
    {
        if (texture != null && (texture.Width, texture.Height) == (target.Width, target.Height))
        {
            return texture;
        }

        // The old texture is destroyed at once, so the caller must replace its reference with the
        // result.
        EngineObject.DestroyNow(texture);
        return new RenderTexture(target.Width, target.Height, hasDepth: false);
    }

    /// <summary>
    /// Returns the material, or a new one if it is null or its shader was reloaded; null if the shader is missing.
    /// </summary>
    private static Material? Ready(Material? material, string shader) =>
        Shader.Find(shader) is not { } found ? null
        : material is not null && ReferenceEquals(material.Shader, found) ? material
        : new Material(found);

    /// <summary>
    /// The caller binds the target and sets the viewport first. The triangle's corners reach to 3,
    /// so its slanted edge passes through (1, 1), where the texture coordinates are (1, 1) too, and
    /// it fills the visible square.
    /// </summary>
    private static void DrawCover(GL gl, Material material)
    {
        var list = DrawList.Rent(default, Vector3.UnitZ, default, isForShadows: false);
        list.Add(s_cover, material, Matrix4x4.Identity);
        list.Flush(gl);
        list.Return();
    }
}
