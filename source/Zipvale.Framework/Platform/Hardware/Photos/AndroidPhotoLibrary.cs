/*
 * Registers itself with a Java class, which reports the chosen photo through OnPhotoSelected. That
 * method only stores the text and hooks InvokeOnMainThread into the frame loop, where the texture
 * is built, cached and passed to the listeners.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens the system's picker and turns its answer into a texture. A photo that cannot be read changes nothing.</summary>
public sealed class AndroidPhotoLibrary : JavaProxy, IPhotoLibrary
{
    private readonly JavaClass _javaClass = new("com.tavro.hardware.AndroidPhotoLibrary");
    private Texture2D? _cachedBuiltTexture;
    private string? _tempData;

    public AndroidPhotoLibrary()
        : base("com.tavro.hardware.AndroidPhotoLibraryJavaProxy") => _javaClass.Call("initializeCallbacks", this);

    public event Action<Texture2D?>? ImageSelected;

    public void OpenDeviceLibrary() => _javaClass.Call("openDeviceLibrary");

    public void SetPhotoGalleryImageMaxQuality(PhotoGalleryImageQuality quality) =>
        _javaClass.Call("setMaxImageQuality", quality.ToString());

    public Texture2D? GetLastSelectedPhotoFromLibrary() => _cachedBuiltTexture;

    /// <param name="data">The picture file in Base64.</param>
    public void OnPhotoSelected(string? data)
    {
        _tempData = data;
        FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(AndroidPhotoLibrary), InvokeOnMainThread);
    }

    private void InvokeOnMainThread()
    {
        // Removes its own hook first, since it would otherwise run again in every frame.
        FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(AndroidPhotoLibrary), InvokeOnMainThread);
        (var data, _tempData) = (_tempData, null);
        // Null or empty data skips the decoding and reaches the second branch, so listeners get
        // the previous photo again if there is one.
        if (!string.IsNullOrEmpty(data) && !TryBuildTexture(data))
        {
            Zazoriv.LogWarning(nameof(AndroidPhotoLibrary), "The selected photo cannot be read.");
        }
        else if (_cachedBuiltTexture != null)
        {
            Listeners.Notify(ImageSelected, _cachedBuiltTexture);
        }
    }

    private bool TryBuildTexture(string data)
    {
        // Four Base64 characters hold at most three bytes, so 8 characters need 6. Padding makes
        // the file shorter, hence the slice by length.
        var file = new byte[data.Length / 4 * 3];
        var texture = new Texture2D(1, 1);
        if (!Convert.TryFromBase64String(data, file, out var length) || !texture.LoadPicture(file.AsSpan(0, length)))
        {
            EngineObject.DestroyNow(texture);
            return false;
        }

        // The old texture goes only after the new one has loaded, so a failure leaves it usable.
        EngineObject.DestroyNow(_cachedBuiltTexture);
        _cachedBuiltTexture = texture;
        return true;
    }
}
