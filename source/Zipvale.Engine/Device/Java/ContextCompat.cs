namespace Zipvale.Engine.Java;

/// <summary>Checks the one permission that is requested by name: storage is always granted.</summary>
[JavaClass("androidx.core.content.ContextCompat")]
internal static class ContextCompat
{
    private const int Granted = 0;
    private const int Denied = -1;

    public static int checkSelfPermission(Activity activity, string name) =>
        name == "android.permission.WRITE_EXTERNAL_STORAGE" ? Granted : Denied;
}
