namespace Zipvale.Engine;

/// <summary>The folders of the program's own files.</summary>
public static class ProgramFolders
{
    /// <summary>Set by the build, so that nothing needs copying while developing; folders separated by "|".</summary>
    private const string DevelopmentSetting = "Zipvale.AssetFolders";

    /// <summary>A published program has its files beside it, one that was just built uses those of the source tree.</summary>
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
