namespace Zipvale.Engine.Java;

/// <summary>The version of the operating system.</summary>
[JavaClass("android.os.Build$VERSION")]
internal static class BuildVersion
{
    /// <summary>The version. It has two parts, because `Version.TryParse` rejects a single number.</summary>
    public const string Release = "13.0";

    public static readonly string RELEASE = Release;
}
