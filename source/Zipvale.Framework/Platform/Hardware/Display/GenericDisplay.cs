using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Watches the size of one of the platform's displays in every frame, until it is disposed of.</summary>
public sealed class GenericDisplay : IDisplay, IDisposable
{
    private readonly List<IScreenAspectProfile> _aspectProfiles = [];
    private readonly Display _display;
    private float _maxAspectRatio = float.MaxValue;
    private float _minAspectRatio;
    private (int Width, int Height) _renderingSize;
    private (int Width, int Height) _systemSize;

    public GenericDisplay(Display display)
    {
        ArgumentNullException.ThrowIfNull(display);
        _display = display;
        AspectRatio = AspectOf(display.RenderingSize);
        FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(GenericDisplay), OnUpdate);
    }

    public event Action<IDisplay>? AspectRatioChanged;

    public float AspectRatio { get; private set; }

    public float Brightness
    {
        get => Screen.Brightness;
        set => Screen.Brightness = value;
    }

    public RenderTexture ColorBuffer => _display.Picture;

    public Rect ContentArea => GetRectWithAspect(ContentAspectRatio, RenderingSize);

    public float ContentAspectRatio =>
        AspectRatio < _minAspectRatio ? _minAspectRatio : MathF.Min(AspectRatio, _maxAspectRatio);

    public float ContentPhysicalSize => PixelsToInches(ContentArea.Size.Length(), DensityDpi);

    public Rect ContentSafeArea => GetIntersection(ContentArea, SafeArea);

    public Rect[] Cutouts => Screen.Cutouts;

    public float DensityDpi => Screen.Dpi;

    public int DensityScale => GetDensityScale();

    public RenderTexture DepthBuffer => _display.Picture;

    public FullScreenMode FullScreenMode
    {
        get => IsFullScreen ? FullScreenMode.FullScreenWindow : FullScreenMode.Windowed;
        set => IsFullScreen = value == FullScreenMode.FullScreenWindow;
    }

    public bool IsActive => _display.IsActive;

    public bool IsFullScreen
    {
        get => Screen.IsFullScreen;
        set => Screen.IsFullScreen = value;
    }

    public bool IsLandscape => GetIsLandscape(Orientation);

    public bool IsMain => _display == Display.Main;

    public bool IsPortrait => GetIsPortrait(Orientation) && AspectRatio < 1;

    public float MaxAspectRatio
    {
        get => _maxAspectRatio;
        set => _maxAspectRatio = MathF.Max(value, 0);
    }

    public float MinAspectRatio
    {
        get => _minAspectRatio;
        set => _minAspectRatio = MathF.Max(value, 0);
    }

    public float NativeAspectRatio => AspectOf(NativeResolution);

    public (int Width, int Height) NativeResolution => _display.SystemSize;

    public ScreenOrientation Orientation => Screen.Orientation;

    public float PhysicalSize => PixelsToInches(RenderingSize.Length(), DensityDpi);

    public (int Width, int Height) Resolution
    {
        get => _display.RenderingSize;
        set => _display.RenderingSize = value;
    }

    public Rect SafeArea => Screen.SafeArea;

    public SleepTimeout SleepTimeout
    {
        get => Screen.StaysAwake ? SleepTimeout.NeverSleep : SleepTimeout.SystemSetting;
        set => Screen.StaysAwake = value == SleepTimeout.NeverSleep;
    }

    public IScreenAspectProfile? SplitScreenAspectProfile { get; set; }

    private Vector2 RenderingSize => new(Resolution.Width, Resolution.Height);

    public void AddProfile(IScreenAspectProfile profile)
    {
        ArgumentNullException.ThrowIfNull(profile);
        if (!_aspectProfiles.Contains(profile))
        {
            _aspectProfiles.Add(profile);
        }
    }

    public void Dispose() => FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(GenericDisplay), OnUpdate);

    /// <summary>Returns the largest rectangle with that aspect ratio, centred in an area of `maxSize`.</summary>
    public static Rect GetRectWithAspect(float aspect, Vector2 maxSize)
    {
        var room = maxSize.X / maxSize.Y;
        var size =
            aspect > room ? maxSize with { Y = maxSize.X / aspect }
            : aspect < room ? maxSize with { X = maxSize.Y * aspect }
            : maxSize;
        return new Rect((maxSize.X - size.X) / 2, (maxSize.Y - size.Y) / 2, size.X, size.Y);
    }

    public static float PixelsToInches(float pixels, float dpi) => dpi > 0 ? pixels / dpi : 0;

    /// <summary>
    /// Returns the area that both rectangles cover. Its width or height is negative if they do not overlap.
    /// </summary>
    public static Rect GetIntersection(Rect a, Rect b)
    {
        var (min, max) = (Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));
        return Rect.FromMinMax(min, max);
    }

    public static int GetDensityScale() =>
        Screen.Dpi switch
        {
            >= 400 => 3,
            >= 326 => 2,
            <= 163 => 1,
            _ => 0,
        };

    public static bool GetIsLandscape(ScreenOrientation orientation) =>
        orientation is ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight;

    public static bool GetIsPortrait(ScreenOrientation orientation) =>
        orientation is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown;

    public static bool TryGetAspectProfile(
        IEnumerable<IScreenAspectProfile?> profiles,
        float aspect,
        [NotNullWhen(true)] out IScreenAspectProfile? profile
    )
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(aspect, 0);
        profile = profiles.FirstOrDefault(candidate => candidate?.IsApplicable(aspect) == true);
        return profile is not null;
    }

    internal bool Describes(Display display) => _display == display;

    private static float AspectOf((int Width, int Height) size) => (float)size.Width / size.Height;

    private void OnUpdate()
    {
        var size = _display.RenderingSize;
        if (size != _renderingSize)
        {
            _renderingSize = size;
            ApplyProfile();
        }
        else if (!Interpolation.IsNear(AspectOf(size), AspectRatio))
        {
            AspectRatio = AspectOf(size);
            Listeners.Notify<IDisplay>(AspectRatioChanged, this);
        }
    }

    private void ApplyProfile()
    {
        if (_display.SystemSize != _systemSize)
        {
            _systemSize = _display.SystemSize;
            if (
                _renderingSize == _systemSize
                && TryGetAspectProfile(_aspectProfiles, AspectOf(_renderingSize), out var profile)
            )
            {
                profile.Apply();
            }
        }
        else if (_renderingSize.Width < _systemSize.Width && _renderingSize.Height < _systemSize.Height)
        {
            SplitScreenAspectProfile?.Apply();
        }
    }
}
