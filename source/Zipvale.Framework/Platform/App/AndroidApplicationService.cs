using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Name, version and files of the installed package.</summary>
public sealed class AndroidApplicationService : IApplicationService
{
    public string Revision => Math.Max(GetVersionCode(), 0).ToString(CultureInfo.InvariantCulture);

    public IStreamingAssets StreamingAssets { get; } = new AndroidStreamingAssets();

    public string Version => Application.Version;

    public string Name => Application.ProductName;

    private static int GetVersionCode()
    {
        if (Application.IsEditor)
        {
            return 0;
        }

        using var build = new JavaClass(Application.Identifier + ".BuildConfig");
        return build.Get<int>("VERSION_CODE");
    }
}
