namespace Zipvale.Framework;

/// <summary>The names of the files that hold all lines of one language.</summary>
[Serializable]
public sealed class BundleSettings
{
    internal string _baseFileName = "voiceovers";
    internal string _fileExtension = "bundle";
    internal string _relativePath = "Bundles/";

    public string BaseFileName => _baseFileName;

    /// <summary>Without its dot; may be empty.</summary>
    public string FileExtension => _fileExtension;

    /// <summary>The folder, relative to the program's folders and to its data folder.</summary>
    public string RelativePath => _relativePath;
}
