namespace Zipvale.Engine.Java;

/// <summary>The version of the operating system.</summary>
[JavaClass("android.os.Build$VERSION")]
internal static class BuildVersion
{
    /// <summary>In two parts, since a single number does not read as a version.</summary>
    public const string Release = "13.0";

    public static readonly string RELEASE = Release;
}
