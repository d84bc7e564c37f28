using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes the device report leaks, and slow calls on the main thread, during development.</summary>
public static class AndroidStrictMode
{
    public const string JavaClassName = "com.tavro.platforms.android.AndroidStrictMode";

    public static void SetThreadPolicyDetectAll() => Call("setThreadPolicyDetectAll");

    public static void SetVmPolicyDetectAll() => Call("setVmPolicyDetectAll");

    private static void Call(string method)
    {
        if (Device.Platform == RuntimePlatform.Android)
        {
            using var strictMode = new JavaClass(JavaClassName);
            strictMode.Call(method);
        }
    }
}
