using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Moves an object outwards if the camera's view is larger than the layout, and inwards if it is smaller. The object
/// can be kept within the screen's safe area, and is kept out of reserved areas.
/// </summary>
public class RepositionToResizeCam : Component
{
    /// <summary>The GUI camera unless set.</summary>
    public Camera? Camera;

    public RepositiontoResizeCamAxis RepositionAxis;

    /// <summary>The size of the camera's view for which the object was placed.</summary>
    public Vector2 DefaultSize = new(1024, 768);

    /// <summary>Added to the coordinates of the start position when the movement is calculated.</summary>
    public float TweakOffset;

    public bool RespectSafeArea;
    public RepositiontoResizeCamAxis SafeAreaAxis;

    [NotStored]
    public float ScreenHeight;

    [NotStored]
    public float ScreenWidth;

    private static readonly Vector2 s_pixel = Vector2.One;

    [Stored]
    private readonly LayoutValue _position = new();
    private bool _initialized;
    private Vector2 _scaler = Vector2.One;
    private IDisplay? _display;

    /// <summary>Raised after every move.</summary>
    public event Action? PositionUpdated;

    /// <summary>The object's local position in the layout.</summary>
    public Vector3 StartPosition
    {
        get => _position.Original;
        set => _position.Original = value;
    }

    /// <summary>A factor for the size of the camera's view.</summary>
    public Vector2 Scaler
    {
        set => _scaler = value;
    }

    /// <summary>
    /// Returns the content's area in pixels, limited to the safe area on the given axes. Empty if there is no display.
    /// </summary>
    public static Rect GetSafeArea(RepositiontoResizeCamAxis axis)
    {
        if (FindDisplay() is not { } display)
        {
            return default;
        }

        var (content, safe) = (display.ContentArea, display.ContentSafeArea);
        return axis switch
        {
            RepositiontoResizeCamAxis.XAndY => safe,
            RepositiontoResizeCamAxis.XOnly => new Rect(safe.X, content.Y, safe.Width, content.Height),
            RepositiontoResizeCamAxis.YOnly => new Rect(content.X, safe.Y, content.Width, safe.Height),
            _ => content,
        };
    }

    /// <summary>Gets the size of a camera's view, in units.</summary>
    public static void GetScreenSize(
        Camera camera,
        bool respectSafeArea,
        RepositiontoResizeCamAxis safeAreaAxis,
        Vector2 scaler,
        out float height,
        out float width
    )
    {
        height = 2 * camera.OrthographicSize;
        width = height * camera.Aspect;
        var safe = respectSafeArea ? GetSafeArea(safeAreaAxis) : default;
        if (safe != default)
        {
            var pixels = camera.PixelRect;
            width *= safe.Width / pixels.Width;
            height *= safe.Height / pixels.Height;
        }

        height *= scaler.Y;
        width *= scaler.X;
    }

    /// <summary>Moves a position out of the reserved areas, towards the world's origin.</summary>
    public static Vector3 GetUpdatedSafeAreaReservationPosition(Vector3 position)
    {
        if (!CoreServices.TryGet<IUIService>(out var service))
        {
            return position;
        }

        foreach (var reservation in service.GetScreenSpaceReservations())
        {
            if (reservation is not SafeAreaScreenSpaceReservation { Area: var area } || !area.Contains(Flat(position)))
            {
                continue;
            }

            var nearest = Vector2.Clamp(Vector2.Zero, new Vector2(area.X, area.Y), new Vector2(area.XMax, area.YMax));
            var way = Vector2.Abs(nearest - Flat(position));
            if (way.X != 0 && (way.Y == 0 || way.X < way.Y))
            {
                position.X = nearest.X;
            }
            else
            {
                position.Y = nearest.Y;
            }
        }

        return position;
    }

    public Rect GetIncreasedBorderSafeArea()
    {
        var safe = GetSafeArea(SafeAreaAxis);
        return new Rect(safe.X - 1, safe.Y - 1, safe.Width + 2, safe.Height + 2);
    }

