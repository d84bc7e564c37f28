using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A video whose clip lies in a bundle: one that was downloaded, or else one that came with the program.</summary>
public sealed class AssetBundleVideoResource : VideoResource, IDisposable
{
    /// <summary>
    /// The path relative to the data folder or an assets folder; "${platform}" is replaced by the platform's folder.
    /// </summary>
    internal string _assetBundlePath = "";
    internal string _assetKey = "";

    private AssetBundle? _assetBundle;
    private VideoClip? _videoClip;

    public static AssetBundle? GetLoadedAssetBundle(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        return AssetBundle.Opened.FirstOrDefault(bundle =>
            name.Equals(bundle.Name, StringComparison.OrdinalIgnoreCase)
        );
    }

    public static string? GetAssetBundlePath(string relativePath)
    {
        ArgumentNullException.ThrowIfNull(relativePath);
        var path = relativePath.Replace("${platform}", PlatformDirectoryResolver.GetPlatformName(Device.Platform));
        var downloaded = Path.Combine(Application.DataFolder, path);
        return File.Exists(downloaded)
            ? downloaded
            : Resources
                .Folders.Select(folder => Path.Combine(folder, path))
                .FirstOrDefault(FileExistsInStreamingAssets);
    }

    public static bool FileExistsInStreamingAssets(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        return CoreServices.TryGet<IApplicationService>(out var application)
            && application.StreamingAssets.FileExists(uri);
    }

    public override VideoClip? GetVideoClip()
    {
        if (_assetBundle == null && _assetBundlePath.Length > 0)
        {
            _assetBundle = GetLoadedAssetBundle(Path.GetFileNameWithoutExtension(_assetBundlePath));
            if (_assetBundle == null && GetAssetBundlePath(_assetBundlePath) is { } file)
            {
                _assetBundle = AssetBundle.Open(file);
            }
        }

        if (_videoClip == null)
        {
            _videoClip = _assetBundle.OrNull()?.Load<VideoClip>(_assetKey);
        }

        return _videoClip;
    }

    public void Unload()
    {
        if (_videoClip != null)
        {
            Resources.Unload(_videoClip);
            _videoClip = null;
        }
    }

    /// <summary>Closes the bundle too, with all that was loaded from it.</summary>
    public void Dispose()
    {
        Unload();
        DestroyNow(_assetBundle);
    }
}
