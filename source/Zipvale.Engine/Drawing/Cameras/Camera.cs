using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Looks along its z axis and draws into a viewport of the persistent picture, or into a texture. Cameras draw once a
/// frame in the order of their depth. Pixels that a camera leaves untouched keep what earlier cameras or the last frame
/// have drawn.
/// </summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> s_active = [];

    [Stored]
    private float? _aspect;

    private Matrix4x4? _view;
    private Matrix4x4? _projection;

    /// <summary>
    /// Raised before a camera draws, also when <see cref="Draw"/> is called directly. Handlers may draw other cameras.
    /// </summary>
    public static event Action<Camera>? BeforeDraw;

    public static event Action<Camera>? AfterDraw;

    /// <summary>Every enabled camera, in drawing order.</summary>
    public static IReadOnlyList<Camera> All
    {
        get
        {
            SortByDepth();
            return s_active;
        }
    }

    /// <summary>The first enabled camera whose object has the tag "MainCamera", or null.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in s_active)
            {
                if (camera.SceneObject.Tag == "MainCamera")
                {
                    return camera;
                }
            }

            return null;
        }
    }

    /// <summary>Cameras of a higher depth draw later, and so above the others.</summary>
    public float Depth { get; set; }

    /// <summary>The viewport, in normalised coordinates from the lower left. It may exceed the picture.</summary>
    public Rect Viewport { get; set; } = Rect.Unit;

    public ClearMode ClearMode { get; set; } = ClearMode.Sky;

    public Color BackgroundColor { get; set; } = new(0.19f, 0.30f, 0.47f, 0);

    /// <summary>The layers that are drawn, as a bit mask.</summary>
    public int LayerMask { get; set; } = Layers.All;

    /// <summary>Whether the camera draws shadows. Without them, it needs about half the draw calls.</summary>
    public bool DrawsShadows { get; set; } = true;

    public bool IsOrthographic { get; set; }

    /// <summary>Half of the visible height, without perspective.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Vertical field of view in degrees, with perspective.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    /// <summary>The render target; without it, the camera draws into the persistent picture.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Width divided by height, computed from the viewport until set.</summary>
    public float Aspect
    {
        get => _aspect ?? (PixelRect is { Height: > 0, Width: > 0 } area ? area.Width / area.Height : 1);
        set => _aspect = value;
    }

    /// <summary>Follows the transform until set.</summary>
    public Matrix4x4 ViewMatrix
    {
        get
        {
            if (_view is { } own)
            {
                return own;
            }

            // The scale of the parents is left out, because it must not stretch the view.
            var placement = Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            placement.Translation = Transform.Position;
            return Matrix4x4.Invert(placement, out var view) ? view : Matrix4x4.Identity;
        }
        set => _view = value;
    }

    /// <summary>Follows the camera's settings until set.</summary>
    public Matrix4x4 ProjectionMatrix
    {
        get => _projection ?? ProjectionOf(Near, Far);
        set => _projection = value;
    }

    public Matrix4x4 ViewProjection => ViewMatrix * ProjectionMatrix;

    /// <summary>The viewport in pixels of the target.</summary>
    public Rect PixelRect =>
        Target != null ? PixelsOf(Target.Width, Target.Height) : PixelsOf(Screen.Width, Screen.Height);

    /// <summary>The viewport in pixels of the screen, whatever the camera draws into.</summary>
    public Rect ScreenRect => PixelsOf(Screen.Width, Screen.Height);

    /// <summary>Draws once now, also while disabled.</summary>
    public void Draw()
    {
        Raise(BeforeDraw);
        CameraPicture.Draw(this);
        Raise(AfterDraw);
    }

    /// <summary>Converts a world position to pixels; z is the distance in front of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var share = WorldToViewport(point);
        var area = PixelRect;
        return new Vector3(area.X + share.X * area.Width, area.Y + share.Y * area.Height, share.Z);
    }

    /// <summary>Converts pixels to a world position; z is the distance in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));

    public Vector3 ScreenToViewport(Vector3 point)
    {
        var area = PixelRect;
        return new Vector3((point.X - area.X) / area.Width, (point.Y - area.Y) / area.Height, point.Z);
    }

    public Vector3 WorldToViewport(Vector3 point)
    {
        var seen = Vector3.Transform(point, ViewMatrix);
        var clip = Vector4.Transform(new Vector4(seen, 1), ProjectionMatrix);
        return clip.W == 0
            ? new Vector3(0.5f, 0.5f, seen.Z)
            : new Vector3(clip.X / clip.W / 2 + 0.5f, clip.Y / clip.W / 2 + 0.5f, seen.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var (near, far) = LineOfSight(point.X, point.Y);
        var step = far.Z - near.Z;
        var seen = step == 0 ? near : near + (far - near) * ((point.Z - near.Z) / step);
        return Vector3.Transform(seen, FromView());
    }

    public Ray ViewportToRay(float x, float y)
    {
        var (near, far) = LineOfSight(x, y);
        var toWorld = FromView();
        var start = Vector3.Transform(near, toWorld);
        return new Ray(start, Vector3.Normalize(Vector3.Transform(far, toWorld) - start));
    }

    /// <summary>The ray through a pixel, from the near plane.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var share = ScreenToViewport(new Vector3(pixel, 0));
        return ViewportToRay(share.X, share.Y);
    }

    /// <summary>
    /// Returns the projection with an oblique near plane, for mirrors. The plane is given in world space.
    /// </summary>
    /// <param name="normal">Points to the side that stays visible.</param>
    public Matrix4x4 ProjectionBehind(Vector3 pointOnPlane, Vector3 normal)
    {
        var view = ViewMatrix;
        var seenNormal = Vector3.Normalize(Vector3.TransformNormal(normal, view));
        var seenPoint = Vector3.Transform(pointOnPlane, view);
        return Projection.WithNearPlane(ProjectionMatrix, new Vector4(seenNormal, -Vector3.Dot(seenNormal, seenPoint)));
    }

    /// <summary>The camera's frustum up to a distance, even if <see cref="ProjectionMatrix"/> was replaced.</summary>
    internal Frustum FrustumUpTo(float far) => new(ViewMatrix * ProjectionOf(Near, far));

    internal static void DrawAll()
    {
        SortByDepth();
        using var cameras = TemporaryList<Camera>.Of(s_active);
        foreach (var camera in cameras.Items)
        {
            if (camera.IsActiveAndEnabled)
            {
                camera.Draw();
            }
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
    }

    private static void SortByDepth()
    {
        // Insertion sort: the list is nearly always in order already, and cameras of equal depth must keep their order.
        for (var i = 1; i < s_active.Count; i++)
        {
            var camera = s_active[i];
            var place = i;
            for (; place > 0 && s_active[place - 1].Depth > camera.Depth; place--)
            {
                s_active[place] = s_active[place - 1];
            }

            s_active[place] = camera;
        }
    }

    private void Raise(Action<Camera>? hook)
    {
        try
        {
            hook?.Invoke(this);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    private Matrix4x4 ProjectionOf(float near, float far) =>
        IsOrthographic
            ? Projection.Orthographic(OrthographicSize, Aspect, near, far)
            : Projection.Perspective(FieldOfView, Aspect, near, far);

    private Rect PixelsOf(int width, int height) =>
        new(Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height);

    /// <summary>Returns where the line of sight crosses the near and the far plane, in view space.</summary>
    private (Vector3 Near, Vector3 Far) LineOfSight(float x, float y)
    {
        Matrix4x4.Invert(ProjectionMatrix, out var inverse);
        return (At(-1), At(1));

        Vector3 At(float depth)
        {
            var point = Vector4.Transform(new Vector4(x * 2 - 1, y * 2 - 1, depth, 1), inverse);
            return new Vector3(point.X, point.Y, point.Z) / point.W;
        }
    }

    private Matrix4x4 FromView() => Matrix4x4.Invert(ViewMatrix, out var inverse) ? inverse : Matrix4x4.Identity;
}

/// <summary>How a camera clears its viewport before it draws.</summary>
public enum ClearMode
{
    /// <summary>The sky of the <see cref="Atmosphere"/>.</summary>
    Sky = 1,

    /// <summary>The camera's background colour.</summary>
    Color = 2,

    /// <summary>Clears the depth only, so that the camera draws above everything before it.</summary>
    Depth = 3,

    /// <summary>Clears neither colour nor depth.</summary>
    Nothing = 4,
}
