namespace Zipvale.Workshop.Server;

/// <summary>
/// An allow list of the files in a folder: no path is ever built from a request, which could leave the folder.
/// </summary>
public static class FolderListing
{
    private static readonly EnumerationOptions s_withoutLinks = new()
    {
        RecurseSubdirectories = true,
        AttributesToSkip = FileAttributes.Hidden | FileAttributes.ReparsePoint,
    };

    /// <summary>By their paths below the folder, written with "/".</summary>
    public static Dictionary<string, FileInfo> Of(string folder) =>
        Directory.Exists(folder)
            ? new DirectoryInfo(folder)
                .EnumerateFiles("*", s_withoutLinks)
                .ToDictionary(file => Path.GetRelativePath(folder, file.FullName).Replace('\\', '/'))
            : [];
}
