using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The calls to the device's permissions plug-in.</summary>
internal static class AndroidPermissionsWorker
{
    private static JavaObject PlugIn => field ??= new JavaObject("com.tavro.permissions.Permissions");

    public static bool CheckPermission(PermissionMediaType mediaType) =>
        PlugIn.Call<bool>("CheckPermission", (int)mediaType);

    public static void RequestPermission(PermissionMediaType mediaType, string objectName, string methodName) =>
        PlugIn.Call("RequestPermission", (int)mediaType, objectName, methodName);

    public static bool AreRequiredPermissionsGranted() => PlugIn.Call<bool>("AreRequiredPermissionsGranted");
}
