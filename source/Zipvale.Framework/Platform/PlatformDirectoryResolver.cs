using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Maps each platform to the name of its asset folder.</summary>
public static class PlatformDirectoryResolver
{
    private static readonly Dictionary<RuntimePlatform, string> s_runtimePlatformMap = new()
    {
        [RuntimePlatform.Android] = "Android",
        [RuntimePlatform.IPhone] = "iOS",
        [RuntimePlatform.MacEditor] = "OSX",
        [RuntimePlatform.MacPlayer] = "OSX",
        [RuntimePlatform.WindowsEditor] = "Windows",
        [RuntimePlatform.WindowsPlayer] = "Windows",
    };

    public static string GetPlatformName(RuntimePlatform platform) =>
        s_runtimePlatformMap.GetValueOrDefault(Application.IsEditor ? RuntimePlatform.Android : platform)
        ?? platform.ToString();
}
