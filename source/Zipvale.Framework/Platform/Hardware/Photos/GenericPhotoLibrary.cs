using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// For platforms without photos: nothing opens, and the last photo is always an empty texture of 1 x 1 pixels.
/// </summary>
public sealed class GenericPhotoLibrary : IPhotoLibrary
{
    public event Action<Texture2D?>? ImageSelected
    {
        add { }
        remove { }
    }

    public void OpenDeviceLibrary() { }

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality) { }

    public Texture2D? GetLastSelectedPhotoFromLibrary() => new(1, 1);
}
