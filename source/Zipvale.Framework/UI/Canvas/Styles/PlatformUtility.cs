using Zipvale.Engine;

namespace Zipvale.Framework;

public static class PlatformUtility
{
    /// <summary>The platform that the program runs on; the Mac's editor counts as Android.</summary>
    public static RuntimePlatform GetTargetPlatform() =>
        Device.Platform == RuntimePlatform.MacEditor ? RuntimePlatform.Android : Device.Platform;
}
