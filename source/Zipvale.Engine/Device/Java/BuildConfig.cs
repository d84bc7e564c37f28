namespace Zipvale.Engine.Java;

/// <summary>What the build wrote into the program.</summary>
[JavaClass(Application.Identifier + ".BuildConfig")]
internal static class BuildConfig
{
    public static readonly int VERSION_CODE = Application.VersionCode;
}
