/*
 * Describes one camera of the device: its resolutions, its kind, the side it faces and its focus
 * support.
 */
namespace Zipvale.Framework;

public interface ICamera : IHardwareDevice
{
    (int Width, int Height)[] AvailableResolutions { get; }

    string? DepthCameraName { get; }

    bool IsAutoFocusPointSupported { get; }

    bool IsFrontFacing { get; }

    CameraKind Kind { get; }

    string Name { get; }
}

public enum CameraKind
{
    WideAngle,
    UltraWideAngle,
    Telephoto,
    ColorAndDepth,
}
