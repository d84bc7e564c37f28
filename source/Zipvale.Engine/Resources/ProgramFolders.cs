namespace Zipvale.Engine;

/// <summary>The folders of the program's own files.</summary>
public static class ProgramFolders
{
    /// <summary>
    /// The setting in which the build stores the asset folders of the source tree, separated by "|", so that nothing
    /// needs copying while developing.
    /// </summary>
    private const string DevelopmentSetting = "Zipvale.AssetFolders";

    /// <summary>
    /// The asset folders: the one beside a published program, or those of the source tree for a program that was just
    /// built.
    /// </summary>
    public static string[] Assets
    {
        get
        {
            var beside = Path.Combine(AppContext.BaseDirectory, "assets");
            return Directory.Exists(beside) ? [beside]
                : AppContext.GetData(DevelopmentSetting) is string folders ? folders.Split('|')
                : [];
        }
    }
}
