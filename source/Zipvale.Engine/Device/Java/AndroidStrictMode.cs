namespace Zipvale.Engine.Java;

/// <summary>Nothing watches threads and leaks on a desktop.</summary>
[JavaClass("com.tavro.platforms.android.AndroidStrictMode")]
internal static class AndroidStrictMode
{
    public static void setThreadPolicyDetectAll() { }

    public static void setVmPolicyDetectAll() { }
}
