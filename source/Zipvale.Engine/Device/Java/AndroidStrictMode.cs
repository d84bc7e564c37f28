namespace Zipvale.Engine.Java;

/// <summary>Has no effect on a desktop.</summary>
[JavaClass("com.tavro.platforms.android.AndroidStrictMode")]
internal static class AndroidStrictMode
{
    public static void setThreadPolicyDetectAll() { }

    public static void setVmPolicyDetectAll() { }
}
