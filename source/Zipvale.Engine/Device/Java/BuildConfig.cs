/*
 * Exposes the application's version code as a static field under the Java class name.
 */
namespace Zipvale.Engine.Java;

/// <summary>Constants of the build.</summary>
[JavaClass(Application.Identifier + ".BuildConfig")]
internal static class BuildConfig
{
    public static readonly int VERSION_CODE = Application.VersionCode;
}
