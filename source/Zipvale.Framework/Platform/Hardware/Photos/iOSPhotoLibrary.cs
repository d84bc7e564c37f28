using System.Runtime.InteropServices;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The native side calls a static function, so listeners and the last photo are shared by all instances.
/// Kept for other games.
/// </summary>
public sealed class iOSPhotoLibrary : IPhotoLibrary
{
    private static Action<Texture2D?>? s_imageSelected;
    private static Texture2D? s_lastPhoto;

    public event Action<Texture2D?>? ImageSelected
    {
        add => s_imageSelected += value;
        remove => s_imageSelected -= value;
    }

    public void OpenDeviceLibrary() { }

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality) { }

    public Texture2D? GetLastSelectedPhotoFromLibrary() => s_lastPhoto;

    /// <param name="data">Points to the picture file in Base64, or is null.</param>
    internal static void OnPhotoSelected(nint data)
    {
        if (Marshal.PtrToStringUTF8(data) is { } text)
        {
            s_lastPhoto = new Texture2D(1, 1);
            if (text.Length > 0)
            {
                s_lastPhoto.LoadPicture(Convert.FromBase64String(text));
            }
        }

        s_imageSelected?.Invoke(s_lastPhoto);
    }
}
