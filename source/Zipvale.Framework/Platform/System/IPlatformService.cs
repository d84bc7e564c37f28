namespace Zipvale.Framework;

/// <summary>Functions of the operating system.</summary>
public interface IPlatformService
{
    IUriHandler UriHandler { get; }

    /// <summary>Of the operating system; null when it does not read as a version.</summary>
    Version? Version { get; }

    INativeDialog CreateNativeDialog();

    /// <param name="id">An app's package name.</param>
    bool IsInstalled(string id);

    void OpenAppSettings();
}
