using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A screen of the device. Areas are in pixels from the lower left, aspect ratios are width to height.</summary>
public interface IDisplay : IHardwareDevice
{
    /// <summary>Raised one frame after a change of size that also changed the aspect ratio.</summary>
    event Action<IDisplay>? AspectRatioChanged;

    float AspectRatio { get; }

    float Brightness { get; }

    RenderTexture ColorBuffer { get; }

    /// <summary>The largest centred area whose aspect ratio lies between the minimum and the maximum.</summary>
    Rect ContentArea { get; }

    float ContentAspectRatio { get; }

    /// <summary>The diagonal of the content, in inches.</summary>
    float ContentPhysicalSize { get; }

    /// <summary>The part of the content area that no notch or system bar covers.</summary>
    Rect ContentSafeArea { get; }

    Rect[] Cutouts { get; }

    float DensityDpi { get; }

    /// <summary>The screen's density class, 1 to 3; 0 for densities between class 1 and class 2.</summary>
    int DensityScale { get; }

    RenderTexture DepthBuffer { get; }

    FullScreenMode FullScreenMode { get; set; }

    bool IsActive { get; }

    bool IsFullScreen { get; set; }

    bool IsLandscape { get; }

    bool IsMain { get; }

    /// <summary>Whether the device is held upright and the window is higher than wide.</summary>
    bool IsPortrait { get; }

    float MaxAspectRatio { get; set; }

    float MinAspectRatio { get; set; }

    float NativeAspectRatio { get; }

    (int Width, int Height) NativeResolution { get; }

    ScreenOrientation Orientation { get; }

    /// <summary>The diagonal, in inches.</summary>
    float PhysicalSize { get; }

    (int Width, int Height) Resolution { get; set; }

    Rect SafeArea { get; }

    SleepTimeout SleepTimeout { get; set; }

    /// <summary>Applied when the program's area becomes both narrower and lower than the screen.</summary>
    IScreenAspectProfile? SplitScreenAspectProfile { get; set; }

    /// <summary>Adds a profile. If several fit the screen, the one that was added first is applied.</summary>
    void AddProfile(IScreenAspectProfile profile);
}
