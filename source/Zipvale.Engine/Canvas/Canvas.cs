using System.Numerics;

namespace Zipvale.Engine;

/// <summary>How a canvas is positioned.</summary>
public enum CanvasRenderMode
{
    /// <summary>Fills the screen above all cameras; its world coordinates are pixels.</summary>
    ScreenSpaceOverlay = 0,

    /// <summary>Fills the view of its camera, at a distance in front of it.</summary>
    ScreenSpaceCamera = 1,

    /// <summary>Stays where its transform puts it.</summary>
    WorldSpace = 2,
}

/// <summary>
/// Draws the graphics on the rectangles below it, in hierarchy order, as one flat mesh that is sorted by its depth
/// among the sprites. The layer of the canvas's own object decides which cameras see the whole canvas.
/// </summary>
public sealed class Canvas : Renderer
{
    private static readonly List<Canvas> s_active = [];
    private static int s_textRevision;

    private readonly CanvasMesh _mesh = new();
    private int _builtAt = -1;
    private bool _fillsView;

    public CanvasRenderMode RenderMode
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    } = CanvasRenderMode.WorldSpace;

    public Camera? RenderCamera
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    }

    /// <summary>Distance from its camera in <see cref="CanvasRenderMode.ScreenSpaceCamera"/>.</summary>
    public float Distance { get; set; } = 100;

    /// <summary>
    /// The render camera while it is active, otherwise the topmost camera that sees the canvas's layer; null for an
    /// overlay.
    /// </summary>
    public Camera? ViewCamera
    {
        get
        {
            if (RenderMode == CanvasRenderMode.ScreenSpaceOverlay)
            {
                return null;
            }

            if (RenderCamera != null && RenderCamera.IsActiveAndEnabled)
            {
                return RenderCamera;
            }

            var cameras = Camera.All;
            for (var i = cameras.Count - 1; i >= 0; i--)
            {
                if (cameras[i].Target == null && (cameras[i].LayerMask & 1 << SceneObject.Layer) != 0)
                {
                    return cameras[i];
                }
            }

            return null;
        }
    }

    public RectTransform RectTransform => (RectTransform)Transform;

    public override Bounds LocalBounds
    {
        get
        {
            Refresh();
            return _mesh.Bounds;
        }
    }

    /// <summary>
    /// Incremented with every change that may affect how any canvas looks or what lies under a pointer.
    /// </summary>
    internal static int Changes { get; private set; }

    /// <summary>
    /// Fits every canvas to its view and updates all layouts now, without waiting for the frame's end.
    /// </summary>
    public static void UpdateAllNow()
    {
        var haveLettersChanged = s_textRevision != TextGenerator.Revision;
        s_textRevision = TextGenerator.Revision;
        for (var i = 0; i < s_active.Count; i++)
        {
            s_active[i].Fit();
            if (haveLettersChanged)
            {
                MarkChanged();
                CanvasLayout.Mark(s_active[i].RectTransform);
            }
        }

        CanvasLayout.RunPending();
    }

    /// <summary>The topmost graphic that takes touches at a pixel, on any canvas.</summary>
    public static Graphic? HitAt(Vector2 pixel)
    {
        Graphic? best = null;
        var bestOrder = (float.NegativeInfinity, float.NegativeInfinity);
        foreach (var canvas in s_active)
        {
            var order = canvas.DrawOrder();
            if (
                order.CompareTo(bestOrder) >= 0
                && canvas.ScreenToLocal(pixel, canvas.Transform) is { } point
                && HitIn(canvas.RectTransform, point) is { } hit
            )
            {
                (best, bestOrder) = (hit, order);
            }
        }

        return best;
    }

    /// <summary>
    /// Converts a pixel to the local space of one of the canvas's objects; null when no camera shows the canvas.
    /// </summary>
    public Vector2? ScreenToLocal(Vector2 pixel, Transform space)
    {
        if (RenderMode == CanvasRenderMode.ScreenSpaceOverlay)
        {
            return space.PointToLocal(new Vector3(pixel, 0)).XY();
        }

        if (ViewCamera is not { } camera)
        {
            return null;
        }

        var ray = camera.ScreenToRay(pixel);
        var slope = Vector3.Dot(ray.Direction, Transform.Forward);
        var distance = Vector3.Dot(Transform.Position - ray.Origin, Transform.Forward) / slope;
        return distance >= 0 && float.IsFinite(distance) ? space.PointToLocal(ray.At(distance)).XY() : null;
    }

    public Vector2 WorldToScreen(Vector3 point) =>
        (ViewCamera is { } camera ? camera.WorldToScreen(point) : point).XY();

    protected override void OnActivated()
    {
        base.OnActivated();
        CastsShadow = false;
        RectTransform.Canvas = this;
        s_active.Add(this);
        Fit();
        MarkChanged();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        RectTransform.Canvas = null;
        s_active.Remove(this);
        MarkChanged();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _mesh.Release();
    }

    protected internal override void Draw(DrawList list)
    {
        if (RenderMode != CanvasRenderMode.ScreenSpaceOverlay)
        {
            _mesh.AddTo(list, Transform.LocalToWorld);
        }
    }

    internal static void MarkChanged() => Changes++;

    internal static void RunFrame()
    {
        UpdateAllNow();
        EventSystem.KeepSelectionInView();
    }

    internal static void DrawOverlays()
    {
        if (s_active.Exists(static canvas => canvas.RenderMode == CanvasRenderMode.ScreenSpaceOverlay))
        {
            CameraPicture.DrawOverlay(static list =>
            {
                foreach (var canvas in s_active)
                {
                    if (canvas.RenderMode == CanvasRenderMode.ScreenSpaceOverlay)
                    {
                        canvas.Refresh();
                        canvas._mesh.AddTo(list, canvas.Transform.LocalToWorld);
                    }
                }
            });
        }
    }

    /// <summary>
    /// Fits position and size to the view in the two screen modes. A <see cref="CanvasScaler"/> sets the size in any
    /// mode.
    /// </summary>
    internal void Fit()
    {
        if (!IsActiveAndEnabled)
        {
            return;
        }

        var camera = ViewCamera;
        var pixels = camera != null ? camera.PixelRect.Size : new Vector2(Screen.Width, Screen.Height);
        var isInWorld = RenderMode == CanvasRenderMode.WorldSpace;
        if (GetComponent<CanvasScaler>() is { IsEnabled: true } scaler && pixels.Y > 0)
        {
            RectTransform.Size = new Vector2(scaler.Height * pixels.X / pixels.Y, scaler.Height);
        }
        else if (!isInWorld)
        {
            RectTransform.Size = pixels;
        }

        if (RenderMode == CanvasRenderMode.ScreenSpaceOverlay)
        {
            FillView(new Vector3(pixels / 2, 0), Quaternion.Identity, pixels.Y);
        }
        else if (!isInWorld && camera != null)
        {
            var half = camera.IsOrthographic
                ? camera.OrthographicSize
                : Distance * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
            FillView(
                camera.Transform.Position + camera.Transform.Forward * Distance,
                camera.Transform.Rotation,
                2 * half
            );
        }
        else if (isInWorld && _fillsView)
        {
            _fillsView = false;
            (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (
                Vector3.Zero,
                Quaternion.Identity,
                Vector3.One
            );
        }
    }

    private void FillView(Vector3 position, Quaternion rotation, float height)
    {
        _fillsView = true;
        var parentScale = Transform.Parent.OrNull()?.WorldScale.Y ?? 1;
        var scale = new Vector3(height / RectTransform.Size.Y / parentScale);
        // The comparison has some tolerance, because rounding through a parent's matrix must not count as a change.
        if (
            Vector3.Distance(Transform.Position, position) > 0.001f
            || MathF.Abs(Quaternion.Dot(Transform.Rotation, rotation)) < 0.999999f
            || Transform.LocalScale != scale
        )
        {
            Transform.SetPositionAndRotation(position, rotation);
            Transform.LocalScale = scale;
        }
    }

    /// <summary>
    /// A sort key, larger for canvases that are drawn later: by the camera's depth, then by their nearness to it.
    /// </summary>
    private (float, float) DrawOrder() =>
        ViewCamera is { } camera
            ? (camera.Depth, Vector3.Dot(camera.Transform.Position - Transform.Position, camera.Transform.Forward))
            : (float.PositiveInfinity, 0);

    private static Graphic? HitIn(RectTransform rect, Vector2 point)
    {
        if (rect.Group is { BlocksRaycasts: false } || rect.Mask is not null && !rect.Rect.Contains(point))
        {
            return null;
        }

        for (var i = rect.ChildCount - 1; i >= 0; i--)
        {
            if (
                rect.GetChild(i) is RectTransform { SceneObject.IsActive: true, Canvas: null } child
                && Matrix3x2.Invert(child.ToParent, out var toChild)
                && HitIn(child, Vector2.Transform(point, toChild)) is { } hit
            )
            {
                return hit;
            }
        }

        return rect.Graphic is { IsRaycastTarget: true } graphic && rect.Rect.Contains(point) ? graphic : null;
    }

    private void Refresh()
    {
        // New glyphs may fill an atlas, which is then cleared. The second build places the earlier glyphs again.
        for (var tries = 0; tries < 2 && _builtAt != Changes + TextGenerator.Revision; tries++)
        {
            _builtAt = Changes + TextGenerator.Revision;
            _mesh.Build(RectTransform);
        }
    }
}
