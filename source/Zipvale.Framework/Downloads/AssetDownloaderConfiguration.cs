namespace Zipvale.Framework;

/// <summary>Where content comes from and where it is kept. Without a host every download fails.</summary>
[ResourcePath(Path)]
public sealed class AssetDownloaderConfiguration : ScriptableSingleton<AssetDownloaderConfiguration>
{
    public const string Path = "AssetDownloader/AssetDownloaderConfiguration";
    public const string DefaultContentDirectory = "Content";

    internal string _remoteHost = "";
    internal bool _useSubDirectory;
    internal string _subDirectory = "";
    internal bool _customContentDirectory;
    internal string _contentDirectory = "";
    internal List<string>? _signedCookiePairs;
    internal bool _showButton = true;
    internal AssetDownloaderEditorAnchor _buttonAnchor = AssetDownloaderEditorAnchor.TopRight;

    /// <summary>The name of the content server, optionally with a port and a first folder.</summary>
    public string RemoteHost =>
        _useSubDirectory && _subDirectory.Length > 0 ? $"{_remoteHost}/{_subDirectory}" : _remoteHost;

    public string ContentDirectory =>
        _customContentDirectory && _contentDirectory.Length > 0 ? _contentDirectory : DefaultContentDirectory;

    /// <summary>Each as "name=value". They are secrets: never log them.</summary>
    public IReadOnlyList<string>? SignedCookiePairs => _signedCookiePairs;

    /// <summary>Whether debug builds offer the button that opens the <see cref="DebugWindow"/>.</summary>
    public bool ShowButton => _showButton;

    public AssetDownloaderEditorAnchor ButtonAnchor => _buttonAnchor;
}