    public virtual void Refresh() => Refresh(false);

    /// <summary>Moves the object if the size of the camera's view has changed, or if forced.</summary>
    public virtual void Refresh(bool forceReposition)
    {
        if (Camera == null || !_initialized)
        {
            Setup();
        }

        if (Camera == null)
        {
            return;
        }

        GetScreenSize(Camera, RespectSafeArea, SafeAreaAxis, _scaler, out var height, out var width);
        if ((forceReposition || height != ScreenHeight || width != ScreenWidth) && ShouldReposition())
        {
            (ScreenHeight, ScreenWidth) = (height, width);
            Reposition(width, height);
        }
    }

    public void ForceRefresh() => Refresh(true);

    /// <summary>Finds the camera, and stores the object's start position.</summary>
    public virtual void Setup()
    {
        if (Camera == null)
        {
            Camera = CameraManager.IsInstanceNull ? null : CameraManager.Instance.GUICamera;
        }

        if (Camera != null)
        {
            GetScreenSize(Camera, RespectSafeArea, SafeAreaAxis, _scaler, out ScreenHeight, out ScreenWidth);
        }

        if (!_initialized)
        {
            _initialized = true;
            _position.Take(Transform.LocalPosition);
        }
    }

    public void Reposition() => Reposition(ScreenWidth, ScreenHeight);

    public void Reposition(float screenWidth, float screenHeight)
    {
        Transform.LocalPosition = GetNewPosition(screenWidth, screenHeight);
        _position.Replacement = Transform.LocalPosition;
        PositionUpdated?.Invoke();
    }

    protected virtual Vector3 GetNewPosition(float screenWidth, float screenHeight)
    {
        var position = StartPosition;
        var movesX = RepositionAxis != RepositiontoResizeCamAxis.YOnly;
        var movesY = RepositionAxis != RepositiontoResizeCamAxis.XOnly;
        if (movesX)
        {
            position.X += (screenWidth / DefaultSize.X - 1) * (StartPosition.X + TweakOffset);
        }

        if (movesY)
        {
            position.Y += (screenHeight / DefaultSize.Y - 1) * (StartPosition.Y + TweakOffset);
        }

        return GetUpdatedSafeAreaReservationPosition(
            RespectSafeArea && Camera != null ? WithinSafeArea(position, movesX, movesY) : position
        );
    }

    protected virtual bool ShouldReposition() => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        _display = FindDisplay();
        if (_display is null)
        {
            Setup();
            if (Camera != null)
            {
                Reposition();
            }
        }
        else
        {
            _display.AspectRatioChanged += OnAspectRatioChanged;
            OnAspectRatioChanged(_display);
        }

        CameraManager.OnOrthograpicCameraSizeChanged += Refresh;
    }

    protected override void Update()
    {
        base.Update();
        Refresh();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CameraManager.OnOrthograpicCameraSizeChanged -= Refresh;
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
    }

    internal static IDisplay? FindDisplay() =>
        CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.TryGetDevice<IDisplay>(out var display)
            ? display
            : null;

    private static Vector2 Flat(Vector3 position) => new(position.X, position.Y);

    private void OnAspectRatioChanged(IDisplay display) => Refresh(true);

    private Vector3 WithinSafeArea(Vector3 position, bool movesX, bool movesY)
    {
        var pixel = Flat(Camera!.WorldToScreen(position));
        var safe = GetSafeArea(SafeAreaAxis);
        var (min, max) = (new Vector2(safe.X, safe.Y) - s_pixel, new Vector2(safe.XMax, safe.YMax) + s_pixel);
        if (safe == default)
        {
            return position;
        }

        if (pixel.X > max.X || pixel.X < min.X && movesX)
        {
            position.X = safe.Width / Screen.Width * (StartPosition.X + TweakOffset);
        }

        if (pixel.Y > max.Y || pixel.Y < min.Y && movesY)
        {
            position.Y = safe.Height / Screen.Height * (StartPosition.Y + TweakOffset);
        }

        return position;
    }
}
