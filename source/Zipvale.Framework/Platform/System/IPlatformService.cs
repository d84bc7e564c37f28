namespace Zipvale.Framework;

/// <summary>Functions of the operating system.</summary>
public interface IPlatformService
{
    IUriHandler UriHandler { get; }

    /// <summary>The version of the operating system; null when it cannot be parsed.</summary>
    Version? Version { get; }

    INativeDialog CreateNativeDialog();

    /// <param name="id">An app's package name.</param>
    bool IsInstalled(string id);

    void OpenAppSettings();
}
