using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A screen of the device. Areas are in pixels from the lower left, aspect ratios are width to height.</summary>
public interface IDisplay : IHardwareDevice
{
    /// <summary>Raised one frame after the size changed.</summary>
    event Action<IDisplay>? AspectRatioChanged;

    float AspectRatio { get; }

    float Brightness { get; }

    RenderTexture ColorBuffer { get; }

    /// <summary>The largest centred area whose shape lies within the limits.</summary>
    Rect ContentArea { get; }

    float ContentAspectRatio { get; }

    /// <summary>The diagonal of the content, in inches.</summary>
    float ContentPhysicalSize { get; }

    /// <summary>The part of the content on which nothing of the device is in the way.</summary>
    Rect ContentSafeArea { get; }

    Rect[] Cutouts { get; }

    float DensityDpi { get; }

    /// <summary>The class of the screen's density, 1 to 3; 0 for those between the first and the second.</summary>
    int DensityScale { get; }

    RenderTexture DepthBuffer { get; }

    FullScreenMode FullScreenMode { get; set; }

    bool IsActive { get; }

    bool IsFullScreen { get; set; }

    bool IsLandscape { get; }

    bool IsMain { get; }

    /// <summary>Held upright, and the picture is higher than wide.</summary>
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

    /// <summary>Applied when the program has less than the whole screen.</summary>
    IScreenAspectProfile? SplitScreenAspectProfile { get; set; }

    /// <summary>Of those that fit a screen, the one added first is applied.</summary>
    void AddProfile(IScreenAspectProfile profile);
}
