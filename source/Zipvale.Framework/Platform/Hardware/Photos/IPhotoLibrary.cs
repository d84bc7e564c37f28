using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets the person choose one of the device's photos.</summary>
public interface IPhotoLibrary : IHardwareDevice
{
    /// <summary>The texture belongs to the library, which may destroy it when the next photo arrives.</summary>
    event Action<Texture2D?>? ImageSelected;

    void OpenDeviceLibrary();

    void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality);

    Texture2D? GetLastSelectedPhotoFromLibrary();
}

/// <summary>The longest side that a photo may have, in units of 1024 pixels.</summary>
public enum PhotoGalleryImageQuality
{
    OneK = 0,
    TwoK = 1,
    ThreeK = 2,
    FourK = 3,
}
