namespace Zipvale.Workshop.Server;

/// <summary>
/// Lists the files that may be served from a folder. Paths from requests are only looked up in this list, because they
/// could point outside the folder.
/// </summary>
public static class FolderListing
{
    private static readonly EnumerationOptions s_withoutLinks = new()
    {
        RecurseSubdirectories = true,
        AttributesToSkip = FileAttributes.Hidden | FileAttributes.ReparsePoint,
    };

    /// <summary>Returns the files by their paths relative to the folder, with "/" as separator.</summary>
    public static Dictionary<string, FileInfo> Of(string folder) =>
        Directory.Exists(folder)
            ? new DirectoryInfo(folder)
                .EnumerateFiles("*", s_withoutLinks)
                .ToDictionary(file => Path.GetRelativePath(folder, file.FullName).Replace('\\', '/'))
            : [];
}
