namespace Zipvale.Engine.Java;

/// <summary>A desktop program may do what it likes: everything is granted, and every request is answered.</summary>
[JavaClass("com.tavro.permissions.Permissions")]
internal sealed class Permissions
{
    public static bool CheckPermission(int mediaType) => true;

    public static void RequestPermission(int mediaType, string objectName, string methodName) =>
        MainThread.Post(() => Messages.Send(objectName, methodName, "GRANTED"));

    public static bool AreRequiredPermissionsGranted() => true;
}
